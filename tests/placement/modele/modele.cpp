/*
 * Judges a start of one course by scanning the tables. The constructor lists the participants,
 * then the sessions of other courses that bind them, and the sites by course and week; Juger turns
 * a place and a week into a day and an hour, and passes each participant through the checks. The
 * checks share one Verdict, where they record symptoms under the participant's rank and add to the
 * value. The week given to Juger must be one of the question's, since the sessions are looked up
 * with at(), which throws on a week without an entry.
 */
#include "modele.h"

#include <algorithm>

#include "regles/ressources/liens.h"

using Genre = TypeGenreRessource;

// The base is kept by reference and must outlive the model. Sessions and sites are copied out here
// while the checks still read other tables, so a change to the base calls for a new model.
Modele::Modele(const TBaseXiCX& laBase, const Question& question)
    : base(laBase),
      q(question),
      cours(base.Cours.Get(q.Cours)),
      midi(*base.DemiPension),
      parJour(int(base.ParametresTemps->PlacesParJour)),
      jours(int(base.ParametresTemps->JoursOuvres.Count())),
      duree(q.Duree ? q.Duree : int(cours.Duree)) {
  ListerParticipants();
  Cardinal rang = 0;
  for (Participant& p : participants) {
    // Ranks start at 1 because 0 stands for the course itself in the verdict.
    p.Rang = ++rang;
    ListerSeances(p);
  }

  for (const Cardinal semaine : q.Semaines) {
    for (const Cardinal n : base.Cours.Numeros()) {
      if (const Cardinal site = base.Cours.Get(n).NumeroSite) sites[{n, semaine}].insert(site);
    }
    for (const Cardinal n : base.RelationCours.Numeros()) {
      const TypeRelationCours& r = base.RelationCours.Get(n);
      const Cardinal site = base.Ressource.Get(r.NumeroRessource).NumeroSite;
      // In a week outside the course's potential, a room follows the course if it serves in any
      // asked week. With potential weeks 1 to 3, a room in week 2 and a question on weeks 2 and 5,
      // the room's site counts in week 5 too.
      const bool suivrait = r.NumeroCours == q.Cours && !cours.DomainePotentiel.Contient(semaine) &&
                            !(r.DomaineRelation & q.Semaines).EstVide();
      if (r.Genre == Genre::Salle && site && (r.DomaineRelation.Contient(semaine) || suivrait)) {
        sites[{r.NumeroCours, semaine}].insert(site);
      }
    }
    // One asked week with a site is enough to switch on the four site checks in Juger.
    avecSites |= base.ParametresSite->SitesActifs() && !Sites(q.Cours, int(semaine)).empty();
  }
}

// A resource with at most one room becomes one participant per relation, so two relations to it
// make two. A room also feeds the group it belongs to, and relations to the same group merge into
// a single participant with the union of their weeks. The groups come last, by number, after the
// others in the order of the relations.
void Modele::ListerParticipants() {
  std::map<Cardinal, Participant> groupes;
  for (const Cardinal n : base.RelationCours.Numeros()) {
    const TypeRelationCours& r = base.RelationCours.Get(n);
    if (r.NumeroCours != q.Cours || r.Genre == Genre::Groupe) continue;
    Cardinal groupe = r.NumeroRessource;
    if (base.Ressource.Get(groupe).NombreSalles <= 1) {
      participants.push_back({r.NumeroRessource, {n}, r.DomaineRelation});
      groupe = r.Genre == Genre::Salle ? TRequetesSalles::NumeroGroupeDeSalles(base, r.NumeroRessource) : 0;
    }
    if (!groupe) continue;
    groupes[groupe].Numero = groupe;
    groupes[groupe].Relations.push_back(n);
    groupes[groupe].Presence |= r.DomaineRelation;
  }
  for (const auto& [numero, groupe] : groupes) participants.push_back(groupe);
}

