/*
 * Weighs one course against its constraints and gathers symptoms and values by start and week. Two
 * ways lead to the results: tables for all starts, computed at the first request and then kept,
 * and direct computations for one start, which leave those tables alone. The limits of the year
 * stay outside the tables and are read from FPresences at each request, because the choice of
 * weeks may add refusals to them. Son evaluations are visited recursively, and their results join
 * those of the parent.
 */
#include "placement/evaluation/evaluation.h"

#include "placement/contraintes/contraintes.h"

// FPresences is built from FContexte, so FContexte must stay declared before it: members are
// initialised in the order of their declaration.
TEvaluation::TEvaluation(CoursEvalue cours, TContexteMaster master, const TypeContraintes& contraintes, Cardinal duree)
    : FContraintes(contraintes),
      FContexte(std::move(master), std::move(cours), duree, BesoinsDe(contraintes)),
      FPresences(PresenceAnnuelle::DuCours(FContexte)) {}

void TEvaluation::SetEvaluationsFils(std::vector<TEvaluation> fils) {
  FEvaluationsFils.swap(fils);
  // The kept estimations include the values of the sons and are out of date now. FTables holds
  // this course's own symptoms and stays valid.
  FEstimations.reset();
}

const std::vector<TDiagnostic>& TEvaluation::Tables() {
  // Empty means not yet computed. The extra table for the course itself keeps the vector from
  // being empty afterwards, even for a course without resources: 3 resources give 4 tables.
  if (FTables.empty()) {
    FTables.assign(FContexte.RessourcesEvaluees.size() + 1, TDiagnostic(FContexte.Master.NbPlaces()));
    Marques marques(FContexte, FTables);
    CalculerDiagnostic(FContraintes, FContexte, marques);
  }
  return FTables;
}

// Sons write into the table received, without filling an FEstimations of their own.
void TEvaluation::AjouterEstimations(TIntegerParSemaineParPlace& estimations) const {
  Ponderateur valeurs(FContexte, estimations);
  CalculerValeur(FContraintes, FContexte, valeurs);
  for (const TEvaluation& fils : FEvaluationsFils) fils.AjouterEstimations(estimations);
}

const TIntegerParSemaineParPlace& TEvaluation::Estimations() {
  if (!FEstimations) AjouterEstimations(FEstimations.emplace(FContexte.Master.NbPlaces()));
  return *FEstimations;
}

TypeDomaine TEvaluation::DomaineParSymptomes(TypeCoordGrille coord, const TypeSymptomes& symptomes,
                                             TypeDomaine domaine) {
  // Outside the grid there is no table entry to read: every week asked about has DHorsGrille, and
  // no other symptom is reported. A son whose grid lacks this start answers the same way, and so
  // can mark all the weeks for its parent.
  if (!GrilleContient(FContexte.GrilleEval, coord)) return symptomes.Contient(DHorsGrille) ? domaine : TypeDomaine();
  const Cardinal place = FContexte.Master.CoordEnPlace(coord);
  TypeDomaine semaines;
  // One resource with the symptom is enough for a week to count.
  for (const TDiagnostic& table : Tables()) semaines |= table.DomaineParDiagnostics(place, symptomes, domaine);
  for (const PresenceAnnuelle& presence : FPresences) {
    if (symptomes.Contient(DMaxJoursAnnuelsRessource)) semaines |= presence.DiagSpecial(coord.Jour, domaine);
  }
  for (TEvaluation& fils : FEvaluationsFils) semaines |= fils.DomaineParSymptomes(coord, symptomes, domaine);
  return semaines;
}

TypeIntegerParSemaine TEvaluation::ValeursEstimeesPlace(TypeCoordGrille coord) {
  // Outside the grid the values are the default ones, and the estimations are not computed for
  // them.
  if (!GrilleContient(FContexte.GrilleEval, coord)) return {};
  return Estimations().GetValeurs(FContexte.Master.CoordEnPlace(coord));
}

TypeNumerosEtDomaines TEvaluation::GetGenantsDirects(TypeCoordGrille coord) const {
  if (!FContraintes.Contient(TypeContrainte::Superposition) || !GrilleContient(FContexte.GrilleEval, coord)) return {};
  TAssociationCardinalDomaine parCours;
  for (const TRessourceEvaluee& ressource : FContexte.RessourcesEvaluees) {
    // Groups of rooms are passed over: what is fixed on a group does not name a course in the way
    // here.
    if (ressource.EstGroupeSalles()) continue;
    for (const TCousinage& cousin : ressource.Fixes[coord.Jour]) {
      if (cousin.Chevauche(coord.Horaire, FContexte.Duree))
        parCours.AjouterDomaine(cousin.NumeroCousin, cousin.Domaine);
    }
  }
  TypeNumerosEtDomaines genants;
  for (const auto& [cours, semaines] : parCours) genants.push_back({cours, semaines, 1});
  return genants;
}

std::map<Integer, Integer> TEvaluation::PlacesPossiblesParJour(TypeDomaine domaine) {
  std::map<Integer, Integer> parJour;
  for (const TypeCoordGrille coord : ParcoursGrille(FContexte.GrilleEval)) {
    // One problem in one of the weeks disqualifies the start. Days without a possible start get no
    // entry in the map.
    if (DomaineParSymptomes(coord, kSymptomesProblemes, domaine).EstVide()) ++parJour[coord.Jour];
  }
  return parJour;
}

