#pragma once

#include "placement/resultats/diagnostics.h"
#include "placement/resultats/valeur_place.h"
#include "types/collections/ensemble.h"

class TEvalRess;

// For each place and week, how many times it can still be taken.
class TCumulsPlaces {
 public:
  explicit TCumulsPlaces(Cardinal nombrePlaces)
      : FRestes(nombrePlaces), FEpuisees(nombrePlaces), FRaisons(nombrePlaces) {}

  void Remplir(std::uint8_t valeur);
  void RecopierValeurIndice0();
  // Answers the weeks that have nothing left now: they become impossible for that cause.
  TypeDomaine Decrementer(Cardinal place, TypeDomaine domaine, std::uint8_t valeur, TypeDiagnostic cause);

 private:
  friend class TValPlaces;
  std::vector<std::array<std::uint8_t, TypeDomaine::kDerniereSemaine + 1>> FRestes;
  TTableauDomaine FEpuisees;
  TDiagnostic FRaisons;
};

struct DemandeMeilleurs {
  TypeDomaine DomainePotentiel;
  Cardinal NombreSemaines = 0;
  EnsembleCardinal PlacesActuelles;  // they win on equal values
  Cardinal DureeDuCours = 0;
  bool AvecDiagnostic = false;  // value even the places that have too few weeks to win
  TypeDomaine DomainePrioritaire;
};

struct PlaceEtDomaine {
  Cardinal Place = 0;
  TypeDomaine Domaine;
  bool operator==(const PlaceEtDomaine&) const = default;
};

// For each place of the week: when a course cannot begin there, and what the place is worth. Values add with
// saturation; minus infinity is impossible. Beyond the last place nothing is kept or answered.
class TValPlaces {
 public:
  explicit TValPlaces(const TBaseXiCX& base);

  void Init();
  TypeDomaine DomaineEvaluation = TypeDomaine::Complet();  // cuts the impossible weeks and the best ones

  TypeDomaine DomaineImpossible(Cardinal place) const { return Lire(place).Impossible & DomaineEvaluation; }
  TypeDiagnostics DiagnosticsALaPlace(Cardinal place, TypeDomaine domaine) const {
    return FRaisons.DiagnosticsParDomaine(place, domaine);
  }
  TypeIntegerParSemaine GetValeurs(Cardinal place) const { return FValeurs.GetValeurs(place); }
  // These three after a search for the best place.
  TypeDomaine MeilleurDomaine(Cardinal place) const { return Lire(place).MeilleurDomaine; }
  Integer ValeurPlace(Cardinal place) const { return Lire(place).ValeurPlace; }
  bool PlacePossible(Cardinal place) const { return Lire(place).PlacePossible; }

  // A wish is noted, and leaves the place possible. `diagnostics`, when given, is told too.
  void Interdire(Cardinal place, TypeDomaine domaine, TypeDiagnostic cause, TDiagnostics* diagnostics = nullptr,
                 RessourceDiagnostiquee qui = {});
  void Interdire(const TDiagnostic& diagnostic);
  // Only the weeks that it makes impossible are told to `diagnostics`.
  void Ponderer(Cardinal place, TypeDomaine domaine, Integer valeur, TypeDiagnostic cause,
                TDiagnostics* diagnostics = nullptr, RessourceDiagnostiquee qui = {});
  void SetValeurs(const TIntegerParSemaineParPlace& valeurs) { FValeurs = valeurs; }
  void IntegrerNouvelleValeur(Cardinal place, const TypeIntegerParSemaine& valeurs, TypeDomaine domaine);
  // `impossible` replaces what Interdire gathered.
  void SetMeilleurDomaine(Cardinal place, Integer semainesRequises, TypeDomaine meilleur, TypeDomaine impossible);
  void FusionnerEval(const TEvalRess& evalRess, TypeDomaine domaine, Cardinal duree,
                     const TypePonderationsCalculateur& ponderations);
  void FusionnerValP(const TCumulsPlaces& cumuls);

  // The place with most weeks, then most priority weeks, then the highest value; NONPLACE for none.
  PlaceEtDomaine TrouverMeilleurs(const DemandeMeilleurs& demande);

 private:
  struct TypeValPlace {
    TypeDomaine Impossible, MeilleurDomaine;
    Integer ValeurPlace = 0;
    bool PlacePossible = false;
  };

  Cardinal Nombre() const { return static_cast<Cardinal>(FTable.size()); }
  TypeValPlace Lire(Cardinal place) const { return place < Nombre() ? FTable[place] : TypeValPlace(); }
  bool AjouterValeur(Cardinal place, Cardinal semaine, Integer valeur);  // true when it becomes impossible

  const TBaseXiCX* FBase;
  std::vector<TypeValPlace> FTable;
  TIntegerParSemaineParPlace FValeurs;
  TDiagnostic FRaisons;
};

// What separates places of equal value: the smaller wins. The place of the day, or how far the course stays from the
// middle of the day when courses gather there.
Integer DistanceDemiPension(const TBaseXiCX& base, Integer horaire, Integer duree);
