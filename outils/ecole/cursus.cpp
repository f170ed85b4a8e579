// Courses of study: their modules, what is taught in them, who follows them.
#include <fmt/format.h>

#include "chantier.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/cursus/apport_cursus.h"
#include "domaine/cursus/cursus.h"
#include "domaine/cursus/libelle_matiere_cursus.h"
#include "domaine/cursus/matiere_cursus.h"
#include "domaine/cursus/module.h"
#include "domaine/cursus/personnalisation_cursus.h"
#include "domaine/cursus/relation_cours_cursus.h"
#include "domaine/cursus/relation_cursus_module.h"
#include "domaine/cursus/ressource_cursus.h"
#include "domaine/temps/calendrier.h"
#include "noms.h"

namespace {

// AuChoix stays 0 until RemplirChoix fills it with the number of an ApportCursus.
struct Cursus {
  Cardinal Numero = 0, AuChoix = 0;  // a contribution that students may take
};

std::vector<Cursus> CreerCursus(Chantier& c) {
  constexpr std::string_view kCursus[] = {"Licence MIAGE", "Licence professionnelle Données", "Master MIAGE"};
  std::vector<Cursus> liste;
  // The small school takes its three labels from kCursus, so its count must not exceed that list.
  for (Cardinal i = 0; i < c.Selon(3, 300); ++i) {
    const std::string libelle = c.Plan.Grande ? fmt::format("Cursus {}", i + 1) : std::string(kCursus[i]);
    liste.push_back({c.Base.Cursus.Creer([&](auto& r) {
      r.Libelle = libelle;
      r.Code = fmt::format("C{:03}", i + 1);
    })});
  }
  return liste;
}

// Creates the subject and its contribution, and returns the number of the contribution, not of the
// subject. The course type is looked up by name, and CM has that name once RemplirCours has run.
Cardinal AjouterMatiere(Chantier& c, TypeMatiereCursus matiere, const char* typologie, Integer places) {
  const Cardinal numero = c.Base.MatiereCursus.Creer([&](TypeMatiereCursus& neuve) { neuve = matiere; });
  return c.Base.ApportCursus.Creer([&](auto& r) {
    r.NumeroMatiereCursus = numero;
    r.NumeroType = c.Base.TypologieCours.NumeroArticleDeNom(typologie);
    r.QuotiteMatiere = places;
  });
}

// Each is a few subjects of one department, and belongs to two curricula.
void RemplirModules(Chantier& c, const std::vector<Cursus>& cursus) {
  for (Cardinal i = 0; i < c.Selon(4, 600); ++i) {
    // The modules go round the departments: with 12 of them, i = 13 gives department 1 and round
    // 1, hence a label ending in 2.
    const Cardinal d = i % static_cast<Cardinal>(c.Departements.size()), tour = i / c.Departements.size();
    const std::string nom(kDepartements[d].Nom);
    const Cardinal module = c.Base.Module.Creer([&](auto& r) {
      r.Libelle = tour ? fmt::format("{} {}", nom, tour + 1) : nom;
      r.Code = fmt::format("M{:03}", i + 1);
    });
    for (Cardinal m = 0; m < c.Selon(2, 12); ++m) {
      const std::vector<Cardinal>& matieres = c.Departements[d].Matieres;
      // Each round starts one subject further, so modules of one department overlap without being
      // equal: 0 to 11, then 1 to 12 in the large school.
      AjouterMatiere(c,
                     {.NumeroMatiere = matieres[(tour + m) % matieres.size()],
                      .GenreApport = TypeGenreApport::ApportModule,
                      .NumeroElement = module,
                      .ECTS = 3},
                     m % 2 ? "TD" : "CM", 72);
    }
    for (Cardinal j = 0; j < 2; ++j) {
      c.Base.RelationCursusModule.Creer([&](auto& r) {
        // Module i goes to curricula i and i + 1, and past the end to the first: of three, module
        // 2 gets 2 and 0.
        r.NumeroCursus = cursus[(i + j) % cursus.size()].Numero;
        r.NumeroModule = module;
      });
    }
  }
}

// In each curriculum a subject that students may choose, and that no module has.
void RemplirChoix(Chantier& c, std::vector<Cursus>& cursus) {
  for (Cursus& un : cursus) {
    const Cardinal libelle = c.Base.LibelleMatiereCursus.Creer([&](auto& r) {
      r.Libelle = "Matière au choix";
      r.ECTS = 2;
    });
    // Belongs to the curriculum itself instead of a module. Modules take subjects from the front
    // of the list and do not reach the last: in the large school their highest index is 60 of 416.
    un.AuChoix = AjouterMatiere(c,
                                {.NumeroMatiere = c.Departements[3].Matieres.back(),
                                 .NumeroElement = un.Numero,
                                 .Nature = NA_AuChoix,
                                 .NumeroLibelle = libelle,
                                 .ECTS = 2},
                                "TD", 36);
  }
}

// The count left is shared by the calls for a class and its TDs: from 5, a class with 3 courses
// leaves 2 to the TDs. At 0 nothing more is linked.
void RelierCours(Chantier& c, Cardinal cursus, Cardinal ressource, Cardinal& reste) {
  for (const Cardinal cours : c.Base.RelationCours.ListeCoursDeRessource(ressource)) {
    if (reste == 0) return;
    --reste;
    c.Base.RelationCoursCursus.Creer([&](auto& r) {
      r.NumeroCours = cours;
      r.NumeroCursus = cursus;
    });
  }
}

}  // namespace

// RemplirChoix must run before the loop, which reads AuChoix of the curricula.
void RemplirCursus(Chantier& c) {
  std::vector<Cursus> cursus = CreerCursus(c);
  RemplirModules(c, cursus);
  RemplirChoix(c, cursus);
  const Cardinal calendrier = c.Base.Calendrier.NumeroDuCalendrierParDefaut();
  for (std::size_t k = 0; k < c.Classes.size(); ++k) {
    const Chantier::Classe& classe = c.Classes[k];
    // In the small school classes 0 to 2 follow the first curriculum, 3 the second, 4 and 5 the
    // third. In the large one 1500 classes over 300 curricula make 5 each.
    const Cursus& suivi = cursus[c.Plan.Grande ? k % cursus.size() : k < 3 ? 0 : k == 3 ? 1 : 2];
    const Cardinal lien = c.Base.RessourceCursus.Creer([&](auto& r) {
      r.NumeroRessource = classe.Numero;
      r.NumeroCursus = suivi.Numero;
      r.NumeroCalendrier = calendrier;
    });
    // Each class takes the optional subject of its curriculum, through the link just made.
    c.Base.PersonnalisationCursus.Creer([&](auto& r) {
      r.NoRessourceCursus = lien;
      r.NoApportCursus = suivi.AuChoix;
    });
    Cardinal reste = c.Selon(5, 67);
    RelierCours(c, suivi.Numero, classe.Numero, reste);
    for (const Cardinal td : classe.TD) RelierCours(c, suivi.Numero, td, reste);
  }
}
