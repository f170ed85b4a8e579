#pragma once

#include <memory>
#include <optional>

#include "http/compression.h"
#include "plateforme/boucle.h"
#include "plateforme/fichiers/fichiers.h"

// Bytes in memory, or in an open file when there are many.
struct TBloc {
  Octets octets;
  Descripteur fichier;
  std::uint64_t taille = 0;
};

// Something that would hold up the event loop: `Calculer` runs on a helper thread, then `Retenir` on the loop.
struct TTravailLong {
  Tache Calculer;
  Tache Retenir;
};

// A body that many answers share, and its deflated form, made once.
class TContenuHttp : public std::enable_shared_from_this<TContenuHttp> {
 public:
  // More than that is read, hashed and compressed on the helper thread only.
  static constexpr std::uint64_t kTailleMaxSurBoucle = 256 << 10;

  explicit TContenuHttp(Octets octets);
  TContenuHttp(Octets octets, Octets deflate);
  TContenuHttp(Descripteur fichier, std::uint64_t taille);

  const TBloc& Brut() const { return FBrut; }
  std::string CalculerMd5() const;
  std::size_t OctetsRetenus() const;  // in both forms, without the file that it was made from

  // Null while it must first be prepared by the work of `PreparerDeflate`.
  const TBloc* Deflate(TZCompresseurHttp& compresseur);
  TTravailLong PreparerDeflate();

 private:
  TBloc FBrut;
  std::optional<TBloc> FDeflate;
};
