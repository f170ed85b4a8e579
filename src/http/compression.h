#pragma once

#include <zlib.h>

#include <limits>
#include <memory>
#include <string_view>
#include <vector>

#include "plateforme/fichiers/fichiers.h"
#include "plateforme/types.h"

struct libdeflate_compressor;

// A content coding that the client accepts, as it wrote it, and how much it prefers it.
struct TFormatCompressionHttp {
  std::string_view Nom;
  double Poids = 1;
};

// Reads an Accept-Encoding header: decreasing weight, then the order of the header. "identity" is always there unless
// the client named it or "*".
std::vector<TFormatCompressionHttp> LireFormatsCompression(std::string_view acceptEncoding);

using CompresseurEntier = std::unique_ptr<libdeflate_compressor, void (*)(libdeflate_compressor*)>;
enum class TypePartieDeflate { Debut, Fin };

// Raw deflate (RFC 1951), the form that every browser reads under the name "deflate".
class TZCompresseurHttp {
 public:
  TZCompresseurHttp();
  ~TZCompresseurHttp();
  TZCompresseurHttp(const TZCompresseurHttp&) = delete;
  TZCompresseurHttp& operator=(const TZCompresseurHttp&) = delete;

  // False for two browsers that cannot read what they ask for.
  static bool SaitCompresser(std::string_view format, std::string_view userAgent);

  Octets CompresserBytes(std::string_view octets);
  static Octets CompresserPourGarder(std::string_view octets);  // smaller, in twice the time
  // Parts of a body, compressed or not, may follow one another until one says that it is the last.
  Octets CompresserDebut(std::string_view octets);
  static void AjouterSansCompresser(Octets& destination, std::string_view octets, TypePartieDeflate partie);
  // Appends the compressed bytes of `source` to `destination`; answers their number. Gives up once they are more than
  // `auPlus`.
  std::uint64_t CompresserFichier(const Descripteur& source, const Descripteur& destination,
                                  std::uint64_t auPlus = std::numeric_limits<std::uint64_t>::max());

  // Whether it is worth sending the compressed form, which the other side has to read: not so for pictures and the
  // like.
  static bool VautLaPeine(std::uint64_t taille, std::uint64_t comprimee) { return comprimee < taille - taille / 10; }
  // The same, told by a few pieces of a file: the rest need not be compressed to find out.
  bool PeutValoirLaPeine(const Descripteur& source, std::uint64_t taille);

 private:
  // Made once: that takes longer than to compress a small answer. The first is the faster, but knows whole bodies only.
  CompresseurEntier FEntiers;
  z_stream FFlux{};
};

enum class TypeCodage { Identite, Deflate, AucunAcceptable };
struct TypeCodageChoisi {
  TypeCodage Codage = TypeCodage::Identite;
  std::string_view Nom = {};  // of a compression, as the client spelled it
};

class TGestionnaireCompresseursHttp {
 public:
  bool Actif = false;

  TypeCodageChoisi ChoisirCodage(std::string_view acceptEncoding, std::string_view userAgent) const;
  TZCompresseurHttp& Compresseur() { return FCompresseur; }

 private:
  TZCompresseurHttp FCompresseur;
};
