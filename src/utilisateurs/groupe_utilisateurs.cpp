#include "utilisateurs/groupe_utilisateurs.h"

#include "plateforme/textes.h"

TXiGroupeUtilisateurs::TXiGroupeUtilisateurs()
    : TXiFusionnable(Declare<R>("TXiGroupeUtilisateurs", "GroupeUtilisateurs")
                         .champ("Ident", &R::Ident)
                         .champ("Nom", &R::Nom)
                         .champ("Autorisations", &R::Autorisations)
                         .champ("Droits", &R::Droits)
                         .champ("DeconnexionAuto", &R::DeconnexionAuto)
                         .champ("DelaiDeconnexion", &R::DelaiDeconnexion)) {}

Cardinal TXiGroupeUtilisateurs::NumeroDeNom(std::string_view nom) const {
  for (const Cardinal numero : Numeros()) {
    if (ComparerTextes(Get(numero).Nom, nom) == 0) return numero;
  }
  return 0;
}

// An access that nobody knows must not pass for the right to modify.
void TXiGroupeUtilisateurs::ApresLecture(R&, ContexteLecture& contexte) const {
  if (contexte.erreurs) throw EReadError();
}
