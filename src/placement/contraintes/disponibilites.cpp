// Time that is closed whatever the other courses do: unavailabilities and wishes, holidays, breaks.

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/disponibilite_cours.h"
#include "domaine/parametres/demi_pension.h"
#include "domaine/ressources/disponibilite_ressource.h"
#include "placement/contraintes/contraintes.h"
#include "regles/planning/calendrier.h"
#include "regles/ressources/ressources.h"

namespace {

// The starts of one day from which the course would meet an unavailability or a wish.
struct Indispo {
  // Null when the entry belongs to the course itself.
  const TRessourceEvaluee* Ressource;
  // Refers to a copy local to the loop that visits, so a visitor may use it during the call but
  // must not keep it.
  const TypeDisponibilite& Article;
  TypeGrille Debuts;
  TypeDomaine Domaine;
};

// Visits once for each entry and each day it touches, since the range of starts differs between
// the first, the middle and the last day. Weeks are cut to those of the resource, or of the
// evaluation for the course's own entries.
template <typename Visiter>
void CollecterIndispos(const TContexteEval& c, Visiter visiter) {
  const auto lire = [&](const TXiDisponibilite& table, Cardinal proprietaire, const TRessourceEvaluee* ressource) {
    for (const Cardinal numero : table.NumerosArticlesDArticleNumero(proprietaire)) {
      TypeDisponibilite article = table.Get(numero);
      article.PlaceFin = std::min(article.PlaceFin, c.Master.NbPlaces() - 1);  // it may reach beyond the week
      const TypeDomaine semaines =
          article.DomaineDisponibilite & (ressource ? ressource->DomaineRessource : c.Domaine());
      const TypeCoordGrille debut = c.Master.PlaceEnCoord(article.PlaceDebut),
                            fin = c.Master.PlaceEnCoord(article.PlaceFin);
      if (semaines.EstVide() || CoordEstNulle(debut)) continue;
      for (Integer jour = debut.Jour; jour <= fin.Jour; ++jour) {
        // A course that begins earlier still meets the closure if it runs into it. For a closure
        // from 10 to 13 and a course of 4 places, the starts are 7 to 13. The first one may be
        // negative; Ajouter cuts it to the evaluated grid.
        const TypeHoraire premier = jour == debut.Jour ? debut.Horaire - c.Duree + 1 : 0;
        const TypeHoraire dernier = jour == fin.Jour ? fin.Horaire : c.Master.NbHoraires() - 1;
        visiter(Indispo{ressource, article, GrilleDuJour(jour, premier, dernier), semaines});
      }
    }
  };
  const TBaseXiCX& base = c.Base();
  if (c.Cours.Numero != 0) lire(base.DisponibiliteCours, TRequetesCours::NumeroPere(base, c.Cours.Numero), nullptr);
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    if (!ressource.EstPartie()) {
      lire(base.DisponibiliteRessource, ressource.Numero, &ressource);
      continue;
    }
    // A part is read through the classes that contain it, but the result is attached to the part
    // and limited to its weeks.
    for (const Cardinal classe :
         ListeRessourcesDeGenreContenantRessource(base, ressource.Numero, TypeGenreRessource::Classe)) {
      lire(base.DisponibiliteRessource, classe, &ressource);
    }
  }
}

}  // namespace

void ContrainteIndispo(const TContexteEval& c, Marques& marques) {
  CollecterIndispos(c, [&](const Indispo& indispo) {
    // Any genre other than GRVoeu is treated as an unavailability.
    const bool voeu = indispo.Article.Genre == GRVoeu;
    const TypeSymptome symptome =
        indispo.Ressource ? (voeu ? DVoeuRessource : DIndispoRessource) : (voeu ? DVoeuCours : DIndispoCours);
    marques.Ajouter(indispo.Ressource, symptome, indispo.Debuts, indispo.Domaine);
  });
}

void ValeurIndispo(const TContexteEval& c, Ponderateur& valeurs) {
  CollecterIndispos(c, [&](const Indispo& indispo) {
    const bool voeu = indispo.Article.Genre == GRVoeu;
    const TypeGenreValPlace genre = indispo.Ressource ? (voeu ? GVP_VoeuxRessource : GVP_IndisposDuresRessource)
                                                      : (voeu ? GVP_VoeuxCours : GVP_IndisposDuresCours);
    valeurs.Ajouter(genre, indispo.Debuts, indispo.Domaine, [&](TypeHoraire horaire) {
      // The entry's bounds are places of the week, so the start is converted first: with 20 places
      // a day, hour 8 of day 1 is place 28, and a course of 4 ends at 31. Both ends are inclusive.
      const Integer place = indispo.Debuts.Debut.Jour * c.Master.NbHoraires() + horaire;
      return NbPlacesCommunes(place, place + c.Duree - 1, static_cast<Integer>(indispo.Article.PlaceDebut),
                              static_cast<Integer>(indispo.Article.PlaceFin));
    });
  });
}

void ContrainteJourFerie(const TContexteEval& c, Marques& marques) {
  const JoursDeLAnnee feries = JoursFeriesDeLAnnee(c.Base());
  for (const Integer jour : c.Jours()) {
    // The table of the year has seven entries for each week, so the day of the grid is translated
    // before it can serve as an index.
    const TypeJourCX jourCX = c.Base().ParametresTemps->JoursOuvres.IJourDansLaGrilleEnIJourCX(jour);
    TypeDomaine feriees;
    for (const Cardinal semaine : c.Domaine()) {
      // Weeks and days count from 1 and the table from 0: week 2, day 3 is entry 7 + 3 - 1 = 9.
      if (feries[7 * (semaine - 1) + jourCX - 1]) feriees.InclureSemaine(semaine);
    }
    marques.Ajouter(nullptr, DJourFerie, c.DebutsDuJour(jour), feriees);
  }
}

void ContrainteRecreation(const TContexteEval& c, Marques& marques) {
  if (!c.Cours.Contenu.RespecterPauses) return;
  for (const TypeHoraire h : c.Horaires()) {
    // Both comparisons are strict: a course of 3 places from 4 cuts a break at 5 or 6, but not one
    // at 4 or 7.
    const auto coupee = [&](const auto& pause) { return pause.Active && h < pause.Place && pause.Place < h + c.Duree; };
    if (std::ranges::none_of(c.Base().DemiPension->Pauses, coupee)) continue;
    // Breaks do not depend on the day, so one rectangle marks this hour on all evaluated days,
    // once even if several breaks are cut.
    marques.Ajouter(nullptr, DPauses, {{c.GrilleEval.Debut.Jour, h}, {c.GrilleEval.Fin.Jour, h}}, c.Domaine());
  }
}
