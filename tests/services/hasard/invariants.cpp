/*
 * Reads a base without changing it and looks for states that should not arise, so it can be run
 * after any operation. Two of its functions take one table and stop at the first broken reference
 * or rule, with a short text that is empty when all holds. The search for double bookings goes
 * through the whole base instead and gathers the weeks of every clash. It first notes when each
 * resource is taken, then compares resources that are linked to each other.
 */
#include "tests/services/hasard/invariants.h"

#include <fmt/format.h>

#include <unordered_map>

#include "domaine/tables.h"

namespace {

template <typename Table, typename Condition>
std::size_t CompterSi(const Table& table, Condition condition) {
  return std::ranges::count_if(table.NumerosArticles(), [&](Cardinal n) { return condition(table.Get(n)); });
}

std::string DisponibilitesViolees(const TBaseXiCX& base, const TXiDisponibilite& table) {
  for (const Cardinal numero : table.Numeros()) {
    const TypeDisponibilite& a = table.Get(numero);
    if (a.PlaceDebut > a.PlaceFin || a.PlaceFin >= base.ParametresTemps->NONPLACE || a.DomaineDisponibilite.EstVide()) {
      return "an availability outside the grid";
    }
    // Each pair is met from both sides, and the article itself is among those listed, so it has to
    // be passed over.
    for (const Cardinal autre : table.NumerosArticlesDArticleNumero(a.NumeroArticle)) {
      const TypeDisponibilite& b = table.Get(autre);
      // Both ends belong to the range: places 3 to 5 and 6 to 8 do not meet, while 3 to 5 and 5 to
      // 8 share place 5.
      if (autre == numero || a.PlaceFin < b.PlaceDebut || b.PlaceFin < a.PlaceDebut) continue;
      // Two of the same kind may not overlap in places even when their weeks differ. For different
      // kinds the weeks must also meet.
      if (a.Genre == b.Genre) return "two availabilities share a place";
      if (!(a.DomaineDisponibilite & b.DomaineDisponibilite).EstVide()) return "a wish under an unavailability";
    }
  }
  return "";
}

// A holiday touches itself, so a count of 1 is the good case. The added day makes neighbours
// touch: one that ends on day 10 meets one that begins on day 11. A range whose end precedes its
// beginning is reported too.
bool FeriesSeTouchent(const TXiJourFerie& feries) {
  return CompterSi(feries, [&](const TypeJourFerie& a) {
           const auto touche = [&](const auto& b) {
             return a.DateDebut <= b.DateFin + 1 && b.DateDebut <= a.DateFin + 1;
           };
           return !(a.DateDebut <= a.DateFin) || CompterSi(feries, touche) != 1;
         }) != 0;
}

bool MemoSansCours(const TBaseXiCX& base) {
  return std::ranges::any_of(base.MemoCours.NumerosArticles(),
                             [&](Cardinal memo) { return !base.MemoCours.ArticleEstReference(memo); });
}

}  // namespace

std::string ReferencesRompues(const TXiClientServeur_& table) {
  for (const Cardinal numero : table.Numeros()) {
    for (const TReferencement* reference : table.ListeReferencesInvalides(table.Contenu(numero))) {
      return fmt::format("{}.{} names nothing", table.NomClasse(), reference->GetChamp().nom);
    }
  }
  return "";
}

