/*
 * Derives the paths of a base's files from that of its control file, then searches, copies, moves,
 * zips and deletes them as lists. Files beside the base share its stem, while the rest hang below
 * the folder that DossierBase works out. The search builds a list which can be handed to the
 * operations. Copying and moving map a source to its target through the same helper,
 * NomDansLaCible, so both agree on where a file goes. No state is kept between calls, but
 * DossierBase looks at the disk, so its answer may depend on which folder exists.
 */
#include "moteur/fichiers/fichiers_base.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "application/version.h"
#include "plateforme/fichiers/archive.h"
#include "plateforme/fichiers/fichiers.h"
#include "types/fichiers/directory.h"
#include "types/fichiers/file.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* kDossierUtilisateurs = "UTILISATEURS";

// The widths are minimums and pad with zeros: kind 2 and Ident 255 with "imp" give
// UTILISATEURS/02_000000FF.imp.
fs::path FichierDUtilisateur(Cardinal genre, Cardinal ident, const char* extension) {
  return fs::path(kDossierUtilisateurs) / fmt::format("{:02X}_{:08X}.{}", genre, ident, extension);
}

bool EstRetenu(const fs::path& fichier, const TypeSelectionFichiers& selection) {
  const std::string extension = Majuscules(fichier.extension().string());
  // The extension carries its dot, so the entries of the selection need theirs.
  const bool citee =
      std::ranges::any_of(selection.Extensions, [&](const auto& e) { return Majuscules(e) == extension; });
  // With an empty list nothing is cited: ExclureExtensions false then keeps no file, true keeps
  // them all.
  return citee != selection.ExclureExtensions;
}

// The name of a base's file, or of one in its folder, once the base has another name.
fs::path NomDansLaCible(const fs::path& fichier, const fs::path& nomSource, const fs::path& nomCible) {
  if (fichier == nomSource) return nomCible;
  // Only the extension is kept of a file beside the base, so the list should hold files with the
  // base's stem, as the search returns them.
  if (fichier.parent_path() == nomSource.parent_path())
    return fs::path(nomCible).replace_extension(fichier.extension());
  return DossierBase(nomCible) / fichier.lexically_relative(DossierBase(nomSource));
}

}  // namespace

fs::path DossierBase(const fs::path& nomBase) {
  std::string dossier = nomBase.stem().string();
  // For a name of blanks alone, find_last_not_of gives npos; npos + 1 is 0 and the whole text is
  // erased.
  dossier.erase(dossier.find_last_not_of(' ') + 1);
  // Earlier versions kept the blanks in front: what a school has in such a folder stays there.
  const fs::path ancien = nomBase.parent_path() / dossier;
  // Past this test the name starts with a blank and holds something else, so find_first_not_of
  // below finds a place.
  if (!dossier.starts_with(' ') || TDirectory::Exists(ancien)) return ancien;
  return nomBase.parent_path() / dossier.substr(dossier.find_first_not_of(' '));
}

fs::path NomRelatifFichierImpressionUtilisateur(Cardinal genre, Cardinal ident) {
  return FichierDUtilisateur(genre, ident, "imp");
}

fs::path NomFichierInfosUtilisateur(const fs::path& nomBase, Cardinal genre, Cardinal ident) {
  return DossierBase(nomBase) / FichierDUtilisateur(genre, ident, "util");
}

fs::path NomFichierImpressionUtilisateur(const fs::path& nomBase, Cardinal genre, Cardinal ident) {
  return DossierBase(nomBase) / NomRelatifFichierImpressionUtilisateur(genre, ident);
}

fs::path NomFichierParametresAutoICAL(const fs::path& nomBase, bool creerDossier) {
  const fs::path dossier = DossierBase(nomBase) / "ICAL";
  if (creerDossier) TDirectory::CreateDirectory(dossier);
  return dossier / "ExportAutoIcal.xml";
}

fs::path AvecSuffixe(const fs::path& fichier, const std::string& suffixe) {
  // A blank suffix returns the path as it came, not even expanded.
  if (suffixe.find_first_not_of(' ') == suffixe.npos) return fichier;
  fs::path avec = TFile::ExpandName(fichier);
  return avec.replace_filename(avec.stem().string() + suffixe + avec.extension().string());
}

