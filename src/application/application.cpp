/*
 * Takes the program from start to exit: stages are initialised and launched, the loop serves
 * events, then the stages are finalised and destroyed in reverse. What happens between events
 * hangs on the loop's idle callback, which runs the services, the optional idle task and, once
 * closing has been asked for, the stages' consent to end. The start, the services and the closing
 * notice go through one guard, which shows an error instead of letting it escape. The remaining
 * methods choose the program's folders from the environment and create them on demand.
 */
#include "application/application.h"

#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <exception>

#include "application/erreur_titree.h"
#include "application/information_application.h"
#include "plateforme/fichiers/fichiers.h"
#include "plateforme/processus.h"
#include "types/fichiers/directory.h"

namespace fs = std::filesystem;
using enum TServicesApplication::TypeGenreService;

namespace {

// Of the first of these variables that says something.
fs::path DossierDeLEnvironnement(std::initializer_list<const char*> variables, const fs::path& defaut) {
  for (const char* variable : variables) {
    const char* valeur = std::getenv(variable);
    // A variable that is set but empty counts as unset, and the search goes on.
    if (valeur && *valeur) return valeur;
  }
  return defaut;
}

class ServiceDeCollecte : public TServiceOrsolen {
 public:
  ServiceDeCollecte(TMulticastEventsManager& evenements, TServiceRamasseMiettes& ramasseMiettes)
      : TServiceOrsolen("TSingletonRamasseMiettes", evenements), FRamasseMiettes(ramasseMiettes) {}

 protected:
  IResultat Traiter() override {
    FRamasseMiettes.Collecter();
    return nullptr;
  }

 private:
  TServiceRamasseMiettes& FRamasseMiettes;
};

}  // namespace

TApplicationOrsolen::TApplicationOrsolen(TCmdLine ligneDeCommande, IDialogue& dialogue)
    : FLigneDeCommande(std::move(ligneDeCommande)),
      FDialogue(dialogue),
      FRepertoire(DossierDeLEnvironnement({"ORSOLEN_DOSSIER"}, CheminExecutable().parent_path())),
      FNom(CheminExecutable().stem()) {
  FBoucle.SurErreur([this](const std::exception& erreur) { FDialogue.Afficher(FNom, erreur.what()); });
  FBoucle.AuRepos([this] { AuRepos(); });
  // Under S_Defaut, it runs when the loop is idle and once more after the loop has ended.
  FServices.Ajouter(std::make_shared<ServiceDeCollecte>(FEvenements, FRamasseMiettes), S_Defaut,
                    TServicesApplication::TypePriorite::PS_2, true);
}

int TApplicationOrsolen::Execute() {
  if (const auto code = TraiterLigneDeCommande()) return *code;
  const bool demarre = Demarrer();
  if (demarre) Run();
  Proteger([this] { FEvenements.Event<TNotifFermetureApplication>().Invoke(); });
  FServices.Arreter();
  while (FEtagesCommences > 0) FEtages[--FEtagesCommences]->Finaliser();
  while (!FEtages.empty()) FEtages.pop_back();  // each may still hold something of those before it
  return demarre ? 0 : 1;
}

bool TApplicationOrsolen::Demarrer() {
  return Proteger([this] {
    // A start that waits for something may be told to end.
    for (auto etage = FEtages.begin(); etage != FEtages.end() && !FBoucle.EstTerminee(); ++etage) {
      // Counted before the call, so that a stage that throws halfway is finalised too. If the
      // second of three throws, the count is 2: Execute finalises the second, then the first, and
      // the third is only destroyed.
      ++FEtagesCommences;
      (*etage)->Initialiser();
    }
    for (auto etage = FEtages.begin(); etage != FEtages.end() && !FBoucle.EstTerminee(); ++etage) (*etage)->Lancer();
  });
}

void TApplicationOrsolen::Run() {
  // From here on Terminer grants its ten seconds; before, it ends the loop at once.
  FEnService = true;
  NotifierGestionnaireServices("READY=1");
  FBoucle.Executer();
  Proteger([this] { FServices.Invoquer(S_Defaut); });  // what they still have to do
}

void TApplicationOrsolen::Terminer() {
  if (FFermeture || !FEnService) return FBoucle.Terminer();
  NotifierGestionnaireServices("STOPPING=1");
  // Holding the timer also marks the closing: AuRepos starts asking the stages, and a second call
  // to Terminer takes the short way out.
  FFermeture = FBoucle.Minuterie(std::chrono::seconds(10), false, [this] { FBoucle.Terminer(); });
}

void TApplicationOrsolen::AuRepos() {
  // Goes from the last stage backwards and stops at the first refusal. Of A, B and C, if B
  // refuses, A is not asked yet, and C is asked again next time, so Fermer must bear further calls
  // after it has said true.
  if (FFermeture && std::all_of(FEtages.rbegin(), FEtages.rend(), [](const auto& etage) { return etage->Fermer(); })) {
    return FBoucle.Terminer();
  }
  // Only in the outermost loop: a wait nested in some handler must not have the collection run in
  // the middle of that handler's work.
  if (FBoucle.Profondeur() == 1) Proteger([this] { FServices.Invoquer(S_Defaut); });
  if (!OnIdleActif) return;
  Proteger([this] {
    // A task that does nothing keeps the loop from falling asleep.
    if (OnIdleProc && !OnIdleProc()) FBoucle.Poster([] {});
  });
  Proteger([this] { FServices.Invoquer(S_OnIdle); });
}

// An error with a title of its own is shown under it, any other standard exception under the
// program's name. Whatever is neither passes through.
bool TApplicationOrsolen::Proteger(const std::function<void()>& travail) {
  try {
    travail();
    return true;
  } catch (const EErreurTitree& erreur) {
    FDialogue.Afficher(erreur.Titre, erreur.what());
  } catch (const std::exception& erreur) {
    FDialogue.Afficher(FNom, erreur.what());
  }
  return false;
}

fs::path TApplicationOrsolen::RepertoireTemporaire() const {
  TDirectory::CreateDirectory(FRepertoire / "Temp");
  return FRepertoire / "Temp";
}

std::optional<fs::path> TApplicationOrsolen::DossierDurable() const {
  const fs::path maison = DossierDeLEnvironnement({"HOME"}, "/");
  try {
    return RepertoireUser(
        DossierDeLEnvironnement({"APPDATA", "STATE_DIRECTORY", "XDG_DATA_HOME"}, maison / ".local/share") / "Orsolen");
  } catch (const fs::filesystem_error&) {
    // A folder that cannot be created gives an empty answer: RepertoireUserApplicationData then
    // falls back on the temporary folder, and GardeSesReglages says false.
    return {};
  }
}

fs::path TApplicationOrsolen::RepertoireUserApplicationData() const {
  const auto durable = DossierDurable();
  return durable ? *durable : RepertoireUserTemp();
}

// All accounts of the machine share "/tmp": each has a private folder of its own there.
fs::path TApplicationOrsolen::RepertoireUserTemp() const {
  return RepertoireUser(DossierDeLEnvironnement({"TEMP", "TMPDIR"}, "/tmp") / fmt::format("Orsolen-{}", geteuid()));
}

// "CxServeurHttp-8-TApplicationServeurHttp" below `racine`
fs::path TApplicationOrsolen::RepertoireUser(const fs::path& racine) const {
  CreerDossierPrive(racine);
  const fs::path dossier =
      racine / fmt::format("{}-{}-TApplicationServeurHttp", FNom, GetInformationApplicationCX().Version.NoVersion);
  CreerDossierPrive(dossier);
  return dossier;
}
