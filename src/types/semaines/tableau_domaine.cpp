#include "types/semaines/tableau_domaine.h"

#include <algorithm>

void TTableauDomaine::Inverser() {
  for (TypeDomaine& element : FDomaines) element = ~element;
}

void TTableauDomaine::Copier(const TTableauDomaine& source, TypeDomaine filtre) {
  const Cardinal communs = std::min(NombreElements(), source.NombreElements());
  for (Cardinal indice = 0; indice < communs; ++indice) FDomaines[indice] = source[indice] & filtre;
}

void TTableauDomaine::Ajouter(TypeDomaine domaine, std::span<const Cardinal> indices) {
  for (const Cardinal indice : indices) Ajouter(domaine, indice);
}

void TTableauDomaine::Ajouter(TypeDomaine domaine) {
  for (TypeDomaine& element : FDomaines) element |= domaine;
}

void TTableauDomaine::Enlever(TypeDomaine domaine, std::span<const Cardinal> indices) {
  for (const Cardinal indice : indices) Enlever(domaine, indice);
}

void TTableauDomaine::Enlever(TypeDomaine domaine) {
  for (TypeDomaine& element : FDomaines) element -= domaine;
}

void TTableauDomaine::Enlever(const TTableauDomaine& tableau) {
  const Cardinal communs = std::min(NombreElements(), tableau.NombreElements());
  for (Cardinal indice = 0; indice < communs; ++indice) FDomaines[indice] -= tableau[indice];
}

void TTableauDomaine::CalculerIntersection(const TTableauDomaine& tableau) {
  const Cardinal communs = std::min(NombreElements(), tableau.NombreElements());
  for (Cardinal indice = 0; indice < communs; ++indice) FDomaines[indice] &= tableau[indice];
}

std::vector<Cardinal> TTableauDomaine::IndicesAuDomaine(TypeDomaine domaine) const {
  std::vector<Cardinal> indices;
  for (Cardinal indice = 0; indice < NombreElements(); ++indice) {
    if (Present(indice, domaine)) indices.push_back(indice);
  }
  return indices;
}

TypeDomaine TTableauDomaine::DomaineAuxIndices(std::span<const Cardinal> indices) const {
  TypeDomaine domaine;
  for (const Cardinal indice : indices) domaine |= FDomaines[indice];
  return domaine;
}

TypeDomaine TTableauDomaine::DomaineSansIndice() const {
  TypeDomaine domaine = TypeDomaine::Complet();
  for (const TypeDomaine element : FDomaines) domaine -= element;
  return domaine;
}

TypeDomaine TTableauDomaine::IntersectionElements() const {
  TypeDomaine domaine = TypeDomaine::Complet();
  for (const TypeDomaine element : FDomaines) domaine &= element;
  return domaine;
}
