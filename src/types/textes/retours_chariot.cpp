#include "types/textes/retours_chariot.h"

#include <algorithm>
#include <array>

#include "plateforme/textes.h"
#include "types/textes/chaine.h"

namespace {

// Where the first line of a text without line breaks must end.
std::size_t FinDeLigne(std::string_view texte, std::size_t largeur) {
  const std::size_t limite = PositionCaractere(texte, largeur);
  if (limite == texte.size()) return limite;
  const std::size_t blanc = texte.rfind(' ', limite - 1);
  return blanc == std::string_view::npos ? limite : blanc + 1;
}

}  // namespace

std::string_view TexteRetourChariot(TypeRetourChariot type) {
  constexpr std::array<std::string_view, 3> textes = {"\r\n", "\n", "\r"};
  return textes[static_cast<std::size_t>(type)];
}

std::string ConvertirRetoursChariot(std::string_view texte, TypeRetourChariot type) {
  std::string resultat;
  resultat.reserve(texte.size());
  for (std::size_t i = 0; i < texte.size(); ++i) {
    if (texte[i] != '\r' && texte[i] != '\n') {
      resultat += texte[i];
      continue;
    }
    resultat += TexteRetourChariot(type);
    if (texte.substr(i, 2) == "\r\n") ++i;
  }
  return resultat;
}

std::string CouperLignes(std::string_view texte, std::size_t largeur, TypeRetourChariot type) {
  return CouperLignesAvecSeparateur(texte, TexteRetourChariot(type), largeur);
}

std::string CouperLignesAvecSeparateur(std::string_view texte, std::string_view separateur, std::size_t largeur) {
  largeur = std::max<std::size_t>(largeur, 1);
  std::string resultat;
  while (true) {
    const std::size_t avant = texte.size();
    std::string_view ligne = TMethodesChaine::ExtraireChaineDelim(texte, separateur);
    const bool suivie = avant != ligne.size();
    for (std::size_t fin; (fin = FinDeLigne(ligne, largeur)) < ligne.size(); ligne.remove_prefix(fin)) {
      resultat.append(ligne.substr(0, fin)).append(separateur);
    }
    resultat += ligne;
    if (!suivie) return resultat;
    resultat += separateur;
  }
}
