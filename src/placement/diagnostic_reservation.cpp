/*
 * Explains why a booking cannot go at a place. The constructor does all the work: it describes the
 * booking as a course, evaluates it once and sorts the reasons into one table for each named
 * resource and one for everything. The queries then only read these tables, for any week of the
 * year.
 */
#include "placement/diagnostic_reservation.h"

#include "domaine/base_xi.h"
#include "domaine/cours/matiere.h"
#include "domaine/parametres/temps.h"
#include "placement/evaluer_cours.h"
#include "regles/cursus/matieres.h"
#include "regles/numeros.h"
#include "regles/ressources/ressources.h"
#include "regles/web/reglages_saisies.h"

namespace {

TypeDiagnostics RaisonsALaPlace(const TDiagnostic& table, Cardinal place) {
  return table.DiagnosticsParDomaine(place, TypeDomaine::Complet()) & kSymptomesFermants;
}

// Reading creates nothing: until a first booking has made its subject, the empty one stands in.
Cardinal MatiereDemandee(const TBaseXiCX& base, Cardinal matiere) {
  if (matiere != 0) return matiere;
  return NumeroMatiereDeLibelle(base, LibelleMatiereReservationSalles(), base.Matiere.FNumeroArticleVide);
}

}  // namespace

DiagnosticReservation::DiagnosticReservation(const TBaseXiCX& base, Cardinal matiere, Cardinal duree,
                                             TypeDomaine semaines, const TCardinalDynArray& ressources,
                                             CoursEstProtege estProtege)
    : FDeTous(base.ParametresTemps->PlacesParSemaine) {
  // Without duplicates, each named resource fills one table, once.
  const TCardinalDynArray nommees = TriesSansDoublon(ressources);
  // The request must be one that CoursDecrit can describe: value() throws on an empty result.
  const CoursEvalue cours = CoursDecrit(base, MatiereDemandee(base, matiere), duree, semaines, nommees).value();
  TDiagnostics diagnostics(base);
  EvaluerCours(base, cours, semaines,
               {.Diagnostics = &diagnostics,
                .AvecDomaineResidu = true,
                .PlacementSurJourFerie = !THttpParametres::AutoriserJourFerieInvalide(base),
                .EstProtege = std::move(estProtege)});
  // Reasons of the course itself go into the common table only, so RaisonsDeRessource does not
  // show them.
  FDeTous.Ajouter(diagnostics.DiagnosticCours());
  for (const Cardinal ressource : nommees) {
    TDiagnostic& table = FParRessource.emplace(ressource, base.ParametresTemps->PlacesParSemaine).first->second;
    TCardinalDynArray presentes = TGroupe::ListeComposantesDeGroupeNumero(base, ressource);  // none but of a group
    presentes.push_back(ressource);
    // A group answers for its components as well as for itself: their reasons are gathered under
    // the number of the group.
    for (const Cardinal presente : presentes) {
      table.Ajouter(diagnostics.DiagnosticRessource({presente, cours.NumeroRelation(presente)}));
    }
    FDeTous.Ajouter(table);
  }
}

TypeDiagnostics DiagnosticReservation::Raisons(Cardinal place) const { return RaisonsALaPlace(FDeTous, place); }

TypeDiagnostics DiagnosticReservation::RaisonsDeRessource(Cardinal place, Cardinal ressource) const {
  // `ressource` must be one of those named to the constructor, or at() throws; a component of a
  // named group has no table of its own.
  return RaisonsALaPlace(FParRessource.at(ressource), place);
}
