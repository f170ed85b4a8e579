// What a start finds beside the base. tests/serveur/documents_coupes kills the program to get there.
#include "services/interfaces/fichiers/fichier_externe.h"
#include "services/interfaces/messages/sms.h"
#include "services/interfaces/parametres/configuration.h"
#include "services/interfaces/parametres/publication.h"
#include "services/interfaces/pedagogie/famille.h"
#include "services/interfaces/references/etablissement.h"
#include "tests/serveur/deux_bouts.h"

using testing::HasSubstr;
using testing::Not;

namespace {

struct RepriseAuDemarrage : DeuxBouts {
  // The article's number does not change with a start.
  Cardinal Joindre(const std::string& nom, const std::string& professeur = "1") {
    Cardinal numero = 0;
    serveur->Lien.Traiter([&] {
      numero =
          Acceder<IServiceFichierExterne>(serveur->Base).CreerFichier(professeur + "\\" + nom, GenreDocumentJoint, nom);
    });
    return numero;
  }
  void Redemarrer(const std::function<void()>& entretemps) {
    serveur.reset();
    journal.Texte.clear();
    entretemps();
    DemarrerServeur();
  }
  const std::filesystem::path documents = dossier / "Ecole/DocumentsJoints/1";
};

TEST_F(RepriseAuDemarrage, WhatEarlierVersionsHaveSetAsideGoesBackToItsDocument) {
  const std::string deCote = ".{454F9B8B-6D59-4B4D-A0D5-0B40AFB5F88";
  const std::vector<std::string> noms = {"absent", "remplacé", "intact", ".intact.abcdefgh", deCote + "9}"};
  std::map<std::string, Cardinal> numeros;
  for (const std::string& nom : noms) numeros[nom] = Joindre(nom);
  Redemarrer([&] {
    rename(documents / "absent", documents / (deCote + "0}"));
    rename(documents / "remplacé", documents / (deCote + "1}"));
    for (const std::string& nom : {std::string("remplacé"), deCote + "2}", std::string(".absent.12345678")}) {
      RemplacerFichier(documents / nom, "autre");
    }
  });
  for (const auto& [nom, numero] : numeros) EXPECT_EQ(serveur->Base.FichierExterne.GetStream(numero), nom);
  EXPECT_THAT(journal.Texte, AllOf(HasSubstr(deCote + "2}"), Not(HasSubstr(deCote + "9}"))));
  EXPECT_EQ(LireFichier(documents / (deCote + "2}")), "autre");
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(documents), {}), std::ssize(noms) + 1);
}

// " Lycee.cmx" has "Lycee" beside it; earlier versions made " Lycee".
TEST_F(RepriseAuDemarrage, BlanksBeforeTheNameOfABaseAreNotInThatOfItsFolderUnlessOneHasThem) {
  const Cardinal numero = Joindre("a");
  serveur.reset();
  rename(fichier, dossier / " Lycee.cmx");
  std::filesystem::path documents = dossier / "Ecole";
  for (const char* nom : {"Lycee", " Lycee"}) {
    rename(documents, dossier / nom);
    documents = dossier / nom;
    serveur.emplace(boucle, journal, dossier / " Lycee.cmx");
    EXPECT_EQ(serveur->Base.FichierExterne.GetStream(numero), "a") << documents;
    serveur.reset();
    create_directory(dossier / "Lycee");  // that of a base "Lycee.cmx"
  }
}

TEST_F(RepriseAuDemarrage, WhoLacksADocumentDoesNotTakeThatOfAnotherTeacher) {
  Joindre("cours");
  const Cardinal remplace = Joindre("cours", "2");
  Redemarrer([&] {
    remove(documents / "cours");
    const std::filesystem::path autre = documents.parent_path() / "2";
    rename(autre / "cours", autre / ".{454F9B8B-6D59-4B4D-A0D5-0B40AFB5F880}");
    RemplacerFichier(autre / "cours", "jamais confirmé");
  });
  EXPECT_EQ(serveur->Base.FichierExterne.GetStream(remplace), "cours");
}

