#include "application/journaux/pile_appels.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>
#include <link.h>

#include <algorithm>
#include <array>
#include <sstream>

#include "application/journaux/chronometre.h"
#include "plateforme/encodages.h"
#include "plateforme/processus.h"
#include "plateforme/textes.h"
#include "types/temps/dates.h"

namespace {

// Texts are empty for what is not known.
struct InfosAppel {
  std::uintptr_t Adresse;
  std::string Routine, Module, Ligne;
};

// As the program's file counts; 0, where nothing stands, for an address of a library.
std::uintptr_t AdresseDansLeProgramme(std::uintptr_t adresse) {
  Dl_info infos;
  void* lien = nullptr;
  if (dladdr1(reinterpret_cast<void*>(adresse), &infos, &lien, RTLD_DL_LINKMAP) == 0) return 0;
  const auto* module = static_cast<const link_map*>(lien);
  return *module->l_name == '\0' ? adresse - module->l_addr : 0;
}

// The answer has two lines for each address: "Poser()" and "cours.cpp:120", with "?" for what is unknown.
std::vector<InfosAppel> ChargerInfosDebug(const std::vector<std::uintptr_t>& adresses) {
  std::vector<std::string> commande{"addr2line",   "--functions", "--demangle",
                                    "--basenames", "--exe",       CheminExecutable()};
  for (const std::uintptr_t adresse : adresses)
    commande.push_back(fmt::format("{:x}", AdresseDansLeProgramme(adresse)));
  std::istringstream reponse(adresses.empty() ? "" : ExecuterCommande(commande).sortie);
  const auto lire = [&](char fin) {
    std::string texte;
    std::getline(reponse, texte, fin);
    return texte.starts_with('?') || texte == "0" ? "" : texte;
  };
  std::vector<InfosAppel> appels;
  for (const std::uintptr_t adresse : adresses) {
    InfosAppel appel{adresse, lire('\n'), lire(':'), lire('\n')};
    appel.Ligne = appel.Ligne.substr(0, appel.Ligne.find(' '));
    appels.push_back(AdresseDansLeProgramme(adresse) == 0 ? InfosAppel{adresse} : appel);
  }
  return appels;
}

std::string StrInfosAppel(const InfosAppel& appel, std::size_t largeurModules, std::size_t largeurLignes) {
  if (appel.Routine.empty()) return fmt::format("@{:08X} (pas d'info de debug)", appel.Adresse);
  return fmt::format("@{:08X} Module {:<{}} ({:>{}}) Routine {}", appel.Adresse, appel.Module, largeurModules,
                     appel.Ligne, largeurLignes, appel.Routine);
}

}  // namespace

TPileDAppel::TPileDAppel(int nombreAppelsAIgnorer, int profondeur) {
  std::array<void*, 256> retours;
  const auto fin = retours.begin() + backtrace(retours.data(), static_cast<int>(retours.size()));
  for (auto retour = std::find(retours.begin(), fin, __builtin_return_address(0)); retour != fin; ++retour) {
    if (nombreAppelsAIgnorer-- > 0) continue;
    if (profondeur >= 0 && FAppels.size() >= static_cast<std::size_t>(profondeur)) break;
    FAppels.push_back(reinterpret_cast<std::uintptr_t>(*retour) - 1);  // the call stands before where it returns to
  }
}

std::string TPileDAppel::StrPileDAppel() const {
  const std::vector<InfosAppel> appels = ChargerInfosDebug(FAppels);
  std::size_t modules = 1, lignes = 1;
  for (const InfosAppel& appel : appels) {
    modules = std::max(modules, appel.Module.size());
    lignes = std::max(lignes, appel.Ligne.size());
  }
  std::string texte = "\r\n";
  for (std::size_t i = 0; i < appels.size(); ++i) {
    texte += fmt::format("{:2} : {}\r\n", i + 1, StrInfosAppel(appels[i], modules, lignes));
  }
  return texte;
}

void TracerPileDAppels(const std::filesystem::path& base, std::string_view message) {
  const TPileDAppel pile(1);
  const std::string titre = fmt::format("Pile d'appels ({}){}{} :", FormaterDate("dd/mm/yyyy hh:nn:ss", Maintenant()),
                                        message.empty() ? "" : " ", message);
  EcrireLog(base,
            fmt::format("\r\n{}\r\n{}\r\n{}", titre, std::string(LongueurUtf16(titre), '-'), pile.StrPileDAppel()));
}
