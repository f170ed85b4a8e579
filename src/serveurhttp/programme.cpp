#include "serveurhttp/programme.h"

#include <malloc.h>

#include <algorithm>
#include <cstdlib>

#include "plateforme/processus.h"

namespace {

// Long answers come and go. It takes longer to get their memory from the system again and again than to write them.
void GarderLaMemoireLiberee() {
  mallopt(M_MMAP_THRESHOLD, 32 << 20);
  mallopt(M_TRIM_THRESHOLD, 64 << 20);
}

}  // namespace

// One line each: a stage may use those before it.
Etages AjouterEtages(TApplicationServeurHttp& application) {
  EtageBase& base = application.Ajouter<EtageBase>(application);
  EtageServeurHttp& serveurHttp = application.Ajouter<EtageServeurHttp>(application, base);
  EtageLiaison& liaison = application.Ajouter<EtageLiaison>(application, base, serveurHttp);
  return {base, serveurHttp, liaison};
}

int Servir(const TCmdLine& ligne, IDialogue& dialogue,
           const std::function<void(TApplicationServeurHttp&, const Etages&)>& completer) try {
  GarderLaMemoireLiberee();
  TApplicationServeurHttp application(ligne, dialogue);
  const Signaux signaux(application.GetBoucle(), [&] { application.Terminer(); });
  const Etages etages = AjouterEtages(application);
  if (completer) completer(application, etages);
  return application.Execute();
} catch (const std::exception& erreur) {
  dialogue.Afficher("CORMALEX.net", erreur.what());
  return 1;
}

bool FenetresSouhaitees(const TCmdLine& ligne) {
  const char* const ecran = std::getenv("DISPLAY");
  const auto installe = [](const std::string& option) { return option == "--installer" || option == "--desinstaller"; };
  return ecran && *ecran && !ligne.EstLanceCommeService() && std::ranges::none_of(ligne.ParamsDbg(), installe);
}
