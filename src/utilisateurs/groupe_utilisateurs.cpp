#include "utilisateurs/groupe_utilisateurs.h"

namespace {

std::string DroitsEnTexte(const void* droits) {
  return ValeurEnumereeEnTexte(
      EnsembleEnDroitsFonctionnels(TableauEnEnsembleDroits(*static_cast<const Octets*>(droits))));
}

Declare<TypeGroupeUtilisateurs> DeclareGroupeUtilisateurs() {
  using R = TypeGroupeUtilisateurs;
  auto declaration = Declare<R>("TXiGroupeUtilisateurs", "GroupeUtilisateurs")
                         .champ("Ident", &R::Ident)
                         .champ("Nom", &R::Nom)
                         .champ("Autorisations", &R::Autorisations)
                         .champ("Droits", &R::Droits)
                         .champ("DeconnexionAuto", &R::DeconnexionAuto)
                         .champ("DelaiDeconnexion", &R::DelaiDeconnexion);
  for (TInfoChamp& champ : declaration.champs) {
    if (champ.nom == "Droits") champ.enTexte = DroitsEnTexte;
  }
  return declaration;
}

}  // namespace

TXiGroupeUtilisateurs::TXiGroupeUtilisateurs() : TXiFusionnable(DeclareGroupeUtilisateurs()) {}

void TXiGroupeUtilisateurs::Assign(const TXiGroupeUtilisateurs& autre) {
  TXiFusionnable::Assign(autre);
  FNumeroGroupeAdministration = IdentEnNumero(autre.NumeroEnIdent(autre.FNumeroGroupeAdministration));
}

// An access that nobody knows must not pass for the right to modify.
void TXiGroupeUtilisateurs::ApresLecture(R&, ContexteLecture& contexte) const {
  if (contexte.erreurs) throw EReadError();
}
