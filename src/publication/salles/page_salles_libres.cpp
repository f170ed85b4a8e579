/*
 * Writes the page of free rooms: first the families, sites and rooms that a browser needs to
 * filter and name them, then one "Place" element per hour of the week. Those elements give rooms
 * by ident only, and the labels are found in the list of rooms written before. The search itself
 * is left to the publication's Salles().
 */
#include "publication/salles/page_salles_libres.h"

#include "domaine/base_xi.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/ressource.h"
#include "publication/publication.h"
#include "publication/vocabulaire/http_serialiser.h"
#include "regles/ressources/ressources.h"

namespace {

// "12>4711|4802": by the first place of each hour, the rooms where a course of one hour could begin.
void CreerListePlacesSallesLibres(Appel& a) {
  const TypeParametresTemps& temps = *a.base.ParametresTemps;
  // The duration asked for is one hour, counted in places. The result is indexed by starting
  // place.
  const std::vector<TCardinalDynArray> libres = a.publication.Salles().SallesLibresParPlace(
      ListeRessourcesDuGenreParNom(a.base, TypeGenreRessource::Salle), temps.PlacesParHeure, a.GetDomaine("Domaine"));
  Xml::Element liste(a.x, "ListePlaces");
  std::string libelle;
  // Only places that begin an hour are written. With 4 places per hour and 40 per week, they are
  // 0, 4, 8 and so on up to 36.
  for (Cardinal place = 0; place < temps.PlacesParSemaine; place += temps.PlacesParHeure) {
    libelle = std::to_string(place) + '>';
    // The result may hold fewer places than the week. The element is written all the same, as
    // "36>" with nothing after it, so that there is one for each hour.
    if (place < libres.size()) {
      for (const Cardinal salle : libres[place]) {
        libelle.append(std::to_string(a.base.Ressource.NumeroEnIdent(salle))).append("|");
      }
      // Removes the "|" after the last room. Without the test, an hour with no room would lose its
      // ">".
      if (!libres[place].empty()) libelle.pop_back();
    }
    a.x.CreerCategorie("Place", {.L = libelle});
  }
}

}  // namespace

void THttpDonneesSallesLibres::Page(Appel& a) {
  THttpSerialiser::ListeFamilles(a);
  THttpSerialiser::ListeSites(a);
  THttpSerialiser::ListeSalles(a, THttpSerialiser::PourReservation::Non);
  CreerListePlacesSallesLibres(a);
}
