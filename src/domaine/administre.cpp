/*
 * Declares Genre before the number, since it selects the table referred to: groups for Grp, users
 * for User.
 */
#include "domaine/administre.h"

Declare<TypeAdministre> DeclareAdministre() {
  using R = TypeAdministre;
  return Declare<R>()
      .champ("Genre", &R::Genre)
      .refGenre("NumeroAdministre", &R::NumeroAdministre, "Genre", {"TXiCopieGroupeUtilisateur", "TXiCopieUtilisateur"},
                Nul::Interdit, kMuette);
}