fs::path AvecSuffixeDeVersion(const fs::path& fichier, const TypeVersion& version) {
  return AvecSuffixe(fichier, fmt::format("_V_{}_{}_{}", version.NoVersion, version.NoSousVersion, version.NoRelease));
}

fs::path NomDOriginal(const fs::path& fichier, const TypeVersion& version) {
  const fs::path premier = AvecSuffixeDeVersion(fichier, version);
  fs::path nom = premier;
  // The rank is put behind the first name, not behind the last one tried: _2, then _3, never _2_3.
  // Nothing is created, so the name is free only at the time of the test.
  for (int rang = 2; fs::exists(nom); ++rang) nom = AvecSuffixe(premier, "_" + std::to_string(rang));
  return nom;
}

TFichiers ChercherFichiersBase(const fs::path& nomBase, const TypeSelectionFichiers& selection,
                               const TFichiers& exclus) {
  TFichiers trouves;
  for (const std::string& nom : TDirectory::GetFiles(nomBase.parent_path(), "*.*", TDirectory::TypeEntrees::Fichiers)) {
    const fs::path fichier = nomBase.parent_path() / nom;
    // Stems must match exactly, whereas EstRetenu compares extensions in upper case.
    if (fichier.stem() != nomBase.stem() || !EstRetenu(fichier, selection)) continue;
    if (std::ranges::find(exclus, fichier) == exclus.end()) trouves.push_back(fichier);
  }
  if (!selection.AvecUtilisateurs) return trouves;
  const fs::path dossier = DossierBase(nomBase) / kDossierUtilisateurs;
  // Neither the extensions nor `exclus` filter the files of the users.
  for (const std::string& nom : TDirectory::GetFiles(dossier, "*.*", TDirectory::TypeEntrees::Fichiers)) {
    trouves.push_back(dossier / nom);
  }
  return trouves;
}

void CopierFichiersBase(const fs::path& nomSource, const fs::path& nomCible, const TFichiers& fichiers) {
  for (const fs::path& fichier : fichiers) {
    const fs::path cible = NomDansLaCible(fichier, nomSource, nomCible);
    try {
      // Creating the folder stands inside the try, so that its failure is also told with both
      // names. Files copied before a failure stay.
      TDirectory::CreateDirectory(cible.parent_path());
      RemplacerFichier(cible, LireFichier(fichier), Lecteurs::Proprietaire);
    } catch (const fs::filesystem_error& erreur) {
      throw EFichier(fmt::format("Erreur de copie du fichier {} en {}", fichier.string(), cible.string()),
                     erreur.code());
    }
  }
}

void DeplacerFichiersBase(const fs::path& nomSource, const fs::path& nomCible, const TFichiers& fichiers) {
  TFichiers aDeplacer = fichiers;
  // A file that is its own target would be copied onto itself and then removed, which would lose
  // it.
  std::erase_if(aDeplacer,
                [&](const fs::path& fichier) { return NomDansLaCible(fichier, nomSource, nomCible) == fichier; });
  // Copies come first, removals after: when a copy fails, each source is still there.
  CopierFichiersBase(nomSource, nomCible, aDeplacer);
  for (const fs::path& fichier : aDeplacer) {
    std::error_code erreur;
    // A source that is already gone is no error for this form of remove.
    fs::remove(fichier, erreur);
    if (!erreur) continue;
    const fs::path cible = NomDansLaCible(fichier, nomSource, nomCible);
    throw EFichier(fmt::format("Erreur de renommage du fichier {} en {}", fichier.string(), cible.string()), erreur);
  }
}

void ZipperFichiersBase(const fs::path& nomBase, const fs::path& archive, const TFichiers& fichiers) {
  std::map<std::string, Octets> entrees;
  for (const fs::path& fichier : fichiers) {
    // Names in the archive are relative to the folder of the base, such as
    // Lycee/ICAL/ExportAutoIcal.xml. A path listed twice makes one entry.
    entrees[fichier.lexically_relative(nomBase.parent_path()).string()] = LireFichier(fichier);
  }
  EcrireArchive(archive, entrees, Lecteurs::Proprietaire);
}

bool SupprimerFichiersBase(const TFichiers& fichiers) {
  // Counting goes through the whole list, where any_of would stop at the first file that stays. An
  // empty list answers true.
  return std::ranges::count_if(fichiers, [](const fs::path& fichier) { return !TFile::Delete(fichier); }) == 0;
}
