/*
 * Puts content on disk before its final place is known, so that storing it later takes only a
 * rename. The constructor writes a partial copy, Devenir gives it its real name, and a failure in
 * either leaves the caller to write the bytes itself.
 */
#include "services/interfaces/fichiers/contenu_fichier.h"

#include <fcntl.h>

#include "plateforme/chiffres.h"
#include "plateforme/fichiers/copies_partielles.h"
#include "plateforme/fichiers/creation.h"
#include "services/fichiers/disque_transactionnel.h"

namespace fs = std::filesystem;

TFluxPrepare::TFluxPrepare(Octets contenu, const fs::path& dossier)
    : TFluxSerialisable(std::move(contenu)),
      Checksum(Md5().Ajouter(Contenu).EnHexa()),
      FCopie(NomDeCopiePartielle(dossier / "document")),
      FFichier(OuvrirOuCreer(FCopie, O_WRONLY)) {
  if (!FFichier) return;
  try {
    AjouterMorceau(FFichier, Contenu);
    // Synchronised before any rename, so that the final name cannot lead to bytes still unwritten.
    SynchroniserFichier(FFichier);
  } catch (const EFichier&) {
    FFichier = Descripteur();
    TryEffacer(FCopie);
  }
}

// After a successful Devenir nothing is left under this name.
TFluxPrepare::~TFluxPrepare() { TryEffacer(FCopie); }

bool TFluxPrepare::Devenir(const fs::path& fichier) const {
  if (!FFichier) return false;
  try {
    DonnerAuProprietaireDuDossier(FFichier, fichier);
    if (!RenommerSansRemplacer(FCopie, fichier)) return false;
  } catch (const EFichier&) {  // on another volume
    return false;
  }
  SynchroniserFichier(fichier.parent_path());
  return true;
}

std::string ContenuFichier::Checksum() const { return Prepare ? Prepare->Checksum : Md5().Ajouter(Vue).EnHexa(); }
