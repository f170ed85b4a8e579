/*
 * Matches the settings of a set with a received command, or groups local changes into records, by
 * method and indices.
 */
#include "moteur/parametres/reglages.h"

#include <algorithm>

void FluxReglages::VerifierValeurRecue() const {
  // A method that matches no setting leaves FConcerne false, so an unknown change passes without
  // error.
  if (FConcerne && !FRecu) {
    throw EExceptionLectureFichier(std::make_shared<TErreur>("Nom de paramètres inconnu"));
  }
}

bool FluxReglages::EstConcerne(Integer methode, const TypeIndicesReglage& indices) const {
  return methode == FMethode && std::ranges::all_of(indices, [this](const auto& indice) {
           return FRecus->GetCardinal(indice.first) == indice.second;
         });
}

// Two changed fields at {"POS", 1}, {"PLA", 12} under one method share one Changement, whose
// indices are added once. The reference holds until the next new record, which may move the
// vector.
TDictionnaireParametres& FluxReglages::ParametresDe(Integer methode, const TypeIndicesReglage& indices) {
  const auto connu = std::ranges::find_if(
      FChangements, [&](const Changement& c) { return c.methode == methode && c.indices == indices; });
  if (connu != FChangements.end()) return connu->parametres;
  Changement& nouveau = FChangements.emplace_back(Changement{methode, indices, {}});
  for (const auto& [nom, valeur] : indices)
    nouveau.parametres.Ajouter(std::make_shared<TParametreCardinal>(nom, valeur));
  return nouveau.parametres;
}
