#include "plateforme/fichiers/ecriture_en_place.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>

#include "plateforme/fichiers/fichiers.h"

void EcrireOctetEnPlace(const std::filesystem::path& chemin, std::uintmax_t position, char octet) {
  const Descripteur fichier(open(chemin.c_str(), O_WRONLY | O_CLOEXEC));
  if (fichier && TEMP_FAILURE_RETRY(pwrite(fichier.Numero(), &octet, 1, static_cast<off_t>(position))) == 1) return;
  throw EFichier("writing", chemin, std::error_code(errno, std::generic_category()));
}

void DevancerSynchronisation(const std::filesystem::path& chemin, std::uintmax_t position) {
  const Descripteur fichier(open(chemin.c_str(), O_WRONLY | O_CLOEXEC));
  if (fichier) sync_file_range(fichier.Numero(), static_cast<off_t>(position), 0, SYNC_FILE_RANGE_WRITE);
}
