// Only the product's other programs use it.
#pragma once

#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;
class TXiClientServeur_;

// Courses that stand in the tables of this process only: nothing is sent or stored. Creating one still raises the
// revisions, and so drops every cached answer: to evaluate a course, describe it instead (CoursDecrit).

// The greatest one that no article bears.
Cardinal IdentLocalLibre(const TXiClientServeur_& table);
// 0 when the course or the resource does not exist.
Cardinal CreerRelationCoursLocale(TBaseXiCX& base, Cardinal cours, Cardinal ressource, TypeDomaine domaine);
// What CoursDecrit describes. 0, and nothing is left behind, when it cannot be made.
Cardinal CreerCoursLocal(TBaseXiCX& base, Cardinal matiere, Cardinal duree, TypeDomaine domaine,
                         const TCardinalDynArray& ressources);
// With its local relations. False for a course of the base, which stays.
bool SupprimerCoursLocal(TBaseXiCX& base, Cardinal cours);

// A local course that lasts as long as this object.
class CoursLocal {
 public:
  CoursLocal(TBaseXiCX& base, Cardinal matiere, Cardinal duree, TypeDomaine domaine,
             const TCardinalDynArray& ressources)
      : FBase(base), FNumero(CreerCoursLocal(base, matiere, duree, domaine, ressources)) {}
  ~CoursLocal() { SupprimerCoursLocal(FBase, FNumero); }
  CoursLocal(const CoursLocal&) = delete;

  Cardinal Numero() const { return FNumero; }  // 0 when it could not be made

 private:
  TBaseXiCX& FBase;
  const Cardinal FNumero;
};
