#pragma once

#include <vector>

#include "plateforme/types.h"
#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// A programme has lines: each one names a subject, a public and teachers.

Cardinal NumeroRessourceDuProgramme(const TBaseXiCX& base, Cardinal programme);
TCardinalDynArray ParcourirProgrammesDeRessource(const TBaseXiCX& base, Cardinal ressource);
// Those with a line for exactly this public and these teachers, given in any order; the first of them that is his.
TCardinalDynArray ParcourirProgrammesDeMatiereEtPublic(const TBaseXiCX& base, Cardinal matiere,
                                                       const TCardinalDynArray& publics,
                                                       const TCardinalDynArray& professeurs);
Cardinal ProgrammesDeMatiereEtPublic(const TBaseXiCX& base, Cardinal ressource, const TCardinalDynArray& professeurs,
                                     Cardinal matiere, const TCardinalDynArray& publics);

// What a teacher planned for a session.
struct ProgrammeDeSeance {
  Cardinal Semaine = 0, Programme = 0;
  Cardinal Contenu = 0;  // 0 after the last one of the programme
};

// By week; those without a programme are left out, and a course that is not placed has none.
std::vector<ProgrammeDeSeance> ProgrammesDesSeances(const TBaseXiCX& base, Cardinal cours, Cardinal professeur,
                                                    TypeDomaine domaine);

// For one session. `toutEtat`: for a course that is not placed too.
Cardinal NumeroProgrammeDeSeance(const TBaseXiCX& base, Cardinal cours, Cardinal semaine, Cardinal professeur,
                                 bool toutEtat);
// From 1, among the sessions that the teacher gives in that subject to the same public.
Cardinal NumeroSeanceDansProgramme(const TBaseXiCX& base, Cardinal cours, Cardinal semaine, Cardinal professeur);
