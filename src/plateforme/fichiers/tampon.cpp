/*
 * Keeps unread bytes in one piece between FDebut and FFin, on the heap up to kTailleMaxEnMemoire
 * and in a mapped temporary file above it. A caller reserves room, writes at Fin(), reports it
 * with Ajouter and consumes with Retirer. The deleter's `projetes` tells which way the zone must
 * be freed.
 */
#include "plateforme/fichiers/tampon.h"

#include <fcntl.h>
#include <sys/mman.h>

#include <cstring>
#include <system_error>

#include "plateforme/fichiers/fichiers.h"

namespace {

constexpr std::size_t kTailleMaxEnMemoire = 2 << 20;

char* ProjeterFichier(std::size_t taille) {
  const Descripteur fichier = CreerFichierProvisoire();
  // The room is taken now: a full disk would otherwise kill the program at the first write.
  const int erreur = posix_fallocate(fichier.Numero(), 0, static_cast<off_t>(taille));
  if (erreur != 0) throw std::system_error(erreur, std::generic_category(), "room for an upload");
  // The mapping outlives the descriptor, which goes at the return.
  void* zone = mmap(nullptr, taille, PROT_READ | PROT_WRITE, MAP_SHARED, fichier.Numero(), 0);
  if (zone == MAP_FAILED) throw std::system_error(errno, std::generic_category(), "room for an upload");
  return static_cast<char*>(zone);
}

}  // namespace

void Tampon::Liberer::operator()(char* zone) const {
  if (projetes > 0) {
    munmap(zone, projetes);
  } else {
    delete[] zone;
  }
}

Tampon::Zone Tampon::Allouer(std::size_t capacite) {
  if (capacite <= kTailleMaxEnMemoire) return Zone(new char[capacite], Liberer{});
  return Zone(ProjeterFichier(capacite), Liberer{capacite});
}

std::size_t Tampon::Occupation() const {
  constexpr std::size_t kPage = 4096;
  // Heap pages count once written, with a page for rounding: 1000 bytes written of 65536 count as
  // 5096.
  return FZone.get_deleter().projetes > 0 ? FCapacite : std::min(FCapacite, FEcrits + kPage);
}

void Tampon::Reserver(std::size_t taille) {
  // With a capacity of 100 and FDebut at 60, asking for 50 slides the content to the front; asking
  // for 120 allocates.
  if (FDebut + taille <= FCapacite) return;
  const std::string_view contenu = Contenu();
  if (taille <= FCapacite) {
    std::memmove(FZone.get(), contenu.data(), contenu.size());
  } else {
    Zone zone = Allouer(taille);
    std::memcpy(zone.get(), contenu.data(), contenu.size());
    // This frees the old zone, which `contenu` still views, so the copy comes first.
    FZone = std::move(zone);
    FCapacite = taille;
    FEcrits = contenu.size();
  }
  FFin -= FDebut;
  FDebut = 0;
}

void Tampon::Retirer(std::size_t nombre) {
  FDebut += nombre;
  if (FDebut == FFin) FDebut = FFin = 0;
}
