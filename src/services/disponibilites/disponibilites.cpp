/*
 * Changes the wishes and unavailabilities of a course or a resource by reading them into a grid,
 * altering the grid and writing back the difference. The grid holds, for each kind and each place
 * of the week, the set of weeks concerned. Adding, removing and copying all pass through
 * ChangerGrille, which loads, changes and saves in that order; for a course this happens inside
 * ChangerAutour. The deletions skip the grid and destroy the articles found through the index.
 */
#include "services/disponibilites/disponibilites.h"

#include <algorithm>

#include "domaine/cours/cours.h"
#include "domaine/cours/disponibilite_cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/disponibilite_ressource.h"
#include "domaine/ressources/ressource.h"
#include "services/service_cx.h"

namespace {

// What one owner wishes and refuses, as the weeks of each place: changes are made here, then written as runs.
class GrilleDisponibilites {
 public:
  // The owner's own articles are loaded at once, because saving destroys each stored article that
  // the grid does not reproduce: a grid left unloaded would wipe out what the change does not
  // mention.
  GrilleDisponibilites(const TBaseXiCX& base, TXiDisponibilite& table, Cardinal proprietaire)
      : FTable(table), FProprietaire(proprietaire), FPlaces(base.ParametresTemps->PlacesParSemaine) {
    FSemaines.fill(std::vector<TypeDomaine>(FPlaces));
    AjouterArticlesDe(proprietaire);
  }

  void Ajouter(TypeGenreDisponibilite genre, const Plages& plages, TypeDomaine semaines) {
    // A union, so adding weeks that are already there changes nothing.
    Parcourir(genre, plages, [&](TypeDomaine& place) { place |= semaines; });
  }
  void Enlever(TypeGenreDisponibilite genre, const Plages& plages, TypeDomaine semaines) {
    Parcourir(genre, plages, [&](TypeDomaine& place) { place -= semaines; });
  }
  // A stored article may reach beyond the week.
  void AjouterArticlesDe(Cardinal proprietaire, TypeDomaine enPlus = {}) {
    // The owner given here may be another than that of the grid: this is how copies are made,
    // since the runs are written under FProprietaire.
    for (const Cardinal numero : FTable.NumerosArticlesDArticleNumero(proprietaire)) {
      const TypeDisponibilite& article = FTable.Get(numero);
      // In a week of 50 places, an article on 45 to 60 is read as 45 to 49, and one on 55 to 60
      // becomes 55 to 49 and is dropped. Saving then replaces the first by its shortened form and
      // destroys the second.
      const Plage plage{article.PlaceDebut, std::min(article.PlaceFin, FPlaces - 1)};
      if (plage.Debut <= plage.Fin) Ajouter(article.Genre, {plage}, article.DomaineDisponibilite | enPlus);
    }
  }

  void Enregistrer() {
    // Unavailability wins over a wish, week by week: a wish on weeks 1 to 10 with an
    // unavailability on 4 to 6 keeps 1 to 3 and 7 to 10. This must come before either kind is
    // written. The weeks cut off are not remembered, so removing the unavailability later does not
    // bring the wish back.
    for (Cardinal place = 0; place < FPlaces; ++place) FSemaines[GRVoeu][place] -= FSemaines[GRDisponibilite][place];
    Enregistrer(GRVoeu);
    Enregistrer(GRDisponibilite);
  }

 private:
  void Parcourir(TypeGenreDisponibilite genre, const Plages& plages, auto changer) {
    for (const auto [debut, fin] : plages) {
      // Checked before the span is cut, since the kind is an array index and the length fin -
      // debut + 1 would wrap round for a backwards range. Until Enregistrer runs, the table itself
      // is unchanged.
      VerifierContexte(genre < FSemaines.size() && debut <= fin && fin < FPlaces);
      std::ranges::for_each(std::span(FSemaines[genre]).subspan(debut, fin - debut + 1), changer);
    }
  }

