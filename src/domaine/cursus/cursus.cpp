/*
 * Builds the declaration that curricula and modules share, and gives new articles their owner.
 * Each table brings its own names and file, and CompleterCursus adds the fields and the old
 * layouts.
 */
#include "domaine/cursus/cursus.h"

#include "domaine/base_xi.h"
#include "domaine/droits/copie_utilisateur.h"

namespace {

// The count anciensOctets matters only in the second layout: 0 for curricula, 1 for modules.
Declare<TypeCursus> CompleterCursus(Declare<TypeCursus> declaration, Cardinal anciensOctets) {
  using R = TypeCursus;
  return declaration.champ("Ident", &R::Ident)
      .champ("Libelle", &R::Libelle)
      .champ("Code", &R::Code)
      .ref("Proprietaire", &R::Proprietaire, "TXiCopieUtilisateur", Nul::Autorise, kMuette)
      .avant({6, 0, 99}, {{"Libelle", TexteAnsi(30)}, {"Code", TexteAnsi(20)}, {"Proprietaire", kAbsentZero}})
      .avant(
          {7, 0, 99},
          {"Ident", {"Libelle", TexteAnsi(50)}, {"Code", TexteAnsi(20)}, anciensOctets, {"Proprietaire", kAbsentZero}})
      .avantSans({8, 0, 4}, {"Proprietaire"});
}

}  // namespace

TXiCursusOuModule::TXiCursusOuModule(TBaseXiCX& base, const Declare<TypeCursus>& declaration, Cardinal anciensOctets)
    : TXiCX(base, CompleterCursus(declaration, anciensOctets)) {}

void TXiCursusOuModule::InitialiserArticle(R& article) const {
  // Assigning a whole article also resets Ident, Libelle and Code to their defaults.
  article = {.Proprietaire = FBase.CopieUtilisateur.GetCopieUtilisateurDUtilisateurConnecte()};
}

TXiCursus::TXiCursus(TBaseXiCX& base) : TXiCursusOuModule(base, Declare<R>("TXiCursus", "CURSUS").fichier(".CUR"), 0) {}
