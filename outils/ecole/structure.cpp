// What ties resources and subjects together, and when people are not there.
#include "chantier.h"
#include "domaine/cours.h"
#include "domaine/disponibilitecours.h"
#include "domaine/disponibiliteressource.h"
#include "domaine/lienspartie.h"
#include "domaine/parametrestemps.h"
#include "domaine/quotitesprofesseur.h"
#include "domaine/relationcours.h"
#include "domaine/relationmatieres.h"
#include "domaine/relationprofesseurdiplome.h"
#include "domaine/relationressourcematiere.h"
#include "domaine/ressource.h"

namespace {

// Parts with common students.
void RemplirLiensPartie(Chantier& c) {
  for (const Chantier::Classe& classe : c.Classes) {
    for (const Cardinal td : classe.TD) {
      for (const Cardinal option : classe.Options) {
        c.Base.LiensPartie.CreerCS({.NumeroRessource1 = td, .NumeroRessource2 = option});
      }
    }
  }
}

void RemplirMatieresLiees(Chantier& c) {
  const auto matiere = [&](Cardinal i) {
    const std::vector<Cardinal>& matieres = c.Departements[i % c.Departements.size()].Matieres;
    return matieres[i / c.Departements.size() % matieres.size()];
  };
  // The first class sees another subject in place of its own.
  for (Cardinal i = 0; i < c.Selon(3, 2000); ++i) {
    c.Base.RelationRessourceMatiere.CreerCS({.GenreRessource = TypeGenreRessource::Classe,
                                             .NumeroRessource = c.Classes[i % c.Classes.size()].Numero,
                                             .NumeroMatiere = matiere(i),
                                             .NumeroMatierePerso = i == 0 ? matiere(1) : 0});
  }
  for (Cardinal i = 0; i < c.Selon(2, 200); ++i) {
    c.Base.RelationMatieres.CreerCS({.NumeroMatiere1 = matiere(2 * i), .NumeroMatiere2 = matiere(2 * i + 1)});
  }
}

// The days on which a teacher has no course in the whole year.
std::vector<Cardinal> JoursLibres(const Chantier& c, Cardinal professeur) {
  const Cardinal placesParJour = c.Base.ParametresTemps->PlacesParJour;
  std::array<bool, kJours> pris = {};
  for (const Cardinal relation : c.Base.RelationCours.RelationsDeRessource(professeur)) {
    const TypeCours& cours = c.Base.Cours.Get(c.Base.RelationCours.Get(relation).NumeroCours);
    if (cours.EstPlace() && !cours.EstPere()) pris[cours.Place / placesParJour] = true;
  }
  std::vector<Cardinal> libres;
  for (Cardinal jour = 0; jour < kJours; ++jour) {
    if (!pris[jour]) libres.push_back(jour);
  }
  return libres;
}

void RemplirDisponibilites(Chantier& c) {
  const Cardinal placesParJour = c.Base.ParametresTemps->PlacesParJour;
  const auto creer = [&](TXiDisponibilite& table, Cardinal article, TypeGenreDisponibilite genre, Cardinal jour) {
    table.CreerCS({.NumeroArticle = article,
                   .Genre = genre,
                   .PlaceDebut = jour * placesParJour,
                   .PlaceFin = (jour + 1) * placesParJour - 1,
                   .DomaineDisponibilite = TypeDomaine::Intervalle(1, kPeriodes * kSemainesParPeriode)});
  };
  for (const Chantier::Departement& departement : c.Departements) {
    for (const Cardinal professeur : departement.Professeurs) {
      const std::vector<Cardinal> libres = JoursLibres(c, professeur);
      if (!libres.empty()) creer(c.Base.DisponibiliteRessource, professeur, GRDisponibilite, libres.front());
      if (libres.size() > 1) creer(c.Base.DisponibiliteRessource, professeur, GRVoeu, libres.back());
    }
  }
  for (Cardinal i = 0; i < c.Selon(2, 2000); ++i) {
    const Cardinal cours = c.Cours[i * 3];
    const Cardinal jour = c.Base.Cours.Get(cours).Place / placesParJour;
    creer(c.Base.DisponibiliteCours, cours, GRDisponibilite, (jour + 1) % kJours);
  }
}

void RemplirServices(Chantier& c) {
  Cardinal rang = 0;
  for (const Chantier::Departement& departement : c.Departements) {
    for (const Cardinal professeur : departement.Professeurs) {
      TypeQuotitesProfesseur quotites;
      c.Base.QuotitesProfesseur.InitialiserPourProfesseur(professeur, quotites);
      c.Base.QuotitesProfesseur.CreerCS(quotites);
      for (Cardinal i = 0; i < c.Selon(1, 3); ++i) {
        c.Base.RelationProfesseurDiplome.CreerCS(
            {.NumeroProfesseur = professeur, .NumeroDiplome = c.Classes[rang++ % c.Classes.size()].Numero});
      }
    }
  }
}

}  // namespace

void RemplirStructure(Chantier& c) {
  RemplirLiensPartie(c);
  RemplirMatieresLiees(c);
  RemplirDisponibilites(c);
  RemplirServices(c);
}
