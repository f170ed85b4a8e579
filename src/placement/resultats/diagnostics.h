#pragma once

#include <span>
#include <vector>

#include "placement/resultats/symptomes.h"
#include "types/semaines/tableau_domaine.h"

class TBaseXiCX;

// In which weeks each symptom holds at each place of the week. Beyond the last place nothing is kept or answered.
class TDiagnostic {
 public:
  explicit TDiagnostic(Cardinal nombrePlaces) : FNombre(nombrePlaces) {}

  void Initialiser() { FLignes.clear(); }
  void Ajouter(Cardinal place, TypeDomaine domaine, TypeDiagnostic cause);  // nothing for DAucune
  void Ajouter(const TDiagnostic& autre);
  // The weeks of a symptom by place, to write into.
  std::span<TypeDomaine> Ligne(TypeDiagnostic cause);

  TypeDomaine DomaineParDiagnostics(Cardinal place, const TypeDiagnostics& raisons,
                                    TypeDomaine domaine = TypeDomaine::Complet()) const;
  TypeDiagnostics DiagnosticsParDomaine(Cardinal place, TypeDomaine domaine) const;
  TypeDomaine DomaineTolere(Cardinal place) const { return DomaineParDiagnostics(place, kSymptomesToleres); }
  TypeDomaine DomaineFerie(Cardinal place) const { return DomaineParDiagnostics(place, kSymptomesFeries); }
  TypeDomaine DomaineBloquant(Cardinal place) const { return DomaineParDiagnostics(place, kSymptomesBloquants); }
  TypeDomaine DomaineProbleme(Cardinal place) const { return DomaineParDiagnostics(place, kSymptomesProblemes); }
  void Fusionner(TTableauDomaine& parPlace) const;  // adds DomaineProbleme to each element

 private:
  struct LigneSymptome {
    TypeDiagnostic Cause;
    std::vector<TypeDomaine> ParPlace;
  };

  Cardinal FNombre;
  std::vector<LigneSymptome> FLignes;  // few symptoms occur
};

// Whom a symptom concerns: a resource in one of its relations with the course or, with resource 0, the course itself.
struct RessourceDiagnostiquee {
  Cardinal Ressource = 0, Relation = 0;
  bool operator==(const RessourceDiagnostiquee&) const = default;
};

enum TypeGenreDomaine : std::uint8_t { DToutDomaine, DHorsDomaineCours, DDomaineCours, DDomainePotentiel };

// The symptoms of one course and of each of its resources, as EvaluerCours leaves them.
class TDiagnostics {
 public:
  explicit TDiagnostics(const TBaseXiCX& base);

  // The relations of a father with one resource share one table.
  void Initialiser(bool coursContraintEstUnPere);
  // Nothing for a resource that does not exist.
  void Ajouter(Cardinal place, TypeDomaine domaine, TypeDiagnostic cause, RessourceDiagnostiquee qui = {});
  void Ajouter(const TDiagnostic& diagnostic, RessourceDiagnostiquee qui);
  const TDiagnostic& DiagnosticCours() const { return FCours; }
  const TDiagnostic& DiagnosticRessource(RessourceDiagnostiquee qui) const;  // an empty one when nothing was added

  TypeDomaine DomaineCours, DomainePotentiel;  // of the course, for the filters
  TypeDomaine FiltreDomaine(TypeDomaine domaine, TypeGenreDomaine genre) const;

