#pragma once

#include "domaine/ressources/genre_ressource.h"
#include "publication/appel.h"

// Lists from which visitors choose, as several pages hold them.
namespace THttpSerialiser {

// Rooms with what helps to choose one. For booking, only those that may be booked.
enum class PourReservation { Non, Oui };
void ListeSalles(Appel& a, PourReservation reservation);
void AjouterSalle(Appel& a, Num<TypeRessource> salle, PourReservation reservation);

void ListeFamilles(Appel& a);                       // of rooms
void ListeSites(Appel& a);                          // nothing in a school that has one site
void ListePeriodes(Appel& a, Cardinal professeur);  // the calendars of those whom he teaches
// "ListeSalles" of elements "Salle", and the like.
void ListeRessources(Appel& a, const TypeListeGenreRessource& genres, std::string_view nomNoeud);

}  // namespace THttpSerialiser

namespace THttpDonneesConnexion {
void Professeur(Appel& a, Num<TypeRessource> professeur);  // who has signed in
}  // namespace THttpDonneesConnexion
