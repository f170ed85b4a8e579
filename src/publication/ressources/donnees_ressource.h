#pragma once

#include "publication/vocabulaire/articles.h"

// Which resources make up what a page shows.
namespace THttpDonneesRessource {

struct OptionsListeRessources {
  bool AvecTdOption = false;   // of a class: its published TDs and options
  bool AvecPromotion = false;  // of a TD or an option: its published classes
  bool AvecLien = false;       // and those with which it is linked
};
// Those whose courses make up the timetable of a resource: itself first, and of a student what he attends instead.
std::vector<Num<TypeRessource>> GetListeRessources(const TBaseXiCX& base, const RessourceInternet& ressource,
                                                   const OptionsListeRessources& options);

// Whether pages may show a course: its subject is published, and sons stand there in the place of their father.
bool EstCoursPublie(const TBaseXiCX& base, const TypeCours& cours);
// And whether it stands in the timetable of a resource, whatever makes that up, and takes place in one of these weeks.
bool EstCoursDeLEmploiDuTemps(const TBaseXiCX& base, const RessourceInternet& ressource, Cardinal cours,
                              TypeDomaine semaines);

// The classes, TDs and options that a teacher meets in his courses, then those of his diplomas, and the calendars that
// they follow, 0 for none. Each once, in the order in which they are found.
TCardinalDynArray GetListePublics(const TBaseXiCX& base, Cardinal professeur);
TCardinalDynArray GetListeCalendriers(const TBaseXiCX& base, Cardinal professeur);

}  // namespace THttpDonneesRessource
