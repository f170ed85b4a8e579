#pragma once

#include <filesystem>
#include <functional>

#include "services/interfaces/fichiers/contenu_fichier.h"

class ITransactionBase;

// Changes of files that the rollback of a transaction takes back. Without a transaction they are final at once.
//
// A file takes its new name and content at once, and its old one waits under a hidden name. When the program is killed,
// these traces lead the next start to all that was under way: see reprise.h.
class DisqueTransactionnel {
 public:
  using path = std::filesystem::path;
  explicit DisqueTransactionnel(ITransactionBase* transaction) : FTransaction(transaction) {}

  // With the folders that are missing. Throws a TResultatFichierExterne for these, an EFichier for the file.
  void Ecrire(const path& fichier, const ContenuFichier& contenu) const;
  // False when nothing was done.
  bool Renommer(const path& ancien, const path& nouveau) const;
  bool Supprimer(const path& fichier) const;

 private:
  void CreerDossier(const path& dossier) const;
  bool Deplacer(const path& ancien, const path& nouveau) const;
  void Annoncer(const path& fichier) const;
  void Prevoir(
      std::function<void()> annuler, std::function<void()> valider = [] {}) const;

  ITransactionBase* FTransaction;
};

// A file or a link stands there, whatever it leads to.
bool EstFichierOuLien(const std::filesystem::path& chemin);
// A file, a link or an empty folder; false when it stays or was not there.
bool TryEffacer(const std::filesystem::path& chemin);
