// The timetable, free of conflicts without any search: where everybody is follows from the numbers of the period, of
// the slot and of the audience within the slot.
#include <fmt/format.h>

#include "chantier.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/memo_cours.h"
#include "domaine/cours/modele_cours.h"
#include "domaine/cours/ponderation.h"
#include "domaine/cours/regroupement_cours.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/referentiel/site.h"
#include "domaine/ressources/ressource.h"

namespace {

constexpr Cardinal kPeriodesParSemestre = kPeriodes / 2;

// Slots are numbered with a gap between two days, so that no two days are alike.
struct Creneau {
  // Seven ranks a day for six slots: day 1 begins at 7. Seven leaves 1 when divided by 3, so the
  // thirds of the classes chosen in Publics shift from one day to the next; with six, each day
  // would choose the same ones.
  Cardinal Jour, DansLeJour;
  Cardinal Rang() const { return (kCreneauxParJour + 1) * Jour + DansLeJour; }
};

struct Public {
  Cardinal Numero, Effectif;
  TypeGenreRessource Genre;
};

// One course of the weekly grid in one period.
struct Seance {
  Public Suivi;
  Cardinal Professeur, Matiere, Salle;
  GenreSalle GenreDeSalle;
};

// Builds the grid from arithmetic. The constructor prepares the course types and the memo that the
// rest refers to; Remplir then creates the courses in pairs, one for each semester, and appends
// their numbers to the Chantier.
class EmploiDuTemps {
 public:
  explicit EmploiDuTemps(Chantier& c) : FChantier(c), FBase(c.Base) {
    TXiTypologieCours& typologies = FBase.TypologieCours;
    const auto deNom = [&](const char* nom) { return typologies.NumeroArticleDeNom(nom); };
    // The lookup of CM just below counts on this new name, and so does AjouterMatiere for the
    // curricula.
    typologies.Modifier(deNom("Cours"), [](TypeTypologieCours& t) { t.Nom = "CM"; });
    // In the order of GenreSalle, whose value is the index: Amphi has CM, SalleInformatique TP,
    // SalleOrdinaire TD.
    FTypologies = {deNom("CM"), deNom("TP"), deNom("TD")};
    FExamen = typologies.Creer([&](auto& r) {
      r.Couleur = CouleurDeRang(1);
      r.Nom = "Examen";
      r.Duree = kDureeCreneau;
      r.AppelObligatoire = aotcOui;
    });
    FNouvelleSalle = FBase.MemoCours.Creer([&](auto& r) { r.Texte = "Nouvelle salle au second semestre."; });
  }

  // A course and its twin of the second semester are the sons of one father, or stand alone.
  void Remplir() {
    for (Cardinal periode = 0; periode < kPeriodesParSemestre; ++periode) {
      for (Cardinal i = 0; i < kJours * kCreneauxParJour; ++i) {
        const Creneau creneau = {i / kCreneauxParJour, i % kCreneauxParJour};
        const std::vector<Seance> seances = Seances(periode, creneau);
        // Has the same audiences in the same order as seances, so j fits both. Three periods more
        // leave the remainders by 3 alone, and in Publics they add 1 to each of the two terms
        // whose parity chooses between class and TDs. Teacher and subject are the same too; the
        // room moves on by one.
        const std::vector<Seance> jumelles = Seances(periode + kPeriodesParSemestre, creneau);
        for (std::size_t j = 0; j < seances.size(); ++j) {
          const bool avecPere = ++FPaires % FChantier.Tailles.UnPereSur == 0;
          const Cardinal un = Creer(seances[j], periode, creneau, avecPere);
          const Cardinal deux = Creer(jumelles[j], periode + kPeriodesParSemestre, creneau, avecPere);
          if (avecPere) CreerPere(un, deux);
        }
      }
    }
    CreerNonPlaces();
  }