void TEvaluation::Interdire(TValPlaces* valPlaces, TDiagnostics* diagnostics) {
  const TContexteMaster& master = FContexte.Master;
  // A room hears what is said of its group too.
  const auto noter = [&](const TDiagnostic& table, const TRessourceEvaluee* ressource) {
    // The two outputs are independent, as either pointer may be null.
    if (valPlaces) valPlaces->Interdire(table);
    if (!diagnostics) return;
    if (!ressource) return diagnostics->Ajouter(table, {});
    // The same table is entered once for each relation attached to the resource, so that each of
    // them can show the reason.
    for (const Visite& relation : ressource->RelationsAssociees) {
      diagnostics->Ajouter(table, {.Ressource = relation.Ressource, .Relation = relation.Relation});
    }
  };
  const std::vector<TDiagnostic>& tables = Tables();
  // Relies on Tables keeping the order of RessourcesEvaluees, with the course's own table after
  // them.
  for (std::size_t i = 0; i < FContexte.RessourcesEvaluees.size(); ++i)
    noter(tables[i], &FContexte.RessourcesEvaluees[i]);

  // A copy, since the marks added below must not enter the kept table, which DomaineParSymptomes
  // also reads.
  TDiagnostic duCours = tables.back();
  for (const TypeCoordGrille coord : ParcoursGrille(master.GrilleMaster(), FContexte.GrilleEval)) {
    duCours.Ajouter(master.CoordEnPlace(coord), FContexte.Domaine(), DHorsGrille);
  }
  noter(duCours, nullptr);

  for (const PresenceAnnuelle& presence : FPresences) {
    // The limits of the year are in none of the kept tables, so each teacher gets a temporary one,
    // filled from the present state of his refusals.
    TDiagnostic special(master.NbPlaces());
    for (const TypeCoordGrille coord : ParcoursGrille(FContexte.GrilleEval)) {
      special.Ajouter(master.CoordEnPlace(coord), presence.DiagSpecial(coord.Jour, FContexte.Domaine()),
                      DMaxJoursAnnuelsRessource);
    }
    noter(special, &presence.Professeur());
  }
  for (TEvaluation& fils : FEvaluationsFils) fils.Interdire(valPlaces, diagnostics);
}

void TEvaluation::RemplirValPlaces(TValPlaces* valPlaces, TDiagnostics* diagnostics) {
  if (valPlaces || diagnostics) Interdire(valPlaces, diagnostics);
  // Estimations are computed for ValPlaces alone; a request for diagnostics does without that
  // work.
  if (valPlaces) valPlaces->SetValeurs(Estimations());
}

bool TEvaluation::GetDiagnosticPlace(TypeCoordGrille coord, TDiagnosticPlace& diagnostic, bool cumuler) const {
  // Sons are called with cumuler set, so that they add to the reasons of the parent instead of
  // wiping them.
  if (!cumuler) diagnostic.Clear();
  const bool evaluee = GrilleContient(FContexte.GrilleEval, coord);
  // Nothing more can be added to a complete diagnostic, so the computation is spared; the answer
  // about the grid stays right.
  if (diagnostic.Complet()) return evaluee;
  if (!evaluee) {
    diagnostic.SetSymptomeHorsGrille();
    return false;
  }
  Marques marques(FContexte, coord, diagnostic);
  CalculerDiagnostic(FContraintes, FContexte, marques);
  for (const PresenceAnnuelle& presence : FPresences) {
    // The limits are asked about the weeks of the diagnostic, not about those of the context.
    marques.Ajouter(&presence.Professeur(), DMaxJoursAnnuelsRessource, {coord, coord},
                    presence.DiagSpecial(coord.Jour, diagnostic.DomaineDiag()));
  }
  for (const TEvaluation& fils : FEvaluationsFils) fils.GetDiagnosticPlace(coord, diagnostic, true);
  return true;
}

void TEvaluation::GetValeurPlace(TypeCoordGrille coord, TValeurPlaceCours& valeur, bool cumuler) const {
  if (!cumuler) valeur = TValeurPlaceCours(FContexte.Master.Ponderations());
  // Without cumuler the value has already been reset, so a start outside the grid gives a fresh
  // value and not that of an earlier call.
  if (!GrilleContient(FContexte.GrilleEval, coord)) return;
  Ponderateur valeurs(FContexte, coord, valeur);
  CalculerValeur(FContraintes, FContexte, valeurs);
  for (const TEvaluation& fils : FEvaluationsFils) fils.GetValeurPlace(coord, valeur, true);
}

std::string TEvaluation::Dump(TDiagnosticPlace* diagnostic, const std::string& prefixe, TypeCoordGrille coord) const {
  if (diagnostic) GetDiagnosticPlace(coord, *diagnostic);
  // A null diagnostic also prints as ok, because nothing was examined.
  const bool libre = !diagnostic || diagnostic->TousElements().empty();
  return prefixe + CoordGrilleEnChaine(coord) + " --" + (libre ? " ok" : "\r\n" + diagnostic->Dump());
}
