#include "placement/diagnostic_reservation.h"

#include "domaine/base_xi.h"
#include "domaine/cours/matiere.h"
#include "placement/evaluer_cours.h"
#include "regles/cursus/matieres.h"
#include "regles/numeros.h"
#include "regles/web/reglages_saisies.h"

namespace {

constexpr TypeDiagnostics kRaisonsDiagnosticReservation = kSymptomesBloquants | kSymptomesFeries;

// Reading creates nothing: until a first booking has made its subject, the empty one stands in.
Cardinal MatiereDemandee(const TBaseXiCX& base, Cardinal matiere) {
  if (matiere != 0) return matiere;
  return NumeroMatiereDeLibelle(base, LibelleMatiereReservationSalles(), base.Matiere.FNumeroArticleVide);
}

}  // namespace

DiagnosticReservation::DiagnosticReservation(const TBaseXiCX& base, const ParametresPublication& reglages,
                                             Cardinal matiere, Cardinal duree, TypeDomaine semaines,
                                             const TCardinalDynArray& ressources, CoursEstProtege estProtege)
    : FRessources(TriesSansDoublon(ressources)),
      FCours(CoursDecrit(base, MatiereDemandee(base, matiere), duree, semaines, FRessources).value()),
      FDiagnostics(base) {
  EvaluerCours(base, FCours, semaines,
               {.Diagnostics = &FDiagnostics,
                .AvecDomaineResidu = true,
                .PlacementSurJourFerie = !THttpParametres::AutoriserJourFerieInvalide(reglages),
                .EstProtege = std::move(estProtege)});
}

TypeDiagnostics DiagnosticReservation::Raisons(Cardinal place) const {
  TypeDiagnostics raisons = FDiagnostics.DiagnosticsCoursParDomaine(place, TypeDomaine::Complet());
  for (const Cardinal ressource : FRessources) raisons |= RaisonsDeRessource(place, ressource);
  return raisons & kRaisonsDiagnosticReservation;
}

TypeDiagnostics DiagnosticReservation::RaisonsDeRessource(Cardinal place, Cardinal ressource) const {
  return FDiagnostics.DiagnosticsRessourceParDomaine(place, TypeDomaine::Complet(),
                                                     {ressource, FCours.NumeroRelation(ressource)}) &
         kRaisonsDiagnosticReservation;
}
