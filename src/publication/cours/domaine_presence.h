#pragma once

#include "publication/appel.h"

// FonctionDomaineDePresence: in which weeks a visitor may see the timetable of a resource, and in which it has courses.
void DomaineDePresence(Appel& a);
void InfosRessourceVides(Appel& a);  // for a visitor who may not

// The weeks in which a resource has a course that pages show. Courses that are only asked for count when wanted.
enum class CoursDemandes { Sans, Avec };
TypeDomaine DomainePresenceRessource(const TBaseXiCX& base, Cardinal ressource, CoursDemandes demandes);
