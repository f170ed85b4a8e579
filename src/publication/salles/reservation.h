#pragma once

#include "publication/appel.h"

// The tab in which a teacher books rooms. These only read: his requests travel as entries.

// PageReservationDeSalle: the lists of the form, his timetable, and what would stand in the way of the course that he
// describes, at each place of the week.
void CreerPageReservationDeSalle(Appel& a);
// PageReservationDeSalle_SallesDeDemande: the rooms that are free for it at one place of one week.
void CreerSallesDeDemande(Appel& a);
// PageDemandesReservationDeSalle: his requests, or the one that "Cours" names.
void CreerPageDemandesReservation(Appel& a);
