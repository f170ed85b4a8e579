#include <gmock/gmock.h>

#include "fondation/fondation.h"
#include "fondation/resultats/declenchement.h"
#include "fondation/resultats/resultat_operation_tableau.h"
#include "fondation/resultats/resultat_par_code.h"

using namespace std::string_literals;
using testing::ElementsAre;

namespace {

template <typename T>
std::shared_ptr<T> AllerRetour(const TObjetSerialisable& objet, TContexteSerialisation* contexte = nullptr) {
  DeclarerClassesFondation();
  TBinaryFormatter formatter;
  formatter.SerialiserObjet(&objet, FormatSerialisation::Complet);
  Lecteur lecteur(formatter.Contenu());
  lecteur.Contexte = contexte;
  auto relu = std::dynamic_pointer_cast<T>(lecteur.DeserialiserObjet(FormatSerialisation::Complet));
  EXPECT_TRUE(relu && lecteur.Fini());
  return relu;
}

TEST(Resultat, DescendantsAndExceptions) {
  const auto racine = std::make_shared<TResultat>();
  const auto premier = std::make_shared<TErreur>("premier");
  const auto petitFils = std::make_shared<TErreurAnnulation>("petit-fils");
  const auto second = std::make_shared<TErreur>("second");
  petitFils->AddTo(premier);
  premier->AddTo(racine);
  racine->Add(nullptr);
  racine->Add(second);
  EXPECT_THAT(racine->Descendants(), ElementsAre(premier, petitFils, second));
  EXPECT_THROW(petitFils->DeclencherException(), EResultatAnnulation);
  EXPECT_THROW(racine->DeclencherException(), EResultat);
}

TEST(Resultat, ExceptionsTravelWithTheirResult) {
  EResultat exception(std::make_shared<TErreur>("cause"));
  exception.AjouterResultatParent(std::make_shared<TErreur>("contexte"));
  const auto relue = AllerRetour<EResultat>(exception);
  EXPECT_STREQ(relue->what(), "contexte");
  EXPECT_EQ(relue->GetResultat()->Fils().at(0)->GetMessage(), "cause");
  EXPECT_STREQ(AllerRetour<EExceptionSerialisable>(EExceptionSerialisable("seule"))->what(), "seule");
}

struct CodeDEssai {
  Cardinal code;
  Cardinal codeSecondaire;
  const char* message;
};

TEST(ResultatParCode, MessagesFollowFromTheCodes) {
  const CodeDEssai cas[] = {
      {0, 3, ""},
      {9, 3, "Element inexistant"},
      {9, 142, "Cette commande n'est pas prévue pour ce modèle de calendrier"},
      {9, 52, ""},
      {2, 143, "Erreur lors de la reconstruction de l'ordre (déserialisation nom de la table)"},
      {3, 143, ""},
      {155, 145, "Site d'arrivée inexistant"},
  };
  for (const auto& [code, codeSecondaire, message] : cas) {
    EXPECT_EQ(TResultatParCode(code, codeSecondaire, 1).GetMessage(), message) << code << ' ' << codeSecondaire;
  }
}

TEST(ResultatParCode, OnlyItsCodesTravel) {
  const TResultatParCode enveloppe(std::make_shared<TErreur>("abc"));
  EXPECT_EQ(enveloppe.GetMessage(), "abc");
  const auto relu = AllerRetour<TResultatParCode>(enveloppe);
  EXPECT_EQ(relu->GetCode(), 1u);
  EXPECT_EQ(relu->GetMessage(), "");
  TBinaryFormatter formatter;
  TResultatParCode(2, 143, TResultatParCode::kAucunNumero).Serialiser(formatter, FormatSerialisation::Complet);
  EXPECT_EQ(formatter.Contenu(), "\0\0\0\0\0\2\0\0\0\x8F\0\0\0\xFF\xFF\xFF\xFF"s);
}

TEST(ResultatParCode, MadeFromAnotherTakesItsCodesAlone) {
  const auto cause = std::make_shared<TResultatParCode>(std::make_shared<TErreur>("abc"), 155, 144, 7);
  const TResultatParCode copie(cause);
  EXPECT_EQ(AllerRetour<TResultatParCode>(copie)->GetMessage(), "Site de départ inexistant");
  EXPECT_EQ(copie.GetNumero(), 7u);
  EXPECT_EQ(copie.NombreFils(), 0u);
}

TEST(ResultatParCode, ReportsAreChained) {
  IResultat final;
  EXPECT_TRUE(TResultatParCode::ChainerCompteRendu(nullptr, final));
  EXPECT_FALSE(TResultatParCode::ChainerCompteRendu(std::make_shared<TErreur>("a"), final));
  EXPECT_FALSE(TResultatParCode::ChainerCompteRendu(std::make_shared<TErreur>("b"), final));
  EXPECT_EQ(final->GetMessage() + final->Fils().at(0)->GetMessage(), "ab");
  IResultat declenche;
  SurDeclenchement = [&](const IResultat& resultat) { declenche = resultat; };
  EXPECT_THROW(TResultatParCode::RaiseException(final), TExceptionResultatParCode);
  SurDeclenchement = nullptr;
  EXPECT_EQ(declenche, final);

  const auto groupe = std::make_shared<TResultatParCode>();
  groupe->DeclencherException();  // no error yet
  groupe->Add(final);
  EXPECT_TRUE(groupe->EstUnPereDeResultatsParCode());
  EXPECT_THROW(DeclencherException(groupe), TExceptionResultatParCode);
  EXPECT_EQ(groupe->Trace(),
            " Module = 0 Code = 0 Num(du traiter)= 4294967295 \r\n\r\n"
            "-- Module = 1 Code = 0 Num(du traiter)= 4294967295 a\r\n\r\n"
            "---- Module = 1 Code = 0 Num(du traiter)= 4294967295 b");
}

using enum TypeOptionOperationTableau;

TEST(ResultatOperationTableau, CountsAndTellsWhatToAnswer) {
  const auto total = std::make_shared<TResultatOperationTableau>();
  IResultat reponse;
  EXPECT_TRUE(total->GererResultat(nullptr, 1, OOT_ContinuerSiErreur));
  EXPECT_FALSE(total->Renseigner(reponse, OOT_ContinuerSiErreur));
  EXPECT_TRUE(total->Renseigner(reponse, OOT_ContinuerSiErreurRetourSucces));
  EXPECT_EQ(reponse, total);
  EXPECT_TRUE(total->GererException(EResultat(), 2, OOT_ContinuerSiErreur));  // carries nothing: still a failure
  EXPECT_THROW(total->GererException(std::runtime_error("refus"), 3, OOT_AnnulerSiErreur), EResultat);
  EXPECT_THAT(total->GetEchecs().Items(), ElementsAre(2u, 3u));
}

TEST(ResultatOperationTableau, AllCancelledIsACancellation) {
  const auto total = std::make_shared<TResultatOperationTableau>();
  EXPECT_FALSE(total->GererResultat(std::make_shared<TErreurAnnulation>(), 1, OOT_ContinuerSiErreur));
  EXPECT_TRUE(total->GetEstAnnulation());
  total->GererResultat(std::make_shared<TErreur>(), 2, OOT_ContinuerSiErreur);
  EXPECT_FALSE(total->GetEstAnnulation());
}

struct TableDEssai : ITableArticles {
  Cardinal ecart;
  explicit TableDEssai(Cardinal e) : ecart(e) {}
  std::string NomTable() const override { return "SALLE"; }
  Cardinal NumeroEnIdent(Cardinal numero) const override { return numero + ecart; }
  Cardinal IdentEnNumero(Cardinal ident) const override { return ident - ecart; }
};

TEST(ResultatOperationTableau, NumbersTravelAsIdents) {
  const TableDEssai ici(100);
  TableDEssai la(90);
  TResultatOperationTableau total(&ici);
  total.DeclarerSucces(1);
  total.DeclarerEchec(7);
  total.DeclarerAnnulation(8);
  TContexteSerialisation contexte;
  EXPECT_THROW(AllerRetour<TResultatOperationTableau>(total, &contexte), EListError);
  EXPECT_THROW(AllerRetour<TResultatOperationTableau>(total), EListError);
  contexte.SetObjetConnu("SALLE", &la);
  const auto relu = AllerRetour<TResultatOperationTableau>(total, &contexte);
  EXPECT_EQ(relu->GetNombreSucces(), 1);
  EXPECT_THAT(relu->GetEchecs().Items(), ElementsAre(17u));
  EXPECT_THAT(relu->GetAnnulations().Items(), ElementsAre(18u));
}

TEST(Resultat, ItsWholeTextShowsEveryCauseOnce) {
  IResultat table, base;
  AjouterAErreur(table, std::make_shared<TErreur>("article 7"), "SITE");
  AjouterAErreur(table, std::make_shared<TErreur>("SITE"), "SITE");
  AjouterAErreur(base, table, "lecture");
  EXPECT_EQ(TexteComplet(EResultat(base)), "lecture\n  SITE\n    article 7");
  for (int i = 0; i < 1000; ++i) table->Add(std::make_shared<TErreur>("article"));
  EXPECT_TRUE(TexteComplet(base).ends_with("article\n(+ 803)"));
}

TEST(ResultatOperationTableau, NeverBecomesItsOwnChild) {
  const auto total = std::make_shared<TResultatOperationTableau>();
  try {
    total->GererResultat(std::make_shared<TErreur>("refus"), 1, OOT_AnnulerSiErreur);
  } catch (const std::exception& exception) {
    EXPECT_THROW(total->GererException(exception, 1, OOT_AnnulerSiErreur), EResultat);
  }
  ASSERT_EQ(total->NombreFils(), 1u);
  EXPECT_THAT(total->GetEchecs().Items(), ElementsAre(1u));
}

TEST(ResultatParCode, TraceCanGoToTheStandardError) {
  const TResultatParCode resultat(std::make_shared<TResultatParCode>(8, 0, 2), 7, 0, 1);
  testing::internal::CaptureStderr();
  const std::string trace = resultat.Trace(0, TypeSortieTrace::SortieErreur);
  EXPECT_EQ(testing::internal::GetCapturedStderr(),
            "!!Erreur resultat par code  Module = 7 Code = 0 Num(du traiter)= 1 \n"
            "-- Module = 8 Code = 0 Num(du traiter)= 2 \n");
  EXPECT_TRUE(trace.starts_with("!!Erreur"));
}

}  // namespace
