#pragma once

#include <set>

#include "application/application_serveur_http.h"
#include "fondation/serialisation/flux.h"
#include "liaison/fichiers/ordre_telechargement.h"
#include "moteur/modifications/publisher_base.h"
#include "plateforme/atelier.h"
#include "web/documents/table_infos_fichier.h"
#include "web/documents/telechargement.h"

struct CadenceCache {
  std::chrono::milliseconds Intervalle{1000};  // between two steps
  std::chrono::milliseconds Patience{60'000};  // with the answer to a request
};

// Keeps the web server's copies of the attached documents equal to the main server's files, in the background. Each
// step examines a few copies. One document after the other is downloaded: a piece is asked for as soon as the one
// before has arrived, but after a failure only at the next step.
class TGestionnaireCacheFichiersExternes : public IGestionnaireCacheFichiersExternes {
 public:
  TGestionnaireCacheFichiersExternes(TApplicationServeurHttp& application, TBaseXiCX& base, TInterlocuteur& serveur,
                                     CadenceCache cadence);

  // The base is loaded, and has its services.
  void Demarrer(const std::filesystem::path& nomBase);
  void Stopper();  // before it closes

  void NotificationArriveeFlux(Cardinal identFichierExterne, std::string_view guidSession, std::string_view octets,
                               TypeCompteRenduActionFichierExterne compteRendu) override;
  // Files that came through this server: the copies that lack their contents need no download. They must stay until
  // `suite`, which comes in any case.
  void Deposer(const TDictionnaireFlux& recus, Tache suite);
  void RendrePrioritaireTelechargementFichierExterne(Cardinal fichier, Cardinal priorite) override {
    FATraiter.ModifierPriorite(fichier, priorite);
  }
  bool JournalActif() const override { return FJournal.Ouvert() != nullptr; }
  void AfficherJournal() const override;

 private:
  using TypeErreur = TTableInfosFichierATraiter::TypeErreur;

  void ExecuterTacheDeFond();
  bool EstSuspendu() const;
  void AvancerTelechargement();
  void Recevoir(Cardinal fichier);
  std::string CheminProvisoire(Cardinal fichier, std::string_view nom) const;  // beside its place
  void Deposer(Cardinal fichier, std::string_view contenu);
  bool Installer(Cardinal fichier, const std::string& provisoire);
  void ConclureReception(Cardinal fichier, bool reussie);
  void EchouerTelechargement(TypeErreur erreur = TypeErreur::Passagere);
  void Recenser(Cardinal fichier);
  void AnalyserFichier(Cardinal fichier);
  void ConclureAnalyse(Cardinal fichier, std::optional<bool> synchrone);
  // Copies are read and written there: no page waits for the disk. A stop forgets `suite`.
  void ConfierALAtelier(Cardinal fichier, Tache travail, std::function<void(bool reussi)> suite);

  void OnChangeFichiersExternes(TypeOperation operation, Cardinal fichier, const TypeFichierExterne* nouveau);
  void Renommer(Cardinal fichier, const TypeFichierExterne& nouveau);
  void JeterCopie(Cardinal fichier);

  TApplicationServeurHttp& FApplication;
  TBaseXiCX& FBase;
  const TXiFichierExterne& FFichiers;
  const CadenceCache FCadence;
  JournalCache FJournal{FFichiers};
  TTableInfosFichierATraiter FATraiter{FJournal};
  TGestionnaireTelechargementFichierExterne FTelechargement;

  std::shared_ptr<std::set<Cardinal>> FALAtelier;  // by their number; another set for each start
  Atelier FAtelier;
  Boucle::Abonnement FTimer;
  AbonnementEvenement FAbonnement;
};
