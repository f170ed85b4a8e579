// Whether visitors were served, how fast, and what it cost the programs.
#include <fmt/format.h>

#include <fstream>
#include <map>
#include <ranges>
#include <set>

#include "bancs/journee/bilan.h"
#include "bancs/liaison/mesures.h"

namespace {

// The first third of a life is for filling caches and tables. The last one is held against the second, by their
// low-water marks: a leak raises those, whereas the kept answers fill up and are emptied again and again.
int VerifierUnPalier(std::string_view quoi, const std::vector<double>& releves, double marge) {
  constexpr double kBasseEau = 0.1;
  const std::ptrdiff_t tiers = std::ssize(releves) / 3;
  const double avant = Centile({releves.end() - 2 * tiers, releves.end() - tiers}, kBasseEau);
  const double apres = Centile({releves.end() - tiers, releves.end()}, kBasseEau);
  return Constater(apres <= marge * avant,
                   fmt::format("{} level off: {:.0f}, then {:.0f}, times {:.2f}   target: at most {}", quoi, avant,
                               apres, apres / avant, marge));
}

std::vector<double> Delais(const std::vector<PageNotee>& pages, std::string_view sorte = "") {
  std::vector<double> delais;
  for (const PageNotee& page : pages) {
    if (sorte.empty() || page.Sorte == sorte) delais.push_back(1e3 * page.Secondes);
  }
  if (delais.empty()) throw std::runtime_error("no page was served");
  return delais;
}

}  // namespace

int Constater(bool vrai, std::string_view constat) {
  fmt::print("{:<8}{}\n", vrai ? "ok" : "FAILED", constat);
  return !vrai;
}

int VerifierLeService(Journee& journee) {
  std::map<std::string, int> incidents;
  for (const std::string& incident : journee.Incidents.Prendre()) ++incidents[incident];
  const int echec = Constater(
      incidents.empty(),
      fmt::format(
          "outside reloads everybody was served: {} pages, {} calendars, {} changes of courses, beside {} misdeeds",
          journee.Lectures.load(), journee.Calendriers.load(), journee.Changements.load(), journee.Mefaits.load()));
  for (const auto& [incident, fois] : incidents | std::views::take(10)) {
    fmt::print("          {} times, {}\n", fois, incident);
  }
  return echec;
}

int VerifierLesJournaux(const Journee& journee) {
  // A line has two texts of 256 bytes that visitors choose, method and path, of which each stroke takes two.
  constexpr std::size_t kCible = 900;
  const std::filesystem::path dossier =
      journee.Machines.Base.parent_path() / "site/Journaux/ServeurHttp/ServeurHttp/Evenements";
  std::size_t lignes = 0, plusLongue = 0;
  for (const auto& fichier : std::filesystem::directory_iterator(dossier)) {
    std::ifstream journal(fichier.path());
    for (std::string ligne; std::getline(journal, ligne);) {
      if (!ligne.starts_with("<SCRIPT>AjouterEvenement")) continue;
      ++lignes;
      plusLongue = std::max(plusLongue, ligne.size());
    }
  }
  return Constater(lignes > 0 && plusLongue <= kCible,
                   fmt::format("none of {} requests took more of the disk than {} bytes   target: at most {}", lignes,
                               plusLongue, kCible));
}

int VerifierLesPaliers(const Releves& serveur, const Releves& site) {
  int echecs = VerifierUnPalier("the main server's megabytes", serveur.Megaoctets, 1.05);
  echecs += VerifierUnPalier("the main server's open files", serveur.Fichiers, 1.1);
  echecs += VerifierUnPalier("the web server's megabytes", site.Megaoctets, 1.05);
  echecs += VerifierUnPalier("the web server's open files", site.Fichiers, 1.05);
  return echecs + VerifierUnPalier("the web server's sessions", site.Sessions, 1);
}

int VerifierLesDelais(const std::vector<PageNotee>& auCalme, const std::vector<PageNotee>& duJour) {
  constexpr double kCible = 10;
  const double mediane = Centile(Delais(auCalme), 0.5), presqueToutes = Centile(Delais(duJour), 0.99);
  const int echec = Constater(
      presqueToutes <= kCible * mediane,
      fmt::format("99 % of {} pages came within {:.2f} ms; quiet median {:.2f} ms, times {:.1f}   target: at most {}",
                  duJour.size(), presqueToutes, mediane, presqueToutes / mediane, kCible));
  std::set<std::string_view> sortes;
  for (const PageNotee& page : auCalme) sortes.insert(page.Sorte);
  for (const std::string_view sorte : sortes) {
    const std::vector<double> calmes = Delais(auCalme, sorte), delais = Delais(duJour, sorte);
    fmt::print(
        "          {:<22} quiet: median {:.2f} ms, 99 % {:.2f}; by day: median {:.2f}, 99 % {:.2f}, all {:.0f}\n",
        sorte, Centile(calmes, 0.5), Centile(calmes, 0.99), Centile(delais, 0.5), Centile(delais, 0.99),
        Centile(delais, 1));
  }
  return echec;
}
