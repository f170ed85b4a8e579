#pragma once

#include <cstdint>
#include <vector>

#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// Whether resources can be tied without one of them having to be in two courses at once.

bool RessourcesSansConflit(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2);
// No course of the second one falls where the first one, or its class, is not available.
bool CoursSansIndisponibiliteCommune(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2);

enum class TypeControleLien : std::uint8_t { Possible, GenreIncorrect, DejaLiees, CoursEnConflit, Invalide };
TypeControleLien ControlerLienRessources(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2);

// --- Groups

enum class TypeControleComposante : std::uint8_t {
  Possible,
  GenreIncorrect,
  DejaDansLeGroupe,  // itself, its class or one that is linked with it
  CoursEnConflit,
  Indisponible,
  Invalide
};
TypeControleComposante ControlerAjoutComposanteGroupe(const TBaseXiCX& base, Cardinal ressource, Cardinal groupe);
// A group that has courses keeps its last component.
bool GroupeModifiableSiUneComposante(const TBaseXiCX& base, Cardinal groupe);
bool MemesRessourcesLiees(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2);
// The first by name that holds exactly these; exactly the classes and parts of the course.
Cardinal GroupeDeComposantes(const TBaseXiCX& base, const TCardinalDynArray& composantes, Cardinal saufGroupe = 0);
Cardinal GroupeDeComposantesDuCours(const TBaseXiCX& base, Cardinal cours);

// A course has one group at most, made of exactly its classes and parts, in weeks in which they all attend. Answers the
// relations to groups that break this, with the weeks that each may keep: without any it must go.
struct TypeRelationGroupeFautive {
  Cardinal Relation = 0;
  TypeDomaine Domaine;
  bool operator==(const TypeRelationGroupeFautive&) const = default;
};
std::vector<TypeRelationGroupeFautive> ControlerGroupesDuCoursNumero(const TBaseXiCX& base, Cardinal cours);
// The weeks of a group in a course in which its classes and parts attend, and nobody else: there it can stay, if need
// be in a course of its own.
TypeDomaine SemainesExactesDuGroupe(const TBaseXiCX& base, Cardinal groupe, Cardinal cours);
// Those of `cible` in which it could come with them, since no other class, part or group attends.
TypeDomaine SemainesOuvertesAuGroupe(const TBaseXiCX& base, Cardinal groupe, Cardinal cours, TypeDomaine cible,
                                     const TCardinalDynArray& relationsIgnorees = {});
// Whether one course could hold the publics of all these without losing a group that stands there rightly.
bool PublicsReunissables(const TBaseXiCX& base, const TCardinalDynArray& cours);

// --- A student who joins a class or a TD links it with the others that he attends

// They stand in one group, or have courses at the same time.
bool RessourcesEnConflit(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2);
struct TypeControleAffectation {
  bool Possible = true;
  TCardinalDynArray Liees;  // when it is not possible, the last one is in conflict
};
TypeControleAffectation ControlerAffectationEleve(const TBaseXiCX& base, Cardinal eleve, Cardinal ressource);
Cardinal NombreElevesCommunsHorsEleve(const TBaseXiCX& base, Cardinal partie1, Cardinal partie2, Cardinal eleve);
