#include "liaison/liaison.h"
#include "liaison/services/declarer.h"
#include "liaison/utilisateurs/administration.h"
#include "liaison/utilisateurs/client_base_utilisateur.h"
#include "liaison/utilisateurs/ordres.h"
#include "liaison/utilisateurs/serveur_base_utilisateur.h"
#include "liaison/utilisateurs/services.h"
#include "tests/application/dossier.h"
#include "tests/domaine/base.h"
#include "tests/domaine/octets.h"
#include "utilisateurs/comptes_serveur.h"
#include "utilisateurs/gestion_utilisateur_connecte.h"

namespace {

using testing::HasSubstr;

// One direction of a link: orders are written, read again by their name, executed at the other end, and answered.
struct Fil : TInterlocuteur {
  Fil(const Hote& ici, const Hote& enFace, const Appelant* client)
      : TInterlocuteur(ici, TComportementSynchrone), EnFace(enFace), Client(client) {}

  IResultat TraiterSynchrone(TOrdreReseau& ordre, Integer autorisations) override {
    TBinaryFormatter demande, reponse;
    demande.SerialiserObjet(&ordre, FormatSerialisation::Complet);
    Envois.push_back(demande.Contenu());
    const auto recu = Recevoir(demande.Contenu());
    if (Client && !recu->EstPermis(*Client)) return std::make_shared<TErreur>("refusé");
    try {
      recu->TraiterLocalement({EnFace, autorisations, Client});
    } catch (const std::exception& erreur) {
      return std::make_shared<TErreur>(erreur.what());
    }
    recu->SerialiserReponse(reponse);
    Lecteur lecteur(reponse.Contenu());
    ordre.DeserialiserReponse(lecteur);
    if (const auto suite = std::exchange(ApresLaReponse, nullptr)) suite();
    return nullptr;
  }
  IResultat TraiterAsynchrone(TOrdreReseau& ordre, Integer autorisations) override {
    return TraiterSynchrone(ordre, autorisations);
  }
  static std::shared_ptr<TOrdreReseau> Recevoir(std::string_view octets) {
    return std::dynamic_pointer_cast<TOrdreReseau>(Lecteur(octets).DeserialiserObjet(FormatSerialisation::Complet));
  }

  const Hote& EnFace;
  const Appelant* Client;
  std::vector<Octets> Envois;
  std::function<void()> ApresLaReponse;
};

struct UtilisateursDistants : testing::Test {
  UtilisateursDistants() {
    DeclarerClassesLiaison();
    hoteServeur.Offrir(offres);
    appelant.Profil.SetIdentProfilServeurEnCours(comptes.IdentProfil());
    appelant.SetValeurLogin("SPR");
    EXPECT_EQ(client.DemanderInfosProfilsServeurs(versServeur), nullptr);
  }
  void Loguer() {
    lien.Logue = true;
    ASSERT_EQ(client.DemanderInfosUtilisateurs(versServeur), nullptr);
  }
  Cardinal Creer(const std::string& login) {
    Cardinal numero = 0;
    Acceder<IServiceUtilisateur>(copie).Creer("M. " + login, CrypterLogin(login), GU_Standard, numero);
    return numero;
  }
  bool CopieEgale() { return gestion.SerialiserDansFlux(false) == comptes.Gestion().SerialiserDansFlux(false); }

