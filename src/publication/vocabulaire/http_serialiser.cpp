/*
 * Writes the lists that several pages share: rooms, families, sites, calendars with their periods,
 * and resources by kind. The lists open their own element and fill it in the order of an index or
 * a query; AjouterSalle writes a single room, so that pages with their own selection can use it
 * without ListeSalles. PourReservation narrows rooms and their groups to those open to booking.
 * Professeur, for a teacher who signs in, adds the names and relies on ListePeriodes for the
 * calendars.
 */
#include "publication/vocabulaire/http_serialiser.h"

#include "application/langues/traductions.h"
#include "domaine/base_xi.h"
#include "domaine/parametres/site.h"
#include "domaine/referentiel/relation_famille.h"
#include "domaine/referentiel/site.h"
#include "domaine/referentiel/sous_famille.h"
#include "domaine/ressources/ressource.h"
#include "domaine/temps/calendrier.h"
#include "publication/ressources/donnees_ressource.h"
#include "regles/affichage/textes.h"
#include "regles/cours/effectifs.h"
#include "regles/planning/sites.h"
#include "regles/ressources/familles.h"
#include "regles/ressources/ressources.h"

namespace {

// Default names, by index of the period from 0. The size of this array also sets how many periods
// ListePeriodes writes.
constexpr std::array<Texte, 5> kNomsPeriodes = {
    Texte{"SupConstPériode_14", "Période 1"}, Texte{"SupCalenPeriode2", "Période 2"},
    Texte{"SupCalenPeriode3", "Période 3"}, Texte{"SupCalenPeriode4", "Période 4"},
    Texte{"SupCalenPeriode5", "Période 5"}};

void CreerSousFamillesDeSalle(Appel& a, Cardinal salle) {
  // Relations are read by family and room together, so the sub-families come out grouped by
  // family. The family itself is not named in the answer.
  for (const Cardinal famille : ListeFamillesDuGenre(a.base, GF_Salles)) {
    for (const Cardinal relation :
         a.base.RelationFamille.NumerosArticlesDeFamilleEtDElementNumeroEtGenre(famille, salle, GF_Salles)) {
      THttpSerialiser::CreerArticle<TypeSousFamille>(a, "SousFamille",
                                                     a.base.RelationFamille.Get(relation).NumeroSousFamille);
    }
  }
}

}  // namespace