  // Turns the grid of one kind into the fewest articles: neighbouring places with equal weeks form
  // one run. If places 0, 1 and 3 have the same weeks and 2 has none, the runs are 0 to 1 and 3 to
  // 3.
  std::vector<TypeDisponibilite> Suites(TypeGenreDisponibilite genre) const {
    const std::vector<TypeDomaine>& semaines = FSemaines[genre];
    std::vector<TypeDisponibilite> suites;
    for (Cardinal place = 0; place < FPlaces; ++place) {
      if (semaines[place].EstVide()) continue;
      // A non-empty place differs from an empty one before it, so a run starts after each gap and
      // suites.back() below exists.
      if (place == 0 || semaines[place] != semaines[place - 1]) {
        suites.push_back({0, FProprietaire, genre, place, place, semaines[place]});
      }
      suites.back().PlaceFin = place;
    }
    return suites;
  }

  // An article that is right stays untouched.
  void Enregistrer(TypeGenreDisponibilite genre) {
    // Starts with all the runs wanted and strikes out those that are already stored; what remains
    // has to be created.
    std::vector<TypeDisponibilite> manquantes = Suites(genre);
    for (const Cardinal numero : FTable.FIndexParNumeroArticleEtGenre.Lister(FProprietaire, genre)) {
      const TypeDisponibilite& article = FTable.Get(numero);
      const auto identique = [&](const TypeDisponibilite& suite) {
        return suite.PlaceDebut == article.PlaceDebut && suite.PlaceFin == article.PlaceFin &&
               suite.DomaineDisponibilite == article.DomaineDisponibilite;
      };
      // A match uses up its run, so a second stored article with the same content finds none left
      // and is destroyed as a duplicate. Owner and kind need no comparison, as the index has
      // already selected them.
      if (std::erase_if(manquantes, identique) == 0) FTable.DetruireCS(numero);
    }
    // Created after the outdated articles have gone, so that old and new ones do not overlap in
    // the table.
    for (const TypeDisponibilite& suite : manquantes) FTable.Creer([&](TypeDisponibilite& neuf) { neuf = suite; });
  }

  TXiDisponibilite& FTable;
  const Cardinal FProprietaire, FPlaces;
  std::array<std::vector<TypeDomaine>, 2> FSemaines;  // by kind
};

void ChangerGrille(TServiceCX& c, TXiDisponibilite& table, Cardinal proprietaire, auto changer) {
  GrilleDisponibilites grille(c.Base, table, proprietaire);
  changer(grille);
  grille.Enregistrer();
}
void ChangerGrilleDuCours(TServiceCX& c, Cardinal cours, auto changer) {
  if (!c.Base.Cours.Existe(cours)) return;
  // The callback covers reading, changing and saving, so the whole change to the course's articles
  // happens within ChangerAutour.
  c.Base.Cours.ChangerAutour(cours, c.Base.DisponibiliteCours,
                             [&] { ChangerGrille(c, c.Base.DisponibiliteCours, cours, changer); });
}
void ChangerGrilleDeRessource(TServiceCX& c, Cardinal ressource, auto changer) {
  if (c.Base.Ressource.Existe(ressource)) ChangerGrille(c, c.Base.DisponibiliteRessource, ressource, changer);
}

// The key may be the owner alone, which lists both kinds, or the owner and a kind. An owner
// without articles gives an empty loop.
void DetruireDisponibilites(TXiDisponibilite& table, auto... cle) {
  for (const Cardinal numero : table.FIndexParNumeroArticleEtGenre.Lister(cle...)) table.DetruireCS(numero);
}

bool CoursADesDisponibilites(const TServiceCX& c, Cardinal cours) {
  return c.Base.DisponibiliteCours.FIndexParNumeroArticleEtGenre.Trouver(cours) != 0;
}

}  // namespace

