#pragma once

#include "domaine/ressources/genre_ressource.h"
#include "publication/appel.h"

// Lists from which visitors choose, as several pages hold them.
namespace THttpSerialiser {

// An element that names an article; the second tells its rank too.
template <typename R>
void CreerArticle(Appel& a, std::string_view nom, Num<R> numero) {
  a.x.CreerCategorie(nom, {.N = numero.Ident(a.base), .L = numero.Libelle(a.base)});
}
template <typename R>
void CreerArticleRange(Appel& a, std::string_view nom, Num<R> numero) {
  a.x.CreerCategorie(nom, {.N = numero.Ident(a.base), .P = numero.Rang(a.base), .L = numero.Libelle(a.base)});
}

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