 private:
  // Who has a course then: a third of the classes, as a whole or as all their TDs, and some options of the others.
  std::vector<Public> Publics(Cardinal periode, Creneau creneau) const {
    std::vector<Public> publics;
    const auto ajouter = [&](Cardinal numero) {
      const TypeRessource& ressource = FBase.Ressource.Get(numero);
      publics.push_back({numero, ressource.EffectifCalcule, ressource.Genre});
    };
    const std::vector<Chantier::Classe>& classes = FChantier.Classes;
    const Cardinal rang = creneau.Rang() + periode;
    // k + rang is a multiple of 3 here, so the quotient below is exact and grows by 1 from one
    // class to the next: whole and split classes alternate. In period 0 at rank 1, k = 2 gives 1,
    // its TDs, and k = 5 gives 2, the whole class.
    for (Cardinal k = 2 * rang % 3; k < classes.size(); k += 3) {
      if (((k + rang) / 3 + periode / kPeriodesParSemestre) % 2 == 0) {
        ajouter(classes[k].Numero);
      } else {
        for (const Cardinal td : classes[k].TD) ajouter(td);
      }
    }
    // Another remainder by 3 than above, so a class has no options in a slot where it has a course
    // of its own.
    for (Cardinal k = (1 + 2 * rang) % 3; k < classes.size(); k += 3) {
      // Each class has one day and one half of it. Class 7 in period 0 has day 2 and slots 3 to 5,
      // of which the remainder by 3 leaves slot 4, at rank 18. So its options come once a week,
      // all at the same time.
      const bool leurJour = creneau.Jour == (k + periode % kPeriodesParSemestre) % kJours;
      if (!leurJour || creneau.DansLeJour / 3 != k / kJours % 2) continue;
      for (const Cardinal option : classes[k].Options) ajouter(option);
    }
    return publics;
  }

  std::vector<Seance> Seances(Cardinal periode, Creneau creneau) const {
    const Cardinal rang = creneau.Rang();
    const TaillesEcole& tailles = FChantier.Tailles;
    std::vector<Seance> seances;
    std::array<Cardinal, 3> prises = {};  // rooms of each kind
    for (const Public& suivi : Publics(periode, creneau)) {
      const auto j = static_cast<Cardinal>(seances.size());
      // Quotient and remainder of j together are unique to j, so no teacher is taken twice in a
      // slot while the audiences number at most Departements * ProfesseursParDepartement, 24 in
      // the small school. The rank only shifts who comes first.
      const Cardinal d = (j + rang) % tailles.Departements;
      const Cardinal p = (j / tailles.Departements + 7 * rang) % tailles.ProfesseursParDepartement;
      const bool entiere = suivi.Genre == TypeGenreRessource::Classe;
      const GenreSalle genre = entiere ? Amphi : d == 0 ? SalleInformatique : SalleOrdinaire;
      const std::vector<Cardinal>& salles = FChantier.Salles[genre];
      const std::vector<Cardinal>& matieres = FChantier.Departements[d].Matieres;
      // Consecutive numbers within a kind, so no room is taken twice unless a slot needs more than
      // there are. At rank 8, the first of 12 ordinary rooms to be taken is 104 % 12 = 8, and 105
      // % 12 = 9 in the second semester.
      const Cardinal salle = prises[genre]++ + 13 * rang + periode / kPeriodesParSemestre;
      // The subject follows from the teacher, who thus has at most two. In the large school
      // teacher 200 has subject 200 with whole classes and 500 % 416 = 84 with groups; in the
      // small one, 6 teachers and 6 subjects make both the same.
      seances.push_back({suivi, FChantier.Departements[d].Professeurs[p],
                         matieres[(p + (entiere ? 0 : tailles.ProfesseursParDepartement)) % matieres.size()],
                         salles[salle % salles.size()], genre});
    }
    return seances;
  }

  Cardinal Creer(const Seance& seance, Cardinal periode, Creneau creneau, bool fils) {
    // Weeks count from 1: period 1 covers 7 to 12, less the holidays taken out below.
    const Cardinal premiere = periode * kSemainesParPeriode + 1;
    auto cours = Nouveau(seance);
    cours.ParenteCours = fils ? TypeParenteCours::CoursFils : TypeParenteCours::CoursSimple;
    cours.Etat = TypeEtatCours::Pose;
    cours.DomainePotentiel = cours.DomaineCours =
        TypeDomaine::Intervalle(premiere, premiere + kSemainesParPeriode - 1) & FChantier.SemainesOuvrees[creneau.Jour];
    cours.NombreSemaines = cours.DomaineCours.NombreSemaines();
    cours.Place = creneau.Jour * FBase.ParametresTemps->PlacesParJour + kPlacesDesCreneaux[creneau.DansLeJour];
    // Whole classes on the last day of the last period sit an exam, with a roll call that Nouveau
    // does not ask of them.
    if (periode + 1 == kPeriodes && creneau.Jour + 1 == kJours && seance.GenreDeSalle == Amphi) {
      cours.NumeroTypologie = FExamen;
      cours.AppelOblig = true;
    }
    const Cardinal numero = FBase.Cours.CreerCS(cours);
    Relier(numero, seance, cours.DomaineCours);
    // Twins follow each other, the first semester at even indices and the second at odd ones;
    // later steps pick courses by index. Fathers and unplaced courses are left out.
    FChantier.Cours.push_back(numero);
    return numero;
  }

