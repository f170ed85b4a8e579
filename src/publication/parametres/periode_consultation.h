#pragma once

#include "publication/appel.h"
#include "regles/web/reglages_saisies.h"

// The weeks in which visitors may see the timetable of a resource, as the settings of its kind say. Throws for a class,
// a TD or an option that does not exist when they say: those of its calendar.
TypeDomaine GetPeriodeConsultation(const TBaseXiCX& base, const ParametresPublication& parametres, TDateTime jour,
                                   const RessourceInternet& ressource);
inline TypeDomaine GetPeriodeConsultation(const Appel& a, const RessourceInternet& ressource) {
  return GetPeriodeConsultation(a.base, a.reglages, a.jour, ressource);
}
// The weeks of its timetable that the visitor may see. A teacher who asks for a room sees all of his own.
TypeDomaine SemainesConsultables(const Appel& a, const RessourceInternet& ressource);
