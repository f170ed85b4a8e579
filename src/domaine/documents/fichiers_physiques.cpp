/*
 * Turns stored relative paths into paths that stay below their folder, and sifts a set of them for
 * those that exist on the disk.
 */
#include "domaine/documents/fichiers_physiques.h"

#include <algorithm>

#include "plateforme/fichiers/fichiers.h"

namespace fs = std::filesystem;

std::optional<fs::path> CheminSur(std::string_view cheminRelatif) {
  if (std::ranges::any_of(cheminRelatif, [](unsigned char c) { return c < ' ' || c == 0x7F; })) return std::nullopt;
  fs::path chemin;
  for (bool fini = false; !fini;) {
    const std::size_t fin = cheminRelatif.find_first_of("/\\");
    const std::string_view partie = cheminRelatif.substr(0, fin);
    // Only the first part can name a drive, as in "C:x".
    const bool disque = chemin.empty() && partie.substr(0, 2).ends_with(':');
    // An empty part comes from a leading, doubled or trailing separator, so "/a", "a//b" and "a/"
    // all give nothing.
    if (partie.empty() || partie == "." || partie == ".." || disque) return std::nullopt;
    chemin /= partie;
    fini = fin == std::string_view::npos;
    if (!fini) cheminRelatif.remove_prefix(fin + 1);
  }
  return chemin;
}

std::set<std::string> GetListeFichiersPhysiquesExistantsEnBase(std::set<std::string> fichiersBase,
                                                               const fs::path& racine, const fs::path& recherche) {
  std::erase_if(fichiersBase, [&](const std::string& relatif) {
    const std::optional<fs::path> chemin = CheminSur(relatif);
    if (!chemin || racine.empty()) return true;
    const fs::path complet = racine / *chemin;
    // Outside recherche the relative path starts with "..", which CheminSur refuses. The folder
    // itself gives "." and is refused too.
    const bool ailleurs = !recherche.empty() && !CheminSur(complet.lexically_relative(recherche).native());
    return ailleurs || !TryEtat(complet.string());
  });
  return fichiersBase;
}
