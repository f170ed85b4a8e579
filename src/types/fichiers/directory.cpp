/*
 * Lists, copies, counts and deletes folders. Listing, copying and counting share `ListerDossier`,
 * which works on paths and passes over errors, so they see the same entries in the same order.
 * Deletion goes through `DossierOuvert` instead, from an open folder to its sub-folders, and
 * builds a chain of errors that starts at the deepest one.
 */
#include "types/fichiers/directory.h"

#include <algorithm>

#include "fondation/langue/texte.h"
#include "plateforme/erreurs_systeme.h"
#include "plateforme/fichiers/creation.h"
#include "plateforme/fichiers/systeme_fichiers.h"
#include "types/fichiers/path.h"

namespace fs = std::filesystem;

namespace {

constexpr Texte RS_SuppressionDossier{"QoDirectory_RS_SuppressionDossier",
                                      "Impossible de supprimer le dossier \"%s\" : %s."};
constexpr Texte RS_SuppressionFichier{"QoDirectory_RS_SuppressionFichier",
                                      "Impossible de supprimer le fichier \"%0:s/%1:s\" (ATTR=%2:x) : %3:s."};

struct EntreeListee {
  std::string nom;
  bool estDossier;
  bool estLien;
  // A link may lead back to a folder above.
  bool AParcourir() const { return estDossier && !estLien; }
};

// What the folder holds, links followed; nothing when it cannot be read.
std::vector<EntreeListee> ListerDossier(const fs::path& dossier, std::string_view masque) {
  std::vector<EntreeListee> entrees;
  std::error_code erreur;
  // An error on the way ends the loop, and the entries found so far are kept.
  for (fs::directory_iterator i(dossier, erreur); !erreur && i != fs::directory_iterator(); i.increment(erreur)) {
    std::error_code ignoree;
    // The folder test follows links, so a link to a folder has both flags set, and a link that
    // leads nowhere counts as a file.
    EntreeListee entree{i->path().filename(), i->is_directory(ignoree), i->is_symlink(ignoree)};
    if (entree.estDossier && entree.nom.starts_with('.')) continue;
    if (CorrespondAuMasque(entree.nom, masque)) entrees.push_back(std::move(entree));
  }
  std::ranges::sort(entrees, {}, &EntreeListee::nom);
  return entrees;
}

std::vector<std::string> NomsSi(const std::vector<EntreeListee>& entrees, bool dossiers, bool fichiers) {
  std::vector<std::string> noms;
  for (const EntreeListee& entree : entrees) {
    if (entree.estDossier ? dossiers : fichiers) noms.push_back(entree.nom);
  }
  return noms;
}

IResultat ErreurDossier(const fs::path& dossier, const std::error_code& cause) {
  return std::make_shared<TErreur>(RS_SuppressionDossier(dossier.string(), RaisonSysteme(cause)));
}

IResultat ErreurFichier(const fs::path& fichier, unsigned mode, const std::error_code& cause) {
  return std::make_shared<TErreur>(
      RS_SuppressionFichier(fichier.parent_path().string(), fichier.filename().string(), mode, RaisonSysteme(cause)));
}

// The first error carries the next ones.
IResultat Cumuler(IResultat premiere, IResultat suivante) {
  if (!premiere) return suivante;
  premiere->Add(std::move(suivante));
  return premiere;
}

// Stops at the first failure.
IResultat ViderDossier(const DossierOuvert& dossier, const fs::path& chemin, std::string_view filtre);

IResultat ViderSousDossier(const DossierOuvert& parent, const std::string& nom, const fs::path& chemin) {
  try {
    // The filter of the caller chose this sub-folder by its name; what it holds goes whole,
    // whatever the names.
    return ViderDossier(parent.Ouvrir(nom), chemin, "*.*");
  } catch (const EFichier& erreur) {
    return ErreurDossier(chemin, erreur.code());
  }
}

IResultat ViderDossier(const DossierOuvert& dossier, const fs::path& chemin, std::string_view filtre) {
  for (const DossierOuvert::Entree& entree : dossier.Entrees()) {
    if (!CorrespondAuMasque(entree.nom, filtre)) continue;
    IResultat resultat = entree.estDossier ? ViderSousDossier(dossier, entree.nom, chemin / entree.nom) : nullptr;
    // Tried even when emptying the sub-folder failed. If file x in b resists, the error of x comes
    // first and that of b, still not empty, is added to it; the loop then stops, and the folder
    // above adds its own in turn.
    if (const std::error_code cause = dossier.Supprimer(entree)) {
      resultat = Cumuler(resultat, entree.estDossier ? ErreurDossier(chemin / entree.nom, cause)
                                                     : ErreurFichier(chemin / entree.nom, entree.mode, cause));
    }
    if (resultat) return resultat;
  }
  return nullptr;
}

}  // namespace