  TXiCours::Neuf Nouveau(const Seance& seance) const {
    auto cours = FBase.Cours.Nouveau();
    cours.NumeroMatiere = seance.Matiere;
    cours.NumeroTypologie = FTypologies[seance.GenreDeSalle];
    cours.Duree = kDureeCreneau;
    cours.EffectifCours = seance.Suivi.Effectif;
    cours.RespecterPauses = true;
    cours.DateModif = FChantier.Plan.PremiereDate;
    cours.AppelOblig = seance.Suivi.Genre == TypeGenreRessource::TD;
    return cours;
  }

  void Relier(Cardinal cours, const Seance& seance, TypeDomaine domaine) {
    const auto relier = [&](Cardinal ressource, TypeGenreRessource genre) {
      FBase.RelationCours.Creer([&](auto& r) {
        r.NumeroRessource = ressource;
        r.NumeroCours = cours;
        r.Genre = genre;
        r.DomaineRelation = domaine;
      });
    };
    relier(seance.Professeur, TypeGenreRessource::Professeur);
    relier(seance.Suivi.Numero, seance.Suivi.Genre);
    relier(seance.Salle, TypeGenreRessource::Salle);
  }

  // It has what its sons have, and no place of its own.
  void CreerPere(Cardinal un, Cardinal deux) {
    // Without this difference they would be one course.
    FBase.Cours.Modifier(deux, [&](TypeCours& v) { v.NumeroMemo = FNouvelleSalle; });
    for (const Cardinal fils : {un, deux}) {
      FBase.Cours.Modifier(fils, [](TypeCours& v) { v.Compactabilite = {TypeGenreCompactabilite::NonCompactable}; });
    }
    const TypeCours& second = FBase.Cours.Get(deux);
    // A copy of the first son as it is now: not compactable either, and without the memo just
    // given to the second.
    TypeCours pere = FBase.Cours.Get(un);
    pere.ParenteCours = TypeParenteCours::CoursPere;
    pere.Place = FBase.ParametresTemps->NONPLACE;
    pere.DomainePotentiel = pere.DomaineCours |= second.DomaineCours;
    // The sons' weeks do not overlap, as with 1 to 6 and 19 to 24, so the sum counts none twice.
    pere.NombreSemaines += second.NombreSemaines;
    pere.AppelOblig = pere.AppelOblig || second.AppelOblig;
    const Cardinal numero = FBase.Cours.Creer([&](TypeCours& neuf) { neuf = pere; });
    for (const Cardinal fils : {un, deux}) {
      FBase.RelationParenteCours.Creer([&](auto& r) {
        r.NumeroCoursPere = numero;
        r.NumeroCoursFils = fils;
      });
      for (const Cardinal relation : FBase.RelationCours.NumerosArticlesDeCoursNumero(fils)) {
        Ajouter(numero, FBase.RelationCours.Get(relation));
      }
    }
  }
  // Teacher and audience are common to both sons and become one relation with the weeks of both;
  // each son's room keeps its own weeks. The parameter is a copy, so the son's article stays as it
  // was.
  void Ajouter(Cardinal cours, TypeRelationCours relation) {
    TXiRelationCours& relations = FBase.RelationCours;
    for (const Cardinal presente : relations.NumerosArticlesDeCoursEtRessource(cours, relation.NumeroRessource)) {
      return relations.Modifier(presente, [&](TypeRelationCours& r) { r.DomaineRelation |= relation.DomaineRelation; });
    }
    relation.NumeroCours = cours;
    relations.Creer([&](TypeRelationCours& neuve) { neuve = relation; });
  }

  // Some that nobody has placed yet.
  void CreerNonPlaces() {
    for (Cardinal i = 0; i < 6; ++i) {
      // With six classes each slot has one whole class and one split, so front() finds a seance.
      const Seance seance = Seances(i % kPeriodes, {i % kJours, i}).front();
      auto cours = Nouveau(seance);
      cours.DomainePotentiel = cours.DomaineCours = TypeDomaine::Intervalle(13 + i, 14 + i);
      cours.NombreSemaines = 2;
      Relier(FBase.Cours.CreerCS(cours), seance, cours.DomainePotentiel);
    }
  }

