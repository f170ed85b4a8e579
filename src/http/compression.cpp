#include "http/compression.h"

#include <libdeflate.h>

#include <algorithm>
#include <array>
#include <functional>
#include <new>
#include <optional>
#include <stdexcept>

#include "plateforme/textes.h"

namespace {

// Cuts a list at `separateur` and, as clients have long been read here, also at blanks: "a; q=0.5" is two items.
std::vector<std::string_view> Decouper(std::string_view texte, char separateur) {
  const auto estBlanc = [](char c) { return static_cast<unsigned char>(c) <= ' '; };
  const auto sauterBlancs = [&] { texte.remove_prefix(std::ranges::find_if_not(texte, estBlanc) - texte.begin()); };
  std::vector<std::string_view> elements;
  sauterBlancs();
  while (!texte.empty()) {
    std::size_t fin;
    if (texte.front() == '"') {
      texte.remove_prefix(1);
      fin = std::min(texte.find('"'), texte.size());
      elements.push_back(texte.substr(0, fin));
      fin = std::min(fin + 1, texte.size());
    } else {
      fin = std::ranges::find_if(texte, [&](char c) { return c == separateur || estBlanc(c); }) - texte.begin();
      elements.push_back(texte.substr(0, fin));
    }
    texte.remove_prefix(fin);
    sauterBlancs();
    if (!texte.starts_with(separateur)) continue;
    texte.remove_prefix(1);
    sauterBlancs();
    if (texte.empty()) elements.emplace_back();
  }
  return elements;
}

double LirePoids(std::string_view parametre) {
  const auto parties = Decouper(parametre, '=');
  if (parties.size() != 2 || !EgauxSansCasseAscii(parties[0], "q")) return 1;
  return EnNombre<double>(parties[1]).value_or(1);
}

std::optional<TFormatCompressionHttp> LireFormat(std::string_view element) {
  const auto parties = Decouper(element, ';');
  if (parties.empty()) return {};
  return TFormatCompressionHttp{parties[0], parties.size() == 2 ? LirePoids(parties[1]) : 1};
}

void InsererParPoids(std::vector<TFormatCompressionHttp>& formats, TFormatCompressionHttp format) {
  formats.insert(std::ranges::upper_bound(formats, format.Poids, std::greater(), &TFormatCompressionHttp::Poids),
                 format);
}

bool EstIdentite(const TFormatCompressionHttp& format) { return EgauxSansCasseAscii(format.Nom, "identity"); }
bool EstDeflate(const TFormatCompressionHttp& format) { return EgauxSansCasseAscii(format.Nom, "deflate"); }

CompresseurEntier AllouerCompresseur(int niveau) {
  CompresseurEntier compresseur(libdeflate_alloc_compressor(niveau), libdeflate_free_compressor);
  if (!compresseur) throw std::bad_alloc();
  return compresseur;
}

Octets Compresser(libdeflate_compressor* compresseur, std::string_view octets) {
  Octets sortie(libdeflate_deflate_compress_bound(compresseur, octets.size()), '\0');
  sortie.resize(libdeflate_deflate_compress(compresseur, octets.data(), octets.size(), sortie.data(), sortie.size()));
  return sortie;
}

}  // namespace

std::vector<TFormatCompressionHttp> LireFormatsCompression(std::string_view acceptEncoding) {
  std::vector<TFormatCompressionHttp> formats;
  double plusPetit = 1;
  for (const std::string_view element : Decouper(acceptEncoding, ',')) {
    const auto format = LireFormat(element);
    if (!format) continue;
    InsererParPoids(formats, *format);
    if (format->Poids > 0) plusPetit = std::min(plusPetit, format->Poids);
  }
  const auto couvreIdentite = [](const auto& format) { return EstIdentite(format) || format.Nom == "*"; };
  if (std::ranges::none_of(formats, couvreIdentite)) InsererParPoids(formats, {"identity", plusPetit / 2});
  return formats;
}

TZCompresseurHttp::TZCompresseurHttp() : FEntiers(AllouerCompresseur(1)) {
  if (deflateInit2(&FFlux, 1, Z_DEFLATED, -15, 9, Z_DEFAULT_STRATEGY) != Z_OK) throw std::bad_alloc();
}

TZCompresseurHttp::~TZCompresseurHttp() { deflateEnd(&FFlux); }

bool TZCompresseurHttp::SaitCompresser(std::string_view format, std::string_view userAgent) {
  if (format != "*" && !EgauxSansCasseAscii(format, "deflate")) return false;
  const std::string agent = MinusculesAscii(userAgent);
  const auto contient = [&](std::string_view texte) { return agent.find(texte) != std::string::npos; };
  return !contient("msie 6.0") && !(contient("safari") && contient("version/4"));
}