// Fills the sessions of the resources linked to the participant. Weeks outside the question are
// kept as well, because JoursDePresence counts days over them.
void Modele::ListerSeances(Participant& p) const {
  const bool present = !(p.Presence & q.Semaines).EstVide();
  for (const Cardinal liee : ListeRessourcesLieesSelonOptions(
           base, p.Numero, {.AvecParties = true, .Elargies = true, .SallesDuGroupe = true})) {
    // A course may hold several relations to the same resource with different weeks, which a plain
    // map would lose.
    std::multimap<Cardinal, TypeDomaine> suivis;
    for (const Cardinal n : base.RelationCours.Numeros()) {
      const TypeRelationCours& r = base.RelationCours.Get(n);
      if (r.NumeroRessource == liee) suivis.emplace(r.NumeroCours, r.DomaineRelation);
    }
    for (const auto& [n, semaines] : suivis) {
      if (base.RelationParenteCours.NumeroDuPere(n) == q.Cours) continue;
      const TypeCours& autre = base.Cours.Get(n);
      for (const Cardinal s : semaines) {
        const int semaine = int(s), place = int(autre.Place);
        // In an asked week the sessions count if the participant attends at least one asked week
        // and Concerne accepts this one.
        if (!ALieu(n, semaine) || (q.Semaines.Contient(s) && !(present && Concerne(p, semaine)))) continue;
        // With 10 places a day, place 27 is day 2, hour 7, both counted from 0.
        p.Seances[semaine].push_back({n, liee, semaine, place / parJour, place % parJour, int(autre.Duree)});
      }
    }
  }
  // The bare lookup creates an empty list for an asked week without sessions, so the later at()
  // calls find it.
  for (const Cardinal semaine : q.Semaines) p.Seances[int(semaine)];
}

// The judged course never stands in its own way, nor does the course it copies within the asked
// weeks. Fathers, unplaced courses and places beyond the open days are not sessions.
bool Modele::ALieu(Cardinal n, int semaine) const {
  const TypeCours& autre = base.Cours.Get(n);
  if (n == q.Cours || (n == cours.NumeroCoursCopie && q.Semaines.Contient(Cardinal(semaine)))) return false;
  return !autre.EstPere() && autre.EstPlace() && int(autre.Place) < jours * parJour &&
         autre.DomaineCours.Contient(Cardinal(semaine));
}

// Outside the course's potential weeks the relations cannot tell who attends, so everyone is
// concerned.
bool Modele::Concerne(const Participant& p, int semaine) const {
  return p.Presence.Contient(Cardinal(semaine)) || !cours.DomainePotentiel.Contient(Cardinal(semaine));
}

// Touching is not overlapping: a start at 3 for 2 places leaves a session at 5 alone. The week is
// not compared, so callers must pass a session of the week they judge.
bool Modele::Chevauche(const Seance& s, Depart d) const {
  return s.Jour == d.Jour && s.Heure < d.Heure + duree && d.Heure < s.Heure + s.Duree;
}

// Looks at all participants, not just the one being judged: a course that overlaps for the teacher
// is direct for the class too. The hour and day counts leave direct courses out, as if the start
// replaced them. Groups of several rooms are ignored, since an overlap there need not be a
// conflict.
bool Modele::EstDirect(Cardinal autre, Depart d) const {
  for (const Participant& p : participants) {
    for (const Seance& s : p.Seances.at(d.Semaine)) {
      if (s.Cours == autre && Chevauche(s, d) && base.Ressource.Get(p.Numero).NombreSalles <= 1) return true;
    }
  }
  return false;
}

void Modele::Proces::Note(Mal mal, Cardinal genant) const {
  // The lookup records the symptom even when there is no course to blame.
  std::set<Cardinal>& genants = V.Maux[{P.Rang, mal}];
  if (genant) genants.insert(genant);
}

