#include <fmt/format.h>

#include <cstdlib>
#include <ctime>
#include <random>

#include "domaine/tables.h"
#include "ecole.h"
#include "placement/evaluation/evaluateur.h"
#include "placement/evaluer_cours.h"
#include "placement/salles_au_creneau.h"
#include "regles/ressources/liens.h"
#include "regles/ressources/ressources.h"
#include "regles/ressources/salles_libres.h"
#include "sqlite.h"

namespace {

constexpr TypeDomaine kAnnee = TypeDomaine::Complet();
constexpr std::size_t kEssais = 3000;

struct Mesure {
  std::string_view Titre;
  std::function<void(std::size_t essai)> Faire;
  double Cible = 0;  // as a ratio to the first of its table; 0: none
  double Microsecondes = 1e12;
};

// Processor time of one trial, in the best of five rounds; the measures take turns. False when a target is missed.
bool Comparer(std::size_t essais, std::vector<Mesure> mesures) {
  for (int tour = 0; tour < 5; ++tour) {
    for (Mesure& mesure : mesures) {
      const std::clock_t debut = std::clock();
      for (std::size_t essai = 0; essai < essais; ++essai) mesure.Faire(essai);
      mesure.Microsecondes = std::min(mesure.Microsecondes, 1e6 * (std::clock() - debut) / CLOCKS_PER_SEC / essais);
    }
  }
  bool atteintes = true;
  for (const Mesure& mesure : mesures) {
    const double rapport = mesure.Microsecondes / mesures.front().Microsecondes;
    const bool manquee = mesure.Cible != 0 && rapport > mesure.Cible;
    fmt::print("  {:<36}{:>10.1f} us{:>7.2f}{}\n", mesure.Titre, mesure.Microsecondes, rapport,
               mesure.Cible == 0 ? "" : fmt::format("   target {:.2f}{}", mesure.Cible, manquee ? "   MISSED" : ""));
    atteintes &= !manquee;
  }
  return atteintes;
}

// Courses at random, and for each the resources whose rows its evaluation reads.
class Echantillon {
 public:
  explicit Echantillon(const TBaseXiCX& base) : FBase(base), FSqlite(base), FDiagnostics(base), FValPlaces(base) {
    std::ranges::sample(base.Cours.NumerosArticles(), std::back_inserter(FCours), kEssais, std::mt19937(1));
    std::ranges::shuffle(FCours, std::mt19937(2));
    std::size_t lignes = 0;
    for (const Cardinal cours : FCours) {
      const TEvaluation evaluation = TEvaluateurCours::CreerEvaluationMaster(base, CoursDeLaBase(base, cours), kAnnee);
      TCardinalDynArray& lues = FRessources.emplace_back();
      for (const TRessourceEvaluee& ressource : evaluation.Contexte().RessourcesEvaluees) {
        std::ranges::copy(ListeRessourcesLieesSelonOptions(
                              base, ressource.Numero, {.AvecParties = true, .Elargies = true, .SallesDuGroupe = true}),
                          std::back_inserter(lues));
      }
      for (const Cardinal ressource : lues) lignes += FSqlite.Lire(ressource);
    }
    fmt::print("{} courses, {} relations; {} rows for each of {} courses\n", base.Cours.NombreArticles(),
               base.RelationCours.NombreArticles(), lignes / kEssais, kEssais);
  }

  Mesure Sqlite() {
    return {"SQLite fetches the rows", [this](std::size_t i) {
              for (const Cardinal ressource : FRessources[i]) FSqlite.Lire(ressource);
            }};
  }
  Mesure Plancher() {
    return {"the tables give the rows", [this, visites = Visites()](std::size_t i) mutable {
              for (const Cardinal ressource : FRessources[i])
                CoursDeRessource(FBase, ressource, kAnnee, Liens::Separes, visites);
            }};
  }
  Mesure Diagnostics(double cible) { return Evaluer("all diagnostics", {.Diagnostics = &FDiagnostics}, cible); }
  Mesure Valeurs(double cible) { return Evaluer("diagnostics and values", {&FValPlaces, &FDiagnostics}, cible); }
  Mesure Recherche() { return Evaluer("those, and the best place", {&FValPlaces, &FDiagnostics, true}, 0); }

 private:
  Mesure Evaluer(std::string_view titre, OptionsEvaluation options, double cible) {
    options.AvecDomaineResidu = true;
    return {titre, [this, options](std::size_t i) { EvaluerCours(FBase, FCours[i], kAnnee, options); }, cible};
  }

