#pragma once

#include <string>

#include "domaine/ressources/genre_ressource.h"
#include "publication/calendriers/rendu_cours.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// A session as the calendar of somebody shows it.
struct SeanceIcal {
  Cardinal Cours = 0;
  Cardinal Matiere = 0;                                 // as he sees it
  TypeGenreRessource Vue = TypeGenreRessource::Classe;  // the kind of the resource by which he attends it
  TypeDomaine Semaine;
};

// Its lines SUMMARY, LOCATION and DESCRIPTION, as far as there is something to tell.
std::string TextesCoursIcal(const TBaseXiCX& base, const TRenduCoursCX& rendu, const SeanceIcal& seance);

// A line of a calendar that users read. Line breaks become "\n": raw ones would end it. Other control characters go.
// Nothing else is escaped: values hold "\n" between their parts already, and agendas that have subscribed know commas
// and semicolons as they stand.
void AjouterLigneIcal(std::string& texte, std::string_view nom, std::string_view valeur);