Verdict Modele::Juger(int place, int semaine) const {
  const Depart d{semaine, place / parJour, place % parJour};
  Verdict v;
  // A course running past the end of the day gets this symptom alone: with 10 places, hour 9 and
  // duration 2 end at 11.
  if (d.Heure + duree > parJour) {
    v.Maux[{0, HorsGrille}];
    return v;
  }
  JugerLeCours(d, v);
  for (const Participant& participant : participants) {
    const Proces p{participant, base.Ressource.Get(participant.Numero), d, participant.Seances.at(semaine), v};
    p.R.NombreSalles > 1 ? JugerSaturation(p) : JugerOccupation(p);
    if (Concerne(p.P, semaine)) {
      const bool partie = p.R.Genre == Genre::TD || p.R.Genre == Genre::Option;
      // A part of a class is judged by the availabilities of its class.
      const Cardinal article = partie ? NumeroClasseDeRessource(base, p.P.Numero) : p.P.Numero;
      JugerDisponibilites(base.DisponibiliteRessource, article, p.P.Rang, d, v);
      JugerDejeuner(p);
    }
    if (p.R.Genre == Genre::Salle) continue;
    JugerHeures(p);
    JugerEspacement(p);
    if (p.R.Genre == Genre::Professeur) JugerJours(p);
    if (avecSites) {
      JugerTrajets(p);
      JugerDelais(p);
      JugerPauses(p);
      JugerTransitions(p);
    }
    v.Valeur += Esthetique(p) + std::max(q.Repulsion, 0) * Repulsion(p) + 500 * Attraction(p);
  }
  return v;
}

// Gives the days elapsed since the first date. The column counts open days, so closed ones are
// stepped over without using it up: with days 1, 2 and 4 open, week 3 and column 2 give 14 + 3 =
// 17. The column must be below the number of open days.
int Modele::JourDeLAnnee(int semaine, int colonne) const {
  int jour = 0;
  while (!base.ParametresTemps->JoursOuvres.EstUnJourOuvre(jour + 1) || colonne-- > 0) ++jour;
  return 7 * (semaine - 1) + jour;
}

void Modele::JugerLeCours(Depart d, Verdict& v) const {
  // A son follows the availabilities of its father.
  const Cardinal pere = base.RelationParenteCours.NumeroDuPere(q.Cours);
  JugerDisponibilites(base.DisponibiliteCours, pere ? pere : q.Cours, 0, d, v);
  const TDateTime date = base.ParametresTemps->PremiereDate + JourDeLAnnee(d.Semaine, d.Jour);
  for (const Cardinal n : base.JourFerie.Numeros()) {
    const TypeJourFerie& ferie = base.JourFerie.Get(n);
    // Both end dates belong to the holiday.
    if (q.AvecFeries && ferie.DateDebut < date + 1 && date <= ferie.DateFin) v.Maux[{0, Ferie}];
  }
  for (const auto& [active, place] : midi.Pauses) {
    // The break must fall strictly inside: a course at 3 for 2 places is cut by a break at 4, but
    // not by one at 3 or 5.
    if (cours.RespecterPauses && active && d.Heure < place && place < d.Heure + duree) v.Maux[{0, Recreation}];
  }
}

// Rank 0 selects the course's symptoms and weight, any other rank the resource's. The weight is
// added per place covered, so 2 places in a wish worth 15 add 30; a negative weight adds nothing,
// yet the symptom is recorded.
void Modele::JugerDisponibilites(const TXiDisponibilite& table, Cardinal article, Cardinal rang, Depart d,
                                 Verdict& v) const {
  for (const Cardinal n : table.Numeros()) {
    const TypeDisponibilite& u = table.Get(n);
    if (u.NumeroArticle != article || !u.DomaineDisponibilite.Contient(Cardinal(d.Semaine))) continue;
    for (int k = 0; k < duree; ++k) {
      const auto place = Cardinal(d.Jour * parJour + d.Heure + k);
      if (place < u.PlaceDebut || place > u.PlaceFin) continue;
      if (u.Genre == GRVoeu) {
        v.Maux[{rang, rang ? VoeuDeRessource : VoeuDuCours}];
        v.Valeur += std::max(0, rang ? q.VoeuRessource : q.VoeuCours);
      } else {
        v.Maux[{rang, rang ? RessourceIndisponible : CoursIndisponible}];
      }
    }
  }
}

void Modele::JugerOccupation(const Proces& p) const {
  for (const Seance& s : p.Seances) {
    if (!Chevauche(s, p.D)) continue;
    const TypeCours& autre = base.Cours.Get(s.Cours);
    const bool protege = autre.Protection == TypeProtectionAcces::AccesProtege && EstAUnAutre(s.Cours);
    // An imposed course is reported as locked even if it is also protected.
    p.Note(autre.Etat == TypeEtatCours::Impose ? Verrouille : protege ? Protege : Occupe, s.Cours);
    p.V.Directs.insert(s.Cours);
  }
}

