#pragma once

#include "publication/appel.h"

// FonctionRenvoyerFicheCours: all that the school tells of a course, in one week.
void CreerFicheCours(Appel& a);
void CreerFicheCoursNonAutorisee(Appel& a);  // for a visitor who may not

// FonctionMotDePasseOngletValide: whether the visitor knows the password of a tab. The session remembers it.
void ValiderMotDePasseOnglet(Appel& a);
