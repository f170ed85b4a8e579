#pragma once

#include <unordered_map>
#include <vector>

#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;
struct TypeCours;

// In which weeks a resource could join a course where it stands.

struct BesoinDeRessource {
  bool AvecIndisponibilites = true;  // of a group of rooms, its wishes too
  // How many more of it the course takes. 0: none, the resource may be in the course already.
  Cardinal NombreSalles = 1;
  TCardinalDynArray RelationsIgnorees;  // as if they were not there
};

// The weeks of the target in which the resource and those tied to it are free: neither in the course already, nor
// anywhere else at its places. A father asks for each son in the weeks of that son, and for all in the other weeks.
TypeDomaine DomaineLibreRessourcesDuCours(const TBaseXiCX& base, Cardinal ressource, Cardinal cours, TypeDomaine cible,
                                          const BesoinDeRessource& besoin = {});
// The weeks in which it, or one that is tied to it, is in the course. A group of rooms never is.
TypeDomaine DomaineRessourceLieeAuCours(const TBaseXiCX& base, Cardinal ressource, Cardinal cours,
                                        const TCardinalDynArray& relationsIgnorees = {});
// In the week in which it takes most.
Cardinal NombreSallesDuGroupeUtiliseesParCours(const TBaseXiCX& base, Cardinal groupe, Cardinal cours,
                                               TypeDomaine domaine, const TCardinalDynArray& relationsIgnorees = {});

// For those who ask about many courses: reads the timetable of each resource once. The base must not change meanwhile.
class Agendas {
 public:
  explicit Agendas(const TBaseXiCX& base) : FBase(base) {}

  // As DomaineLibreRessourcesDuCours.
  TypeDomaine DomaineLibre(Cardinal ressource, Cardinal cours, TypeDomaine cible, const BesoinDeRessource& besoin);

 private:
  struct Occupant {
    Cardinal Place, Fin;  // the end is the first place after it
    Cardinal Cours, Relation;
    TypeDomaine Semaines;
  };
  struct Agenda {
    std::vector<Occupant> Occupants;  // by place; for a group of rooms, those of its rooms too
    Cardinal DureeMax = 0;
  };

  const TCardinalDynArray& Concernees(Cardinal ressource);
  const Agenda& AgendaDe(Cardinal ressource);
  std::vector<Occupant> Rencontres(Cardinal ressource, const TypeCours& cours, const BesoinDeRessource& besoin);
  TypeDomaine Prises(Cardinal concernee, Cardinal ressource, Cardinal cours, const BesoinDeRessource& besoin);
  TypeDomaine PrisesDuGroupeDeSalles(Cardinal groupe, Cardinal cours, const BesoinDeRessource& besoin);

  const TBaseXiCX& FBase;
  std::unordered_map<Cardinal, Agenda> FAgendas;
  std::unordered_map<Cardinal, TCardinalDynArray> FConcernees;
};
