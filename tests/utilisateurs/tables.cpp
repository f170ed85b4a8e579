#include "plateforme/reseau/noms.h"
#include "tests/utilisateurs/base.h"

TEST(ProfilsServeurs, ProposentUnPortLibre) {
  const std::pair<std::vector<std::string>, int> cas[] = {{{}, 7},
                                                          {{"49300", "49301"}, 49302},
                                                          {{"8080", "9000"}, 49153},
                                                          {{"50000abc", "inconnu"}, 50001},
                                                          {{"65535", "50000"}, 49999},
                                                          {{"65535", "49152", "49153"}, 49154}};
  for (const auto& [ports, attendu] : cas) {
    BaseDeComptes base;
    for (const std::string& port : ports) base.Profil("P" + port, port);
    EXPECT_EQ(base.Xi.ProfilServeur.GetPremierPortTCPLibre(7), attendu);
  }
}

TEST(ProfilsServeurs, SontDeCePosteParLeNomEtLAdresse) {
  BaseDeComptes base;
  const Cardinal numero = base.Profil("Demo", "49300");
  const auto estLocal = [&](const std::string& poste, std::array<std::uint8_t, 4> adresse) {
    base.Xi.ProfilServeur.Modifier(
        numero, [&](TypeProfilServeur& p) { std::tie(p.PosteHote, p.AdresseHote) = std::tie(poste, adresse); });
    return base.Xi.ProfilServeur.EstAssocieAuPosteLocal(numero);
  };
  EXPECT_TRUE(estLocal("", {}));
  EXPECT_TRUE(estLocal(NomHoteLocal(), {127, 0, 0, 1}));
  EXPECT_FALSE(estLocal(NomHoteLocal(), {203, 0, 113, 9}));
  EXPECT_FALSE(estLocal(NomHoteLocal() + "x", {127, 0, 0, 1}));
}

TEST(TablesUtilisateurs, RefusentCeQuiNeDiffereQueParLaCasse) {
  BaseDeComptes base;
  const Cardinal profil = base.Profil("Demo", "ftp"), anne = base.Utilisateur("anne");
  base.Affecter(anne, "Consultation", profil);
  EXPECT_ANY_THROW(base.Profil("DEMO", "1"));
  EXPECT_ANY_THROW(base.Profil("Autre", "FTP"));
  EXPECT_ANY_THROW(base.Utilisateur(" Anne "));
  EXPECT_ANY_THROW(base.Affecter(anne, "Modification", profil));
  EXPECT_EQ(base.Xi.Utilisateur.NumeroDeLoginEnClair(" aNNe"), anne);
}

TEST(TablesUtilisateurs, UneCopieGardeLesArticlesInitiaux) {
  BaseDeComptes base;
  TBaseXiUtilisateurs copie(1, modeCli);
  copie.Utilisateur.Assign(base.Xi.Utilisateur);
  copie.GroupeUtilisateurs.Assign(base.Xi.GroupeUtilisateurs);
  EXPECT_EQ(copie.Utilisateur.FNumeroInvite, copie.Utilisateur.NumeroDeLoginEnClair("INV"));
  EXPECT_FALSE(copie.Utilisateur.EstSupprimable(copie.Utilisateur.FNumeroSuperviseur));
  EXPECT_TRUE(copie.GroupeUtilisateurs.EstSuperGroupe(copie.GroupeUtilisateurs.FNumeroGroupeAdministration));
}

TEST(Affectations, DisentQuiEstQuoiSurUnProfil) {
  BaseDeComptes base;
  const Cardinal profil = base.Profil("Demo", "1"), autre = base.Profil("Autre", "2");
  const auto membre = [&](const std::string& login, std::string_view groupe, Cardinal sur) {
    const Cardinal numero = base.Utilisateur(login);
    base.Affecter(numero, groupe, sur);
    return numero;
  };
  base.Affecter(base.Xi.Utilisateur.FNumeroInvite, "Administration", profil);
  const struct {
    Cardinal utilisateur;
    TypeGenreAutorisation autorisations;
    bool administrateur, modifiant, connu, affecte, administrateurQuelquePart;
  } cas[] = {{base.Xi.Utilisateur.FNumeroSuperviseur, GA_Admin, true, true, true, true, true},
             {base.Xi.Utilisateur.FNumeroInvite, GA_Admin, false, true, true, true, true},
             {membre("a", "Administration", profil), GA_Admin, true, true, true, true, true},
             {membre("m", "Modification", profil), GA_Modif, false, true, true, true, false},
             {membre("c", "Consultation", profil), GA_Consult, false, false, true, true, false},
             {membre("x", "Administration", autre), GA_Consult, false, false, false, true, true},
             {base.Utilisateur("seul"), GA_Consult, false, false, false, false, false},
             {0, GA_Consult, false, false, false, false, false}};
  const TXiAffectationUtilisateur& table = base.Xi.AffectationUtilisateur;
  for (const auto& c : cas) {
    SCOPED_TRACE(c.utilisateur);
    EXPECT_EQ(table.AutorisationsDeLUtilisateurPourLeProfil(c.utilisateur, profil), c.autorisations);
    EXPECT_EQ(table.LUtilisateurEstAdministrateurDuProfilServeur(c.utilisateur, profil), c.administrateur);
    EXPECT_EQ(table.LUtilisateurEstModifiantDuProfilServeur(c.utilisateur, profil), c.modifiant);
    EXPECT_EQ(table.LUtilisateurEstConnuDuProfilServeur(c.utilisateur, profil), c.connu);
    EXPECT_EQ(table.LUtilisateurEstAffecte(c.utilisateur), c.affecte);
    EXPECT_EQ(table.UtilisateurEstAdministrateurDAuMoinsUnServeur(c.utilisateur), c.administrateurQuelquePart);
  }
}

TEST(Affectations, PersonneNEstSuperviseurDUneBaseSansUtilisateurs) {
  const TBaseXiUtilisateurs vide(0, modeSrv);
  EXPECT_FALSE(vide.AffectationUtilisateur.LUtilisateurEstAdministrateurDuProfilServeur(0, 0));
}
