#pragma once

#include <functional>

#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class IUtilisateurConnecte;
class TBaseXiCX;

// Whether a resource may enter or leave a course, and a course change its length.

// For that user. A room has a protection of its own, and a right that opens protected courses to it. Both are false
// without the resource or the course.
bool RessourceInterditeDansCours(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal ressource,
                                 Cardinal cours);  // he may not add it
bool RessourceNonModifiableDansCours(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal ressource,
                                     Cardinal cours);  // he may not take it out, nor change its weeks

// Whether something would be left of the course; a group leaves in these weeks, with its components.
bool RessourceEstRetirableDuCours(const TBaseXiCX& base, Cardinal ressource, Cardinal cours, TypeDomaine domaine);

struct OptionsClassement {
  Cardinal RessourceRemplacee = 0;                        // courses without it are left out
  const IUtilisateurConnecte* ModifiablesPour = nullptr;  // and those to which he may not add the new one
  bool AvecIndisponibilites = true;
  bool Intersection = false;  // DomainePossible: the weeks that suit all courses, not those that suit one
};
// Sons stand in the place of their fathers.
struct ClassementDeCours {
  TypeDomaine DomainePossible;
  TCardinalDynArray Complets, Partiels;  // those that it could attend in all the weeks; in some
  TCardinalDynArray Traites;
};
ClassementDeCours ClasserCoursPourAjoutRessource(const TBaseXiCX& base, Cardinal ressource,
                                                 const TCardinalDynArray& cours, TypeDomaine domaine,
                                                 const OptionsClassement& options);

// Those above APartager are refusals.
enum class ControleDuree : std::uint8_t {
  Possible = 0,
  APartager = 1,  // a son, or a course that has weeks outside those to be changed
  TropLongue = 2,
  CoursProtege = 4,
  DureeInvalide = 14,
  CoursInexistant = 15,
  SansDroit = 16,
};
// `dureeMaximale` weighs the places around the course; it is asked only when nothing simpler refuses.
ControleDuree ControlerModificationDureeCours(const TBaseXiCX& base, const IUtilisateurConnecte& connecte,
                                              Cardinal cours, Cardinal duree, TypeDomaine domaine,
                                              const std::function<Cardinal()>& dureeMaximale);
