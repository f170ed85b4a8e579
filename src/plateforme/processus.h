#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "plateforme/boucle.h"
#include "plateforme/fichiers/fichiers.h"

// What the program shares with the system that runs it.

std::filesystem::path CheminExecutable();

// Started by root, the process goes on as the account to which that folder belongs: what it writes there is that
// account's, and a link that stands there leads it no further. False when the system refuses. Before the first thread.
[[nodiscard]] bool PrendreLeCompteDuDossier(const std::filesystem::path& dossier);

// Answers SIGTERM and SIGINT on the loop. The end of the user's session (SIGHUP) and a peer that went away (SIGPIPE)
// change nothing. Create it before the first thread: threads take over what is blocked.
class Signaux {
 public:
  Signaux(Boucle& boucle, Tache surFin);

 private:
  Descripteur FDescripteur;
  Boucle::Abonnement FSurveillance;
};

// Held as long as the descriptor lives, whatever ends the process. Empty when another process holds the folder.
Descripteur VerrouillerDossier(const std::filesystem::path& dossier);

// "READY=1", "STOPPING=1": for the service manager, when it asked to be told.
void NotifierGestionnaireServices(std::string_view etat);

// A file that the service manager hands to this service alone; empty when there is none.
Octets LireSecretService(std::string_view nom);

struct ResultatCommande {
  int code = -1;  // -1: not started, or killed
  std::string sortie;
};
// Runs a program without a shell and waits for its end. Its errors go where ours go.
ResultatCommande ExecuterCommande(const std::vector<std::string>& arguments);
