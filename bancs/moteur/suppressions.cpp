#include <fmt/format.h>

#include <random>

#include "domaine/tables.h"
#include "ecole.h"
#include "fondation/valeurs/guid.h"
#include "mesures.h"

namespace {

constexpr int kSuppressions = 2000;
constexpr double kFoisUnLien = 20;

// Nanoseconds to delete one of the articles that `creer` makes: the best of five rounds, after a first deletion that
// sorts the indexes it needs.
double Suppression(std::string_view nom, TXiClientServeur_& table, const auto& creer) {
  const Cardinal premier = creer(kSuppressions);
  const double premiere = Secondes([&] { table.DetruireCS(premier); });
  double meilleur = 1e9;
  for (int tour = 0; tour < 5; ++tour) {
    TCardinalDynArray numeros;
    for (int i = 0; i < kSuppressions; ++i) numeros.push_back(creer(i));
    meilleur = std::min(meilleur, Secondes([&] {
                          for (const Cardinal numero : numeros) table.DetruireCS(numero);
                        }));
  }
  meilleur *= 1e9 / kSuppressions;
  fmt::print("delete {:<29}{:>11.0f} ns   the very first {:>4.0f} ms", nom, meilleur, premiere * 1e3);
  return meilleur;
}

bool Juger(double fois) {
  fmt::print("   {:.1f} times a link, target at most {}{}\n", fois, kFoisUnLien, fois <= kFoisUnLien ? "" : ": MISSED");
  return fois <= kFoisUnLien;
}

}  // namespace

bool MesurerSuppressions() {
  const auto dossier = std::filesystem::temp_directory_path() / TQoFactoryGUID::CreateGUID();
  std::filesystem::create_directory(dossier);
  Ecole ecole({.Grande = true, .PremiereDate = TDateTime(40784)}, dossier / "Ecole.cmx");
  std::filesystem::remove_all(dossier);
  TBaseXiCX& base = ecole.Xi;
  fmt::print("\nthe large school, {} courses: articles with nothing attached\n", base.Cours.NombreArticles());

  std::mt19937 de(1);
  const double lien = Suppression("a link", base.RelationCours, [&](int) {
    return base.RelationCours.Creer([&](auto& r) {
      r.NumeroCours = de() % base.Cours.NombreArticles() + 1;
      r.NumeroRessource = de() % base.Ressource.NombreArticles() + 1;
    });
  });
  fmt::print("\n");
  const auto cours = [&](int) { return base.Cours.Creer([](auto&) {}); };
  const auto salle = [&](int i) {
    return base.Ressource.Creer(TypeGenreRessource::Salle, [&](auto& r) { r.Nom = fmt::format("Annexe {}", i); });
  };
  const auto eleve = [&](int i) { return base.Eleve.Creer([&](auto& r) { r.Nom = fmt::format("Auditeur {}", i); }); };
  bool atteint = Juger(Suppression("a course", base.Cours, cours) / lien);
  atteint &= Juger(Suppression("a resource", base.Ressource, salle) / lien);
  atteint &= Juger(Suppression("a pupil", base.Eleve, eleve) / lien);
  return atteint;
}
