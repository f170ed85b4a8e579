#include <fmt/format.h>
#include <malloc.h>

#include "donnees.h"
#include "mesures.h"

namespace {

constexpr double kChargementFoisSqlite = 5;

// Nanoseconds of one call: the best of three rounds, so that a busy machine does not decide.
double Mesurer(int fois, const auto& appel) {
  double meilleur = 1e9;
  for (int tour = 0; tour < 3; ++tour) {
    meilleur = std::min(meilleur, Secondes([&] {
                          for (int i = 0; i < fois; ++i) appel(static_cast<std::size_t>(i));
                        }));
  }
  return meilleur / fois * 1e9;
}

struct Question {
  const char* nom;
  int fois;
  std::function<std::uint64_t(Moteur&, Cardinal hasard)> appel;
};

void Afficher(std::string_view nom, const std::array<double, 3>& mesures, std::string_view unite) {
  fmt::print("{:<36}{:>11.0f} {}{:>12.0f}{:>8.1f}{:>12.0f}{:>8.2f}\n", nom, mesures[0], unite, mesures[1],
             mesures[1] / mesures[0], mesures[2], mesures[0] / mesures[2]);
}

}  // namespace

int main(int nombre, char** arguments) {
  const Donnees donnees(nombre > 1 ? static_cast<Cardinal>(std::stoul(arguments[1])) : 200'000);
  const auto liens = static_cast<Cardinal>(donnees.liens.size());
  const std::array moteurs = {CreerTables(), CreerSqlite(), CreerBoost()};

  fmt::print("{} courses, {} links\n", donnees.cours, liens);
  fmt::print("{:<36}{:>14}{:>12}{:>8}{:>12}{:>8}\n", "", "ours", "SQLite", "times", "Boost", "ours/B.");
  std::array<double, 3> mesures{}, octets{};
  for (std::size_t i = 0; i < moteurs.size(); ++i) {
    const std::size_t avant = mallinfo2().uordblks + mallinfo2().hblkhd;
    mesures[i] = Secondes([&] { moteurs[i]->Charger(donnees); }) * 1e3;
    octets[i] = static_cast<double>(mallinfo2().uordblks + mallinfo2().hblkhd - avant) / liens;
  }
  Afficher("load all links, indexes ready", mesures, "ms");
  const bool charge = mesures[1] >= kChargementFoisSqlite * mesures[0];
  fmt::print("  target: at least {} times SQLite{}\n", kChargementFoisSqlite, charge ? "" : ": MISSED");
  Afficher("memory of one link", octets, "B ");

  const std::vector<Question> lignes = {
      {"one link by number", 1'000'000, [&](Moteur& m, Cardinal h) { return m.ParNumero(h % liens + 1); }},
      {"one link by Ident", 1'000'000, [&](Moteur& m, Cardinal h) { return m.ParIdent(h % liens + 1); }},
      {"the links of a course", 300'000, [&](Moteur& m, Cardinal h) { return m.LiensDuCours(h % donnees.cours + 1); }},
      {"the links of a resource", 20'000,
       [&](Moteur& m, Cardinal h) { return m.LiensDeRessource(h % donnees.ressources + 1); }},
      {"all links", 3, [](Moteur& m, Cardinal) { return m.ToutParcourir(); }},
      {"create a link, roll back", 100'000,
       [&](Moteur& m, Cardinal h) {
         m.CreerEtAnnuler({0, h % donnees.ressources + 1, h % donnees.cours + 1, 2, TypeDomaine::Complet()});
         return 0;
       }},
      {"change its resource, roll back", 100'000,
       [&](Moteur& m, Cardinal h) {
         m.ModifierEtAnnuler(h % liens + 1, h % donnees.ressources + 1);
         return 0;
       }},
      {"delete a link, roll back", 100'000, [&](Moteur& m, Cardinal h) {
         m.DetruireEtAnnuler(h % liens + 1);
         return 0;
       }}};
  bool accord = true, devant = true;
  for (const auto& [nom, fois, appel] : lignes) {
    std::array<std::uint64_t, 3> sommes{};
    for (std::size_t i = 0; i < moteurs.size(); ++i) {
      mesures[i] = Mesurer(
          fois, [&](std::size_t n) { sommes[i] += appel(*moteurs[i], donnees.hasard[n % donnees.hasard.size()]); });
    }
    accord = accord && sommes[0] == sommes[1] && sommes[0] == sommes[2];
    Afficher(nom, mesures, "ns");
    devant = devant && mesures[0] <= mesures[1];
  }
  fmt::print("  target: each at least as fast as SQLite{}\n", devant ? "" : ": MISSED");
  if (!accord) fmt::print("the three do not find the same rows\n");
  const bool supprime = MesurerSuppressions();
  return accord && devant && charge && supprime ? 0 : 1;
}