TEST_F(RepriseAuDemarrage, WhatARollbackCouldNotTakeBackReturnsWithTheNextStart) {
  const Cardinal numero = Joindre("a");
  serveur->Lien.Traiter([&] {
    const auto transaction = serveur->Base.CreerTransaction(false);
    Acceder<IServiceFichierExterne>(serveur->Base).RenommerFichier(numero, "1\\b");
    RemplacerFichier(documents / "a", "en travers");
    transaction->Rollback();
  });
  Redemarrer([] {});
  EXPECT_EQ(serveur->Base.FichierExterne.GetStream(numero), "a");
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(documents), {}), 1);
}

// The file has an empty table, which gets an example, and behind it what was created since.
TEST_F(RepriseAuDemarrage, NoExampleTakesThePlaceOfWhatTheSchoolCreated) {
  const auto messages = [this]() -> IServiceSMSTypeCX& { return Acceder<IServiceSMSTypeCX>(serveur->Base); };
  const auto libelles = [this] {
    std::vector<std::string> libelles;
    for (const Cardinal numero : serveur->Base.SMSType.Numeros()) {
      libelles.push_back(serveur->Base.SMSType.Get(numero).Libelle);
    }
    return libelles;
  };
  serveur->Lien.Traiter([&] { messages().Supprimer(1); });
  Redemarrer([] {});
  EXPECT_THAT(libelles(), testing::IsEmpty());
  Cardinal numero = 0;
  serveur->Lien.Traiter(
      [&] { messages().Creer(OCSMST_Utilisateur, GIM_Enseignant, CM_Divers, "Fermeture", "Demain", {}, numero); });
  Redemarrer([] {});
  EXPECT_THAT(libelles(), testing::ElementsAre("Fermeture"));
}

TEST_F(RepriseAuDemarrage, WhatASettingBroughtStaysProtected) {
  serveur->Lien.Traiter([&] { Acceder<IServiceParametresConfiguration>(serveur->Base).ModifierActivationCFA(true); });
  const auto supprimer = [&] {
    serveur->Lien.Traiter(
        [&] { Acceder<IServiceFamille>(serveur->Base).Supprimer(serveur->Base.Famille.NumeroArticleDeNom("CFA")); });
  };
  EXPECT_THROW(supprimer(), EResultat);
  Redemarrer([] {});
  EXPECT_THROW(supprimer(), EResultat);
}

struct ReglagesAuDemarrage : RepriseAuDemarrage {
  TXiPublicationSurInternet& Reglages() { return serveur->Base.PublicationSurInternet; }
  Cardinal Reglage(const std::string& nom, const std::string& categorie = "Divers") {
    const Cardinal pere = Reglages().NumeroArticleDIdentPereNomEtIndice(0, categorie, 0);
    return Reglages().NumeroArticleDIdentPereNomEtIndice(Reglages().NumeroEnIdent(pere), nom, 0);
  }
  void Regler(Cardinal reglage, const std::string& valeur) {
    serveur->Lien.Traiter(
        [&] { Acceder<IServicePublicationSurInternet>(serveur->Base).ModifierValeur(reglage, valeur, true); });
  }
  void NommerLEcole(const std::string& nom) {
    serveur->Lien.Traiter([&] {
      Acceder<IServiceEtablissement>(serveur->Base)
          .ModifierNom(serveur->Base.Etablissement.FNumeroEtablissementPrincipal, nom);
    });
  }
  // What another main server does at its start: no command tells of it.
  void CompleterSansCommande() {
    serveur->NetBase.DesactiverEtatBase(ebBaseChargee);
    serveur->NetBase.GererArticlesInitiaux(false);
    serveur->NetBase.ActiverEtatBase(ebBaseChargee);
  }
};

TEST_F(ReglagesAuDemarrage, PagesBearTheNameThatTheSchoolHadLastUnlessAUserChoseAnother) {
  NommerLEcole("Lycée Curie");
  Redemarrer([] {});
  EXPECT_EQ(Reglages().Get(Reglage("NomEtablissement")).Valeur, "Lycée Curie");
  Regler(Reglage("NomEtablissement"), "Curie");
  NommerLEcole("Lycée Langevin");
  Redemarrer([] {});
  EXPECT_EQ(Reglages().Get(Reglage("NomEtablissement")).Valeur, "Curie");
}

