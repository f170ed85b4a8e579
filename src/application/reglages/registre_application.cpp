#include "application/reglages/registre_application.h"

#include <fmt/format.h>

#include <utility>

#include "plateforme/textes.h"

namespace fs = std::filesystem;

namespace {

constexpr std::string_view kNombreBases = "NombreBasesMemorisees";
constexpr int kMaxBasesMemorisees = 20;

std::string NomBaseMemorisee(int numero) { return fmt::format("Base {}", numero); }

bool EgauxSansCasse(std::string_view a, std::string_view b) { return Minuscules(a) == Minuscules(b); }

}  // namespace

TRegistreApplication::TRegistreApplication(TRegistre& registre, std::string_view application, Cardinal version,
                                           Cardinal sousVersion)
    : FRegistre(registre), FRacine(fmt::format("Software\\Orsolen\\{}\\{}.{}\\", application, version, sousVersion)) {}

void TRegistreApplication::EcrireSession(const std::vector<ValeurRegistre>& valeurs) {
  const std::string cle = FRacine + "Session";
  if (FRegistre.EcrireClef(Branche::Machine, cle, valeurs)) FRegistre.EcrireClef(Branche::Utilisateur, cle, valeurs);
}

std::string TRegistreApplication::LireValeurSession(std::string_view nom) const {
  const std::string cle = FRacine + "Session";
  const std::string valeur = FRegistre.LireClefStr(Branche::Machine, cle, nom).value_or("");
  return valeur.empty() ? FRegistre.LireClefStr(Branche::Utilisateur, cle, nom).value_or("") : valeur;
}

int TRegistreApplication::LireNombreBasesMemorisees(int nombreParDefaut) {
  if (const auto nombre = EnNombre<int>(LireValeurSession(kNombreBases))) return *nombre;
  EcrireNombreBasesMemorisees(nombreParDefaut / 2);
  return nombreParDefaut / 2;
}

void TRegistreApplication::EcrireNombreBasesMemorisees(int nombre) {
  EcrireValeurSession(kNombreBases, std::to_string(nombre));
}

std::string TRegistreApplication::LireBaseMemorisee(int numero) const {
  return LireValeurSession(NomBaseMemorisee(numero));
}

void TRegistreApplication::AjouterBaseMemorisee(std::string_view chemin) {
  std::vector<ValeurRegistre> valeurs;
  std::string precedente(chemin);
  for (int numero = 1; numero <= kMaxBasesMemorisees; ++numero) {
    std::string courante = LireBaseMemorisee(numero);
    valeurs.push_back({NomBaseMemorisee(numero), std::exchange(precedente, courante)});
    if (courante.empty() || EgauxSansCasse(courante, chemin)) break;
  }
  EcrireSession(valeurs);
}

std::string TRegistreApplication::CheminBaseParDefaut(std::string_view extension, std::string_view nomParDefaut,
                                                      const fs::path& dossierProgramme, bool videSiInvalide) const {
  const std::string point = extension.starts_with('.') ? "" : ".";
  const std::string joker = fmt::format("*{}{}", point, extension);
  const auto remplacer = [&](const fs::path& chemin) { return videSiInvalide ? std::string() : chemin.string(); };

  const fs::path derniere = LireBaseMemorisee(1);
  if (derniere.empty()) return remplacer(dossierProgramme / (std::string(nomParDefaut) + joker));
  std::error_code erreur;
  if (!fs::is_directory(derniere.parent_path(), erreur)) return remplacer(joker);
  const bool bonneExtension = EgauxSansCasse(derniere.extension().string(), joker.substr(1));
  if (!bonneExtension && !fs::exists(derniere, erreur)) return remplacer(derniere.parent_path() / joker);
  return derniere;
}
