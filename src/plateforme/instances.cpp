/*
 * Replaces the process by another program, and lets programs of one folder ring each other.
 * Sonnette and Sonner derive the same socket name from the folder; one binds it, the other sends a
 * byte there.
 */
#include "plateforme/instances.h"

#include <fmt/format.h>
#include <sys/epoll.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <unistd.h>

namespace {

// An abstract name: it leaves no file behind, however the process ends.
sockaddr_un AdresseDeSonnette(const std::filesystem::path& dossier) {
  struct stat etat {};
  stat(dossier.c_str(), &etat);
  sockaddr_un adresse{.sun_family = AF_UNIX, .sun_path = {}};
  // The zero left in front makes the name abstract. Device and inode make different paths to one
  // folder agree.
  fmt::format_to(adresse.sun_path + 1, "orsolen-{}-{}-{}", getuid(), etat.st_dev, etat.st_ino);
  return adresse;
}

Descripteur PriseDeSonnette() { return Descripteur(socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0)); }

}  // namespace

void DevenirProgramme(const std::filesystem::path& programme, char* const parametres[]) {
  execv(programme.c_str(), parametres);
}

Sonnette::Sonnette(Boucle& boucle, const std::filesystem::path& dossier, Tache surAppel) : FPrise(PriseDeSonnette()) {
  const sockaddr_un adresse = AdresseDeSonnette(dossier);
  // Fails when the name is taken: this object then stays silent.
  if (bind(FPrise.Numero(), reinterpret_cast<const sockaddr*>(&adresse), sizeof(adresse)) != 0) return;
  // The callback keeps `this`, so the object must not move while subscribed.
  FSurveillance = boucle.Surveiller(FPrise.Numero(), EPOLLIN, [this, surAppel = std::move(surAppel)](std::uint32_t) {
    char octet;
    if (recv(FPrise.Numero(), &octet, 1, 0) >= 0) surAppel();
  });
}

void Sonner(const std::filesystem::path& dossier) {
  const sockaddr_un adresse = AdresseDeSonnette(dossier);
  sendto(PriseDeSonnette().Numero(), "!", 1, 0, reinterpret_cast<const sockaddr*>(&adresse), sizeof(adresse));
}
