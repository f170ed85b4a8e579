#pragma once

#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <utility>

#include "plateforme/types.h"

// A system call on a file failed. what() is for the administrator: the reason, then the file.
struct EFichier : std::filesystem::filesystem_error {
  // `action` is for those who debug: the base class tells it.
  EFichier(const char* action, const std::filesystem::path& chemin, std::error_code erreur);
  EFichier(const std::string& phrase, std::error_code erreur);  // the sentence, then the reason
  const char* what() const noexcept override { return FTexte->c_str(); }

 private:
  std::shared_ptr<const std::string> FTexte;  // exceptions are copied, which must not fail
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

Octets LireFichier(const std::filesystem::path& chemin);
Octets LireFichier(const Descripteur& fichier);  // from where it stands
// Nothing when the file does not exist; no more than its first `auPlus` bytes.
std::optional<Octets> TryLireFichier(const std::filesystem::path& chemin, std::size_t auPlus = Octets::npos);

// Who may read a file that did not exist before; one that is replaced keeps its rights.
enum class Lecteurs { Tous, Proprietaire };  // all whom the umask allows; for what holds secrets

// The file holds either what it held or the whole new content, even if the power fails: written beside, flushed,
// renamed. A symbolic link stays, and its target is replaced. Answers the new file, open for writing.
Descripteur RemplacerFichier(const std::filesystem::path& chemin, std::string_view contenu,
                             Lecteurs lecteurs = Lecteurs::Tous);

// False, and nothing changes, when something else stands at `nouveau`. A file may be given the name that it has.
[[nodiscard]] bool RenommerSansRemplacer(const std::filesystem::path& ancien, const std::filesystem::path& nouveau);

// What a symbolic link stands for, even when that does not exist yet; any other path as it is.
std::filesystem::path CibleDuLien(std::filesystem::path chemin);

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
  bool EstLeMeme(const EtatFichier& autre) const { return volume == autre.volume && numero == autre.numero; }
};

// Waits until no other process holds the lock of this name, a file created when missing. It lasts as long as the
// descriptor.
Descripteur VerrouillerFichier(const std::filesystem::path& chemin);

std::optional<EtatFichier> TryEtat(const std::string& chemin);  // nothing unless an ordinary file stands there
EtatFichier Etat(const Descripteur& fichier);

Descripteur OuvrirEnLecture(const std::filesystem::path& chemin);
Descripteur TryOuvrir(const std::filesystem::path& chemin);  // for writing too where that is allowed; none: no file
Descripteur CreerFichierProvisoire();                        // has no name, and disappears with its descriptor

// Bytes read: fewer than `taille` only at the end of the file.
std::size_t LireMorceau(const Descripteur& fichier, std::uint64_t position, char* tampon, std::size_t taille);
void AjouterMorceau(const Descripteur& fichier, std::string_view octets);
// Nothing is flushed. What is passed over behind the end reads as zeros.
void EcrireMorceau(const Descripteur& fichier, std::uint64_t position, std::string_view octets);
void CouperFichier(const Descripteur& fichier, std::uint64_t taille);
void SynchroniserFichier(const Descripteur& fichier);
// Sets the disk to write what stands from `position` on, and does not wait: the flush that must still follow finds part
// of its work done, and tells what went wrong.
void DevancerSynchronisation(const Descripteur& fichier, std::uint64_t position);
