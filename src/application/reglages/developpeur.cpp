#include "application/reglages/developpeur.h"

#include <fmt/format.h>

#include "plateforme/textes.h"

namespace {

constexpr const char* kApresLesTirets =
    "\"{}\" ne convient pas après \"--\". Paramètres possibles : --port N, --base FICHIER, --options, --installer, "
    "--desinstaller.";

constexpr const char* kAvantLesTirets =
    "Le paramètre \"{}\" est inconnu à cette place. --port, --base, --options, --installer et --desinstaller se "
    "mettent après \"--\" : CxServeurHttp -- --port 8081. --help montre les autres.";

std::uint16_t LirePortDEcoute(const std::string& texte) {
  if (const auto port = EnNombre<std::uint16_t>(texte)) return *port;
  throw EParametreInconnu(fmt::format(kApresLesTirets, "--port " + texte));
}

}  // namespace

ParametresDeveloppeur::ParametresDeveloppeur(const TCmdLine& ligne) {
  if (const auto inconnu = ligne.ParametreInconnu()) throw EParametreInconnu(fmt::format(kAvantLesTirets, *inconnu));
  const std::vector<std::string>& parametres = ligne.ParamsDbg();
  for (std::size_t i = 0; i < parametres.size(); ++i) {
    const bool suivi = i + 1 < parametres.size();
    if (parametres[i] == "--port" && suivi) {
      Port = LirePortDEcoute(parametres[++i]);
    } else if (parametres[i] == "--base" && suivi) {
      Base = parametres[++i];
    } else if (parametres[i] == "--options") {
      Options = true;
    } else if (parametres[i] == "--installer") {
      Installer = true;
    } else if (parametres[i] == "--desinstaller") {
      Desinstaller = true;
    } else {
      throw EParametreInconnu(fmt::format(kApresLesTirets, parametres[i]));
    }
  }
}