bool TDirectory::CreateDirectory(const fs::path& path) {
  std::error_code erreur;
  CreerDossiers(path, erreur);
  // The answer rests on the state of the disk and not on the error, so a folder that was already
  // there gives true.
  return Exists(path);
}

bool TDirectory::Exists(const fs::path& path) {
  std::error_code erreur;
  return fs::is_directory(path, erreur);
}

void TDirectory::CopyDirectory(const fs::path& path, const fs::path& dest, TypeDossiersVides avecVides,
                               const std::function<void()>& progresser) {
  for (const EntreeListee& entree : ListerDossier(path, "*.*")) {
    // Made inside the loop, so a source without entries creates nothing. A file deep down brings
    // the missing parents with it, since `CreateDirectory` makes them too.
    if (!entree.estDossier || avecVides == TypeDossiersVides::Oui) CreateDirectory(dest);
    if (entree.AParcourir()) CopyDirectory(path / entree.nom, dest / entree.nom, avecVides, progresser);
    if (entree.estDossier) continue;
    std::error_code ignoree;
    fs::copy_file(path / entree.nom, dest / entree.nom, fs::copy_options::skip_existing, ignoree);
    // Called also for a file that was skipped or could not be copied. The calls thus add up to
    // `AllFilesCount` with "*.*", as long as the source does not change meanwhile.
    if (progresser) progresser();
  }
}

IResultat TDirectory::DeleteContent(const fs::path& path, std::string_view filtre) {
  try {
    return ViderDossier(DossierOuvert(path), path, filtre);
  } catch (const EFichier& erreur) {
    // A folder that does not exist has nothing left to delete, which counts as success.
    return erreur.code() == std::errc::no_such_file_or_directory ? nullptr : ErreurDossier(path, erreur.code());
  }
}

IResultat TDirectory::Delete(const fs::path& path, TypeSuppression suppression) {
  IResultat resultat = suppression == TypeSuppression::AvecContenu ? DeleteContent(path) : nullptr;
  // Tried even after a failure inside, so the result names both the entry that resisted and this
  // folder.
  if (const std::error_code cause = SupprimerDossierVide(path))
    resultat = Cumuler(resultat, ErreurDossier(path, cause));
  return resultat;
}

std::vector<std::string> TDirectory::GetDirectories(const fs::path& path) {
  return NomsSi(ListerDossier(path, "*.*"), true, false);
}

std::vector<std::string> TDirectory::GetFiles(const fs::path& path, std::string_view masque, TypeEntrees entrees) {
  // The mask applies to the folders as well when they are asked for.
  return NomsSi(ListerDossier(path, masque), entrees == TypeEntrees::FichiersEtDossiers, true);
}

Integer TDirectory::FilesCount(const fs::path& path) {
  return static_cast<Integer>(GetFiles(path, "*.*", TypeEntrees::Fichiers).size());
}

Integer TDirectory::AllFilesCount(const fs::path& path, std::string_view filtre) {
  Integer nombre = 0;
  for (const EntreeListee& entree : ListerDossier(path, filtre)) {
    // With "*.txt", a folder that holds a.txt, b.doc and a sub-folder s.txt of 3 files gives 1 + 3
    // = 4; a sub-folder named s would not be entered.
    if (entree.AParcourir()) nombre += AllFilesCount(path / entree.nom, "*.*");
    if (!entree.estDossier) ++nombre;
  }
  return nombre;
}
