#pragma once

#include "types/collections/collection.h"

class TBaseXiCX;

// The contents of a programme, and the lines that say who follows it in which subject.

Cardinal NumeroProgrammeContenuDeOrdre(const TBaseXiCX& base, Integer ordre, Cardinal programme);
Integer ProchainNoOrdreProgrammeContenu(const TBaseXiCX& base, Cardinal programme);  // after the last one; from 1
// The one that covers the session of that rank, from 1; 0 when none does.
Cardinal ProgrammeContenuDeSeance(const TBaseXiCX& base, Integer seance, Cardinal programme);
// By name: those that come before that place in the order, or all of them for 0.
TCardinalDynArray ParcourirProgrammeContenus(const TBaseXiCX& base, Cardinal programme, Integer ordreLimite);

// Of one line: its teachers, or its public.
TCardinalDynArray RessourcesDuProgramme(const TBaseXiCX& base, Cardinal programme, Cardinal identRPR, Cardinal matiere,
                                        bool professeurs);
// One for each line that names the resource, if it is a teacher, or is none, as asked.
TCardinalDynArray ProgrammesDeRessource(const TBaseXiCX& base, Cardinal ressource, bool professeur);
struct LigneDeProgramme {
  Cardinal Matiere = 0, IdentRPR = 0;
  bool operator==(const LigneDeProgramme&) const = default;
};
std::vector<LigneDeProgramme> MatieresDuProgramme(const TBaseXiCX& base, Cardinal programme);  // by IdentRPR
