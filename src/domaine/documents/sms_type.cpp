/*
 * Keeps the table of short message models: its stored fields, the sample it starts with, and the
 * upgrade of records from older bases. The constructor declares the current and the older layout,
 * and gives the base a manager that creates the sample when it is told of 0 initial rows. Records
 * read from a base then pass through ApresLecture, which splits on the same 7.0.99 that ends the
 * older layout.
 */
#include "domaine/documents/sms_type.h"

#include "application/langues/traductions.h"
#include "domaine/anciens/messages.h"
#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"

namespace {

constexpr Texte RS_SMSExemple{"SupSMSTypeExemple", "Bonne rentrée"};
constexpr Texte RS_SMSExempleTexte{"SupSMSTypeExempleTexte",
                                   "Toute l'équipe de l'établissement vous souhaite une bonne rentrée."};
// Between « and », a field that is filled in for each recipient.
constexpr Texte RS_BaliseCivNomProf{"RubriqueCourrierCX_BaliseCivNomProf", "CivNomProf"};

class ArticlesInitiauxSMSType : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  void GererArticlesExemples(Cardinal nombreArticlesInitiaux) override {
    // A second sample would carry the same label for the same recipients, which the unique indexes
    // on Libelle rule out.
    if (nombreArticlesInitiaux != 0) return;
    FBaseXiCX.SMSType.Creer([&](auto& neuf) {
      neuf.OrigineCreation = OCSMST_Expl_EnsBonneRentree;
      neuf.GenreDestinataire = GIM_Enseignant;
      neuf.Categorie = CM_Divers;
      neuf.Libelle = RS_SMSExemple();
      // With the default texts this gives «CivNomProf», a line break, then the welcome sentence.
      neuf.Texte = "«" + RS_BaliseCivNomProf() + "»\r\n" + RS_SMSExempleTexte();
      neuf.ProduitsUtilisateurs = {PQO_CX};
    });
  }
};

}  // namespace

TXiSMSTypeCX::TXiSMSTypeCX(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiSMSTypeCX", "SMSTYPE")
                      .champ("Ident", &R::Ident)
                      .champ("OrigineCreation", &R::OrigineCreation)
                      .champ("GenreDestinataire", &R::GenreDestinataire)
                      .champ("Categorie", &R::Categorie)
                      .champ("Libelle", &R::Libelle)
                      .champ("Texte", &R::Texte)
                      .champ("ProposeParDefaut", &R::ProposeParDefaut)
                      .champ("ProduitsUtilisateurs", &R::ProduitsUtilisateurs)
                      .champ("OptionsVisibilite", &R::OptionsVisibilite)
                      .existeDepuis({7, 0, 0})
                      .avant({7, 0, 99}, {"Ident",
                                          "GenreDestinataire",
                                          "Categorie",
                                          {"Libelle", TexteAnsi(20)},
                                          {"Texte", TexteAnsi(160)},
                                          "ProposeParDefaut"})) {
  // The base takes ownership of the manager through the unique_ptr.
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxSMSType>(base));
}

bool TXiSMSTypeCX::AvecUnArticleProposeParDefautGenreDestinataireEtCategorie(TypeGenreIndividuMessage genre,
                                                                             TypeCategorieMessage categorie) const {
  // Only the first two keys of the three-key index are given, so the range covers every label of
  // that kind and category. An empty range gives false.
  const PlageArticles sms = FIndexParDestinataireCategorieEtLibelle.Egaux(genre, categorie);
  return std::any_of(sms.begin(), sms.end(), [this](Cardinal numero) { return Get(numero).ProposeParDefaut; });
}

void TXiSMSTypeCX::ApresLecture(R& sms, ContexteLecture& contexte) const {
  // 7.0.99 itself already has the current layout, so only its products are checked; what is older
  // goes on to be converted.
  if (contexte.version >= NumeroVersion{7, 0, 99}) return VerifierProduitsMessage(sms.ProduitsUtilisateurs);
  ConvertirAncienModele(sms);
  // The older layout has no origin, so the label decides: the sample's own label marks the sample,
  // and one that was renamed counts as the user's.
  sms.OrigineCreation = sms.Libelle == RS_SMSExemple() ? OCSMST_Expl_EnsBonneRentree : OCSMST_Utilisateur;
}
