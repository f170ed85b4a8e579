// Only the product's other programs use it.
#pragma once

#include "moteur/tables/declaration.h"
#include "types/collections/collection.h"
#include "types/semaines/valeurs_par_semaine.h"

class TBaseXiCX;

// What an element totals in one heading of a family of subjects.
struct TypeCumulFamille {
  bool SurRessource = false;
  Cardinal NumeroElement = 0, NumeroFamilleMatiere = 0, NumeroRubrique = 0;
  Cardinal CumulPeriode = 0, CumulPeriodePondere = 0;
  Cardinal CumulAnnuel = 0, CumulAnnuelPondere = 0;
  TFixedArrayOfValeurHebdomadaire CumulHebdomadaire = {}, CumulHebdomadairePondere = {};
  TFixedArrayOfValeurMensuelle CumulMensuel = {}, CumulMensuelPondere = {};
};

// A working table: it belongs to whoever makes the totals, not to the base.
class TXiCumulFamille : public TXiC<TypeCumulFamille> {
 public:
  TXiCumulFamille();

  IndexUnique<&R::SurRessource, &R::NumeroElement, &R::NumeroFamilleMatiere, &R::NumeroRubrique> FIndex1{*this};
  IndexMultiple<&R::NumeroFamilleMatiere, &R::NumeroRubrique> FIndex2{*this};
};

// The family of subjects named "CFA", when the school trains apprentices.
TCardinalDynArray RecenserFamilleCFA(const TBaseXiCX& base);
