#pragma once

#include "fondation/serialisation/flux.h"
#include "plateforme/fichiers/fichiers.h"

// A content that a helper thread makes ready for its file, so that nobody waits for the disk: digested, written,
// flushed.
class TFluxPrepare : public TFluxSerialisable {
 public:
  // The bytes lie in that folder, whose volume and group the file is to have, as a partial copy: this object removes
  // it, or after a kill the next start. What the disk refuses is left to the writing of the real file, which can tell.
  TFluxPrepare(Octets contenu, const std::filesystem::path& dossier);
  ~TFluxPrepare() override;

  const std::string Checksum;
  // They become that file. False when there is one, or when it must be written there.
  bool Devenir(const std::filesystem::path& fichier) const;

 private:
  const std::filesystem::path FCopie;
  Descripteur FFichier;  // none when it could not be written
};

// What a file is to hold. Lent.
struct ContenuFichier {
  template <std::convertible_to<std::string_view> T>
  ContenuFichier(const T& octets) : Vue(octets) {}
  ContenuFichier(const TFluxSerialisable& flux)
      : Vue(flux.Contenu), Prepare(dynamic_cast<const TFluxPrepare*>(&flux)) {}

  std::string Checksum() const;

  const std::string_view Vue;
  const TFluxPrepare* const Prepare = nullptr;
};
