// What ties resources and subjects together, and when people are not there.
#include "chantier.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/disponibilite_cours.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/cours/relation_matieres.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/disponibilite_ressource.h"
#include "domaine/ressources/liens_partie.h"
#include "domaine/ressources/quotites_professeur.h"
#include "domaine/ressources/relation_professeur_diplome.h"
#include "domaine/ressources/relation_ressource_matiere.h"
#include "domaine/ressources/ressource.h"

namespace {

// Parts with common students.
void RemplirLiensPartie(Chantier& c) {
  // Every tutorial group is paired with every option of its class: two of one and two of the other
  // make four links. A class without options gets none.
  for (const Chantier::Classe& classe : c.Classes) {
    for (const Cardinal td : classe.TD) {
      for (const Cardinal option : classe.Options) {
        c.Base.LiensPartie.Creer([&](auto& r) {
          r.NumeroRessource1 = td;
          r.NumeroRessource2 = option;
        });
      }
    }
  }
}

void RemplirMatieresLiees(Chantier& c) {
  // Takes the first subject of each department in turn, then the second of each. With four
  // departments, i = 5 is the second subject of the second department.
  const auto matiere = [&](Cardinal i) {
    const std::vector<Cardinal>& matieres = c.Departements[i % c.Departements.size()].Matieres;
    return matieres[i / c.Departements.size() % matieres.size()];
  };
  // The first class sees another subject in place of its own.
  for (Cardinal i = 0; i < c.Selon(3, 2000); ++i) {
    c.Base.RelationRessourceMatiere.Creer([&](auto& r) {
      r.GenreRessource = TypeGenreRessource::Classe;
      r.NumeroRessource = c.Classes[i % c.Classes.size()].Numero;
      r.NumeroMatiere = matiere(i);
      // Only the first row has a replacement, the first subject of the second department; 0 means
      // none.
      r.NumeroMatierePerso = i == 0 ? matiere(1) : 0;
    });
  }
  for (Cardinal i = 0; i < c.Selon(2, 200); ++i) {
    // Pairs are (0, 1), (2, 3) and so on, and ^ 1 swaps the two members: 2 gives 3 and 3 gives 2.
    // One row is written in each direction.
    for (const Cardinal premiere : {2 * i, 2 * i + 1}) {  // each excludes the other
      c.Base.RelationMatieres.Creer([&](auto& r) {
        r.NumeroMatiere1 = matiere(premiere);
        r.NumeroMatiere2 = matiere(premiere ^ 1);
      });
    }
  }
}

// Both ends are included, which is why the ends below are calculated with - 1.
struct Plage {
  Cardinal Debut, Fin;
};

// The mornings and afternoons in which a teacher has no course in the whole year.
std::vector<Plage> DemiJourneesLibres(const Chantier& c, Cardinal professeur) {
  // Within a day, the morning covers places 0 to 8 and the afternoon places 11 to 19.
  constexpr Cardinal kMatin = 0, kApresMidi = 11, kDuree = 9;
  const Cardinal placesParJour = c.Base.ParametresTemps->PlacesParJour;
  std::array<bool, 2 * kJours> prises = {};
  for (const Cardinal numero : c.Base.RelationCours.ListeCoursDeRessource(professeur)) {
    const TypeCours& cours = c.Base.Cours.Get(numero);
    // Two entries a day, the morning then the afternoon. With 24 places a day, a course at place
    // 36 is on day 1 at offset 12, which marks entry 3. Courses without a place take up nothing.
    if (cours.EstPlace()) prises[cours.Place / placesParJour * 2 + (cours.Place % placesParJour >= kApresMidi)] = true;
  }
  std::vector<Plage> libres;
  for (Cardinal i = 0; i < prises.size(); ++i) {
    // The way back from entry to places: with 24 places a day, entry 3 is 35 to 43.
    const Cardinal debut = i / 2 * placesParJour + (i % 2 ? kApresMidi : kMatin);
    if (!prises[i]) libres.push_back({debut, debut + kDuree - 1});
  }
  return libres;
}

void RemplirDisponibilites(Chantier& c) {
  // Takes the common table type, so that it serves for teachers as well as for courses.
  const auto creer = [&](TXiDisponibilite& table, Cardinal article, TypeGenreDisponibilite genre, Plage plage) {
    table.Creer([&](auto& r) {
      r.NumeroArticle = article;
      r.Genre = genre;
      r.PlaceDebut = plage.Debut;
      r.PlaceFin = plage.Fin;
      // Every week of the school year.
      r.DomaineDisponibilite = TypeDomaine::Intervalle(1, kPeriodes * kSemainesParPeriode);
    });
  };
  for (const Chantier::Departement& departement : c.Departements) {
    for (const Cardinal professeur : departement.Professeurs) {
      const std::vector<Plage> libres = DemiJourneesLibres(c, professeur);
      // Both ranges come from half-days without a course, so they do not contradict the timetable.
      // The earliest one is marked GRDisponibilite and the latest GRVoeu.
      if (!libres.empty()) creer(c.Base.DisponibiliteRessource, professeur, GRDisponibilite, libres.front());
      // With a single free half-day, first and last are the same one, and it must not be recorded
      // twice.
      if (libres.size() > 1) creer(c.Base.DisponibiliteRessource, professeur, GRVoeu, libres.back());
    }
  }
  // Courses that may not be held on the day after theirs.
  const Cardinal placesParJour = c.Base.ParametresTemps->PlacesParJour;
  for (Cardinal i = 0; i < c.Selon(2, 2000); ++i) {
    // One course in three, so the list must reach that far: a count of 2 reads entries 0 and 3.
    // These courses must already have a place.
    const Cardinal cours = c.Cours[i * 3];
    // Start of the following day, over whole days. A course on the last day of the week gets the
    // first day.
    const Cardinal lendemain = (c.Base.Cours.Get(cours).Place / placesParJour + 1) % kJours * placesParJour;
    creer(c.Base.DisponibiliteCours, cours, GRDisponibilite, {lendemain, lendemain + placesParJour - 1});
  }
}

void RemplirServices(Chantier& c) {
  // Runs on from teacher to teacher, so the classes are shared out evenly instead of each teacher
  // starting with the first.
  Cardinal rang = 0;
  for (const Chantier::Departement& departement : c.Departements) {
    for (const Cardinal professeur : departement.Professeurs) {
      auto quotites = c.Base.QuotitesProfesseur.Nouveau();
      // Filled in from the teacher before it is saved.
      c.Base.QuotitesProfesseur.InitialiserPourProfesseur(professeur, quotites);
      c.Base.QuotitesProfesseur.CreerCS(quotites);
      for (Cardinal i = 0; i < c.Selon(1, 3); ++i) {
        c.Base.RelationProfesseurDiplome.Creer([&](auto& r) {
          r.NumeroProfesseur = professeur;
          r.NumeroDiplome = c.Classes[rang++ % c.Classes.size()].Numero;
        });
      }
    }
  }
}

}  // namespace

void RemplirStructure(Chantier& c) {
  RemplirLiensPartie(c);
  RemplirMatieresLiees(c);
  // Reads the places of the courses, so the timetable must be laid out before this function is
  // called.
  RemplirDisponibilites(c);
  RemplirServices(c);
}
