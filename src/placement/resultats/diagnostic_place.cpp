/*
 * Collects what stands in the way at one start as a list of elements, then answers questions from
 * it. Adding an element yields its position, which is handed back to attach the courses that cause
 * it. The questions cut the list to some weeks, or gather its symptoms into one set and sort that
 * into categories.
 */
#include "placement/resultats/diagnostic_place.h"

Integer TDiagnosticPlace::Ajouter(TypeElementDiagnostic element) {
  FElements.push_back(std::move(element));
  return static_cast<Integer>(FElements.size()) - 1;
}

Integer TDiagnosticPlace::AjouterSurDomaine(TypeElementDiagnostic element, TypeDomaine domaine) {
  element.Domaine &= domaine;
  return element.Domaine.EstVide() ? -1 : Ajouter(std::move(element));
}

// The -1 of AjouterSurDomaine can be passed on here as it is; a position past the end throws.
void TDiagnosticPlace::AjouterGenant(Integer element, Cardinal cours, TypeDomaine domaine, Integer contribution) {
  if (element < 0) return;
  TypeNumerosEtDomaines& genants = FElements.at(element).Genants;
  genants.insert(genants.begin(), {cours, domaine, contribution});
}

TypeListeDiagnostics TDiagnosticPlace::TousElements(TypeDomaine domaine) const {
  TDiagnosticPlace coupe(domaine);
  for (const TypeElementDiagnostic& element : FElements) coupe.AjouterSurDomaine(element, domaine);
  return std::move(coupe.FElements);
}

TypeSymptomes TDiagnosticPlace::TousSymptomes(TypeDomaine domaine) const {
  TypeSymptomes symptomes;
  for (const TypeElementDiagnostic& element : FElements) {
    if (!(element.Domaine & domaine).EstVide()) symptomes.Ajouter(element.Symptome);
  }
  return symptomes;
}

std::array<bool, kCategoriesSymptomes.size()> TDiagnosticPlace::CategoriserSymptomes(Cardinal semaine) const {
  const TypeSymptomes symptomes = TousSymptomes(TypeDomaine::Semaine(semaine));
  std::array<bool, kCategoriesSymptomes.size()> categories{};
  // Categories overlap: DOccupeProtege sets both the blocking and the non-forcible entry, while a
  // wish sets none.
  for (std::size_t i = 0; i < categories.size(); ++i) categories[i] = !(symptomes & kCategoriesSymptomes[i]).EstVide();
  return categories;
}
