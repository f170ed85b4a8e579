#include "utilisateurs/articles_initiaux.h"

void TGestionnaireUtilisateursInitiaux::GererArticlesPreExistants(bool chercherSeulement) {
  FUtilisateurs.OublierPreExistants();
  FUtilisateurs.FNumeroSuperviseur =
      Gerer(GU_SuperUtilisateur, RS_UtilisateurSuperviseur, kLoginSuperviseur, chercherSeulement);
  FUtilisateurs.FNumeroInvite = Gerer(GU_Invite, RS_UtilisateurInvite, kLoginInvite, chercherSeulement);
}

Cardinal TGestionnaireUtilisateursInitiaux::Gerer(TypeGenreUtilisateur genre, const Texte& nom, std::string_view login,
                                                  bool chercherSeulement) {
  Cardinal numero = FUtilisateurs.FIndexParGenre.Trouver(genre);
  const bool placeLibre =
      FUtilisateurs.NumeroDeLoginEnClair(login) == 0 && FUtilisateurs.FIndexParNom.Trouver(nom()) == 0;
  if (numero == 0 && !chercherSeulement && placeLibre) {
    numero = FUtilisateurs.Creer([&](TypeUtilisateur& utilisateur) {
      utilisateur.GenreUtilisateur = genre;
      utilisateur.NomUtilisateur = nom();
      utilisateur.LoginUtilisateur = CrypterLogin(login);
    });
  }
  FUtilisateurs.AjouterPreExistant(numero);
  return numero;
}

void TGestionnaireGroupesUtilisateursInitiauxCX::GererArticlesPreExistants(bool chercherSeulement) {
  Cardinal numero = FGroupes.FIndexParAutorisations.Trouver(GA_Admin);
  if (numero == 0) numero = FGroupes.NumeroDeNom(RS_NomGroupeAdministration());
  if (numero == 0 && !chercherSeulement) numero = Creer(RS_NomGroupeAdministration, GA_Admin);
  FGroupes.FNumeroGroupeAdministration = numero;
  FGroupes.OublierPreExistants();
  FGroupes.AjouterPreExistant(numero);
}

void TGestionnaireGroupesUtilisateursInitiauxCX::GererArticlesExemples(Cardinal nombreArticlesInitiaux) {
  if (nombreArticlesInitiaux != 0) return;
  Creer(RS_NomGroupeModification, GA_Modif);
  Creer(RS_NomGroupeConsultation, GA_Consult);
}

Cardinal TGestionnaireGroupesUtilisateursInitiauxCX::Creer(const Texte& nom, TypeGenreAutorisation autorisations) {
  return FGroupes.Creer([&](TypeGroupeUtilisateurs& groupe) {
    groupe.Nom = nom();
    groupe.Autorisations = autorisations;
    groupe.Droits = DroitsInitiauxGroupe(autorisations);
  });
}

Octets DroitsInitiauxGroupe(TypeGenreAutorisation autorisations) {
  return EnsembleEnTableauDroits(autorisations == GA_Admin ? TousLesDroits
                                                           : DroitsParDefautSelonAutorisations(autorisations));
}
