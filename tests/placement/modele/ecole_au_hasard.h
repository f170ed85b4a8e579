/*
 * Builds a random school from a seed and draws random questions about it. The constructor fills
 * the base in a fixed order, since later steps pick from lists that earlier ones fill: grid,
 * subjects, sites, resources, then courses, a family of courses and availabilities. The draws
 * share one generator, so adding or moving a draw changes what a given seed yields from there on.
 */
#pragma once

#include <random>

#include "modele.h"
#include "regles/planning/trajets.h"
#include "tests/regles/ecole.h"

// A crowded little school in which every limit may be set. Its courses may overlap.
struct EcoleAuHasard : Ecole {
  explicit EcoleAuHasard(unsigned graine) : hasard(graine) {
    Grille();
    Reglages();
    Sites();
    Ressources();
    for (int n = entre(5, 30); n > 0; --n) UnCours();
    UneFamille();
    for (int n = entre(0, 8); n > 0; --n) UneDisponibilite(base.DisponibiliteRessource, parmi(ressources));
    // At least five courses exist by now, so parmi never meets an empty list here.
    for (int n = entre(0, 8); n > 0; --n) UneDisponibilite(base.DisponibiliteCours, parmi(lesCours));
  }

  // A duration of 0 makes Modele take the course's own. Half of the questions keep the default
  // weights; in the others a weight lies between -40 and 90, and one in twenty is multiplied by
  // 500, so up to 45000.
  Question UneQuestion() {
    Question q{parmi(lesCours), desSemaines(), chance(4) ? entre(1, 5) : 0, !chance(4)};
    if (chance(2)) return q;
    for (int* poids :
         {&q.Regroupement, &q.TrouProf, &q.TrouClasse, &q.DemiHeure, &q.VoeuRessource, &q.VoeuCours, &q.Repulsion}) {
      *poids = entre(-40, 90) * (chance(20) ? 500 : 1);
    }
    return q;
  }
  bool chance(int sur) { return entre(1, sur) == 1; }

 private:
  using Genre = TypeGenreRessource;
  // Googletest leaves TestBody pure virtual; the empty body lets a school be built as a plain
  // object.
  void TestBody() override {}

  // Both ends are included: entre(5, 30) takes the remainder by 26 and adds 5. max must not be
  // below min.
  int entre(int min, int max) { return min + int(hasard() % unsigned(max - min + 1)); }
  Cardinal jusqua(Cardinal max) { return Cardinal(hasard() % (max + 1)); }
  // Zero half of the time, which the hour and day limits read as no limit.
  Cardinal parfois(int max) { return Cardinal(chance(2) ? entre(1, max) : 0); }
  // The list must not be empty, or the remainder would divide by zero.
  Cardinal parmi(const TCardinalDynArray& choix) { return choix[hasard() % choix.size()]; }
  // The OR of two draws keeps a week three times out of four. An empty result falls back on the
  // whole, so a non-empty domain never yields an empty part.
  TypeDomaine partieDe(TypeDomaine semaines) {
    const TypeDomaine partie = semaines & TypeDomaine::DepuisInt64(std::int64_t(hasard() | hasard()));
    return partie.EstVide() || chance(3) ? semaines : partie;
  }
  // Part of the six weeks 1 to 6 or 47 to 52.
  TypeDomaine desSemaines() { return partieDe(TypeDomaine::Intervalle(premiere, premiere + 5)); }

  void Grille() {
    const TJoursOuvres semaines[] = {{1, 2, 4}, {1, 2, 4, 5}, {1, 2, 3, 4, 5}, {2, 3, 5, 6, 7}, {1, 4, 7}};
    base.ParametresTemps.Modifier([&](auto& temps) {
      temps.JoursOuvres = semaines[entre(0, 4)];
      temps.PlacesParJour = parJour;
      // An odd day has one place per hour, an even one two: 9 places make 9 hours, 10 places make
      // 5.
      temps.HeuresParJour = parJour % 2 ? parJour : parJour / 2;
    });
    for (int n = entre(0, 3); n > 0; --n) {
      // Counted from the first day of week premiere, the start falls between day -5 and day 47,
      // while the six weeks cover days 0 to 41. Some holidays therefore straddle the edges or miss
      // the weeks.
      const TDateTime debut = base.ParametresTemps->PremiereDate + 7 * int(premiere) + entre(-12, 40);
      if (!base.JourFerie.NumeroArticleDeDateDebut(debut))
        base.JourFerie.CreerArticle({++ident, debut, debut + entre(0, 3)});
    }
  }

