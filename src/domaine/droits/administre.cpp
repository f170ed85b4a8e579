/*
 * Describes how the holder of a right is stored, and rebuilds one from old bytes that held a name
 * instead of a number. The kind byte picks the table of copies; for a user, the number of bytes
 * tells a plain name from a scrambled login.
 */
#include "domaine/droits/administre.h"

#include <fmt/format.h>

#include "domaine/base_xi.h"
#include "domaine/droits/copie_groupe_utilisateur.h"
#include "domaine/droits/copie_utilisateur.h"
#include "fondation/valeurs/chaine_courte.h"

namespace {

constexpr RegleReference kAdministre = {SiAbsent::Zero, SiAbsent::Zero, SiAbsent::Erreur, SiAbsent::Erreur,
                                        kAdministreInvalide};

}  // namespace

Declare<TypeAdministre> DeclareAdministre() {
  using R = TypeAdministre;
  // The tables are named in the order of TypeGenreAdministre: Grp is 0, User is 1.
  return Declare<R>()
      .champ("Genre", &R::Genre)
      .refGenre("NumeroAdministre", &R::NumeroAdministre, "Genre", {"TXiCopieGroupeUtilisateur", "TXiCopieUtilisateur"},
                Nul::Interdit, kAdministre);
}

TypeAdministre AdministreDeNetAdministreAncien(TBaseXiCX& base, std::string_view octets, IResultat& erreurs) {
  constexpr std::size_t kTailleNom = 33;
  const auto genre = static_cast<std::uint8_t>(octets.front());
  // Of 34 bytes, both views hold the same 33; of 37, login holds 36 and nom the first 33. The kind
  // byte must be there.
  const std::string_view nom = octets.substr(1, kTailleNom), login = octets.substr(1);
  switch (static_cast<TypeGenreAdministre>(genre)) {
    case TypeGenreAdministre::Grp:
      return {TypeGenreAdministre::Grp,
              base.CopieGroupeUtilisateur.TrouverOuCreerCopieGroupeUtilisateur(LireChaineCourteAnsi(nom))};
    case TypeGenreAdministre::User:
      return {TypeGenreAdministre::User, login.size() == kTailleNom
                                             ? base.CopieUtilisateur.CopieUtilisateurDeNomStocke(nom)
                                             : base.CopieUtilisateur.CopieUtilisateurDeLoginCrypte(login)};
  }
  // A kind such as 2 is reported in erreurs, and the holder comes back as Grp with number 0.
  AjouterAErreur(erreurs, std::make_shared<TErreur>(fmt::format("Valeur hors bornes TypeGenreAdministre ({})", genre)),
                 "Erreur conversion déserialisation TypeAdministre");
  return {};
}
