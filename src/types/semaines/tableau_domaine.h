#pragma once

#include <span>
#include <vector>

#include "types/semaines/domaine.h"

// Week sets by a number from 0, all empty at first. Where two arrays meet, only their common numbers take part.
class TTableauDomaine {
 public:
  explicit TTableauDomaine(Cardinal nombre = 0) : FDomaines(nombre) {}

  Cardinal NombreElements() const { return static_cast<Cardinal>(FDomaines.size()); }
  TypeDomaine& operator[](Cardinal indice) { return FDomaines[indice]; }
  TypeDomaine operator[](Cardinal indice) const { return FDomaines[indice]; }

  void Vider() { Initialiser({}); }
  void Initialiser(TypeDomaine valeur) { FDomaines.assign(FDomaines.size(), valeur); }
  void Inverser();
  void Copier(const TTableauDomaine& source, TypeDomaine filtre = TypeDomaine::Complet());

  void Ajouter(TypeDomaine domaine, Cardinal indice) { FDomaines[indice] |= domaine; }
  void Ajouter(TypeDomaine domaine, std::span<const Cardinal> indices);
  void Ajouter(TypeDomaine domaine);  // to every element
  void Enlever(TypeDomaine domaine, Cardinal indice) { FDomaines[indice] -= domaine; }
  void Enlever(TypeDomaine domaine, std::span<const Cardinal> indices);
  void Enlever(TypeDomaine domaine);
  void Enlever(const TTableauDomaine& tableau);
  void CalculerIntersection(const TTableauDomaine& tableau);

  bool Present(Cardinal indice, Cardinal semaine) const { return FDomaines[indice].Contient(semaine); }
  bool Present(Cardinal indice, TypeDomaine domaine) const { return !(FDomaines[indice] & domaine).EstVide(); }
  // In increasing order.
  std::vector<Cardinal> IndicesDeLaSemaine(Cardinal semaine) const {
    return IndicesAuDomaine(TypeDomaine::Semaine(semaine));
  }
  std::vector<Cardinal> IndicesAuDomaine(TypeDomaine domaine) const;
  TypeDomaine DomaineAuxIndices(std::span<const Cardinal> indices) const;
  TypeDomaine DomaineSansIndice() const;     // the weeks that no element holds
  TypeDomaine IntersectionElements() const;  // the weeks that all hold: every week when there is no element

 private:
  std::vector<TypeDomaine> FDomaines;
};