TEST_F(ReglagesAuDemarrage, AnArticleOfTheProgramIsTheOneThatCommandsChange) {
  Reglages().DetruireArticle(Reglage("AvecFicheCours"));  // as if that program had it first
  serveur->NetBase.EnregistrerBase();
  CompleterSansCommande();
  Cardinal numero = 0;
  serveur->Lien.Traiter([&] {
    Acceder<IServicePublicationSurInternet>(serveur->Base)
        .Creer(0, "Ajout", 0, "1", TypeHttpCardinal, numero, true, true);
  });
  Regler(Reglage("AvecFicheCours"), "1");
  Redemarrer([] {});
  EXPECT_EQ(Reglages().Get(Reglage("AvecFicheCours")).Valeur, "1");
  EXPECT_EQ(journal.Texte, "");
}

TEST_F(ReglagesAuDemarrage, AChangeOfAnArticleThatIsMissingIsALossUnlessTheProgramHasNoPlaceForIt) {
  const auto changerPuisPerdre = [&](const char* table, Cardinal numero) {
    const TNetXi& netXi = *serveur->NetBase.NetXiParNom(table);
    const auto commande = netXi.CreerCommande(T_NetCommande::M, numero);
    netXi.Xi().DetruireArticle(numero);
    serveur->NetBase.EnregistrerBase();
    serveur->Lien.Traiter([&] { serveur->NetBase.GestionCommande(commande); });
  };
  Cardinal numero = 0;
  serveur->Lien.Traiter([&] {
    Acceder<IServicePublicationSurInternet>(serveur->Base)
        .Creer(0, "Ancien", 0, "1", TypeHttpCardinal, numero, true, true);
  });
  serveur->NetBase.EnregistrerBase();
  Regler(numero, "2");
  Redemarrer([] {});
  EXPECT_EQ(journal.Texte, "");
  changerPuisPerdre("PAYS", serveur->Base.Pays.Creer([](TypePays& pays) { pays.Nom = pays.Nationalite = "Perdu"; }));
  Redemarrer([] {});
  EXPECT_THAT(journal.Texte, AllOf(HasSubstr("est gardé dans"), HasSubstr("PAYS")));
}

TEST_F(RepriseAuDemarrage, AnEmptyReferenceIsToldAndCostsNoCopyOfTheBase) {
  TXiTrajetSite& trajets = serveur->Base.TrajetSite;
  trajets.CreerArticle({.Ident = trajets.GetIdentValide()});  // without its sites
  serveur->NetBase.EnregistrerBase();
  const auto fichiers = [this] { return std::distance(std::filesystem::directory_iterator(dossier / ""), {}); };
  const auto avant = fichiers();
  for (int tour = 0; tour < 2; ++tour) {
    Redemarrer([] {});
    EXPECT_THAT(journal.Texte, HasSubstr("manque un lien"));
    EXPECT_EQ(serveur->Base.TrajetSite.NombreArticles(), 1u);
  }
  EXPECT_EQ(fichiers(), avant);
  Redemarrer([this] {
    Octets base = LireFichier(fichier);
    RemplacerFichier(fichier, base + Octets("\0\0\0\0CMD?", 8));
  });
  EXPECT_THAT(journal.Texte, HasSubstr("est gardé dans"));
  EXPECT_EQ(fichiers(), avant + 1);
}

TEST_F(RepriseAuDemarrage, AMissingFolderIsToldAndPartialCopiesGo) {
  Joindre("a");
  const std::string copies[] = {".Ecole.cmx.abcdefgh", ".Ecole.profils.12345678",
                                ".Ecole.cmx.20260901-080000.a1b2c3d4"};
  Redemarrer([&] {
    for (const std::string& copie : copies) RemplacerFichier(dossier / copie, "");
    for (const char* autre : {".Ecole2.cmx.abcdefgh", ".Ecole.cmx.notes"}) RemplacerFichier(dossier / autre, "");
    remove_all(documents.parent_path());
  });
  EXPECT_THAT(journal.Texte, HasSubstr(documents.parent_path().native()));
  for (const std::string& copie : copies) EXPECT_FALSE(exists(dossier / copie)) << copie;
  for (const char* autre : {".Ecole2.cmx.abcdefgh", ".Ecole.cmx.notes"}) EXPECT_TRUE(exists(dossier / autre)) << autre;
  Redemarrer([&] { create_directory(documents.parent_path()); });
  EXPECT_THAT(journal.Texte, HasSubstr((documents / "a").native()));
  Redemarrer([&] {
    create_directory(documents);
    RemplacerFichier(documents / "a", "a");
  });
  EXPECT_EQ(journal.Texte, "");
}

}  // namespace
