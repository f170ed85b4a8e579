#pragma once

#include <string>
#include <vector>

#include "placement/resultats/symptomes.h"
#include "types/semaines/association_domaine.h"

struct TRessourceEvaluee;

struct TypeElementDiagnostic {
  const TRessourceEvaluee* Ressource = nullptr;  // of the evaluation; none when it concerns the course itself
  TypeSymptome Symptome = DAucune;
  TypeDomaine Domaine;
  TypeNumerosEtDomaines Genants;  // the courses that cause it; NbOccurrences is what each contributes
};
using TypeListeDiagnostics = std::vector<TypeElementDiagnostic>;

// What stands in the way at one start, and because of which courses.
class TDiagnosticPlace {
 public:
  explicit TDiagnosticPlace(TypeDomaine domaine) : FDomaineDiag(domaine) {}

  TypeDomaine DomaineDiag() const { return FDomaineDiag; }  // the weeks to diagnose
  bool Complet() const { return FDomaineDiag.EstVide(); }
  void Clear() { FElements.clear(); }

  // These answer the position of the new element; the second cuts its weeks, and answers -1 when none is left.
  Integer Ajouter(TypeElementDiagnostic element);
  Integer AjouterSurDomaine(TypeElementDiagnostic element, TypeDomaine domaine);
  // Before the earlier ones. Nothing for a negative position.
  void AjouterGenant(Integer element, Cardinal cours, TypeDomaine domaine, Integer contribution);
  void SetSymptomeHorsGrille() { Ajouter({nullptr, DHorsGrille, TypeDomaine::Complet()}); }

  const TypeListeDiagnostics& TousElements() const { return FElements; }
  TypeListeDiagnostics TousElements(TypeDomaine domaine) const;  // cut to those weeks
  TypeSymptomes TousSymptomes(TypeDomaine domaine = TypeDomaine::Complet()) const;
  bool PlacePossible() const { return (TousSymptomes() & kSymptomesProblemes).EstVide(); }
  std::array<bool, kCategoriesSymptomes.size()> CategoriserSymptomes(Cardinal semaine) const;
  std::string Dump() const { return ValeurEnumereeEnTexte(TousSymptomes()); }  // "[DOccupe, DPauses]"

 private:
  TypeDomaine FDomaineDiag;
  TypeListeDiagnostics FElements;
};
