#pragma once

#include <map>
#include <optional>

#include "placement/contexte/contexte_eval.h"
#include "placement/contraintes/genres.h"
#include "placement/contraintes/presence.h"
#include "placement/resultats/diagnostic_place.h"
#include "placement/resultats/val_places.h"

// The weeks that a course would best take at one start.
struct ChoixSemaines {
  TypeDomaine Meilleur;
  TypeDomaine Impossible;  // all that have a problem: when no week is free, the best ones are among them
  bool operator==(const ChoixSemaines&) const = default;
};

struct RecherchePlace {
  TypeDomaine Domaine;
  Integer NombreSeances = 0;
  bool AvecDomaineResidu = false;  // sessions that find no week at the new place stay at the old one
  EnsembleCardinal PlacesPrioritaires;
  ParCoord<ChoixSemaines>* ChoixParCoord = nullptr;  // filled when given
};

struct MeilleurePlace {
  bool Trouvee = false;
  TypeCoordGrille Coord;  // none when every start has a problem in its best weeks
  TypeDomaine Domaine;
};

struct SeancesPlacables {
  Integer MemePlace = 0, Total = 0;
  bool Certain = true;  // false when more might be found, by stacking sessions or by spreading them over other days
  bool operator==(const SeancesPlacables&) const = default;
};

// One course, weighed at each of its starts and in each of its weeks. Symptoms and values are computed for all starts
// when first asked for. It points into the tables: it must end before the base changes.
class TEvaluation {
 public:
  // `duree` 0: that of the course.
  TEvaluation(CoursEvalue cours, TContexteMaster master, const TypeContraintes& contraintes, Cardinal duree = 0);

  const TContexteEval& Contexte() const { return FContexte; }
  // Their symptoms and values add to this one's, start by start.
  void SetEvaluationsFils(std::vector<TEvaluation> fils);

  // The weeks, among these, in which the course or any resource has one of the symptoms.
  TypeDomaine DomaineParSymptomes(TypeCoordGrille coord, const TypeSymptomes& symptomes, TypeDomaine domaine);
  TypeIntegerParSemaine ValeursEstimeesPlace(TypeCoordGrille coord);
  // The courses that hold a resource there, by number, each with its weeks.
  TypeNumerosEtDomaines GetGenantsDirects(TypeCoordGrille coord) const;
  std::map<Integer, Integer> PlacesPossiblesParJour(TypeDomaine domaine);
  // Either may be null.
  void RemplirValPlaces(TValPlaces* valPlaces, TDiagnostics* diagnostics);

  // The reasons at one start; each call costs as much as all starts together. False outside the evaluated starts.
  bool GetDiagnosticPlace(TypeCoordGrille coord, TDiagnosticPlace& diagnostic, bool cumuler = false) const;
  void GetValeurPlace(TypeCoordGrille coord, TValeurPlaceCours& valeur, bool cumuler = false) const;
  std::string Dump(TDiagnosticPlace* diagnostic, const std::string& prefixe, TypeCoordGrille coord) const;

  // The weeks that share the mildest category of symptom there, never those that cannot be forced. A mobile course
  // takes as many as it has sessions, the most valuable first.
  ChoixSemaines MeilleurDomaine(TypeCoordGrille coord, TypeDomaine domaine, bool avecDomaineResidu = false);
  // Free weeks before others, then more weeks, a higher value, a priority place, the present one, DistanceDemiPension.
  MeilleurePlace MeilleurePlaceCours(const RecherchePlace& recherche);
  SeancesPlacables NbSeancesPlacables(TypeDomaine domaine, Integer nombreSeances);

 private:
  const std::vector<TDiagnostic>& Tables();
  const TIntegerParSemaineParPlace& Estimations();
  void AjouterEstimations(TIntegerParSemaineParPlace& estimations) const;
  void Interdire(TValPlaces* valPlaces, TDiagnostics* diagnostics);

  ChoixSemaines Choisir(TypeCoordGrille coord, TypeDomaine domaine, Integer nombreSeances, bool avecDomaineResidu);
  TypeDomaine AccepterSemaines(TypeCoordGrille coord, TypeDomaine candidates, Integer nombreSeances,
                               bool avecDomaineResidu, TypeDomaine aSignaler);

  TypeContraintes FContraintes;
  TContexteEval FContexte;
  std::vector<PresenceAnnuelle> FPresences;
  std::vector<TEvaluation> FEvaluationsFils;
  std::vector<TDiagnostic> FTables;  // by evaluated resource, then the course's
  std::optional<TIntegerParSemaineParPlace> FEstimations;
};
