#include "application/journaux/chronometre.h"

#include <fmt/format.h>

#include <array>

#include "plateforme/encodages.h"
#include "plateforme/fichiers/fichiers.h"

void TChronometre::Start() {
  if (FDemarre) return;
  FDemarre = true;
  FDepart = Horloge::now();
}

void TChronometre::Stop() {
  if (!FDemarre) return;
  FDemarre = false;
  FArret = Horloge::now();
}

std::string TChronometre::FormaterDuree(std::chrono::nanoseconds duree) {
  constexpr std::array kUnites = {"ns", "µs", "ms", "s"};
  auto valeur = static_cast<double>(duree.count());
  std::size_t unite = 0;
  for (; valeur >= 1000 && unite + 1 < kUnites.size(); ++unite) valeur /= 1000;
  return fmt::format("{:.3f} {}", valeur, kUnites[unite]);
}

std::string TChronometre::TraceDebug() const {
  const auto duree = (FDemarre ? Horloge::now() : FArret) - FDepart;
  return fmt::format("Total = {} ({})", FormaterDuree(duree), FNom);
}

std::string TChronometre::TracerAttributs(TCustomTraceur& traceur) const {
  // One statement each: the tracer must receive them in this order.
  std::string texte = traceur.TracerAttribut("Name", FNom);
  texte += traceur.TracerAttribut("Started", FDemarre ? "True" : "False");
  texte += traceur.TracerAttribut("PerfCountOnStart", std::to_string(FDepart.time_since_epoch().count()));
  texte += traceur.TracerAttribut("PerfCountOnStop", std::to_string(FArret.time_since_epoch().count()));
  return texte;
}

void EcrireLog(std::filesystem::path base, std::string_view texte) {
  if (texte.empty()) return;
  RemplacerFichier(base.replace_extension(".LOG"), EncoderTexte(texte, TypeEncodage::Utf16));
}