  DossierDeTest dossier;
  BaseCX baseServeur, baseClient;
  Hote hoteServeur, hoteClient;
  Appelant lien;
  Fil versServeur{hoteClient, hoteServeur, &lien}, versClient{hoteServeur, hoteClient, nullptr};
  TComptesServeur comptes{dossier / "Demo.profils", "Demo"};
  TGestionUtilisateurConnecte appelant{comptes.Gestion().GetBaseXiUTI(), baseServeur.Xi};
  TGestionnaireIdentificationReseau offres;
  ServeurBaseUtilisateur serveur{hoteServeur, comptes.Gestion(), baseServeur.Xi, appelant, offres, versClient};
  TGestionBaseUtilisateurs gestion{modeCli};
  TBaseXiUtilisateurs& copie = gestion.GetBaseXiUTI();
  ClientBaseUtilisateur client{hoteClient, gestion, baseClient.Xi};
  TAdministrationUtilisateurs administration{copie};
  const Octets droits = EnsembleEnTableauDroits(DroitsParDefautConsultation);
};

TEST_F(UtilisateursDistants, AvantLeLoginSeulsLesProfilsSeVoient) {
  EXPECT_EQ(copie.ProfilServeur.Get(1).Nom, "Demo");
  EXPECT_NE(client.DemanderInfosUtilisateurs(versServeur), nullptr);
  EXPECT_EQ(copie.Utilisateur.NombreArticles(), 0u);
  Cardinal groupe = 0;
  EXPECT_FALSE(administration.CreerGroupeUtilisateurs("G", GA_Admin, droits, groupe));
  Loguer();
  EXPECT_TRUE(CopieEgale());
  TOrdreModificationUtilisateur forge(copie, GM_Modification, 1);
  EXPECT_NE(forge.Executer(versServeur), nullptr);
}

TEST_F(UtilisateursDistants, ChaqueOperationEstDansLeFichierEtDansLaCopie) {
  Loguer();
  Cardinal groupe = 0, profil = 0;
  ASSERT_TRUE(administration.CreerGroupeUtilisateurs("Accueil", GA_Consult, droits, groupe));
  ASSERT_TRUE(administration.CreerProfilServeur({.Nom = "Annexe", .PortTcpEcoute = "50000"}, profil));
  const Cardinal anne = Creer("anne"), marc = Creer("marc");
  const std::function<bool()> operations[] = {
      [&] { return administration.RenommerGroupeUtilisateurs(groupe, "Loge"); },
      [&] { return administration.ModifierAutorisationsGroupe(groupe, GA_Modif); },
      [&] { return administration.EnregistrerDroitsFonctionnelsGroupe(groupe, {TypeDroit::ReservationDeSalle}); },
      [&] { return administration.ModifierDeconnexionAutomatiqueGroupe(groupe, true, 60); },
      [&] { return administration.AffecterUtilisateur(anne, copie.GroupeUtilisateurs.NumeroDeNom("Consultation"), 1); },
      [&] { return administration.AffecterUtilisateur(anne, groupe, 1); },
      [&] { return administration.AffecterUtilisateur(marc, groupe, profil); },
      [&] {
        return administration.SupprimerAffectationUtilisateur(
            copie.AffectationUtilisateur.FIndexParUtilisateur.Trouver(marc));
      },
      [&] { return administration.AffecterUtilisateur(marc, groupe, profil); },
      [&] { return administration.SupprimerProfilServeur(profil); }};
  for (const auto& operation : operations) {
    const Octets avant = LireFichier(dossier / "Demo.profils");
    ASSERT_TRUE(operation()) << &operation - operations << TexteComplet(administration.DerniereErreur());
    EXPECT_NE(LireFichier(dossier / "Demo.profils"), avant);
    EXPECT_TRUE(CopieEgale()) << &operation - operations;
  }
  const TypeGroupeUtilisateurs& loge = *copie.AffectationUtilisateur.GroupeDeLUtilisateurPourLeProfil(anne, 1);
  EXPECT_EQ(std::tuple(loge.Nom, loge.Autorisations, loge.Droits[0], loge.DelaiDeconnexion),
            std::tuple("Loge", GA_Modif, 8, 60u));
  EXPECT_FALSE(copie.AffectationUtilisateur.LUtilisateurEstAffecte(marc));
}

TEST_F(UtilisateursDistants, UnGroupePartAvecSesMembresSaufLInvite) {
  Loguer();
  const Cardinal groupe = copie.GroupeUtilisateurs.NumeroDeNom("Consultation"), anne = Creer("anne");
  Cardinal profil = 0;
  administration.CreerProfilServeur({.Nom = "Annexe", .PortTcpEcoute = "50000"}, profil);
  for (const Cardinal sur : {1u, profil}) administration.AffecterUtilisateur(anne, groupe, sur);
  administration.AffecterUtilisateur(copie.Utilisateur.FNumeroInvite, groupe, 1);
  EXPECT_TRUE(administration.SupprimerGroupeUtilisateurs(groupe, TAdministrationUtilisateurs::Membres::Supprimes));
  EXPECT_EQ(copie.Utilisateur.NombreArticles(), 2u);
  EXPECT_EQ(copie.AffectationUtilisateur.NombreArticles(), 0u);
  EXPECT_TRUE(CopieEgale());
}

TEST_F(UtilisateursDistants, UnRefusEstFauxEtNeChangeRien) {
  Loguer();
  const Cardinal groupe = copie.GroupeUtilisateurs.NumeroDeNom("Consultation"),
                 chefs = copie.GroupeUtilisateurs.FNumeroGroupeAdministration;
  const Cardinal anne = Creer("anne");
  administration.AffecterUtilisateur(anne, copie.GroupeUtilisateurs.NumeroDeNom("Modification"), 1);
  versClient.Envois.clear();
  Cardinal cree = 0;
  EXPECT_FALSE(administration.RenommerGroupeUtilisateurs(groupe, "modification"));
  EXPECT_FALSE(administration.RenommerGroupeUtilisateurs(chefs, "Chefs"));
  EXPECT_FALSE(administration.SupprimerGroupeUtilisateurs(chefs, TAdministrationUtilisateurs::Membres::Gardes));
  EXPECT_FALSE(administration.ModifierDroitsGroupe(groupe, droits));
  EXPECT_FALSE(administration.CreerGroupeUtilisateurs("Court", GA_Consult, "x", cree));
  EXPECT_FALSE(administration.CreerProfilServeur({.Nom = "Annexe", .PortTcpEcoute = "70000"}, cree));
  EXPECT_FALSE(administration.AffecterUtilisateur(0, groupe, 1));
  EXPECT_FALSE(administration.SupprimerProfilServeur(1));
  EXPECT_ANY_THROW(Acceder<IServiceUtilisateur>(copie).Supprimer(copie.Utilisateur.FNumeroSuperviseur));
  EXPECT_ANY_THROW(Acceder<IServiceUtilisateur>(copie).Reserve4());
  appelant.SetValeurLogin("anne");
  EXPECT_FALSE(administration.AffecterUtilisateur(anne, chefs, 1));
  EXPECT_THAT(TexteComplet(administration.DerniereErreur()), HasSubstr("Seul un administrateur"));
  EXPECT_EQ(versClient.Envois.size(), 0u);
  EXPECT_TRUE(CopieEgale());
}

TEST_F(UtilisateursDistants, UnChangementQuiSuitLaReponseDePresNEstPasPerdu) {
  versServeur.ApresLaReponse = [&] { comptes.DefinirAdministrateur("web", "x"); };
  Loguer();
  EXPECT_NE(copie.Utilisateur.NumeroDeLoginEnClair("web"), 0u);
  EXPECT_TRUE(CopieEgale());
}

TEST_F(UtilisateursDistants, LesOrdresOntLeursOctets) {
  Loguer();
  comptes.DefinirAdministrateur("web", "x");
  comptes.MettreEnService("Demo.cmx", 50000);
  ASSERT_EQ(versClient.Envois.size(), 4u);
  const TypeUtilisateur& web = copie.Utilisateur.Get(3);
  EXPECT_EQ(versClient.Envois[1], Net("TORDREMODIFICATIONUTILISATEUR", false, 1, 3u, 3u, "WEB",
                                      LoginCrypteEnHexadecimal(web.LoginUtilisateur),
                                      MotDePasseCrypteEnHexadecimal(web.MotDePasse), false, true, 4, "", ""));
  EXPECT_EQ(versClient.Envois[2], Net("TORDREMODIFICATIONAFFECTATIONUTILISATEUR", false, 0, 1u, 1u, 1u, 1u, 3u));
  EXPECT_EQ(versClient.Envois[3], Net("TORDREMODIFICATIONPROFILSERVEUR", false, 1, 1u, 1u, "Demo", "50000", "Demo.cmx",
                                      "", 0, std::uint16_t{50000}, true, true) +
                                      Zeros(4 + 268) + Net(comptes.Profil().HeureActivation));
  EXPECT_EQ(Acceder<IServiceUtilisateur>(copie).Supprimer.Indice, 11);
  EXPECT_EQ(Acceder<IServiceProfilServeur>(copie).Supprimer.Indice, 12);
}

TEST_F(UtilisateursDistants, UnOrdreQuiNeSAppliquePasNEstPasAnnonce) {
  Loguer();
  std::vector<std::pair<TypeGenreModif, Cardinal>> annonces;
  const auto abonnement = copie.GroupeUtilisateurs.SurChangement.Add(
      [&](TypeGenreModif genre, Cardinal ident) { annonces.emplace_back(genre, ident); });
  const auto recevoir = [&](const Octets& champs) {
    Fil::Recevoir(Net("TORDREMODIFICATIONGROUPEUTILISATEURS", false) + champs)->TraiterLocalement({hoteClient});
  };
  recevoir(Net(1, 9u, 9u, "Inconnu", 3, "", false, 60u));
  recevoir(Net(0, 9u, 9u, "CONSULTATION", 3, "", false, 60u));
  recevoir(Net(2, 9u));
  EXPECT_THROW(recevoir(Net(0, 9u, 9u, "Neuf", 4, "", false, 60u)), EReadError);
  EXPECT_THROW(recevoir(Net(3, 9u)), EReadError);
  recevoir(Net(0, 9u, 9u, "Neuf", 3, "", false, 60u));
  recevoir(Net(2, 9u));
  EXPECT_THAT(annonces, testing::ElementsAre(std::pair(GM_Creation, 9u), std::pair(GM_Suppression, 9u)));
}

}  // namespace