  // Of the course and its resources.
  TypeDomaine DomaineTolereCours(Cardinal place, TypeGenreDomaine genre) const {
    return DomaineParDiagnosticsCumulSurDomainePlace(place, kSymptomesToleres, Filtre(genre));
  }
  TypeDomaine DomaineFerieCours(Cardinal place, TypeGenreDomaine genre) const {
    return DomaineParDiagnosticsCumulSurDomainePlace(place, kSymptomesFeries, Filtre(genre));
  }
  TypeDomaine DomaineBloquantCours(Cardinal place, TypeGenreDomaine genre) const {
    return DomaineBloquantCours(place, Filtre(genre));
  }
  TypeDomaine DomaineBloquantCours(Cardinal place, TypeDomaine filtre) const {
    return DomaineParDiagnosticsCumulSurDomainePlace(place, kSymptomesBloquants, filtre);
  }
  TypeDomaine DomaineParDiagnosticsCumulSurDomainePlace(Cardinal place, const TypeDiagnostics& raisons,
                                                        TypeDomaine domaine) const {
    return DomaineParDiagnosticsCours(place, raisons, domaine) |
           DomaineParDiagnosticsCumulRessources(place, raisons, domaine);
  }
  TypeDiagnostics DiagnosticsCumulSurDomainePlaceParDomaine(Cardinal place, TypeDomaine domaine) const {
    return DiagnosticsCoursParDomaine(place, domaine) | DiagnosticsCumulRessourcesParDomaine(place, domaine);
  }
  // The weeks with a place that is neither blocked nor a holiday, whatever the rooms say.
  TypeDomaine DomaineUnePlaceLibre(TypeDomaine filtre, TypeGenreDomaine genre) const;

  // Of the course alone.
  TypeDomaine DomaineTolereCoursSeul(Cardinal place, TypeGenreDomaine genre) const {
    return FCours.DomaineTolere(place) & Filtre(genre);
  }
  TypeDomaine DomaineProblemeCours(Cardinal place, TypeGenreDomaine genre) const {
    return FCours.DomaineProbleme(place) & Filtre(genre);
  }
  TypeDomaine DomaineParDiagnosticsCours(Cardinal place, const TypeDiagnostics& raisons, TypeDomaine domaine) const {
    return FCours.DomaineParDiagnostics(place, raisons, domaine);
  }
  TypeDiagnostics DiagnosticsCoursParDomaine(Cardinal place, TypeDomaine domaine) const {
    return FCours.DiagnosticsParDomaine(place, domaine);
  }

  // Of all resources.
  TypeDomaine DomaineParDiagnosticsCumulRessources(Cardinal place, const TypeDiagnostics& raisons,
                                                   TypeDomaine domaine) const;
  TypeDiagnostics DiagnosticsCumulRessourcesParDomaine(Cardinal place, TypeDomaine domaine) const;

  // Of one.
  TypeDomaine DomaineTolere(Cardinal place, RessourceDiagnostiquee qui, TypeGenreDomaine genre) const {
    return DiagnosticRessource(qui).DomaineTolere(place) & Filtre(genre);
  }
  TypeDomaine DomaineBloquant(Cardinal place, RessourceDiagnostiquee qui, TypeGenreDomaine genre) const {
    return DiagnosticRessource(qui).DomaineBloquant(place) & Filtre(genre);
  }
  TypeDomaine DomaineProbleme(Cardinal place, RessourceDiagnostiquee qui, TypeGenreDomaine genre) const {
    return DiagnosticRessource(qui).DomaineProbleme(place) & Filtre(genre);
  }
  TypeDomaine DomaineParDiagnosticsRessource(Cardinal place, const TypeDiagnostics& raisons, TypeDomaine domaine,
                                             RessourceDiagnostiquee qui) const {
    return DiagnosticRessource(qui).DomaineParDiagnostics(place, raisons, domaine);
  }
  TypeDiagnostics DiagnosticsRessourceParDomaine(Cardinal place, TypeDomaine domaine,
                                                 RessourceDiagnostiquee qui) const {
    return DiagnosticRessource(qui).DiagnosticsParDomaine(place, domaine);
  }

 private:
  struct TableRessource {
    RessourceDiagnostiquee Qui;
    bool EstSalle;
    TDiagnostic Diagnostic;
  };

  TypeDomaine Filtre(TypeGenreDomaine genre) const { return FiltreDomaine(TypeDomaine::Complet(), genre); }
  RessourceDiagnostiquee Cle(RessourceDiagnostiquee qui) const { return {qui.Ressource, FPere ? 0 : qui.Relation}; }
  TDiagnostic* TablePourAjout(RessourceDiagnostiquee qui);

  const TBaseXiCX* FBase;
  Cardinal FNombrePlaces;
  bool FPere = false;
  TDiagnostic FCours, FAucun{0};
  std::vector<TableRessource> FRessources;
};
