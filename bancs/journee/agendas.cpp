// Calendar programs fetch the year of a student, a teacher or a class, each over a new connection.
#include "bancs/journee/navigateur.h"
#include "bancs/journee/troupe.h"

// Twelve a second are the 45,000 students of the large school once an hour.
void EngagerAgendas(Troupe& troupe) {
  const auto relever = [&journee = troupe.Jour](TypeHttpRessourceInternet genre, const std::string& ident) {
    Navigateur(journee).Calendrier(genre, ident);
    ++journee.Calendriers;
  };
  const Annuaire& qui = troupe.Jour.Qui;
  troupe.Engager("a student's calendar", 12,
                 [=, &qui] { relever(RessourceInternetEtudiants, TirerParmi(qui.Eleves)); });
  troupe.Engager("a teacher's calendar", 1,
                 [=, &qui] { relever(RessourceInternetEnseignants, TirerParmi(qui.Enseignants).Ident); });
  troupe.Engager("a class's calendar", 1, [=, &qui] { relever(RessourceInternetDiplomes, TirerParmi(qui.Classes)); });
}
