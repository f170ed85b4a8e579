#pragma once

#include <vector>

#include "plateforme/types.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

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
// What a programme holds for its session of that rank.
Cardinal ContenuDeProgrammeDeRang(const TBaseXiCX& base, Cardinal programme, Cardinal rang);
