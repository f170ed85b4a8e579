/*
 * Answers what the connected account may do. SetLogin keeps the login and GetIdent turns it into
 * an Ident once the users are there; from the Ident come the account, its group for the current
 * server profile and its rights, cut down to what the group's level allows. Three cases run
 * through the methods: Ident 0 is nobody, an Ident without an article is a deleted account, and an
 * account without a group falls back on AutorisationsSansGroupe.
 */
#include "utilisateurs/gestion_utilisateur_connecte.h"

void TGestionUtilisateurConnecte::SetLogin(const TypeLoginCrypte& login) {
  FLogin = login;
  FAUnLogin = !DecrypterLogin(login).empty();
  // Without this reset GetIdent would keep the Ident of the user before.
  FIdent = 0;
  SetIdentSiNecessaire();
}

// A 0 is not remembered as an answer: while there is a login, each call searches again until it is
// found.
Cardinal TGestionUtilisateurConnecte::GetIdent() const {
  if (FIdent == 0 && FAUnLogin) FIdent = FBase.Utilisateur.IdentUtilisateurDeLogin(FLogin);
  return FIdent;
}

void TGestionUtilisateurConnecte::TestSynchroLoginIdent() const {
  if (FIdent != 0 && FBase.Utilisateur.LoginUtilisateurDIdent(FIdent) != FLogin) {
    throw std::logic_error("Le login et l'Ident de l'utilisateur connecté sont désynchronisés");
  }
}

auto TGestionUtilisateurConnecte::VerifierUtilisateurPourConnexion(const TypeLoginCrypte& login,
                                                                   const TypeMotDePasseCrypte& motDePasse) const
    -> TypeVerification {
  const Cardinal numero = FBase.Utilisateur.NumeroDeLogin(login);
  if (numero == 0) return {LoginInconnu, 0};
  const bool exact = DecrypterMotDePasse(FBase.Utilisateur.Get(numero).MotDePasse) == DecrypterMotDePasse(motDePasse);
  return {exact ? LoginOk : MotDePasseIncorrect, numero};
}

bool TGestionUtilisateurConnecte::EstSuperUtilisateur() const {
  const TypeUtilisateur* utilisateur = FBase.Utilisateur.TryGet(GetNumero());
  return utilisateur && TXiUtilisateur::EstSuperUtilisateur(*utilisateur);
}

bool TGestionUtilisateurConnecte::EstAdministrateurDuProfil() const {
  return FBase.Mode == modeSrv && FBase.AffectationUtilisateur.LUtilisateurEstAdministrateurDuProfilServeur(
                                      GetNumero(), NumeroProfilServeurEnCours());
}

// A client works as the guest, who has no group, and leaves the refusing to the main server. There, an account that
// loses its group while it is logged in must not gain by it.
TypeGenreAutorisation TGestionUtilisateurConnecte::AutorisationsSansGroupe() const {
  return FBase.Mode == modeSrv ? GA_Consult : GA_Modif;
}

TypeGenreAutorisation TGestionUtilisateurConnecte::AutorisationsUtilisateurConnecte() const {
  // Tests the Ident, not the number: a deleted account keeps its Ident and so does not pass for
  // nobody.
  if (GetIdent() == 0) return GA_Modif;
  if (EstSuperUtilisateur()) return GA_Admin;
  const TypeGroupeUtilisateurs* groupe =
      FBase.AffectationUtilisateur.GroupeDeLUtilisateurPourLeProfil(GetNumero(), NumeroProfilServeurEnCours());
  return groupe ? groupe->Autorisations : AutorisationsSansGroupe();
}

TypeDroitsFonctionnels TGestionUtilisateurConnecte::DroitsFonctionnelsGroupe(Cardinal groupe) const {
  // Comes before Get, so in a trial even a group that is gone gives no exception.
  if (FEmploiDuTemps.EnSimulation()) return EnsembleEnDroitsFonctionnels(TousLesDroits);
  const TypeGroupeUtilisateurs& article = FBase.GroupeUtilisateurs.Get(groupe);
  return EnsembleEnDroitsFonctionnels(TableauEnEnsembleDroits(article.Droits) &
                                      MasqueDroitsSelonAutorisations(article.Autorisations));
}

TypeDroitsFonctionnels TGestionUtilisateurConnecte::DroitsFonctionnelsUtilisateur(
    const TypeUtilisateur& utilisateur) const {
  if (TXiUtilisateur::EstSuperUtilisateur(utilisateur)) {
    const Cardinal administration = FBase.GroupeUtilisateurs.FNumeroGroupeAdministration;
    return FBase.GroupeUtilisateurs.Existe(administration) ? DroitsFonctionnelsGroupe(administration)
                                                           : EnsembleEnDroitsFonctionnels(MasqueDroitsModification);
  }
  const Cardinal groupe = FBase.AffectationUtilisateur.NumeroGroupeDeLUtilisateurPourLeProfil(
      FBase.Utilisateur.IdentEnNumero(utilisateur.Ident), NumeroProfilServeurEnCours());
  return groupe != 0 ? DroitsFonctionnelsGroupe(groupe)
                     : EnsembleEnDroitsFonctionnels(MasqueDroitsSelonAutorisations(AutorisationsSansGroupe()));
}

TypeDroitsFonctionnels TGestionUtilisateurConnecte::DroitsFonctionnelsUtilisateurConnecte() const {
  if (const TypeUtilisateur* utilisateur = FBase.Utilisateur.TryGet(GetNumero())) {
    return DroitsFonctionnelsUtilisateur(*utilisateur);
  }
  // Both masks contain bit 54, NouvelleVersion, so the conversion does not take them for an old
  // set and add rights.
  return EnsembleEnDroitsFonctionnels(GetIdent() == 0 ? MasqueDroitsModification : MasqueDroitsConsultation);
}

bool TGestionUtilisateurConnecte::ALeDroit(TypeDroit droit) const {
  // Needed for accounts without a group, which the rule for trials in DroitsFonctionnelsGroupe
  // does not reach.
  if (droit == TypeDroit::CreationDeCours && FEmploiDuTemps.EnSimulation()) return true;
  return DroitsFonctionnelsUtilisateurConnecte().Contient(droit);
}

// Each exchange saves the old value and sets the new one in one step; the destructor puts both
// back, even when an exception ends the block. Nested blocks must therefore end in reverse order,
// as scopes do.
AuNomDe::AuNomDe(TGestionUtilisateurConnecte& connecte, Cardinal ident)
    : FConnecte(connecte),
      FIdentAvant(std::exchange(connecte.FIdent, ident)),
      FLoginAvant(std::exchange(connecte.FLogin, connecte.FBase.Utilisateur.LoginUtilisateurDIdent(ident))) {}

AuNomDe::~AuNomDe() {
  FConnecte.FIdent = FIdentAvant;
  FConnecte.FLogin = FLoginAvant;
}