  void Reglages() {
    base.DemiPension.Modifier([&](auto& midi) {
      midi = {!chance(4), Cardinal(entre(0, 4))};
      // A draw of 0 gives an empty lunch window, which JugerDejeuner and JugerJours treat as no
      // lunch at all.
      midi.Fin = std::min(parJour, midi.Debut + jusqua(7));
      midi.Duree = Cardinal(entre(1, 3));
      midi.GenresRessources = TypeGenresRessourcesEx(Cardinal(entre(0, 31) | entre(0, 31)));
      midi.RegroupementAutourDP = chance(2);
      midi.EspacementMinimumClasse = chance(2) ? parfois(3) : 0;
      midi.EspacementMinimumProfesseur = chance(2) ? parfois(3) : 0;
      midi.PlaceDemiJournee = jusqua(parJour - 1);
      for (auto& pause : midi.Pauses) pause = {chance(3), std::uint8_t(jusqua(parJour - 1))};
    });
    for (const char* nom : {"Maths", "Sport", "Latin"}) {
      matieres.push_back(matiere(nom));
      modifie(base.Matiere, matieres.back(), [&](auto& m) {
        m.MaxHeuresJour = parfois(6);
        m.MaxHeuresHebdo = parfois(10);
      });
    }
    for (const Cardinal une : matieres) {
      // The draw may return the subject itself, which then clashes with its own courses on the
      // same day.
      if (chance(2)) base.RelationMatieres.CreerArticle({++ident, une, parmi(matieres)});
    }
  }

