#include "serveurhttp/aide.h"

#include <algorithm>
#include <cstdio>

namespace {

constexpr const char* kUsageServeurHttp = R"(Usage : CxServeurHttp [CONNEXION] [-- OPTIONS]
Publie les emplois du temps sur le web, jusqu'à Ctrl+C ou SIGTERM.
Sur un bureau (DISPLAY), ouvre sa fenêtre.

CONNEXION
  -ST PORT [-SA ADRESSE]  le serveur principal
  -CT PORT [-CA ADRESSE]  le contrôleur ; -CU PORT le cherche sur le réseau
  -P PROFIL               le profil de serveur
  -svc                    comme un service : sans rien demander

OPTIONS
  --port N                écoute sur ce port, quels que soient les paramètres
  --base FICHIER          publie cette base, sans serveur principal
  --options               lit les fichiers d'options sans demander
  --installer             installe le programme comme service du système ; avec une
                          CONNEXION, demande le compte du serveur principal
  --desinstaller          retire ce service
)";

bool EstDemandeDAide(const std::string& parametre) { return parametre == "--help" || parametre == "-h"; }

}  // namespace

bool AfficherAide(const TCmdLine& ligne) {
  bool demandee = std::ranges::any_of(ligne.ParamsDbg(), EstDemandeDAide);
  for (int i = 1; i <= ligne.ParamCount(); ++i) demandee |= EstDemandeDAide(ligne.ParamStr(i));
  if (demandee) std::fputs(kUsageServeurHttp, stdout);
  return demandee;
}