// Counts place by place the rooms this course asks of the group plus those already taken. With 2
// rooms, one relation and two sessions at the same hour make 3, which saturates the group.
void Modele::JugerSaturation(const Proces& p) const {
  for (int heure = p.D.Heure; heure < p.D.Heure + duree; ++heure) {
    Cardinal salles = 0;
    for (const Cardinal n : p.P.Relations) {
      salles += base.RelationCours.Get(n).DomaineRelation.Contient(Cardinal(p.D.Semaine));
    }
    for (const Seance& s : p.Seances) salles += s.Jour == p.D.Jour && s.Heure <= heure && heure < s.Heure + s.Duree;
    if (salles > p.R.NombreSalles) p.Note(Sature);
  }
}

void Modele::JugerDejeuner(const Proces& p) const {
  const int debut = int(midi.Debut), fin = int(midi.Fin), service = int(midi.Duree), heure = p.D.Heure;
  if (!midi.Activation || debut >= fin || heure + duree <= debut || heure >= fin) return;
  if (!midi.GenresRessources.Contient(GenreRessourceEnGenreRessourceEx(p.R.Genre))) return;
  // A course too long to leave a meal on either side of it is not blamed.
  if (fin < duree + service && parJour - 1 - debut < duree + service) return;

  std::set<int> prises;
  for (int k = 0; k < duree; ++k) prises.insert(heure + k);
  for (const Seance& s : p.Seances) {
    // Sessions the start overlaps are left out, as if they gave way to it.
    for (int k = 0; s.Jour == p.D.Jour && !Chevauche(s, p.D) && k < s.Duree; ++k) prises.insert(s.Heure + k);
  }
  int libres = 0;
  for (int place = debut; place < fin; ++place) {
    // The meal needs consecutive free places: with a window from 4 to 7, a service of 2 and place
    // 5 taken, 4 and 6 are free but the run never passes 1.
    libres = prises.contains(place) ? 0 : libres + 1;
    if (libres >= service) return;
  }
  p.Note(Dejeuner);
}

// For a class, sessions held by its parts do not count; for other resources any linked session
// does.
bool Modele::CompteDansLesHeures(const TypeRessource& r, const Seance& s) const {
  return r.Genre != Genre::Classe || base.Ressource.Get(s.Ressource).Genre == Genre::Classe;
}

void Modele::JugerHeures(const Proces& p) const {
  // A limit of 0 counts no session and so blames nobody. Reaching the limit is allowed: with 6,
  // sessions of 3 and 2 leave room for 1 but not for 2. The blame falls on the counted courses, so
  // without any of them nothing is noted.
  const auto limite = [&](Mal mal, Cardinal maximum, bool duJour, bool deLaMatiere) {
    int total = 0;
    std::set<Cardinal> genants;
    for (const Seance& s : p.Seances) {
      if (!maximum || (duJour && s.Jour != p.D.Jour) || !CompteDansLesHeures(p.R, s)) continue;
      if ((deLaMatiere && base.Cours.Get(s.Cours).NumeroMatiere != cours.NumeroMatiere) || EstDirect(s.Cours, p.D)) {
        continue;
      }
      total += s.Duree;
      genants.insert(s.Cours);
    }
    if (total + duree <= int(maximum)) return;
    for (const Cardinal genant : genants) p.Note(mal, genant);
  };
  limite(RessourceParSemaine, p.R.MaxHeuresHebdo, false, false);
  limite(RessourceParJour, p.R.MaxHeuresJour, true, false);
  if (p.R.Genre == Genre::Professeur) return;

  const TypeMatiere& matiere = base.Matiere.Get(cours.NumeroMatiere);
  limite(MatiereParSemaine, matiere.MaxHeuresHebdo, false, true);
  limite(MatiereParJour, matiere.MaxHeuresJour, true, true);
  for (const Cardinal incompatible : base.RelationMatieres.MatieresIncompatibles(cours.NumeroMatiere)) {
    for (const Seance& s : p.Seances) {
      if (s.Jour != p.D.Jour || base.Cours.Get(s.Cours).NumeroMatiere != incompatible) continue;
      if (!EstDirect(s.Cours, p.D)) p.Note(Incompatible, s.Cours);
    }
  }
}

