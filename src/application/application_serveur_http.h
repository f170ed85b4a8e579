#pragma once

#include <functional>
#include <memory>
#include <string>

#include "application/application.h"
#include "application/client/machine_etat_client.h"
#include "application/client/parametres_reseau_client.h"
#include "application/fonctionnalites.h"
#include "application/journaux/journal_evenements.h"
#include "application/journaux/traces.h"
#include "application/langues/langue.h"
#include "application/langues/table_traductions.h"
#include "application/reglages/developpeur.h"
#include "application/reglages/options_application.h"
#include "application/reglages/registre_application.h"
#include "application/systeme/service_nt.h"

enum class TypeInfoModeExclusif {
  IME_PassageModeExclusifSupporte,
  IME_ExclusifOn,
  IME_ConsultationTemporaire,
  IME_ChangementAutorise,
  IME_ChangementAutorisePourLesDroitsSeulement,
};

// The web server as a program: what all its stages share. Its own first stage reads the language, refuses a second
// instance and reads the settings of the connection.
class TApplicationServeurHttp : public TApplicationOrsolen {
  // The others are built upon these.
  TRegistre FRegistre;
  ListeTracesSimples FTraces;
  TDictionnaire FDictionnaire;  // follows Langue

 public:
  TApplicationServeurHttp(TCmdLine ligneDeCommande, IDialogue& dialogue);

  const ParametresDeveloppeur Developpeur;
  TOptionsApplication Options;
  TRegistreApplication RegistreApplication;
  TTraceSimple& AjouterTrace(OptionsTrace options);  // at the level that the machine's settings give to its name
  TJournaux Journal;
  TChangementDeLangue Langue;
  const TFonctionnaliteCX Fonctionnalite{Options.Debug};

  TParametresReseauClientCx ParametresReseau;  // as the settings and the command line give them
  TServiceNTOrsolen Service;                   // with the server profile, once it is known
  TCryptageService CrypterService;             // of its account; the stage of the link provides it
  // The link with the main server starts it and tells it what happens.
  TImplMachineEtatServeurHttp MachineEtat;

  // While the main server works alone on its base, requests are refused. The link knows: null without one.
  void SuivreModeExclusif(std::function<bool()> duServeur) { FModeExclusifServeur = std::move(duServeur); }
  bool IsModeExclusifInfo(TypeInfoModeExclusif info) const;

  bool CreerRaccourci(const std::string& nomProfil) const;  // on the desktop: starts the program with this profile
  IResultat InstallerServiceNT();                           // null: done
  bool DesinstallerServiceNT();

  void ChargerLangue();  // throws without a language module
  void LireParametresReseau();

 protected:
  std::optional<int> TraiterLigneDeCommande() override;

 private:
  IResultat ConfierCompte();

  std::function<bool()> FModeExclusifServeur;
};
