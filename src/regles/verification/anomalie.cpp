/*
 * Renders an anomaly as one line for journals, unites the causes of a list of them, and decides
 * whether a course's causes are worth telling users.
 */
#include "regles/verification/anomalie.h"

#include <fmt/format.h>

std::string Anomalie::Description() const {
  const std::string_view porteur = Genre == Porteur::Cours       ? "cours"
                                   : Genre == Porteur::Ressource ? "ressource"
                                                                 : "article";
  return fmt::format("{} {} : {} {}", porteur, Numero, Motif, ValeurEnumereeEnTexte(Causes));
}

TypeCausesReparation CausesDe(const Anomalies& anomalies) {
  TypeCausesReparation causes;
  for (const Anomalie& anomalie : anomalies) causes |= anomalie.Causes;
  return causes;
}

bool MeriteDEtreSignale(const TypeCours& cours, const TypeCausesReparation& causes) {
  using enum TypeCauseReparation;
  TypeCausesReparation tues = {RelationRessourceInvalide, NumeroCoursPereNul};
  // Only for a course that is not mobile are these two silenced as well; one cause left over is
  // enough to signal.
  if (!cours.CoursMobile) tues |= {DomainePotentielInvalide, NombreSeancesInvalide};
  return !(causes - tues).EstVide();
}