Octets TZCompresseurHttp::CompresserBytes(std::string_view octets) { return Compresser(FEntiers.get(), octets); }

Octets TZCompresseurHttp::CompresserPourGarder(std::string_view octets) {
  return Compresser(AllouerCompresseur(6).get(), octets);
}

Octets TZCompresseurHttp::CompresserDebut(std::string_view octets) {
  constexpr std::size_t kMarque = 16;  // what a flush may add
  deflateReset(&FFlux);
  Octets sortie(deflateBound(&FFlux, octets.size()) + kMarque, '\0');
  FFlux.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(octets.data()));
  FFlux.avail_in = static_cast<uInt>(octets.size());
  FFlux.next_out = reinterpret_cast<Bytef*>(sortie.data());
  FFlux.avail_out = static_cast<uInt>(sortie.size());
  deflate(&FFlux, Z_FULL_FLUSH);
  if (FFlux.avail_out == 0) throw std::length_error("body too large to be compressed at once");
  sortie.resize(FFlux.total_out);
  sortie.shrink_to_fit();
  return sortie;
}

void TZCompresseurHttp::AjouterSansCompresser(Octets& destination, std::string_view octets, TypePartieDeflate partie) {
  constexpr std::size_t kTailleMaxBloc = 0xFFFF;
  do {
    const std::string_view bloc = octets.substr(0, kTailleMaxBloc);
    octets.remove_prefix(bloc.size());
    const std::size_t taille = bloc.size(), complement = ~taille;
    destination += partie == TypePartieDeflate::Fin && octets.empty() ? '\1' : '\0';
    for (const std::size_t nombre : {taille, complement}) {
      destination += static_cast<char>(nombre);
      destination += static_cast<char>(nombre >> 8);
    }
    destination += bloc;
  } while (!octets.empty());
}

std::uint64_t TZCompresseurHttp::CompresserFichier(const Descripteur& source, const Descripteur& destination,
                                                   std::uint64_t auPlus) {
  deflateReset(&FFlux);
  std::array<char, 1 << 16> entree;
  std::array<char, 1 << 16> sortie;
  std::uint64_t position = 0;
  std::size_t lus;
  do {
    lus = LireMorceau(source, position, entree.data(), entree.size());
    position += lus;
    FFlux.next_in = reinterpret_cast<Bytef*>(entree.data());
    FFlux.avail_in = static_cast<uInt>(lus);
    do {
      FFlux.next_out = reinterpret_cast<Bytef*>(sortie.data());
      FFlux.avail_out = sortie.size();
      deflate(&FFlux, lus > 0 ? Z_NO_FLUSH : Z_FINISH);
      AjouterMorceau(destination, {sortie.data(), sortie.size() - FFlux.avail_out});
    } while (FFlux.avail_out == 0);
  } while (lus > 0 && FFlux.total_out <= auPlus);
  return FFlux.total_out;
}

// From all over the file: a document may begin with its texts and end with its pictures.
bool TZCompresseurHttp::PeutValoirLaPeine(const Descripteur& source, std::uint64_t taille) {
  constexpr std::uint64_t kMorceaux = 16;
  std::uint64_t lus = 0, comprimes = 0;
  Octets morceau(32 << 10, '\0');
  for (std::uint64_t i = 0; i < kMorceaux; ++i) {
    const std::size_t lu = LireMorceau(source, taille / kMorceaux * i, morceau.data(), morceau.size());
    lus += lu;
    comprimes += CompresserBytes(std::string_view(morceau).substr(0, lu)).size();
  }
  return VautLaPeine(lus, comprimes);
}

TypeCodageChoisi TGestionnaireCompresseursHttp::ChoisirCodage(std::string_view acceptEncoding,
                                                              std::string_view userAgent) const {
  if (acceptEncoding.empty()) return {};
  const auto formats = LireFormatsCompression(acceptEncoding);
  // Once for the whole header: it may name thousands of codings.
  const bool sait = Actif && TZCompresseurHttp::SaitCompresser("deflate", userAgent);
  const bool deflateNomme = std::ranges::any_of(formats, EstDeflate);
  const bool identiteNommee = std::ranges::any_of(formats, EstIdentite);
  for (const TFormatCompressionHttp& format : formats) {
    if (format.Poids <= 0) continue;
    if (EstIdentite(format)) return {};
    if (sait && EstDeflate(format)) return {TypeCodage::Deflate, format.Nom};
    if (format.Nom != "*") continue;
    // It stands for the codings that the header does not name.
    if (sait && !deflateNomme) return {TypeCodage::Deflate, "deflate"};
    if (!identiteNommee) return {};
  }
  return {TypeCodage::AucunAcceptable};
}
