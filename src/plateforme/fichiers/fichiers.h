#pragma once

#include <chrono>
#include <filesystem>
#include <functional>
#include <optional>
#include <string_view>
#include <utility>

#include "plateforme/types.h"

// A system call on a file failed; what() names the file and the system's reason.
struct EFichier : std::filesystem::filesystem_error {
  using std::filesystem::filesystem_error::filesystem_error;
};

Octets LireFichier(const std::filesystem::path& chemin);
// Nothing when the file does not exist; no more than its first `auPlus` bytes.
std::optional<Octets> TryLireFichier(const std::filesystem::path& chemin, std::size_t auPlus = Octets::npos);

// The file holds either what it held or the whole new content, even if the power fails: written beside, flushed,
// renamed. A symbolic link stays, and its target is replaced.
void RemplacerFichier(const std::filesystem::path& chemin, std::string_view contenu);

// False, and nothing changes, when something else stands at `nouveau`. A file may be given the name that it has.
[[nodiscard]] bool RenommerSansRemplacer(const std::filesystem::path& ancien, const std::filesystem::path& nouveau);

// What a symbolic link stands for, even when that does not exist yet; any other path as it is.
std::filesystem::path CibleDuLien(std::filesystem::path chemin);

// Writes at `position` of an existing file, which then ends after `contenu`. Nothing is flushed.
void EcrireALaFin(const std::filesystem::path& chemin, std::uintmax_t position, std::string_view contenu);
void SynchroniserFichier(const std::filesystem::path& chemin);

// A folder that only this account can read. Created when missing; one that belongs to somebody else throws.
void CreerDossierPrive(const std::filesystem::path& dossier);

// Tells, without reading it, whether a file still holds what it held.
struct EtatFichier {
  std::uint64_t volume = 0;
  std::uint64_t numero = 0;
  std::uint64_t taille = 0;
  std::chrono::nanoseconds modification{0};  // since 1970, in UTC
  std::chrono::nanoseconds changement{0};    // of the content, the name or the rights; nobody can set it back
  bool operator==(const EtatFichier&) const = default;
};

// A file descriptor that closes itself.
class Descripteur {
 public:
  Descripteur() = default;
  explicit Descripteur(int numero) : FNumero(numero) {}
  Descripteur(Descripteur&& autre) noexcept : FNumero(std::exchange(autre.FNumero, -1)) {}
  Descripteur& operator=(Descripteur&& autre) noexcept {
    std::swap(FNumero, autre.FNumero);
    return *this;
  }
  ~Descripteur();
  int Numero() const { return FNumero; }
  explicit operator bool() const { return FNumero >= 0; }

 private:
  int FNumero = -1;
};

// Waits until no other process holds the lock of this name, a file created when missing. It lasts as long as the
// descriptor.
Descripteur VerrouillerFichier(const std::filesystem::path& chemin);

std::optional<EtatFichier> TryEtat(const std::string& chemin);  // nothing unless an ordinary file stands there
EtatFichier Etat(const Descripteur& fichier);

Descripteur OuvrirEnLecture(const std::filesystem::path& chemin);
Descripteur CreerFichierProvisoire();  // has no name, and disappears with its descriptor

// Bytes read: fewer than `taille` only at the end of the file.
std::size_t LireMorceau(const Descripteur& fichier, std::uint64_t position, char* tampon, std::size_t taille);
void AjouterMorceau(const Descripteur& fichier, std::string_view octets);