// With 10 places a day, days 1 to 2 and places 2 to 4 give the ranges 12 to 14 and 22 to 24.
Plages PlagesDesJours(const TServiceCX& c, Cardinal premierJour, Cardinal dernierJour, Cardinal placeJourDebut,
                      Cardinal placeJourFin) {
  const Cardinal parJour = c.Base.ParametresTemps->PlacesParJour;
  const Cardinal jours = c.Base.ParametresTemps->PlacesParSemaine / parJour;
  // Both days must lie in the week, even when they are in reverse order and the loop below yields
  // nothing.
  VerifierContexte(premierJour < jours && dernierJour < jours && placeJourDebut <= placeJourFin &&
                   placeJourFin < parJour);
  Plages plages;
  for (Cardinal jour = premierJour; jour <= dernierJour; ++jour) {
    plages.push_back({jour * parJour + placeJourDebut, jour * parJour + placeJourFin});
  }
  return plages;
}

void AjouterDisponibiliteCours(TServiceCX& c, Cardinal cours, TypeGenreDisponibilite genre, const Plages& plages,
                               TypeDomaine semaines) {
  ChangerGrilleDuCours(c, cours, [&](auto& grille) { grille.Ajouter(genre, plages, semaines); });
}

void EnleverDisponibiliteCours(TServiceCX& c, Cardinal cours, TypeGenreDisponibilite genre, const Plages& plages,
                               TypeDomaine semaines) {
  // Taking places out of the middle splits an article when the grid is saved: 4 to 9 without 6 to
  // 7 becomes 4 to 5 and 8 to 9, provided all the weeks are removed.
  ChangerGrilleDuCours(c, cours, [&](auto& grille) { grille.Enlever(genre, plages, semaines); });
}

void CopierDisponibilitesCours(TServiceCX& c, Cardinal source, Cardinal cible) {
  // With nothing to copy, the target is not opened at all, which spares it the work of
  // ChangerAutour.
  if (!CoursADesDisponibilites(c, source)) return;
  ChangerGrilleDuCours(c, cible, [&](auto& grille) { grille.AjouterArticlesDe(source); });
}

void CopierPlacesDesDisponibilitesCours(TServiceCX& c, Cardinal source, Cardinal cible) {
  if (!CoursADesDisponibilites(c, source)) return;
  // Widening to all the weeks happens before wishes and refusals are compared. A source place
  // wished for in weeks 1 to 5 and refused in 6 to 10 therefore ends up refused in every week,
  // with no wish.
  ChangerGrilleDuCours(c, cible, [&](auto& grille) { grille.AjouterArticlesDe(source, TypeDomaine::Complet()); });
}

void SupprimerDisponibilitesCours(TServiceCX& c, Cardinal cours) {
  DetruireDisponibilites(c.Base.DisponibiliteCours, cours);
}

void SupprimerDisponibilitesCoursDuGenre(TServiceCX& c, Cardinal cours, TypeGenreDisponibilite genre) {
  DetruireDisponibilites(c.Base.DisponibiliteCours, cours, genre);
}

void AjouterDisponibiliteRessource(TServiceCX& c, Cardinal ressource, TypeGenreDisponibilite genre,
                                   const Plages& plages, TypeDomaine semaines) {
  ChangerGrilleDeRessource(c, ressource, [&](auto& grille) { grille.Ajouter(genre, plages, semaines); });
}

void EnleverDisponibiliteRessource(TServiceCX& c, Cardinal ressource, TypeGenreDisponibilite genre,
                                   const Plages& plages, TypeDomaine semaines) {
  ChangerGrilleDeRessource(c, ressource, [&](auto& grille) { grille.Enlever(genre, plages, semaines); });
}

void CopierDisponibilitesRessource(TServiceCX& c, Cardinal source, Cardinal cible) {
  // There is no early exit here: even when the source has nothing, the target's articles are read
  // and saved again, which merges touching runs and trims those beyond the week.
  ChangerGrilleDeRessource(c, cible, [&](auto& grille) { grille.AjouterArticlesDe(source); });
}

void SupprimerDisponibilitesRessource(TServiceCX& c, Cardinal ressource) {
  DetruireDisponibilites(c.Base.DisponibiliteRessource, ressource);
}
