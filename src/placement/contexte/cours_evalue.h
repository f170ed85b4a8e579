#pragma once

#include <optional>

#include "domaine/cours/cours.h"
#include "regles/cours/cours.h"

// What is evaluated: a course of the base, or one that is only described and stands in no table.
struct CoursEvalue {
  Cardinal Numero = 0;  // 0 when described
  TypeCours Contenu;
  Visites Relations;  // by kind, then by resource. Those of a described course are numbered from 1.

  // The first relation with that resource, 0 for none.
  Cardinal NumeroRelation(Cardinal ressource) const;
};

// Throws EExceptionArticleInexistant.
CoursEvalue CoursDeLaBase(const TBaseXiCX& base, Cardinal cours);
// Not placed, with all its resources in all its weeks; a group brings its components. Nothing when a resource does not
// exist.
std::optional<CoursEvalue> CoursDecrit(const TBaseXiCX& base, Cardinal matiere, Cardinal duree, TypeDomaine domaine,
                                       const TCardinalDynArray& ressources);
