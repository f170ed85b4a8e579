#pragma once

#include <concepts>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "application/dialogue.h"
#include "application/services.h"
#include "application/systeme/ligne_de_commande.h"
#include "fondation/objets/ramasse_miettes.h"
#include "plateforme/boucle.h"
#include "types/fichiers/file.h"

// One level of the program's start. All initialise in their order, then all launch; they finalise the other way round.
// What throws ends the start: its text is shown, and every stage that had begun is finalised, this one too. A
// constructor only notes what the stage will use.
class Etage {
 public:
  virtual ~Etage() = default;
  virtual void Initialiser() {}
  virtual void Lancer() {}  // everybody is there: open windows, listen, connect
  // The program is about to end: takes nothing new. Asked again after each event until the answer is true, then it is
  // the turn of the stage before.
  virtual bool Fermer() { return true; }
  virtual void Finaliser() noexcept {}
};

struct TNotifFermetureApplication : TMulticastEvent<> {};  // everything still stands, but not for long

// What lives as long as the program: its loop, its services, its folders, and the stages that make it what it is.
class TApplicationOrsolen {
 public:
  TApplicationOrsolen(TCmdLine ligneDeCommande, IDialogue& dialogue);
  virtual ~TApplicationOrsolen() = default;

  // The next stage, made from these arguments.
  template <std::derived_from<Etage> T, typename... Arguments>
  T& Ajouter(Arguments&&... arguments) {
    auto etage = std::make_unique<T>(std::forward<Arguments>(arguments)...);
    T& ajoute = *etage;
    FEtages.push_back(std::move(etage));
    return ajoute;
  }
  // Starts the stages, serves until Terminer, stops them. The program's exit code: 1 when it could not start.
  int Execute();
  // What is under way may still finish, for ten seconds. Called again, it ends at once.
  void Terminer();

  Boucle& GetBoucle() { return FBoucle; }
  TMulticastEventsManager& GetEvenements() { return FEvenements; }
  TServicesApplication& GetServices() { return FServices; }
  TServiceRamasseMiettes& GetRamasseMiettes() { return FRamasseMiettes; }  // emptied whenever nothing waits
  IDialogue& GetDialogue() { return FDialogue; }
  const TCmdLine& LigneDeCommande() const { return FLigneDeCommande; }

  // While it is off, neither OnIdleProc nor the services S_OnIdle run: around a wait that they must not disturb.
  bool OnIdleActif = true;
  // Called whenever nothing waits to be served; false: once more at once.
  std::function<bool()> OnIdleProc;

  const std::string& Nom() const { return FNom; }  // of the executable, without extension
  // The executable's folder; ORSOLEN_DOSSIER names another one.
  const std::filesystem::path& RepertoireApplication() const { return FRepertoire; }
  bool EstLanceSurDisqueDistant() const { return TQoPartition::EstDisqueDistant(FRepertoire); }
  // Created when missing.
  std::filesystem::path RepertoireTemporaire() const;
  // The user's; a temporary one where his home cannot be written.
  std::filesystem::path RepertoireUserApplicationData() const;
  bool GardeSesReglages() const { return DossierDurable().has_value(); }
  std::filesystem::path RepertoireUserTemp() const;

 protected:
  // The exit code when the command line asked for something else than a running program.
  virtual std::optional<int> TraiterLigneDeCommande() { return {}; }

 private:
  bool Demarrer();
  void Run();
  void AuRepos();
  bool Proteger(const std::function<void()>& travail);  // false when it threw; the text has been shown
  std::optional<std::filesystem::path> DossierDurable() const;
  std::filesystem::path RepertoireUser(const std::filesystem::path& racine) const;

  TCmdLine FLigneDeCommande;
  IDialogue& FDialogue;
  std::filesystem::path FRepertoire;
  std::string FNom;
  Boucle FBoucle;
  TMulticastEventsManager FEvenements;
  TServiceRamasseMiettes FRamasseMiettes;
  TServicesApplication FServices;
  std::vector<std::unique_ptr<Etage>> FEtages;
  std::size_t FEtagesCommences = 0;
  bool FEnService = false;        // every stage has launched
  Boucle::Abonnement FFermeture;  // the program is ending; fires when that lasts too long
};