namespace THttpSerialiser {

void ListeSalles(Appel& a, PourReservation reservation) {
  const Xml::Element liste(a.x, "ListeSalles");
  for (const Cardinal salle : ListeRessourcesDuGenreParNom(a.base, TypeGenreRessource::Salle)) {
    // For a booking, rooms that are not open to it are skipped; otherwise the flag has no effect.
    const bool reservable = a.base.Ressource.Get(salle).AccessibleALaReservation;
    if (reservation == PourReservation::Non || reservable) AjouterSalle(a, salle, reservation);
  }
}

void AjouterSalle(Appel& a, Num<TypeRessource> salle, PourReservation reservation) {
  const Xml::Element element(a.x, "Salle", {.N = salle.Ident(a.base), .L = salle.Libelle(a.base)});
  // Null when the room belongs to no group; the branches below depend on it.
  const TypeRessource* groupe = a.base.Ressource.TryGet(TRequetesSalles::NumeroGroupeDeSalles(a.base, salle));
  // For a booking, a group that is not open to it is not mentioned, though the room itself is
  // still written. Such a room then goes through the second test, like a room without a group.
  if (groupe && (reservation == PourReservation::Non || groupe->AccessibleALaReservation)) {
    CreerArticle<TypeRessource>(a, "Groupe", TRequetesSalles::NumeroGroupeDeSalles(a.base, salle));
  } else if (a.base.Ressource.EstUnGroupeDeSalles(salle)) {
    // Only for a room that is itself a group: the occurrences that can be used, and the number of
    // rooms it gathers.
    a.x.CreerCardinal("Occurences", TSalle::NombreOccurrences(a.base, salle));
    a.x.CreerCardinal("NombreSalles",
                      static_cast<Cardinal>(TRequetesSalles::ListeSallesDuGroupeDeSalles(a.base, salle).size()));
  }
  a.x.CreerCardinal("Capacite", EffectifRessource(a.base, salle));
  CreerArticle<TypeSite>(a, "Site", TRequetesSites::NumeroSiteDeRessourceNumero(a.base, salle));
  const TypeRessource* article = a.base.Ressource.TryGet(salle);
  // A number without an article counts as not published instead of being dereferenced.
  a.x.CreerBoolean("EstPublie", article && article->EstPublie);
  CreerSousFamillesDeSalle(a, salle);
}

void ListeFamilles(Appel& a) {
  const Xml::Element liste(a.x, "ListeFamilles");
  for (const Num<TypeFamille> famille : ListeFamillesDuGenre(a.base, GF_Salles)) {
    const Xml::Element element(a.x, "Famille",
                               {.N = famille.Ident(a.base), .P = famille.Rang(a.base), .L = famille.Libelle(a.base)});
    for (const Cardinal sousFamille : a.base.SousFamille.NumerosArticlesDeFamilleNumero(famille)) {
      CreerArticleRange<TypeSousFamille>(a, "SousFamille", sousFamille);
    }
  }
}

void ListeSites(Appel& a) {
  // When sites are not in use the element is absent altogether, which differs from an empty list.
  if (!a.base.ParametresSite->SitesActifs()) return;
  const Xml::Element liste(a.x, "ListeSites");
  for (const Cardinal site : a.base.Site.FIndexParNom.NumerosArticles()) CreerArticle<TypeSite>(a, "Site", site);
}

void ListePeriodes(Appel& a, Cardinal professeur) {
  const Xml::Element liste(a.x, "ListeCalendriers");
  for (const Num<TypeCalendrier> numero : THttpDonneesRessource::GetListeCalendriers(a.base, professeur)) {
    const TypeCalendrier* calendrier = a.base.Calendrier.TryGet(numero);
    // The list may hold a number that has no calendar; it is passed over without an element.
    if (!calendrier) continue;
    const Xml::Element element(a.x, "Calendrier",
                               {.N = numero.Ident(a.base), .P = numero.Rang(a.base), .L = numero.Libelle(a.base)});
    for (std::size_t i = 0; i < kNomsPeriodes.size(); ++i) {
      const std::string& libelle = calendrier->LibPeriodes[i];
      // G counts from 0 while the default names count from 1: the second period has G 1 and, if
      // its label is empty, reads "Période 2". The default is translated only when needed.
      const Xml::Element periode(
          a.x, "Periode", {.G = static_cast<std::int64_t>(i), .L = libelle.empty() ? kNomsPeriodes[i]() : libelle});
      a.x.CreerDomaine("Domaine", calendrier->Calendrier[i]);
    }
  }
}

void ListeRessources(Appel& a, const TypeListeGenreRessource& genres, std::string_view nomNoeud) {
  // The name of the list is built from that of its elements: "Salle" gives "ListeSalles" holding
  // "Salle" elements.
  const Xml::Element liste(a.x, "Liste" + std::string(nomNoeud) + "s");
  // Runs over the whole enumeration instead of the argument, so the kinds come in the order of
  // their values, whatever order the caller wrote them in. Within a kind, resources are sorted by
  // name.
  for (std::size_t genre = 0; genre < kNombreValeurs<TypeGenreRessource>; ++genre) {
    const auto valeur = static_cast<TypeGenreRessource>(genre);
    if (!genres.Contient(valeur)) continue;
    for (const Num<TypeRessource> numero : ListeRessourcesDuGenreParNom(a.base, valeur)) {
      a.x.CreerCategorie(
          nomNoeud, {.G = static_cast<std::int64_t>(genre), .N = numero.Ident(a.base), .L = numero.Libelle(a.base)});
    }
  }
}

}  // namespace THttpSerialiser

void THttpDonneesConnexion::Professeur(Appel& a, Num<TypeRessource> professeur) {
  const Xml::Element utilisateur(
      a.x, "Utilisateur",
      {.G = RessourceInternetEnseignants, .N = professeur.Ident(a.base), .L = professeur.Libelle(a.base)});
  // The label in L is the usual one for a resource; this one adds the civility and puts a space
  // between the parts.
  a.x.CreerString(
      "NomComplet",
      StrProfesseurNumero(a.base, professeur, {.Nom = true, .Prenom = true, .Civilite = true, .Separateur = " "}));
  // Called while "Utilisateur" is still open, so the calendars are nested in it.
  THttpSerialiser::ListePeriodes(a, professeur);
}
