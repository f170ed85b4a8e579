/*
 * Writes whole zlib streams in one call and reads them piece by piece. Writing either wraps the
 * bytes in stored blocks or compresses them with libdeflate at its level 1. Reading keeps its
 * state in FFlux between calls of Ajouter, so Recommencer has to come before the next stream.
 */
#include "plateforme/flux_zlib.h"

#include <libdeflate.h>
#include <zlib.h>

#include <algorithm>
#include <new>

namespace {

void AjouterBlocsStockes(Octets& destination, std::string_view octets) {
  const std::uint32_t somme = libdeflate_adler32(1, octets.data(), octets.size());
  destination += "\x78\x01";
  // Runs once even for empty input, since a stream needs a final block. The length field has 16
  // bits, hence the limit of 0xFFFF.
  do {
    const std::size_t taille = std::min<std::size_t>(octets.size(), 0xFFFF);
    const auto bas = static_cast<char>(taille), haut = static_cast<char>(taille >> 8);
    // The first byte is 1 on the last block, then come the length, low byte first, and its
    // complement: a last block of 300 bytes starts with 01 2C 01 D3 FE.
    destination += {taille == octets.size(), bas, haut, static_cast<char>(~bas), static_cast<char>(~haut)};
    destination += octets.substr(0, taille);
    octets.remove_prefix(taille);
  } while (!octets.empty());
  // Unlike the block lengths, the checksum goes highest byte first.
  for (const int decalage : {24, 16, 8, 0}) destination += static_cast<char>(somme >> decalage);
}

}  // namespace

void AjouterFluxZlib(Octets& destination, std::string_view octets, EffortZlib effort) {
  if (effort == EffortZlib::Aucun) return AjouterBlocsStockes(destination, octets);
  thread_local const std::unique_ptr<libdeflate_compressor, void (*)(libdeflate_compressor*)> compresseur(
      libdeflate_alloc_compressor(1), libdeflate_free_compressor);
  if (!compresseur) throw std::bad_alloc();
  const std::size_t place = libdeflate_zlib_compress_bound(compresseur.get(), octets.size());
  const auto flux = std::make_unique_for_overwrite<char[]>(place);  // most of it is never touched
  destination.append(flux.get(),
                     libdeflate_zlib_compress(compresseur.get(), octets.data(), octets.size(), flux.get(), place));
}

DecompresseurZlib::DecompresseurZlib() : FFlux(std::make_unique<z_stream>()) {
  if (inflateInit(FFlux.get()) != Z_OK) throw std::bad_alloc();
}

DecompresseurZlib::~DecompresseurZlib() { inflateEnd(FFlux.get()); }

void DecompresseurZlib::Recommencer() { inflateReset(FFlux.get()); }

DecompresseurZlib::Etat DecompresseurZlib::Ajouter(std::string_view morceau, Octets& sortie, std::size_t tailleMax) {
  FFlux->next_in = reinterpret_cast<Bytef*>(const_cast<char*>(morceau.data()));
  FFlux->avail_in = static_cast<uInt>(morceau.size());
  char tampon[1 << 17];
  while (true) {
    FFlux->next_out = reinterpret_cast<Bytef*>(tampon);
    FFlux->avail_out = sizeof(tampon);
    const int bilan = inflate(FFlux.get(), Z_NO_FLUSH);
    const std::size_t obtenus = sizeof(tampon) - FFlux->avail_out;
    // Checked before appending, so `sortie` never grows past the limit, however much a small piece
    // expands to.
    if (sortie.size() + obtenus > tailleMax) return Etat::Invalide;
    sortie.append(tampon, obtenus);
    if (bilan == Z_STREAM_END) return Etat::Fini;
    if (bilan != Z_OK && bilan != Z_BUF_ERROR) return Etat::Invalide;
    // Room left over means that the input is used up. A full buffer may hide more output, so
    // another turn is needed; if there was none, it ends with Z_BUF_ERROR, which is no failure
    // here.
    if (FFlux->avail_out > 0) return Etat::EnCours;
  }
}