  const TBaseXiCX& FBase;
  CoursSqlite FSqlite;
  TDiagnostics FDiagnostics;
  TValPlaces FValPlaces;
  TCardinalDynArray FCours;
  std::vector<TCardinalDynArray> FRessources;
};

template <typename Table, typename Changement>
void ModifierTous(Table& table, Changement changement) {
  for (const Cardinal numero : table.NumerosArticles()) {
    typename Table::R article = table.Get(numero);
    changement(article);
    table.ModifierArticle(numero, article);
  }
}

// Limits that are often reached, sites at random, and one week in four missing from each course.
void AllumerToutesLesLimites(TBaseXiCX& base) {
  std::mt19937_64 hasard(3);
  const TCardinalDynArray sites = base.Site.NumerosArticles(), matieres = base.Matiere.NumerosArticles();
  base.DemiPension.Modifier([](auto& repas) {
    repas.EspacementMinimumClasse = repas.EspacementMinimumProfesseur = 1;
    repas.Pauses[0] = {true, 4};
  });
  base.ParametresSite.Modifier([](auto& site) {
    site = {TypeGenreActivation::SurPauses, {{{true, 6}, {true, 11}}}, 1, 2};
  });
  ModifierTous(base.TrajetSite,
               [&, rang = 0](auto& trajet) mutable { trajet.DureeTrajet = rang++ % 2 == 0 ? -2 : 45; });
  ModifierTous(base.Matiere, [](auto& matiere) {
    matiere.MaxHeuresJour = 4;
    matiere.MaxHeuresHebdo = 5;
  });
  for (std::size_t i = 1; i < matieres.size(); ++i) {
    if (base.RelationMatieres.NumeroArticleDeMatiere1EtMatiere2(matieres[i], matieres[i - 1]) != 0) continue;
    base.RelationMatieres.Creer([&](auto& paire) {
      paire.NumeroMatiere1 = matieres[i];
      paire.NumeroMatiere2 = matieres[i - 1];
    });
  }
  ModifierTous(base.Ressource, [](auto& ressource) {
    ressource.MaxHeuresJour = 8;
    ressource.MaxHeuresHebdo = 24;
    ressource.JoursParAnMaximum = 80;
    ressource.JoursParSemaineMaximum = 3;
    ressource.DemiJoursParSemaineMaximum = 5;
  });
  ModifierTous(base.Cours, [&](auto& cours) {
    cours.RespecterPauses = true;
    cours.NumeroSite = sites[hasard() % sites.size()];
    cours.DomaineCours &= TypeDomaine::DepuisInt64(static_cast<std::int64_t>(hasard() | hasard()));
  });
}

bool MesurerSalles(const TBaseXiCX& base) {
  const TCardinalDynArray salles = ListeRessourcesDuGenreParNom(base, TypeGenreRessource::Salle);
  fmt::print("{} rooms, one week\n", salles.size());
  const auto semaine = [](std::size_t essai) { return static_cast<Cardinal>(1 + 3 * essai); };
  return Comparer(10, {{"free rooms at every place",
                        [&](std::size_t i) {
                          OccupationSalles(base).SallesLibresParPlace(salles, 3, TypeDomaine::Semaine(semaine(i)));
                        }},
                       {"the rooms of one slot",
                        [&](std::size_t i) { SallesLibresAuCreneau(base, salles, 23, 3, semaine(i)); }, 1.3}});
}

}  // namespace

int main() {
  std::string dossier = std::filesystem::temp_directory_path() / "placement-XXXXXX";  // for its attached files
  if (!mkdtemp(dossier.data())) return 2;
  Ecole ecole({.Grande = true, .PremiereDate = EncoderDate({2011, 9, 5})}, dossier + "/Ecole.cmx");
  std::filesystem::remove_all(dossier);
  Echantillon ordinaire(ecole.Xi);
  bool atteintes = Comparer(kEssais, {ordinaire.Sqlite(), ordinaire.Plancher(), ordinaire.Diagnostics(0.75),
                                      ordinaire.Valeurs(1), ordinaire.Recherche()});
  atteintes &= MesurerSalles(ecole.Xi);

  AllumerToutesLesLimites(ecole.Xi);
  fmt::print("With every limit on: ");
  Echantillon limite(ecole.Xi);
  atteintes &= Comparer(kEssais, {limite.Sqlite(), limite.Diagnostics(0), limite.Valeurs(2.5)});
  return atteintes ? 0 : 1;
}
