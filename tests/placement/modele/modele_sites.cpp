/*
 * Holds the site checks, which Juger runs when the course has a site in an asked week. They read
 * the sites the constructor gathered by course and week, and compare them with those of the
 * participant's other sessions. Travel in minutes is checked within the day, delays in days or
 * weeks across the asked weeks, and both end in the same symptom; the last two checks look at
 * breaks and at the number of changes.
 */
#include <algorithm>

#include "modele.h"
#include "regles/planning/trajets.h"

namespace {

// Several sites give -1, which differs from any real site but equals another such mix.
int SiteUnique(const std::set<Cardinal>& sites) {
  return sites.empty() ? 0 : sites.size() > 1 ? -1 : int(*sites.begin());
}

int SemainesDeDelai(int trajet) {
  return trajet == kTrajetSemaineProchaine     ? 1
         : trajet == kTrajetQuinzaineProchaine ? 2
         : trajet == kTrajetMoisProchain       ? 4
                                               : 0;
}

}  // namespace

std::set<Cardinal> Modele::Sites(Cardinal numero, int semaine) const {
  const auto trouve = sites.find({numero, semaine});
  return trouve == sites.end() ? std::set<Cardinal>{} : trouve->second;
}

// Trips have a direction. The same site, or a pair without a record, takes no time.
int Modele::DureeDuTrajet(Cardinal depuis, Cardinal vers) const {
  for (const Cardinal n : base.TrajetSite.Numeros()) {
    const TypeTrajetSite& t = base.TrajetSite.Get(n);
    if (depuis != vers && t.NumeroSiteA == depuis && t.NumeroSiteB == vers) return t.DureeTrajet;
  }
  return 0;
}

void Modele::JugerTrajets(const Proces& p) const {
  const auto tropCourt = [&](int places, int minutes) {
    // Multiplying both sides avoids a division that would round: at 2 places per hour, one free
    // place gives 60, enough for 30 minutes (60) but not for 45 (90). The product needs 64 bits
    // for huge durations. A negative gap means the session is not on that side.
    return places >= 0 && places * 60 < std::int64_t{minutes} * base.ParametresTemps->PlacesParHeure;
  };
  for (const Seance& s : p.Seances) {
    if (s.Jour != p.D.Jour) continue;
    for (const Cardinal ici : Sites(q.Cours, s.Semaine)) {
      for (const Cardinal la : Sites(s.Cours, s.Semaine)) {
        if (tropCourt(s.Heure - p.D.Heure - duree, DureeDuTrajet(ici, la)) ||
            tropCourt(p.D.Heure - s.Heure - s.Duree, DureeDuTrajet(la, ici))) {
          p.Note(Trajet, s.Cours);
        }
      }
    }
  }
}

void Modele::JugerDelais(const Proces& p) const {
  using Instant = std::pair<std::int64_t, int>;
  const Instant depart{JourDeLAnnee(p.D.Semaine, p.D.Jour), p.D.Heure};
  const std::set<Cardinal> icis = Sites(q.Cours, p.D.Semaine);
  for (const Cardinal semaine : q.Semaines) {
    for (const Seance& s : p.P.Seances.at(int(semaine))) {
      const int jour = JourDeLAnnee(s.Semaine, s.Jour);
      for (const Cardinal la : Sites(s.Cours, s.Semaine)) {
        for (const Cardinal ici : icis) {
          const int aller = DureeDuTrajet(ici, la), retour = DureeDuTrajet(la, ici);
          // Counts the days closed before the session, its own included. On day 17, the fourth of
          // its week, one week gives 3 + 7 - 6 = 4, so days 14 to 17; a duration of -2 gives 2, so
          // days 16 and 17.
          const std::int64_t avant =
              SemainesDeDelai(aller) ? jour % 7 + 7 * SemainesDeDelai(aller) - 6 : -std::int64_t{aller};
          const std::int64_t apres =
              SemainesDeDelai(retour) ? 7 * SemainesDeDelai(retour) - jour % 7 : -std::int64_t{retour};
          const Instant debut = avant > 0 ? Instant{jour + 1 - avant, 0} : Instant{jour, s.Heure};
          // Without a delay either way, the end falls just before the beginning and the interval
          // is empty.
          const Instant fin = apres > 0 ? Instant{jour + apres - 1, parJour} : Instant{jour, s.Heure - 1};
          if (debut <= depart && depart <= fin) p.Note(Trajet, s.Cours);
        }
      }
    }
  }
}

void Modele::JugerPauses(const Proces& p) const {
  if (!base.ParametresSite->SitesActifsSurPause() || Sites(q.Cours, p.D.Semaine).empty()) return;
  const int ici = SiteUnique(Sites(q.Cours, p.D.Semaine));
  for (const bool ensuite : {true, false}) {
    int ecartMinimum = parJour;
    bool change = false;
    for (const Seance& s : p.Seances) {
      const int ecart = ensuite ? s.Heure - p.D.Heure - duree : p.D.Heure - s.Heure - s.Duree;
      for (const Cardinal la : Sites(s.Cours, s.Semaine)) {
        if (s.Jour != p.D.Jour || ecart < 0 || ecart > ecartMinimum) continue;
        // A nearer session replaces the verdict of the farther one; at equal distance one
        // differing site is enough.
        change = int(la) != ici || (change && ecart == ecartMinimum);
        ecartMinimum = ecart;
      }
    }
    const int debut = ensuite ? p.D.Heure + duree : p.D.Heure - ecartMinimum;
    for (const auto& [active, position] : base.ParametresSite->Pauses) {
      // A break anywhere in the gap, ends included, covers the change: between an end at 4 and a
      // start at 6, positions 4 to 6 do.
      if (active && debut <= int(position) && int(position) <= debut + ecartMinimum) change = false;
    }
    if (change) p.Note(HeureDeTransition);
  }
}

void Modele::JugerTransitions(const Proces& p) const {
  const TypeParametresSite& reglages = *base.ParametresSite;
  const int maximum =
      p.R.Genre == TypeGenreRessource::Professeur ? reglages.MaxChangementProf : reglages.MaxChangementEleves;
  // One entry stands for the whole course, since overlapping sessions are skipped and nothing can
  // fall between its places.
  std::map<int, std::set<Cardinal>> parHeure{{p.D.Heure, Sites(q.Cours, p.D.Semaine)}};
  if (parHeure[p.D.Heure].empty()) return;
  for (const Seance& s : p.Seances) {
    if (s.Jour != p.D.Jour || Chevauche(s, p.D)) continue;
    for (const Cardinal la : Sites(s.Cours, s.Semaine)) {
      for (int heure = s.Heure; heure < s.Heure + s.Duree; ++heure) parHeure[heure].insert(la);
    }
  }
  int changements = 0, precedent = 0;
  for (const auto& [heure, lieux] : parHeure) {
    // Hours without a site have no entry, so gaps do not count. Going from one site to another and
    // back makes 2 changes.
    changements += precedent != 0 && precedent != SiteUnique(lieux);
    precedent = SiteUnique(lieux);
  }
  if (changements > maximum) p.Note(Transitions);
}
