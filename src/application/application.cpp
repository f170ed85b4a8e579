#include "application/application.h"

#include <fmt/format.h>

#include <cstdlib>
#include <exception>

#include "plateforme/fichiers.h"
#include "plateforme/processus.h"

namespace fs = std::filesystem;
using enum TServicesApplication::TypeGenreService;

namespace {

// Of the first of these variables that says something.
fs::path DossierDeLEnvironnement(std::initializer_list<const char*> variables, const fs::path& defaut) {
  for (const char* variable : variables) {
    const char* valeur = std::getenv(variable);
    if (valeur && *valeur) return valeur;
  }
  return defaut;
}

}  // namespace

TApplicationOrsolen::TApplicationOrsolen(TCmdLine ligneDeCommande, IDialogue& dialogue)
    : FLigneDeCommande(std::move(ligneDeCommande)),
      FDialogue(dialogue),
      FExecutable(CheminExecutable()),
      FRepertoire(DossierDeLEnvironnement({"ORSOLEN_DOSSIER"}, FExecutable.parent_path())),
      FNom(FExecutable.stem()) {
  FBoucle.SurErreur([this](const std::exception& erreur) { FDialogue.Afficher(FNom, erreur.what()); });
  FBoucle.AuRepos([this] { AuRepos(); });
}

int TApplicationOrsolen::Execute() {
  int code = 0;
  std::size_t commences = 0;
  try {
    while (commences < FEtages.size()) FEtages[commences++]->Initialiser();
    for (const auto& etage : FEtages) etage->Lancer();
    NotifierGestionnaireServices("READY=1");
    Run();
  } catch (const std::exception& erreur) {
    FDialogue.Afficher(FNom, erreur.what());
    code = 1;
  }
  NotifierGestionnaireServices("STOPPING=1");
  Proteger([this] { FEvenements.Event<TNotifFermetureApplication>().Invoke(); });
  FServices.Arreter();
  while (commences > 0) FEtages[--commences]->Finaliser();
  return code;
}

void TApplicationOrsolen::Run() {
  FBoucle.Executer();
  Proteger([this] { FServices.Invoquer(S_Defaut); });  // what they still have to do
}

void TApplicationOrsolen::AuRepos() {
  if (FBoucle.Profondeur() == 1) Proteger([this] { FServices.Invoquer(S_Defaut); });
  if (!OnIdleActif) return;
  Proteger([this] {
    // A task that does nothing keeps the loop from falling asleep.
    if (OnIdleProc && !OnIdleProc()) FBoucle.Poster([] {});
  });
  Proteger([this] { FServices.Invoquer(S_OnIdle); });
}

void TApplicationOrsolen::Proteger(const std::function<void()>& travail) {
  try {
    travail();
  } catch (const std::exception& erreur) {
    FDialogue.Afficher(FNom, erreur.what());
  }
}

fs::path TApplicationOrsolen::RepertoireTemporaire() const {
  fs::create_directories(FRepertoire / "Temp");
  return FRepertoire / "Temp";
}

fs::path TApplicationOrsolen::RepertoireUserApplicationData() const {
  const fs::path maison = DossierDeLEnvironnement({"HOME"}, "/");
  return RepertoireUser(
      DossierDeLEnvironnement({"APPDATA", "STATE_DIRECTORY", "XDG_DATA_HOME"}, maison / ".local/share"));
}

fs::path TApplicationOrsolen::RepertoireUserTemp() const {
  return RepertoireUser(DossierDeLEnvironnement({"TEMP", "TMPDIR"}, "/tmp"));
}

// "Orsolen/CxServeurHttp-8-TApplicationServeurHttp"
fs::path TApplicationOrsolen::RepertoireUser(const fs::path& racine) const {
  CreerDossierPrive(racine / "Orsolen");
  const fs::path dossier = racine / "Orsolen" / fmt::format("{}-{}-TApplicationServeurHttp", FNom, 8);
  CreerDossierPrive(dossier);
  return dossier;
}
