/*
 * Gathers, by place and week, what forbids a start and what it is worth, ready for the search for
 * the best place. TCumulsPlaces counts down how often a place can still be taken and notes the
 * weeks that run out; FusionnerValP brings these into TValPlaces. There, impossible weeks, values
 * and causes are kept apart: Interdire fills the first and last, Ponderer changes values and
 * closes the weeks that sink to minus infinity. Places out of range are ignored.
 */
#include "placement/resultats/val_places.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/parametres/demi_pension.h"
#include "domaine/parametres/temps.h"
#include "placement/contraintes/eval_ress.h"
#include "types/mathematique.h"

void TCumulsPlaces::Remplir(std::uint8_t valeur) {
  for (auto& restes : FRestes) restes.fill(valeur);
  FEpuisees.Vider();
  FRaisons.Initialiser();
}

void TCumulsPlaces::RecopierValeurIndice0() {
  if (FRestes.empty()) return;
  std::ranges::fill(FRestes, FRestes[0]);
  FEpuisees.Initialiser(FEpuisees[0]);
  // The copy is needed because Initialiser empties the rows about to be read. What other places
  // had noted is lost; place 0 alone is the model.
  const TDiagnostic anciennes = FRaisons;
  FRaisons.Initialiser();
  for (const TypeDiagnostic cause : anciennes.DiagnosticsParDomaine(0, TypeDomaine::Complet())) {
    std::ranges::fill(FRaisons.Ligne(cause), anciennes.DomaineParDiagnostics(0, {cause}));
  }
}

TypeDomaine TCumulsPlaces::Decrementer(Cardinal place, TypeDomaine domaine, std::uint8_t valeur, TypeDiagnostic cause) {
  if (place >= FRestes.size()) return {};
  TypeDomaine epuisees;
  // Weeks already used up are skipped, so each keeps the cause that exhausted it first and is
  // answered once.
  for (const Cardinal semaine : domaine - FEpuisees[place]) {
    std::uint8_t& reste = FRestes[place][semaine];
    // Taking no more than what is left stops the unsigned counter from wrapping: 2 less 3 gives 0.
    reste -= std::min(reste, valeur);
    if (reste == 0) epuisees.InclureSemaine(semaine);
  }
  FEpuisees[place] |= epuisees;
  FRaisons.Ligne(cause)[place] |= epuisees;
  return epuisees;
}

TValPlaces::TValPlaces(const TBaseXiCX& base)
    : FBase(&base), FTable(base.ParametresTemps->PlacesParSemaine), FValeurs(Nombre()), FRaisons(Nombre()) {}

// Everything is replaced, so DomaineEvaluation also returns to the full range and has to be set
// again.
void TValPlaces::Init() { *this = TValPlaces(*FBase); }

void TValPlaces::Interdire(Cardinal place, TypeDomaine domaine, TypeDiagnostic cause, TDiagnostics* diagnostics,
                           RessourceDiagnostiquee qui) {
  if (place >= Nombre()) return;
  if (kSymptomesProblemes.Contient(cause)) FTable[place].Impossible |= domaine;
  FRaisons.Ligne(cause)[place] |= domaine;
  if (diagnostics) diagnostics->Ajouter(place, domaine, cause, qui);
}

void TValPlaces::Interdire(const TDiagnostic& diagnostic) {
  for (Cardinal place = 0; place < Nombre(); ++place) FTable[place].Impossible |= diagnostic.DomaineProbleme(place);
  FRaisons.Ajouter(diagnostic);
}

bool TValPlaces::AjouterValeur(Cardinal place, Cardinal semaine, Integer valeur) {
  return TMethodesMathematique::IncrementerSansDebordement(FValeurs[semaine][place], valeur);
}

// Weeks already impossible keep their value. The cause goes only to `diagnostics`, so
// DiagnosticsALaPlace does not report it.
void TValPlaces::Ponderer(Cardinal place, TypeDomaine domaine, Integer valeur, TypeDiagnostic cause,
                          TDiagnostics* diagnostics, RessourceDiagnostiquee qui) {
  if (place >= Nombre()) return;
  TypeDomaine perdues;
  for (const Cardinal semaine : domaine - FTable[place].Impossible) {
    if (AjouterValeur(place, semaine, valeur)) perdues.InclureSemaine(semaine);
  }
  FTable[place].Impossible |= perdues;
  if (diagnostics) diagnostics->Ajouter(place, perdues, cause, qui);
}

void TValPlaces::IntegrerNouvelleValeur(Cardinal place, const TypeIntegerParSemaine& valeurs, TypeDomaine domaine) {
  if (place >= Nombre()) return;
  for (const Cardinal semaine : domaine) AjouterValeur(place, semaine, valeurs[semaine]);
}

void TValPlaces::SetMeilleurDomaine(Cardinal place, Integer semainesRequises, TypeDomaine meilleur,
                                    TypeDomaine impossible) {
  if (place >= Nombre()) return;
  TypeValPlace& valPlace = FTable[place];
  // Both sets are cut before the tests: 5 best weeks with 3 inside DomaineEvaluation fail a
  // requirement of 4.
  valPlace.MeilleurDomaine = meilleur &= DomaineEvaluation;
  valPlace.Impossible = impossible &= DomaineEvaluation;
  valPlace.PlacePossible = !meilleur.EstVide() && (meilleur & impossible).EstVide() &&
                           static_cast<Integer>(meilleur.NombreSemaines()) >= semainesRequises;
}

void TValPlaces::FusionnerEval(const TEvalRess& evalRess, TypeDomaine domaine, Cardinal duree,
                               const TypePonderationsCalculateur& ponderations) {
  // Stops where the course would run past the last place: with 10 places and a length of 3, place
  // 7 is the last tried. Without the test for 0 the loop would pass the end.
  for (Cardinal place = 0; duree != 0 && duree <= Nombre() - place; ++place) {
    for (const Cardinal semaine : domaine) {
      Ponderer(place, TypeDomaine::Semaine(semaine), evalRess.ValeurDeLaPlace(place, semaine, duree, ponderations),
               DAucune);
    }
  }
}

void TValPlaces::FusionnerValP(const TCumulsPlaces& cumuls) {
  for (Cardinal place = 0; place < std::min(Nombre(), cumuls.FEpuisees.NombreElements()); ++place) {
    // Exhausted weeks become impossible whatever their cause, with no check against
    // kSymptomesProblemes.
    FTable[place].Impossible |= cumuls.FEpuisees[place];
  }
  FRaisons.Ajouter(cumuls.FRaisons);
}

Integer DistanceDemiPension(const TBaseXiCX& base, Integer horaire, Integer duree) {
  if (!base.DemiPension->RegroupementAutourDP) return horaire;
  const auto milieu =
      static_cast<Integer>(std::min(base.DemiPension->PlaceDemiJournee, TypeParametresTemps::kPlacesParJourMax));
  // The nearer end of the course counts: with the middle at 8 and a length of 2, starts at 6 and 8
  // both give 0, and a start at 3 gives 3.
  return std::min(std::abs(milieu - horaire), std::abs(milieu - horaire - duree));
}
