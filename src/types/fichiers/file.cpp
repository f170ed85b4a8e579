/*
 * Answers questions about single files and disks, and repairs file names. System errors are turned
 * into a plain value, so callers need no exception handling for a missing file, but cannot tell an
 * empty file from a missing one by its size.
 */
#include "types/fichiers/file.h"

#include <algorithm>
#include <fstream>
#include <iterator>

#include "plateforme/fichiers/systeme_fichiers.h"
#include "plateforme/textes.h"
#include "types/fichiers/path.h"
#include "types/temps/dates.h"

namespace fs = std::filesystem;

namespace {

TDateTime EnDateLocale(std::chrono::system_clock::time_point instant) { return UtcEnLocal(DepuisHorloge(instant)); }

}  // namespace

bool TFile::Delete(const fs::path& path) {
  std::error_code erreur;
  // `remove` would also take an empty folder, hence the test. It looks at the link itself: a link
  // to a folder can be deleted.
  return !fs::is_directory(fs::symlink_status(path, erreur)) && fs::remove(path, erreur);
}

bool TFile::Exists(const fs::path& path) {
  std::error_code erreur;
  const fs::file_status etat = fs::status(path, erreur);
  return fs::exists(etat) && !fs::is_directory(etat);
}

bool TFile::SameFile(const fs::path& path1, const fs::path& path2) {
  // The cheap tests come first; the contents are read only when the sizes agree.
  if (!Exists(path1) || !Exists(path2) || GetSize(path1) != GetSize(path2)) return false;
  std::ifstream fichier1(path1, std::ios::binary), fichier2(path2, std::ios::binary);
  using Octet = std::istreambuf_iterator<char>;
  // These iterators keep blanks and line ends, and with both ends given a length that changed
  // meanwhile gives false.
  return fichier1 && fichier2 && std::equal(Octet(fichier1), Octet(), Octet(fichier2), Octet());
}

TDateTime TFile::CreationTime(const fs::path& path) {
  const auto dates = TryDatesFichier(path);
  return dates ? EnDateLocale(dates->creation) : TDateTime();
}

TDateTime TFile::LastWriteTime(const fs::path& path) {
  const auto dates = TryDatesFichier(path);
  return dates ? EnDateLocale(dates->ecriture) : TDateTime();
}

std::int64_t TFile::GetSize(const fs::path& path) {
  std::error_code erreur;
  const std::uintmax_t taille = fs::file_size(path, erreur);
  return erreur ? 0 : static_cast<std::int64_t>(taille);
}

std::string TFile::ReplaceIllegalChars(std::string_view path, std::string_view replaceTo,
                                       std::string_view extraIllegal) {
  const std::string interdits = std::string("\\/:*?\"<>|").append(extraIllegal);
  std::string resultat;
  while (!path.empty()) {
    // Takes a whole character, which may be several bytes long, so that an accented letter is
    // neither split nor matched by half. "a:b?" with "_" gives "a_b_".
    const std::string_view caractere = path.substr(0, PositionCaractere(path, 1));
    resultat += interdits.find(caractere) == std::string::npos ? caractere : replaceTo;
    path.remove_prefix(caractere.size());
  }
  return resultat;
}

fs::path TFile::ExactFileCase(const fs::path& path) {
  if (!path.has_filename()) return {};
  std::error_code erreur;
  const fs::path exact = fs::absolute(path, erreur);
  if (TPath::Exists(exact)) return exact;
  for (fs::directory_iterator i(exact.parent_path(), erreur); !erreur && i != fs::directory_iterator();
       i.increment(erreur)) {
    // Only the last part of the path is matched without regard to case; the folders above must be
    // written as they are on the disk.
    if (ComparerTextes(i->path().filename().string(), path.filename().string()) == 0) return i->path();
  }
  return {};
}

// A relative path with a folder, such as "a/b", stays relative.
fs::path TFile::ExpandName(const fs::path& path) { return path.has_parent_path() ? path : TPath::GetFullPath(path); }

Cardinal TQoPartition::GetVolumeInformation(const fs::path& chemin) {
  const auto volume = TryVolume(chemin);
  // The shift comes before the XOR and folds the upper half onto the lower one: 0x0000000100000003
  // gives 1 ^ 3 = 2.
  return volume && !volume->distant ? static_cast<Cardinal>(volume->identifiant ^ volume->identifiant >> 32) : 0;
}

bool TQoPartition::EstDisqueDistant(const fs::path& chemin) {
  const auto volume = TryVolume(chemin);
  return volume && volume->distant;
}
