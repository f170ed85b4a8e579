// The frame of the school: time grid, holidays, sites.
#include <fmt/format.h>

#include <bitset>

#include "chantier.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/parametres/configuration.h"
#include "domaine/parametres/demi_pension.h"
#include "domaine/parametres/etablissement_entete.h"
#include "domaine/parametres/site.h"
#include "domaine/parametres/taches.h"
#include "domaine/parametres/temps.h"
#include "domaine/referentiel/etablissement.h"
#include "domaine/referentiel/genre_etablissement.h"
#include "domaine/referentiel/site.h"
#include "domaine/referentiel/trajet_site.h"
#include "domaine/ressources/statut_professeur.h"
#include "domaine/temps/calendrier.h"
#include "domaine/temps/jour_ferie.h"
#include "types/temps/dates.h"

namespace {

constexpr const char* kNomEcole = "Université de Valmont";

struct Conges {
  // Weeks count from 1 while days count from 0, so {9, 0, 7} is the whole of week 9, that is days
  // 56 to 62 of the year.
  Cardinal Semaine, Jour, NombreJours;  // days from 0, Monday
};
constexpr Conges kConges[] = {{5, 1, 1}, {9, 0, 7}, {14, 0, 1}, {20, 3, 1}, {28, 4, 1}};
// Day first, then month, the order in which RemplirJoursFeries pairs the fields of a date: {14, 7}
// is 14 July.
constexpr std::pair<int, int> kFetes[] = {{1, 1}, {1, 5}, {8, 5}, {14, 7}, {15, 8}, {1, 11}, {11, 11}, {25, 12}};

// A school that began ten weeks ago is shown on any day of the year, also on a holiday: pages begin at these weeks.
constexpr std::size_t kPremierJourMontre = 10 * 7, kFinDesJoursMontres = 14 * 7;

// The school's own, and the public holidays wherever the year begins. Those that touch make one period.
void RemplirJoursFeries(Chantier& c) {
  // One bit for each day of 52 weeks, counted from the first Monday. The school's own days are set
  // first; the public holidays are added as the loop below reaches them.
  std::bitset<52 * 7> feries;
  for (const auto& [semaine, jour, nombre] : kConges) {
    for (Cardinal i = 0; i < nombre; ++i) feries.set((semaine - 1) * 7 + jour + i);
  }
  // Each weekday starts with all weeks open, and the loop then takes out those in which the day is
  // a holiday.
  c.SemainesOuvrees.fill(TypeDomaine::Complet());
  std::vector<std::pair<TDateTime, TDateTime>> periodes;
  for (Cardinal i = 0; i < feries.size(); ++i) {
    const TDateTime date = c.Plan.PremiereDate + i;
    const ChampsDate champs = DecoderDate(date);
    // Days 70 to 97, weeks 11 to 14, ignore the public holidays. The school's own days still count
    // there, such as the Monday of week 14, which is day 91.
    const bool estMontre = i >= kPremierJourMontre && i < kFinDesJoursMontres;
    if (!estMontre && std::ranges::count(kFetes, std::pair(champs.jour, champs.mois))) feries.set(i);
    if (!feries[i]) continue;
    // Days of the week from kJours on have no entry in the array, hence the test. Day 29 takes
    // week 5 away from weekday 1, a Tuesday.
    if (i % 7 < kJours) c.SemainesOuvrees[i % 7] -= TypeDomaine::Semaine(i / 7 + 1);
    // A period opens when the day before was not a holiday; otherwise the last one is prolonged.
    // The test for 0 comes first because i is unsigned and day 0 has no day before. Bit i - 1 is
    // already final, as the days are taken in order.
    if (i == 0 || !feries[i - 1]) periodes.emplace_back(date, date);
    periodes.back().second = date;
  }
  for (const auto& periode : periodes) {
    c.Base.JourFerie.Creer([&](auto& r) { std::tie(r.DateDebut, r.DateFin) = periode; });
  }
}

// One for each program of studies that does not follow the year of the others.
void RemplirCalendriers(Chantier& c) {
  TXiCalendrier& calendriers = c.Base.Calendrier;
  calendriers.Modifier(calendriers.NumeroDuCalendrierParDefaut(), [](TypeCalendrier& v) {
    // The first entry is the whole year and the next ones its parts; the labels below correspond
    // by position, and those left empty have no period.
    v.Calendrier = {TypeDomaine::Intervalle(1, 36), TypeDomaine::Intervalle(1, 18), TypeDomaine::Intervalle(19, 36)};
    v.LibPeriodes = {"Année", "Semestre 1", "Semestre 2", "", ""};
  });
  // The default calendar counts as the first, so the small school gets one more and the large one
  // five, named "Alternance" and "Alternance 2" to "Alternance 5".
  for (Cardinal i = 1; i < c.Selon(2, 6); ++i) {
    calendriers.Creer([&](auto& r) {
      r.Libelle = i == 1 ? "Alternance" : fmt::format("Alternance {}", i);
      r.Calendrier = {TypeDomaine::Intervalle(1, 36), TypeDomaine::Intervalle(1, 12), TypeDomaine::Intervalle(13, 24),
                      TypeDomaine::Intervalle(25, 36)};
      r.LibPeriodes = {"Année", "Trimestre 1", "Trimestre 2", "Trimestre 3", ""};
    });
  }
}

void RemplirEtablissements(Chantier& c) {
  const TXiGenreEtablissement& genres = c.Base.GenreEtablissement;
  for (Cardinal i = 1; i < c.Selon(2, 5); ++i) {
    c.Base.Etablissement.Creer([&](auto& r) {
      r.Nom = i == 1 ? "IUT de Valmont" : fmt::format("Antenne {}", i);
      r.RangEtablissement = 1;
      r.NumeroGenreEtablissement = genres.NumerosArticles().back();
      // Four digits keep the length fixed: the first one is 0610001V.
      r.NumeroRNE = fmt::format("061{:04}V", i);
      r.CP = "61000";
      r.Ville = "Valmont";
    });
  }
  for (Cardinal i = 0; i < c.Selon(1, 4); ++i) {
    c.Base.StatutProfesseur.Creer([&](auto& r) {
      r.Nom = i ? fmt::format("Vacataire {}", i + 1) : "Vacataire";
      r.Quotite = 19200;
    });
  }
}

void RemplirSites(Chantier& c) {
  TBaseXiCX& base = c.Base;
  // The main site is already in the base, so it is not created, only put in the list so that it
  // gets its journeys too.
  std::vector<Cardinal> sites = {base.Site.FNumeroSitePrincipal};
  sites.push_back(base.Site.Creer([&](auto& r) {
    r.Nom = "Campus des Rives";
    r.Couleur = CouleurDeRang(3);
  }));
  sites.push_back(base.Site.Creer([&](auto& r) {
    r.Nom = "Campus Pasteur";
    r.Couleur = CouleurDeRang(5);
  }));
  // Three sites exist by now, hence the start at 4. The limit is included here, unlike in the
  // other loops: the small school adds nothing and the large one ends with eight sites.
  for (Cardinal i = 4; i <= c.Selon(3, 8); ++i) {
    sites.push_back(base.Site.Creer([&](auto& r) {
      r.Nom = fmt::format("Campus {}", i);
      r.Couleur = CouleurDeRang(5 + i);
    }));
  }
  for (const Cardinal a : sites) {
    for (const Cardinal b : sites) {
      // A pair for which the base already finds a journey is passed over, so it is not entered a
      // second time.
      if (a == b || base.TrajetSite.NumeroArticleDeSiteAEtSiteB(a, b) != 0) continue;
      base.TrajetSite.Creer([&](auto& r) {
        r.NumeroSiteA = a;
        r.NumeroSiteB = b;
        r.DureeTrajet = 15;
      });
    }
  }
}

}  // namespace