  void Sites() {
    base.ParametresSite.Modifier([&](auto& s) {
      s.Activation = TypeGenreActivation(entre(0, 2));
      for (auto& pause : s.Pauses) pause = {chance(2), jusqua(parJour - 1)};
      s.MaxChangementProf = entre(0, 4);
      s.MaxChangementEleves = entre(0, 4);
    });
    for (const char* nom : {"Nord", "Sud", "Est"}) sites.push_back(base.Site.CreerArticle({++ident, nom}));
    // The first six entries are plain minutes; the rest are negative values and the named delays,
    // which JugerDelais handles. Half of the schools stop at index 5, so dernier must follow any
    // change to this table.
    const Integer durees[] = {0,
                              20,
                              30,
                              61,
                              150,
                              2'000'000'000,
                              -1,
                              -2,
                              -3,
                              -9,
                              kTrajetSemaineProchaine,
                              kTrajetQuinzaineProchaine,
                              kTrajetMoisProchain,
                              -2'000'000'000};
    const int dernier = chance(2) ? 5 : 13;
    for (const Cardinal a : sites) {
      for (const Cardinal b : sites) {
        // The two directions are drawn apart, so a trip may be long one way and missing, hence 0,
        // on the way back.
        if (a != b && !chance(3)) base.TrajetSite.CreerArticle({++ident, a, b, durees[entre(0, dernier)]});
      }
    }
  }

  void Ressources() {
    const Cardinal a = classe("A"), b = classe("B");
    const Cardinal td1 = partie(a, Genre::TD, "A1", "TD"), td2 = ressource(Genre::TD, "A2");
    const Cardinal latin = partie(a, Genre::Option, "Latin", "Options"), tdB = partie(b, Genre::TD, "B1", "TD");
    // Puts A2 in the partition that already holds A1.
    base.RelationRessourcePartition.CreerArticle(
        {++ident, td2, base.RelationRessourcePartition.NumeroPartitionDeRessourceNumero(td1)});
    contient(a, td2);
    for (const auto& [une, autre] : {std::pair(td1, latin), {latin, td2}, {tdB, latin}, {td1, tdB}}) {
      if (chance(2)) relie(une, autre);
    }
    const Cardinal labos = salle("Labos", Cardinal(entre(2, 3))), labo1 = salle("Labo 1"), labo2 = salle("Labo 2");
    contient(labos, labo1);
    contient(labos, labo2);
    // The two teachers must stay first: UnCours reaches them by index 0 and 1.
    ressources = {professeur("Dupont"),
                  professeur("Durand"),
                  a,
                  b,
                  td1,
                  td2,
                  latin,
                  tdB,
                  groupe("G", {a, tdB}),
                  labos,
                  labo1,
                  labo2,
                  salle("Gymnase")};
    for (const Cardinal numero : ressources) {
      modifie(base.Ressource, numero, [&](TypeRessource& r) {
        if (r.Genre == Genre::Salle) r.NumeroSite = chance(4) ? 0 : parmi(sites);
        r.MaxHeuresJour = parfois(7);
        r.MaxHeuresHebdo = parfois(20);
        r.JoursParAnMaximum = Integer(parfois(20));
        r.JoursParSemaineMaximum = Integer(parfois(3));
        r.DemiJoursParSemaineMaximum = Integer(parfois(5));
      });
    }
  }

  Cardinal UnCours() {
    const Cardinal nonPlace = base.ParametresTemps->NONPLACE;
    TypeCours c{.Ident = ++ident, .DomainePotentiel = desSemaines(), .Place = nonPlace};
    // One course in 25 nearly fills the day: with 8 places it lasts 5 to 8.
    c.Duree = chance(25) ? parJour - jusqua(3) : Cardinal(entre(1, 3));
    c.NumeroMatiere = parmi(matieres);
    c.NumeroSite = chance(3) ? parmi(sites) : 0;
    c.CoursMobile = chance(3);
    c.RespecterPauses = chance(2);
    c.Protection = chance(3) ? TypeProtectionAcces::AccesProtege : TypeProtectionAcces::AccesLibre;
    c.DomaineCours = c.CoursMobile ? partieDe(c.DomainePotentiel) : c.DomainePotentiel;
    c.NombreSemaines = c.DomaineCours.NombreSemaines();
    // The test for an empty list must come before parmi, as the first course has nothing to copy.
    c.NumeroCoursCopie = !lesCours.empty() && chance(8) ? parmi(lesCours) : 0;
    if (!chance(6)) {
      c.Etat = chance(6) ? TypeEtatCours::Impose : TypeEtatCours::Pose;
      // The start is drawn so that the course ends within its day: with 10 places and a duration
      // of 3, the hour is at most 7. One course in 40 keeps its state but no place.
      if (!chance(40)) c.Place = jusqua(nonPlace / parJour - 1) * parJour + jusqua(parJour - c.Duree);
    }
    lesCours.push_back(base.Cours.CreerArticle(c));
    for (int n = entre(1, 5); n > 0; --n) {
      // When n passes 2 the draw is limited to the teachers, so a course with two draws or more
      // gets at least one. A resource may come up twice, with different weeks.
      const Cardinal qui = ressources[n == 2 ? jusqua(1) : jusqua(Cardinal(ressources.size()) - 1)];
      assiste(qui, lesCours.back(), chance(3) ? partieDe(c.DomainePotentiel) : c.DomainePotentiel);
    }
    return lesCours.back();
  }

  void UneFamille() {
    const Cardinal pere = UnCours();
    modifie(base.Cours, pere, [&](auto& c) {
      c.ParenteCours = TypeParenteCours::CoursPere;
      // UnCours may have placed the father, so its place is taken back.
      c.Place = base.ParametresTemps->NONPLACE;
    });
    for (const Cardinal fils : {UnCours(), UnCours()}) {
      modifie(base.Cours, fils, [](auto& c) { c.ParenteCours = TypeParenteCours::CoursFils; });
      base.RelationParenteCours.CreerArticle({++ident, pere, fils});
    }
  }

  void UneDisponibilite(TXiDisponibilite& table, Cardinal article) {
    const Cardinal derniere = base.ParametresTemps->NONPLACE - 1, debut = jusqua(derniere);
    // Both ends are included and the range may run over into the following days; the last place of
    // the grid caps it.
    const Cardinal fin = std::min(derniere, debut + jusqua(chance(3) ? 2 * parJour : 3));
    table.CreerArticle({++ident, article, chance(2) ? GRVoeu : GRDisponibilite, debut, fin, desSemaines()});
  }

  // The generator must stay declared before parJour and premiere, whose initialisers draw from it:
  // members are initialised in the order of declaration.
  std::mt19937_64 hasard;
  const Cardinal parJour = Cardinal(entre(8, 12)), premiere = chance(2) ? 1 : 47;
  TCardinalDynArray matieres, sites, ressources, lesCours;
};
