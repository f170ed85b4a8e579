// What the engine refuses, or puts right, so that no service has to think of it.
#include <gmock/gmock.h>

#include "fondation/resultats/resultat_operation_tableau.h"
#include "moteur/controle/verification.h"
#include "moteur/netbase/exceptions_net.h"
#include "tests/moteur/base.h"

namespace {

using testing::ElementsAre;

struct GardeFous : testing::Test {
  GardeFous() { base.Remplir(); }
  Cardinal Site(std::string nom) {
    return sites.Creer([&](auto& site) { site.Nom = nom; });
  }

  BaseEssai base;
  TXiSite& sites = base.Xi.Sites;
};

TEST_F(GardeFous, ARangeThrowsOnceItsTableHasChanged) {
  Site("Nord");
  Site("Sud");
  const auto detruire = [&] {
    for (const Cardinal numero : sites.FIndexParEstParDefaut.Egaux(false)) {
      if (!sites.ArticleEstReference(numero)) sites.DetruireCS(numero);
    }
  };
  EXPECT_THROW(detruire(), EPlagePerimee);
  const PlageArticles gardee = sites.FIndexParNom.Egaux("Hiver");
  Site("Est");
  EXPECT_THROW(gardee.begin(), EPlagePerimee);
}

TEST_F(GardeFous, ShortTextsAreCutBeforeTheIndexesSeeThem) {
  const std::string debut = "Campus universitaire é Science";
  const Cardinal nord = Site(debut + "s Nord");
  EXPECT_EQ(sites.Get(nord).Nom, debut);
  EXPECT_THROW(Site(debut + "s Sud"), EResultatAnnulation);
  EXPECT_EQ(sites.NumeroArticleDeNom(debut + "s Ouest"), nord);
  sites.Modifier(nord, [](auto& site) { site.Nom = std::string(29, 'a') + "😀"; });
  EXPECT_EQ(sites.Get(nord).Nom, std::string(29, 'a'));
}

TEST_F(GardeFous, AReferenceWithoutAnIndexFollowsItsTable) {
  const Cardinal nord = Site("Nord");
  EXPECT_FALSE(sites.ArticleEstReference(nord));
  {
    const auto essai = base.Xi.CreerTransaction(true);
    base.Xi.Cours.Modifier(1, [&](auto& cours) { cours.NumeroSite = nord; });
    EXPECT_THROW(sites.DetruireCS(nord), EExceptionReferencementArticleSurSuppression);
    EXPECT_THAT(base.Xi.Cours.Filtrer(&TypeCours::NumeroSite, nord), ElementsAre(1));
  }
  sites.DetruireCS(nord);
  base.Xi.Cours.Modifier(1, [](auto& cours) { cours.NumeroSite = 0; });
  EXPECT_THAT(base.Xi.Cours.Filtrer(&TypeCours::NumeroSite, 0), ElementsAre(1));
}

TEST_F(GardeFous, NothingFromOutsideEntersAnOpenTransaction) {
  const Octets image = base.Image();
  const auto commande = base.Net.NetXiParNom("SITE")->CreerCommande(T_NetCommande::M, 1);
  const auto essai = base.Xi.CreerTransaction(true);
  EXPECT_THROW(base.Net.TraiterCommande(*commande), ETransactionOuverte);
  EXPECT_THROW(base.Net.FermerBase(), ETransactionOuverte);
  EXPECT_THROW(base.Lire(image), ETransactionOuverte);
  EXPECT_THROW(base.Net.SetVersion({"", 7, 0, 0}, true), ETransactionOuverte);
  TBinaryFormatter copie;
  EXPECT_THROW(base.Net.SerialiserBase(copie), ETransactionOuverte);
  EXPECT_TRUE(base.Net.EstChargee());
  EXPECT_EQ(base.Image(), image);
}

struct EtapeNotee : TInfosTransactionSupplementaire {
  EtapeNotee(std::string nom, std::string& journal)
      : TInfosTransactionSupplementaire(std::move(nom)), FJournal(journal) {}
  void Commit() override { FJournal += '+' + Nom(); }
  void Rollback() override { FJournal += '-' + Nom(); }
  std::string& FJournal;
};

TEST_F(GardeFous, WhatFollowsATransactionWaitsForTheOutermost) {
  for (const bool valider : {false, true}) {
    std::string journal;
    const auto mere = base.Xi.CreerTransaction(false);
    mere->AddInfos(std::make_unique<EtapeNotee>("a", journal));
    const auto fille = base.Xi.CreerTransaction(false);
    base.Xi.TransactionCourante()->AddInfos(std::make_unique<EtapeNotee>("b", journal));
    fille->Commit();
    EXPECT_EQ(journal, "");
    valider ? mere->Commit() : mere->Rollback();
    EXPECT_EQ(journal, valider ? "+a+b" : "-b-a");
  }
}

TEST_F(GardeFous, WhatFollowsATransactionIsLeftToTheNextStartWhenItsCommandsCannotBeWritten) {
  std::string journal;
  const auto transaction = base.Xi.CreerTransaction(false);
  transaction->AddInfos(std::make_unique<EtapeNotee>("a", journal));
  base.Net.GestionCommande(base.Net.NetXiParNom("SITE")->CreerCommande(T_NetCommande::M, 1));
  EXPECT_THROW(transaction->Commit(), EExceptionArretServeurNecessaire);  // it has no file
  EXPECT_EQ(journal, "");
}

TEST_F(GardeFous, ASubscriberOutlivesAReading) {
  int changements = 0, ouvertures = 0;
  const auto aux = base.Xi.Publisher().AbonnerXiCS([&](auto, auto) { ++changements; }, "TXiSite", cNotifApresCreation);
  const auto a = base.Xi.SurOuverture.Add([&](auto operation) { ouvertures += operation == cNotifApresOuverture; });
  base.Lire(base.Image());
  Site("Nord");
  EXPECT_EQ(changements, 1);
  EXPECT_EQ(ouvertures, 1);
}

TEST_F(GardeFous, AnEditedWindowSurvivesAListenerWhoMovesTheCursor) {
  const auto curieux = base.Xi.Publisher().AbonnerXiCS([&](auto, auto) { sites.AccederParNumero(99); }, "TXiSite");
  TNetXi& table = *base.Net.NetXiParNom("SITE");
  base.Net.SessionDeTravail().SessionSuivie = true;
  TypeSite& fenetre = sites.ArticleCourant();
  sites.AccederParNumero(1);
  fenetre.Nom = "Nord";
  table.Modifier();
  EXPECT_EQ(&fenetre, &sites.ArticleCourant());
  EXPECT_EQ(sites.Get(1).Nom, "Nord");
  EXPECT_TRUE(base.Net.EstModifiee());
  fenetre.Nom = "Sud";
  table.Creer();
  EXPECT_EQ(sites.Get(sites.NumArticleCourant()).Nom, "Sud");
  table.Detruire();
  EXPECT_EQ(sites.NombreArticles(), 2u);
}

TEST_F(GardeFous, AReceivedNameMustLeaveTheBaseAFolderOfItsOwn) {
  for (const std::string_view nom :
       {std::string_view("  .cmx"), std::string_view("\0a.cmx", 6), std::string_view("C:\\ ")}) {
    EXPECT_FALSE(base.Net.SetNomBaseRecu(nom, "/donnees")) << nom;
  }
}

TEST_F(GardeFous, ZerosThatAPowerCutLeavesAreATornCommand) {
  for (const Octets& debut : {Octets(), Octets("\3\0\0\0CM", 6), Octets("\3\0\0\0CMD\x20", 8)}) {
    BaseEssai copie;
    EXPECT_EQ(copie.Lire(base.Image() + debut + Octets(100, '\0')) == nullptr, debut.empty());
    EXPECT_EQ(copie.Image(), base.Image());
  }
}

TEST_F(GardeFous, WhereverTheZerosBeginInACommandTheBaseIsRead) {
  TImageNetFichier ecriture;
  const auto commande = base.Net.NetXiParNom("SITE")->CreerCommande(T_NetCommande::M, 1);
  ecriture.EcrireCommande([&](IFormatter& formatter) { commande->EcrireDansFichierCommandes(formatter); });
  const Octets entiere = ecriture.Prendre();
  for (std::size_t ecrits = 0; ecrits < entiere.size(); ++ecrits) {
    BaseEssai copie;
    EXPECT_NO_THROW(copie.Lire(base.Image() + entiere.substr(0, ecrits) + Octets(entiere.size() - ecrits, '\0')))
        << ecrits;
    EXPECT_EQ(copie.NombreArticles(), base.NombreArticles());
  }
}

TEST_F(GardeFous, ADamagedCommandDoesNotUseTheIdentsUp) {
  const auto creation = base.Net.NetXiParNom("SITE")->CreerCommande(T_NetCommande::C, 1);
  const TCommandeModificationArticle abimee("SITE", T_NetCommande::C, 0xFFFFFFFF, creation->Taille(),
                                            creation->NetArticle());
  TImageNetFichier ecriture;
  ecriture.EcrireCommande([&](IFormatter& formatter) { abimee.EcrireDansFichierCommandes(formatter); });
  EXPECT_NE(base.Lire(base.Image() + ecriture.Prendre()), nullptr);
  EXPECT_EQ(sites.GetCompteurIdent(), 2u);
}

TEST_F(GardeFous, ACounterBehindItsArticlesIsRaisedAndTold) {
  sites.SetCompteurIdent(1);
  EXPECT_THAT(TexteComplet(base.Lire(base.Image())), testing::HasSubstr("SITE : Désynchronisation compteur ident"));
  EXPECT_EQ(sites.GetCompteurIdent(), 2u);
}

TEST_F(GardeFous, AnOwnerHearsOfItsSettingsAndOfItsStates) {
  std::vector<bool> chargee;
  const auto etats = base.Net.SurEtatBase.Add([&](TypeEtatBase etat, bool entree) {
    if (etat == ebBaseChargee) chargee.push_back(entree);
  });
  base.Net.MethodesAnnoncees.clear();
  base.Xi.Grille.Modifier([](auto& v) { v.PlacesParJour = 24; });
  EXPECT_THAT(base.Net.MethodesAnnoncees, ElementsAre(4));
  base.Lire(base.Image());
  EXPECT_THAT(chargee, ElementsAre(false, true));
  EXPECT_EQ(base.Net.GetNombreArticlesParTable().at("SITE"), 2u);
}

TEST_F(GardeFous, AnArrayResultFindsItsTableInTheBase) {
  const Cardinal nord = Site("Nord");
  TResultatOperationTableau total(&sites);
  total.DeclarerEchec(2);
  total.DeclarerEchec(nord);
  sites.DetruireCS(nord);
  TBinaryFormatter trame;
  trame.SerialiserObjet(&total, FormatSerialisation::Complet);
  Lecteur lecteur(trame.Contenu());
  lecteur.Contexte = &base.Xi.ContexteSerialisation();
  const auto recu =
      std::dynamic_pointer_cast<TResultatOperationTableau>(lecteur.DeserialiserObjet(FormatSerialisation::Complet));
  EXPECT_EQ(recu->TableXi(), &sites);
  EXPECT_THAT(recu->GetEchecs().Items(), testing::UnorderedElementsAre(2, 0));
}

TEST_F(GardeFous, TheVerifierOfABaseRunsWithTheServiceAsLongAsTheBaseLives) {
  struct Compteur : TCustomVerifiable {
    IResultat FaireVerification(TOptionsVerification&) override {
      ++tours;
      return nullptr;
    }
    int tours = 0;
  };
  TMulticastEventsManager evenements;
  TServiceVerifiables service(evenements, {TypeOptionVerification::OV_AvecTrace});
  const auto compteur = std::make_shared<Compteur>();
  {
    TBaseXiEssai xi;
    TNetBaseEssai net(xi, nullptr, &service);
    net.SetDelegueVerifiable(compteur);
    service.Invoquer();
  }
  service.Invoquer();
  EXPECT_EQ(compteur->tours, 1);
}

}  // namespace