// Called by the constructor of Ecole while the base is being created, before RemplirEtablissement
// and the other steps. The first date and the working days are set before the grid is initialised;
// keep that order.
void ParametrerGrille(Chantier& c) {
  TBaseXiCX& base = c.Base;
  base.ParametresTemps.Modifier([&](TypeParametresTemps& v) {
    v.PremiereDate = v.DateMajSMS = c.Plan.PremiereDate;
    v.JoursOuvres = {1, 2, 3, 4, 5};
    v.DomaineVerrouillage = TypeDomaine::Intervalle(1, 2);
  });
  base.InitialiserParametresDeLaGrille();
  base.DemiPension.Modifier([](TypeParametresDemiPension& v) {
    v.Activation = true;
    v.Debut = v.PlaceDemiJournee = 9;
    v.Fin = 11;
    v.Duree = 2;
  });
  base.ParametresSite.Modifier([](TypeParametresSite& v) { v.Activation = TypeGenreActivation::ToutMoment; });
  base.ParametresConfiguration.Modifier([](TypeParametresConfiguration& v) {
    v.NomEtablissementSPR = kNomEcole;
    v.ModulesEtCursusActives = true;
    v.FichierRacineHTML.clear();  // a path of this machine
  });
  // The defaults hold the present time and folders of this machine.
  base.ParametresTaches.Modifier([](TypeParametresParametresTaches& v) { v = {}; });
}

// The first of the filling steps. Besides the records, RemplirJoursFeries leaves in
// c.SemainesOuvrees the weeks in which each weekday is open.
void RemplirEtablissement(Chantier& c) {
  TBaseXiCX& base = c.Base;
  base.ParametresEtablissementEntete.Modifier([](TypeInfosLogo& v) {
    v.Texte = {kNomEcole, "12, allée des Marronniers", "61000 Valmont"};
  });
  RemplirJoursFeries(c);
  RemplirCalendriers(c);
  RemplirEtablissements(c);
  RemplirSites(c);
}