  Chantier& FChantier;
  TBaseXiCX& FBase;
  std::array<Cardinal, 3> FTypologies;  // by kind of room
  Cardinal FExamen, FNouvelleSalle;
  Cardinal FPaires = 0;
};

// --- What is out of the ordinary in a few courses

void RemplirMemos(Chantier& c) {
  constexpr const char* kMemos[] = {"Apporter une calculatrice.", "Séance enregistrée.", "Intervenant extérieur.",
                                    "Rendu du projet en début de séance.", "Prévoir un ordinateur portable."};
  for (std::size_t i = 0; i < c.Cours.size(); i += 53) {
    // A new memo on a second son would replace the one that sets it apart from the first.
    if (c.Base.Cours.EstFils(c.Cours[i])) continue;
    const Cardinal memo = c.Base.MemoCours.Creer([&](auto& r) { r.Texte = kMemos[i % std::size(kMemos)]; });
    c.Base.Cours.Modifier(c.Cours[i], [&](TypeCours& v) { v.NumeroMemo = memo; });
  }
}

void RemplirRegroupements(Chantier& c) {
  for (Cardinal i = 0; i < c.Selon(2, 500); ++i) {
    const Cardinal regroupement =
        c.Base.RegroupementCours.Creer([&](auto& r) { r.Nom = fmt::format("R{:03}", i + 1); });
    // Both indices are even, hence courses of the first semester, and no course comes up in two
    // groups: 0 and 4, then 10 and 14.
    for (const Cardinal numero : {c.Cours[10 * i], c.Cours[10 * i + 4]}) {
      c.Base.Cours.Modifier(numero, [&](TypeCours& v) { v.NumeroRegroupement = regroupement; });
    }
  }
}

void RemplirModeles(Chantier& c) {
  const Cardinal td = c.Base.TypologieCours.NumeroArticleDeNom("TD");
  for (Cardinal i = 0; i < c.Selon(2, 40); ++i) {
    c.Base.ModeleCours.Creer([&](auto& r) {
      r.Nom = i == 0 ? "Travaux dirigés" : fmt::format("Rattrapage {}", i);
      r.NumeroTypologie = td;
      r.NumeroPonderation = c.Base.Ponderation.FNumeroArticleDefaut;
      r.Effectif = 20;
      r.Memo = "Apporter le sujet.";
    });
  }
}

// Comparing starting places is enough, since placed courses share one grid of slots and one
// duration. Fathers have NONPLACE and do not match a placed course.
bool EstLibre(const TBaseXiCX& base, Cardinal salle, const TypeCours& cours) {
  return std::ranges::none_of(base.RelationCours.ListeCoursDeRessource(salle), [&](Cardinal numero) {
    const TypeCours& autre = base.Cours.Get(numero);
    return autre.Place == cours.Place && !(autre.DomaineCours & cours.DomaineCours).EstVide();
  });
}

// A course of the eleventh week moves to another room in that week.
void ChangerDeSalle(Chantier& c) {
  constexpr TypeDomaine kSemaine = TypeDomaine::Semaine(11);
  TXiRelationCours& relations = c.Base.RelationCours;
  for (const Cardinal numero : c.Cours) {
    const TypeCours& cours = c.Base.Cours.Get(numero);
    const TCardinalDynArray salles = relations.NumerosArticlesDeCoursEtGenre(numero, TypeGenreRessource::Salle);
    // Sons are passed over: their father has its own copies of the relations, which the change
    // below would not reach.
    if (cours.ParenteCours != TypeParenteCours::CoursSimple || !cours.DomaineCours.Contient(kSemaine)) continue;
    for (const Cardinal libre : c.Salles[SalleOrdinaire]) {
      if (!EstLibre(c.Base, libre, cours)) continue;
      // The old room gives up the week that the new one takes, so the course has one room in each
      // week. One such move is enough, and ends the search.
      relations.Modifier(salles.front(), [&](TypeRelationCours& r) { r.DomaineRelation -= kSemaine; });
      relations.Creer([&](auto& r) {
        r.NumeroRessource = libre;
        r.NumeroCours = numero;
        r.Genre = TypeGenreRessource::Salle;
        r.DomaineRelation = kSemaine;
      });
      return;
    }
  }
}

}  // namespace

// EmploiDuTemps comes first: the other steps pick from c.Cours or look up the course types. Below,
// index 1 is the twin of the first course, and index 2 opens the second pair.
void RemplirCours(Chantier& c) {
  EmploiDuTemps(c).Remplir();
  RemplirMemos(c);
  RemplirRegroupements(c);
  RemplirModeles(c);
  ChangerDeSalle(c);
  c.Base.Cours.Modifier(c.Cours[1],
                        [&](TypeCours& v) { v.NumeroPonderation = c.Base.Ponderation.NumeroArticleDeValeur(54000); });
  c.Base.Cours.Modifier(c.Cours[2], [&](TypeCours& v) { v.NumeroSite = c.Base.Site.NumerosArticles().back(); });
}