void Modele::JugerEspacement(const Proces& p) const {
  const auto minimum = p.R.Genre == Genre::Professeur ? midi.EspacementMinimumProfesseur : midi.EspacementMinimumClasse;
  for (const Seance& s : p.Seances) {
    // The gap in free places on whichever side the session lies; it is negative on overlap, which
    // is left to JugerOccupation. A session ending at 4 and a start at 5 give 1, too close if the
    // minimum is 2.
    const int ecart = std::max(s.Heure - p.D.Heure - duree, p.D.Heure - s.Heure - s.Duree);
    if (s.Jour == p.D.Jour && ecart >= 0 && Cardinal(ecart) < minimum) p.Note(Espacement, s.Cours);
  }
}

std::set<std::pair<int, int>> Modele::JoursDePresence(const Participant& p) const {
  std::set<std::pair<int, int>> presences;
  for (const auto& [semaine, seances] : p.Seances) {
    for (const Seance& s : seances) presences.emplace(semaine, s.Jour);
  }
  // The sessions exclude the judged course, so its present place is added below for the weeks the
  // question does not move.
  if (!cours.EstPlace() || int(cours.Place) >= jours * parJour) return presences;
  for (const Cardinal n : base.RelationCours.NumerosArticlesDeCoursEtRessource(q.Cours, p.Numero)) {
    for (const Cardinal semaine : (base.RelationCours.Get(n).DomaineRelation & cours.DomaineCours) - q.Semaines) {
      presences.emplace(semaine, int(cours.Place) / parJour);
    }
  }
  return presences;
}

void Modele::JugerJours(const Proces& p) const {
  if (p.R.JoursParAnMaximum > 0 && Concerne(p.P, p.D.Semaine)) {
    const auto presences = JoursDePresence(p.P);
    // A day already counted costs nothing; a new one is refused once the maximum is reached.
    if (std::ssize(presences) >= p.R.JoursParAnMaximum && !presences.contains({p.D.Semaine, p.D.Jour})) {
      p.Note(JoursParAn);
    }
  }

  bool seul = true;  // in all of the weeks
  for (const Cardinal semaine : q.Semaines) {
    for (const Seance& s : p.P.Seances.at(int(semaine))) {
      seul = seul && EstDirect(s.Cours, {s.Semaine, p.D.Jour, p.D.Heure});
    }
  }
  // When the start overlaps whatever else the teacher has in the asked weeks, the weekly limits
  // are not checked.
  if (seul) return;

  const bool pension = midi.Activation && midi.Debut < midi.Fin;
  const int matin = pension ? int(midi.Debut) : int(midi.PlaceDemiJournee) - 1;  // its last start
  const int soir = int(pension ? midi.Fin : midi.PlaceDemiJournee);
  std::map<int, std::set<char>> venues;
  const auto vient = [&](int jour, int heure, int places) {
    // Registers the day even if the session fits neither half, as one inside lunch may; compte
    // then gives it one half-day.
    venues[jour];
    if (heure <= matin) venues[jour].insert('m');
    // Without lunch and with the half-day at 5, a start at 4 for 2 places ends at 6 and touches
    // both halves. With lunch, one place past its end is tolerated.
    if (heure >= soir || heure + places > soir + pension) venues[jour].insert('s');
  };
  const auto compte = [&] {
    int demis = 0;
    for (const auto& [jour, moities] : venues) demis += std::max(1, int(moities.size()));
    return std::pair(int(venues.size()), demis);
  };
  for (const Seance& s : p.Seances) {
    if (!EstDirect(s.Cours, p.D)) vient(s.Jour, s.Heure, s.Duree);
  }
  const auto [joursAvant, demisAvant] = compte();
  vient(p.D.Jour, p.D.Heure, duree);
  const auto [joursApres, demisApres] = compte();
  const int maxJours = p.R.JoursParSemaineMaximum, maxDemis = p.R.DemiJoursParSemaineMaximum;
  // The start is blamed if it adds a day itself: 4 days under a limit of 3 stay unnoted when it
  // falls on one of them.
  if (maxJours > 0 && joursApres > maxJours && joursApres > joursAvant) p.Note(JoursParSemaine);
  if (maxDemis > 0 && demisApres > maxDemis && demisApres > demisAvant) p.Note(DemiJoursParSemaine);
}