// Availabilities are recognised by their type and the other tables by their address, so those must
// belong to `base` for their rules to be applied.
std::string ReglesViolees(const TBaseXiCX& base, const TXiClientServeur_& table) {
  if (const auto* disponibilites = dynamic_cast<const TXiDisponibilite*>(&table)) {
    return DisponibilitesViolees(base, *disponibilites);
  }
  // Either table can break this rule, so a change to one or the other leads to the same check.
  if ((&table == &base.Cours || &table == &base.MemoCours) && MemoSansCours(base)) return "a memo without a course";
  // There is a journey for each ordered pair of different sites: 3 sites need 6, and a single one
  // needs none.
  const Cardinal sites = base.Site.NombreArticles();
  if ((&table == &base.Site || &table == &base.TrajetSite) && base.TrajetSite.NombreArticles() != sites * (sites - 1))
    return "journeys miss sites";
  if (&table == &base.JourFerie && FeriesSeTouchent(base.JourFerie)) return "holidays touch";
  if (&table == &base.Calendrier && CompterSi(base.Calendrier, [](const auto& c) { return c.EstParDefaut; }) != 1) {
    return "not one default calendar";
  }
  const auto closeAvecCours = [](const auto& d) { return d.NumeroCours != 0 && d.EtatDemande != tdrDemandeAttente; };
  if (&table == &base.DemandeReservation && CompterSi(base.DemandeReservation, closeAvecCours) != 0) {
    return "a closed request holds a course";
  }
  return "";
}

DoublesReservations ChercherDoublesReservations(const TBaseXiCX& base) {
  DoublesReservations doubles;
  std::unordered_map<Cardinal, std::map<Cardinal, TypeDomaine>> prises;  // by resource and place
  for (const Cardinal numero : base.RelationCours.Numeros()) {
    const auto& [ident, ressource, numeroCours, genre, persistance, semaines] = base.RelationCours.Get(numero);
    const TypeCours& cours = base.Cours.Get(numeroCours);
    // A group of rooms can hold several courses at once, so sharing it is no clash.
    if (!cours.EstPlace() || cours.EstPere() || base.Ressource.EstUnGroupeDeSalles(ressource)) continue;
    if (genre == TypeGenreRessource::Groupe) continue;  // its components have their own relations
    // Place 4 with a duration of 2 takes places 4 and 5.
    for (Cardinal place = cours.Place; place < cours.Place + cours.Duree; ++place) {
      TypeDomaine& deja = prises[ressource][place];
      // The overlap is taken before these weeks are added. After a course in weeks 1 to 3, one in
      // weeks 3 to 5 reports week 3 and leaves 1 to 5 taken.
      const TypeDomaine seances = semaines & cours.DomaineCours, communes = deja & seances;
      if (!communes.EstVide()) doubles[{ressource, ressource, place}] |= communes;
      deja |= seances;
    }
  }
  // Looks up with find so that a resource without courses gets no entry. A resource compared with
  // itself would clash wherever it is busy, so such a pair is dropped.
  const auto comparer = [&](Cardinal ressource1, Cardinal ressource2) {
    const auto une = prises.find(ressource1), autre = prises.find(ressource2);
    if (ressource1 == ressource2 || une == prises.end() || autre == prises.end()) return;
    for (const auto& [place, semaines] : une->second) {
      const auto alors = autre->second.find(place);
      const TypeDomaine communes = alors == autre->second.end() ? TypeDomaine() : alors->second & semaines;
      if (!communes.EstVide()) doubles[{ressource1, ressource2, place}] |= communes;
    }
  };
  for (const Cardinal lien : base.LiensPartie.Numeros()) {
    comparer(base.LiensPartie.Get(lien).NumeroRessource1, base.LiensPartie.Get(lien).NumeroRessource2);
  }
  for (const Cardinal lien : base.RelationRessources.Numeros()) {
    const TypeRelationRessources& relation = base.RelationRessources.Get(lien);
    // Two linked rooms cannot be used at once, nor a class and a part of it. Other kinds of
    // relation are not compared.
    const bool memeSalle =
        relation.GenreRessource1 == TypeGenreRessource::Salle && relation.GenreRessource2 == TypeGenreRessource::Salle;
    const bool partie =
        relation.GenreRessource1 == TypeGenreRessource::Classe &&
        (relation.GenreRessource2 == TypeGenreRessource::TD || relation.GenreRessource2 == TypeGenreRessource::Option);
    if (memeSalle || partie) comparer(relation.NumeroRessource1, relation.NumeroRessource2);
  }
  return doubles;
}
