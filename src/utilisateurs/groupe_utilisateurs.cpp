#include "utilisateurs/groupe_utilisateurs.h"

TXiGroupeUtilisateurs::TXiGroupeUtilisateurs()
    : TXiFusionnable(Declare<R>("TXiGroupeUtilisateurs", "GroupeUtilisateurs")
                         .champ("Ident", &R::Ident)
                         .champ("Nom", &R::Nom)
                         .champ("Autorisations", &R::Autorisations)
                         .champ("Droits", &R::Droits)
                         .champ("DeconnexionAuto", &R::DeconnexionAuto)
                         .champ("DelaiDeconnexion", &R::DelaiDeconnexion)) {}

void TXiGroupeUtilisateurs::Assign(const TXiGroupeUtilisateurs& autre) {
  TXiFusionnable::Assign(autre);
  FNumeroGroupeAdministration = IdentEnNumero(autre.NumeroEnIdent(autre.FNumeroGroupeAdministration));
}

// An access that nobody knows must not pass for the right to modify.
void TXiGroupeUtilisateurs::ApresLecture(R&, ContexteLecture& contexte) const {
  if (contexte.erreurs) throw EReadError();
}
