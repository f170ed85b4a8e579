/*
 * Computes the MD5 digest of a file or of a part of it, reading block by block so that a large
 * file never sits in memory whole.
 */
#include "types/cryptage/hachage_md5.h"

#include <algorithm>
#include <cerrno>
#include <fstream>

#include "plateforme/chiffres.h"
#include "plateforme/fichiers/fichiers.h"

std::string MD5Fichier(const std::filesystem::path& nomFichier) { return MD5FichierPartiel(nomFichier, 0, 0); }

std::string MD5FichierPartiel(const std::filesystem::path& nomFichier, std::uint64_t debut, std::uint64_t longueur,
                              const std::function<bool(std::uint64_t)>& continuer) {
  constexpr std::uint64_t tailleBloc = 102'400;
  const std::uint64_t taille = std::filesystem::file_size(nomFichier);
  if (debut >= taille) debut = 0;
  // Comparing with what is left, rather than adding first, cannot overflow. For 250,000 bytes, a
  // start of 100,000 and a length of 200,000, the end is 250,000.
  const std::uint64_t fin = longueur == 0 ? taille : debut + std::min(longueur, taille - debut);

  std::ifstream fichier(nomFichier, std::ios::binary);
  if (!fichier) throw EFichier("opening", nomFichier, std::error_code(errno, std::generic_category()));
  // Set after the test above, so that a failed opening throws EFichier and not the exception of
  // the stream.
  fichier.exceptions(std::ios::failbit | std::ios::badbit);  // also when the file became shorter
  fichier.seekg(static_cast<std::streamoff>(debut));
  Md5 empreinte;
  std::string bloc;
  for (std::uint64_t position = debut; position < fin; position += bloc.size()) {
    bloc.resize(std::min(tailleBloc, fin - position));
    fichier.read(bloc.data(), static_cast<std::streamsize>(bloc.size()));
    empreinte.Ajouter(bloc);
    // A shorter last block is not announced: 250,000 bytes from 0 give calls with 102,400 and
    // 204,800.
    if (bloc.size() == tailleBloc && continuer && !continuer(position + tailleBloc)) return {};
  }
  return empreinte.EnHexa();
}
