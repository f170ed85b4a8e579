/*
 * Declares the table that links courses to curricula, and tests a curriculum against a list of
 * courses through the index on the pair.
 */
#include "domaine/cursus/relation_cours_cursus.h"

TXiRelationCoursCursus::TXiRelationCoursCursus(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationCoursCursus", "RELATIONCOURSCURSUS")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroCours", &R::NumeroCours, "TXiCours", Nul::Interdit)
                      .ref("NumeroCursus", &R::NumeroCursus, "TXiCursus", Nul::Interdit)
                      .existeDepuis({8, 0, 4})) {}

// An empty list gives true, so a caller for whom no course means no must test that first.
bool TXiRelationCoursCursus::LeCursusEstDansTousLesCours(Cardinal cursus, const TCardinalDynArray& cours) const {
  return std::all_of(cours.begin(), cours.end(),
                     [&](Cardinal numero) { return NumeroArticleDeCoursEtCursus(numero, cursus) != 0; });
}

// Here an empty list gives false, and the search stops at the first linked course.
bool TXiRelationCoursCursus::LeCursusEstDansAuMoinsUnCours(Cardinal cursus, const TCardinalDynArray& cours) const {
  return std::any_of(cours.begin(), cours.end(),
                     [&](Cardinal numero) { return NumeroArticleDeCoursEtCursus(numero, cursus) != 0; });
}
