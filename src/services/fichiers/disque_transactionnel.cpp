/*
 * Carries out file changes at once and hands the transaction, through Prevoir, a step that undoes
 * each one and sometimes a step that finishes it. Ecrire and Renommer are built from the smaller
 * moves, which register their own undo. These steps must run last first: an old file cannot return
 * while the new one holds its name, and a folder cannot go before what was made in it.
 */
#include "services/fichiers/disque_transactionnel.h"

#include "domaine/documents/resultat_fichier_externe.h"
#include "moteur/base_xi.h"
#include "plateforme/fichiers/creation.h"
#include "plateforme/fichiers/fichier_en_ajout.h"
#include "services/fichiers/traces.h"

namespace fs = std::filesystem;

namespace {

// Neither step throws: a rollback may run while an exception passes.
class ChangementDuDisque : public TInfosTransactionSupplementaire {
 public:
  ChangementDuDisque(std::function<void()> annuler, std::function<void()> valider)
      : TInfosTransactionSupplementaire("ChangementDuDisque"),
        FAnnuler(std::move(annuler)),
        FValider(std::move(valider)) {}
  void Rollback() override { FAnnuler(); }
  void Commit() override { FValider(); }

 private:
  std::function<void()> FAnnuler, FValider;
};

// Turns a disk error into a plain false, which lets the undo steps call it.
bool TryRenommer(const fs::path& ancien, const fs::path& nouveau) try {
  return RenommerSansRemplacer(ancien, nouveau);
} catch (const fs::filesystem_error&) {
  return false;
}

}  // namespace

bool EstFichierOuLien(const fs::path& chemin) {
  std::error_code erreur;
  const fs::file_status etat = fs::symlink_status(chemin, erreur);
  return fs::exists(etat) && !fs::is_directory(etat);
}

bool TryEffacer(const fs::path& chemin) {
  std::error_code erreur;
  return fs::remove(chemin, erreur);
}

void DisqueTransactionnel::Prevoir(std::function<void()> annuler, std::function<void()> valider) const {
  // With no transaction the undo step is dropped and the finishing one runs now: Supprimer then
  // erases the file it has just set aside.
  if (!FTransaction) return valider();
  FTransaction->AddInfos(std::make_unique<ChangementDuDisque>(std::move(annuler), std::move(valider)));
}

void DisqueTransactionnel::CreerDossier(const path& dossier) const {
  std::error_code erreur;
  if (dossier.empty() || fs::is_directory(dossier, erreur)) return;
  // Parents first: for a/b/c where only a exists, b is made, then c, each with its own undo. The
  // recursion ends at a folder that exists, an empty path or the root.
  if (dossier.has_relative_path()) CreerDossier(dossier.parent_path());
  if (!CreerUnDossier(dossier, erreur)) TResultatFichierExterne::RaiseException(CRFEX_ErreurCreationRepertoire);
  Prevoir([dossier] { TryEffacer(dossier); });
}

void DisqueTransactionnel::Ecrire(const path& fichier, const ContenuFichier& contenu) const {
  CreerDossier(fichier.parent_path());
  // Under a transaction the old file is moved aside, not overwritten, so that it can come back.
  if (FTransaction && EstFichierOuLien(fichier) && !Supprimer(fichier)) {
    TResultatFichierExterne::RaiseException(CRFEX_FichierVerrouille);
  }
  Annoncer(fichier);
  // Registered before the write, so that a file left by a failed write goes too. The test spares a
  // folder of that name, which TryEffacer would remove if empty.
  Prevoir([fichier] {
    if (EstFichierOuLien(fichier)) TryEffacer(fichier);
  });
  if (!contenu.Prepare || !contenu.Prepare->Devenir(fichier)) RemplacerFichier(fichier, contenu.Vue);
}

bool DisqueTransactionnel::Renommer(const path& ancien, const path& nouveau) const try {
  std::error_code erreur;
  if (!EstFichierOuLien(ancien) || !fs::is_directory(nouveau.parent_path(), erreur)) return false;
  if (!EstFichierOuLien(nouveau)) Annoncer(nouveau);
  return Deplacer(ancien, nouveau);
} catch (const EFichier&) {
  return false;
}

// It waits in its own folder, hence on its own volume, until the outermost transaction has ended.
bool DisqueTransactionnel::Supprimer(const path& fichier) const {
  const path deCote = traces::MiseDeCote(fichier.parent_path());
  if (!EstFichierOuLien(fichier) || !Deplacer(fichier, deCote)) return false;
  // Deplacer has already registered the way back, so only the final erasure is added.
  Prevoir([] {}, [deCote] { TryEffacer(deCote); });
  return true;
}

bool DisqueTransactionnel::Deplacer(const path& ancien, const path& nouveau) const {
  if (!TryRenommer(ancien, nouveau)) return false;
  Prevoir([ancien, nouveau] { TryRenommer(nouveau, ancien); });
  return true;
}

// Only while a transaction may still take the file back: longer when the disk refuses that, so that the next start does
// it. One that is there already belongs to a step before.
void DisqueTransactionnel::Annoncer(const path& fichier) const {
  const path annonce = traces::Annonce(fichier);
  if (!FTransaction || EstFichierOuLien(annonce)) return;
  const auto effacer = [annonce] { TryEffacer(annonce); };
  Prevoir(
      [=] {
        if (!EstFichierOuLien(fichier)) effacer();
      },
      effacer);
  FichierEnAjout{annonce};
}
