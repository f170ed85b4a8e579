#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "http/compression.h"
#include "plateforme/atelier.h"
#include "plateforme/fichiers/fichiers.h"

// Bytes in memory, or in an open file when there are many.
struct TBloc {
  Octets octets;
  Descripteur fichier;
  std::uint64_t taille = 0;
};

// Something that would hold up the event loop: `Calculer` runs on a helper thread, then `Retenir` on the loop.
using TTravailLong = Atelier::Travail;

// A body, which many answers may share, and its deflated form, made once.
class TContenuHttp : public std::enable_shared_from_this<TContenuHttp> {
 public:
  // More than that is read, hashed and compressed on the helper thread only.
  static constexpr std::uint64_t kTailleMaxSurBoucle = 256 << 10;

  explicit TContenuHttp(Octets octets);
  TContenuHttp(Octets octets, Octets deflate);
  // `place`: how many bytes the compressed copies of all files that share it may still take of the disk.
  TContenuHttp(Descripteur fichier, std::uint64_t taille, std::shared_ptr<std::uint64_t> place = {});
  ~TContenuHttp();

  // A body that takes long to make: the helper thread does it, unless somebody on the loop asks for the bytes before.
  // Until then `octets` bytes are held for it.
  struct Formes {
    Octets Brut, Deflate;
  };
  TContenuHttp(std::function<Formes()> fabriquer, std::size_t octets);
  std::optional<TTravailLong> Fabriquer();  // nothing once it is made

  const TBloc& Brut();
  std::string CalculerMd5() const;
  std::size_t OctetsRetenus() const;  // in memory, in both forms

  // That of a file is the raw one where the other would save too little, or has no room on the disk. Null while it must
  // first be prepared by the work of `PreparerDeflate`.
  const TBloc* Deflate(TZCompresseurHttp& compresseur);
  TTravailLong PreparerDeflate();

 private:
  void Prendre(Formes formes);
  void GarderCopie(TBloc deflate);

  std::shared_ptr<const std::function<Formes()>> FFabriquer;  // null once it is made
  std::size_t FOctetsAvant = 0;
  TBloc FBrut;
  std::optional<TBloc> FDeflate;  // empty: the raw form is sent
  std::shared_ptr<std::uint64_t> FPlace;
};
