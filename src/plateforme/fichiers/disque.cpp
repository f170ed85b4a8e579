#include "plateforme/fichiers/disque.h"

#include <fmt/format.h>
#include <sys/statvfs.h>

#include <algorithm>
#include <cerrno>
#include <limits>
#include <system_error>

#include "plateforme/erreurs_systeme.h"

namespace fs = std::filesystem;

namespace {

EDiskStatus StatutDErreur(int erreur) {
  switch (erreur) {
    case ENOENT:
    case ENOTDIR:
      return DS_PathNotFound;
    case ENOMEDIUM:
      return DS_NoDiskInDrive;
    case EACCES:
      return DS_DiskIsUnAccessible;
    case ENOSPC:
      return DS_DiskIsFull;
    case EIO:
      return DS_DiskIsCorrupted;
    case EROFS:
      return DS_DiskIsWriteProtected;
    case ESTALE:
    case ENETUNREACH:
      return DS_NetworkUnReachable;
    default:
      return DS_UnKnown;
  }
}

}  // namespace

std::uint64_t PlaceLibre(const fs::path& dossier, std::uint64_t laissee) {
  std::error_code inconnue;
  const fs::space_info place = fs::space(dossier, inconnue);
  if (inconnue || place.capacity == 0) return std::numeric_limits<std::uint64_t>::max();
  return place.available - std::min<std::uint64_t>(place.available, laissee);
}

TDisqueInfos::TDisqueInfos(const fs::path& dossier) {
  std::error_code erreur;
  const bool vide = fs::directory_iterator(dossier, erreur) == fs::directory_iterator();
  struct statvfs volume;
  if (erreur) {
    Refuser(StatutDErreur(erreur.value()), erreur.value(), dossier);
  } else if (statvfs(dossier.c_str(), &volume) < 0) {
    Refuser(StatutDErreur(errno), errno, dossier);
  } else if (volume.f_flag & ST_RDONLY) {
    Refuser(DS_DiskIsWriteProtected, EROFS, dossier);
  } else if (volume.f_bavail == 0 && volume.f_blocks > 0) {
    Refuser(DS_DiskIsFull, ENOSPC, dossier);
  } else if (vide) {
    FStatut = DS_DiskIsEmpty;
  }
}

void TDisqueInfos::Refuser(EDiskStatus statut, int erreur, const fs::path& dossier) {
  FStatut = statut;
  const std::string raison = statut == DS_UnKnown ? "Le disque est dans un état indéterminé."
                                                  : RaisonSysteme({erreur, std::generic_category()});
  FMessage = fmt::format("{} ({}/)", raison, dossier.string());
}

bool TDisqueInfos::LeDisqueEstPret() const {
  return FStatut == DS_DiskHasFiles || FStatut == DS_DiskIsEmpty || FStatut == DS_DiskIsFull;
}
