/*
 * Checks which rights a connected user has, as the joint result of its login, its group in the
 * current profile and the kind of access that group gives. The fixture ties a timetable base and
 * an accounts base to one connected user, in client mode or, through the derived fixture, in
 * server mode. Tests change the accounts after the login is set, because the answers must follow
 * the base as it changes. Login entry and the copies of users kept in the timetable are covered
 * too.
 */
#include "domaine/tables.h"
#include "tests/domaine/base.h"
#include "tests/utilisateurs/base.h"
#include "utilisateurs/identification.h"
#include "utilisateurs/lien_copies.h"

namespace {

using enum TypeDroit;

struct UtilisateurConnecte : testing::Test {
  explicit UtilisateurConnecte(TypeModeBaseUtilisateur mode = modeCli) : comptes(mode) {
    // The profile is chosen by ident, while Creer returned a number, hence the conversion.
    connecte.Profil.SetIdentProfilServeurEnCours(comptes.Xi.ProfilServeur.NumeroEnIdent(profil));
  }
  BaseCX emploiDuTemps;
  BaseDeComptes comptes;
  // Needs comptes, as connecte below needs both bases, so these members must keep their order.
  const Cardinal profil = comptes.Profil("Demo", "49300");
  TGestionUtilisateurConnecte connecte{comptes.Xi, emploiDuTemps.Xi};
};
struct UtilisateurDuServeur : UtilisateurConnecte {
  UtilisateurDuServeur() : UtilisateurConnecte(modeSrv) {}
};

TEST(Droits, UnAncienEnsembleEstComplete) {
  const TypeEnsembleDroits deTous = DroitsDesBits(6, 23) | TypeEnsembleDroits{26, 30, 31, 32, 54, 103};
  // Each stored set goes out to bytes and back. Right 1 brings 27 and 33 along, right 2 brings 24
  // and 25; the last set is not completed, and merely loses 29 and 200.
  const std::pair<TypeEnsembleDroits, TypeEnsembleDroits> cas[] = {{{}, deTous},
                                                                   {{1}, deTous | TypeEnsembleDroits{1, 27, 33}},
                                                                   {{2}, deTous | TypeEnsembleDroits{2, 24, 25}},
                                                                   {{1, 2, 29, 54, 200}, {1, 2, 54}}};
  for (const auto& [stocke, lu] : cas)
    EXPECT_EQ(DroitsFonctionnelsEnEnsemble(EnsembleEnDroitsFonctionnels(stocke)), lu);
  // Bits are counted from the lowest of the first byte: 0x02 there is right 1, and 0x01 in the
  // second byte is right 8.
  EXPECT_EQ(TableauEnEnsembleDroits("\x02\x01"), (TypeEnsembleDroits{1, 8}));
}

TEST_F(UtilisateurConnecte, ALesDroitsDeSonGroupeSousLeMasqueDeSonAcces) {
  comptes.Affecter(comptes.Utilisateur("lise"), "Consultation", profil);
  comptes.Affecter(comptes.Utilisateur("marc"), "Modification", profil);
  // Consultation is given every right, so what lise is still denied comes from the mask of her
  // access and not from her group.
  comptes.Xi.GroupeUtilisateurs.Modifier(comptes.Xi.GroupeUtilisateurs.NumeroDeNom("Consultation"),
                                         [](auto& g) { g.Droits = EnsembleEnTableauDroits(TousLesDroits); });
  const std::tuple<const char*, TypeGenreAutorisation, bool, bool, bool> cas[] = {
      {"", GA_Modif, true, true, false},
      {"inv", GA_Modif, true, true, false},
      {"spr", GA_Admin, true, true, false},
      {"marc", GA_Modif, true, false, false},
      {"lise", GA_Consult, false, false, true}};
  for (const auto& [login, autorisations, cours, sms, consulte] : cas) {
    SCOPED_TRACE(login);
    connecte.SetValeurLogin(login);
    EXPECT_EQ(connecte.AutorisationsUtilisateurConnecte(), autorisations);
    EXPECT_EQ(connecte.ALeDroit(CreationDeCours), cours);
    EXPECT_EQ(connecte.ALeDroit(ActivationEmissionSMS), sms);
    EXPECT_EQ(connecte.ALeDroit(CoursConsult), consulte);
    EXPECT_FALSE(connecte.EstAdministrateurDuProfil());
  }
  // The loop ended with lise, who may only consult, yet the deletion is allowed while this
  // transaction is open.
  const auto essai = emploiDuTemps.Xi.CreerTransaction(true);
  EXPECT_TRUE(connecte.ALeDroit(SuppressionDeSalle));
}

TEST_F(UtilisateurConnecte, TrouveSonIdentQuandLesUtilisateursArrivent) {
  // The login is set before its user exists, so the ident is 0 at first; creating Anne is enough
  // to match it, blanks and case aside.
  connecte.SetValeurLogin(" anne ");
  EXPECT_EQ(connecte.GetIdent(), 0u);
  const Cardinal anne = comptes.Utilisateur("Anne", "secret");
  EXPECT_EQ(connecte.GetNumero(), anne);
  const auto verifier = [&](const char* login, const TypeMotDePasseCrypte& motDePasse) {
    return connecte.VerifierUtilisateurPourConnexion(CrypterLogin(login), motDePasse).Resultat;
  };
  EXPECT_EQ(verifier("anne", CrypterMotDePasse("secret")), LoginOk);
  // CrypterMotDePasse puts the password in capitals first, this variant keeps it as typed, so the
  // two encrypted forms differ.
  EXPECT_EQ(verifier("anne", CrypterMotDePasseTelQuel("secret")), MotDePasseIncorrect);
  EXPECT_EQ(verifier("anna", CrypterMotDePasse("secret")), LoginInconnu);
  // Losing its user takes the ordinary right away from the login, and the consistency check throws
  // because no ident answers to it any more.
  comptes.Xi.Utilisateur.DetruireCS(anne);
  EXPECT_FALSE(connecte.ALeDroit(CreationDeCours));
  EXPECT_TRUE(connecte.ALeDroit(AutoriserEditionCalendrier));
  EXPECT_THROW(connecte.TestSynchroLoginIdent(), std::logic_error);
}

TEST_F(UtilisateurConnecte, SeLogueEnInviteAvecLeCompteSaisi) {
  // A minimal state machine that reports the last state asked for as the current one.
  struct : IMachineEtatClient {
    void Interrompre(TypeEtatClient) override {}
    TypeEtatClient GetEtatCourant() const override { return demande; }
    void DemanderPassageEtat(TypeEtatClient etat) override { demande = etat; }
    void ForcerChangementEtatClient() override {}
    TypeEtatClient demande{};
  } machine;
  comptes.Utilisateur("web");
  TSaisieIdentification saisie(connecte);
  saisie.Valider("web", "secret", machine);
  EXPECT_EQ(machine.demande, TypeEtatClient::EHC_LoginControleurSaisi);
  EXPECT_EQ(connecte.GetNumero(), comptes.Xi.Utilisateur.FNumeroInvite);
  // The connection is made as the guest; what was typed travels in the extended part, the password
  // in capitals.
  EXPECT_EQ(DecrypterLogin(saisie.Identification().Login), "INV");
  EXPECT_EQ(DecrypterMotDePasse(saisie.Identification().MotDePasseEtendu), "SECRET");
  EXPECT_THAT(saisie.AvertissementSansGroupe("web"), testing::ContainsRegex("WEB .* Demo"));
  // Neither SPR nor an unknown login gets the warning; joined, the two answers are empty only if
  // both are.
  EXPECT_EQ(saisie.AvertissementSansGroupe("spr") + saisie.AvertissementSansGroupe("personne"), "");
}

TEST_F(UtilisateurDuServeur, ChangePourUnAppelEtNeGagneRienAPerdreSonGroupe) {
  const Cardinal anne = comptes.Utilisateur("anne"), affectation = comptes.Affecter(anne, "Administration", profil);
  {
    const AuNomDe appel(connecte, comptes.Xi.Utilisateur.NumeroEnIdent(anne));
    EXPECT_TRUE(connecte.EstAdministrateurDuProfil());
    // The group is lost in the middle of the call, and the rights must fall at once instead of
    // lasting until appel ends.
    comptes.Xi.AffectationUtilisateur.DetruireCS(affectation);
    EXPECT_FALSE(connecte.EstAdministrateurDuProfil());
    EXPECT_FALSE(connecte.ALeDroit(SuppressionDeCours));
    EXPECT_EQ(connecte.AutorisationsUtilisateurConnecte(), GA_Consult);
  }
  // The end of the block destroys appel, which puts back the former user, here none.
  EXPECT_EQ(connecte.GetIdent(), 0u);
}

TEST_F(UtilisateurDuServeur, NHeritePasDeLaCopieDUnUtilisateurSupprime) {
  const TLienCopiesUtilisateurs lien(emploiDuTemps.Xi, comptes.Xi);
  const Cardinal anne = comptes.Utilisateur("anne");
  emploiDuTemps.Xi.CopieUtilisateur.Creer([&](auto& copie) { copie.NoOriginal = anne; });
  comptes.Gestion.Modifier([&] { comptes.Xi.Utilisateur.DetruireCS(anne); });
  // The number must really be reused, or the next line would prove nothing: marc would otherwise
  // find the copy made for anne.
  ASSERT_EQ(comptes.Utilisateur("marc"), anne);
  EXPECT_EQ(emploiDuTemps.Xi.CopieUtilisateur.GetCopieUtilisateurDeNoOriginal(anne), 0u);
}

}  // namespace
