/*
 * Trims, pads, replaces, splits and searches UTF-8 text, and reduces it to what an encoding or a
 * file name can hold. Searching and cutting work on byte offsets, while widths and reported
 * positions are converted to characters, so the two must not be mixed. The functions that answer a
 * string_view point into the caller's text, which has to outlive the result.
 */
#include "types/textes/chaine.h"

#include <algorithm>

#include "plateforme/textes.h"

namespace {

constexpr std::string_view kBlancs = " \t";

std::size_t NombreCaracteres(std::string_view texte) {
  // Counts the bytes that are not UTF-8 continuation bytes (10xxxxxx), so "é", two bytes long,
  // counts once.
  return static_cast<std::size_t>(
      std::count_if(texte.begin(), texte.end(), [](char c) { return (static_cast<unsigned char>(c) & 0xC0) != 0x80; }));
}

}  // namespace

std::string_view SansBlancsAutour(std::string_view texte) {
  // Without the cast, bytes from 0x80 up would be negative where char is signed, and accented
  // letters would be trimmed as blanks.
  const auto visible = [](char c) { return static_cast<unsigned char>(c) > ' '; };
  const auto debut = std::find_if(texte.begin(), texte.end(), visible);
  // The backward search stops at `debut`, so a text of blanks alone gives an empty view.
  const auto fin = std::find_if(texte.rbegin(), std::make_reverse_iterator(debut), visible).base();
  return {debut, fin};
}

void RemplacerTout(std::string& texte, std::string_view ancien, std::string_view nouveau) {
  // An empty text is found at every position, and the loop below would never advance.
  if (ancien.empty()) return;
  std::string resultat;
  std::size_t debut = 0;
  // The search resumes after the match in the unchanged source, so replacing "a" with "aa" ends.
  for (std::size_t trouve; (trouve = texte.find(ancien, debut)) != std::string::npos; debut = trouve + ancien.size()) {
    resultat.append(texte, debut, trouve - debut).append(nouveau);
  }
  // `debut` is still 0 when nothing was found, and the text is then left untouched.
  if (debut > 0) texte = resultat.append(texte, debut);
}

std::string TMethodesChaine::CopierEtBourrerDeBlancs(std::string_view source, std::size_t tailleMax) {
  std::string destination(source);
  const std::size_t taille = NombreCaracteres(source);
  if (taille < tailleMax) destination.append(tailleMax - taille, ' ');
  return destination;
}

void TMethodesChaine::CopierEtBourrerDeBlancs(std::string_view source, std::span<char16_t> destination) {
  // A source longer than the destination is cut to its size, and no terminator is written.
  const std::size_t copies = EnUtf16(source).copy(destination.data(), destination.size());
  std::ranges::fill(destination.subspan(copies), u' ');
}

void TMethodesChaine::RemplacerCaracteres(std::string& chaine, std::string_view indesires, std::string_view nouvelle) {
  while (!indesires.empty()) {
    // Takes the whole first character, which may span several bytes. Order counts: replacing "ab"
    // with "xb" turns "a" into "xb", then into "xxb".
    const std::size_t taille = PositionCaractere(indesires, 1);
    RemplacerTout(chaine, indesires.substr(0, taille), nouvelle);
    indesires.remove_prefix(taille);
  }
}

void TMethodesChaine::EnleverCaracteres(std::string& chaine, std::string_view indesires) {
  RemplacerCaracteres(chaine, indesires, "");
}

void TMethodesChaine::EnleverCaracteresNonNumerique(std::string& chaine) {
  // Signs and separators go too: "-1,50" becomes "150".
  std::erase_if(chaine, [](char c) { return !EstUnChiffre(c); });
}

std::string TMethodesChaine::RemplacerEnPosition(std::string_view chaine, std::string_view position,
                                                 std::string_view ajout) {
  return std::string(chaine.substr(0, chaine.find(position))).append(ajout);
}

// The count is taken before the text is overwritten, so "été" gives three masks and not five.
void TMethodesChaine::Masquer(std::string& chaine, char masque) { chaine.assign(NombreCaracteres(chaine), masque); }

void TMethodesChaine::AjouterNouvelleLigne(std::string& chaine, std::string_view ligne) {
  if (!chaine.empty()) chaine += "\r\n";
  chaine += ligne;
}

std::size_t TMethodesChaine::CompterEtEnleverLesBlancsAuDebut(std::string& chaine) {
  // On a text that is empty or all blanks the search answers npos, which the minimum turns into
  // the full length.
  const std::size_t nombre = std::min(chaine.find_first_not_of(kBlancs), chaine.size());
  chaine.erase(0, nombre);
  return nombre;
}

std::size_t TMethodesChaine::CompterEtEnleverLesBlancsALaFin(std::string& chaine) {
  // When only blanks remain, npos + 1 wraps to 0 and the whole text is removed.
  const std::size_t reste = chaine.find_last_not_of(kBlancs) + 1;
  const std::size_t nombre = chaine.size() - reste;
  chaine.resize(reste);
  return nombre;
}

std::size_t TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(std::string& chaine) {
  const std::size_t debut = CompterEtEnleverLesBlancsAuDebut(chaine);
  return debut + CompterEtEnleverLesBlancsALaFin(chaine);
}

std::string_view TMethodesChaine::ExtraireChaineDelim(std::string_view& liste, std::string_view delim) {
  const std::size_t fin = delim.empty() ? std::string_view::npos : liste.find(delim);
  const std::string_view element = liste.substr(0, fin);
  // "a;b" answers "a" and leaves "b". "a;" and "a" both leave nothing, so a caller that loops
  // until `liste` is empty does not see a last empty element.
  liste.remove_prefix(fin == std::string_view::npos ? liste.size() : fin + delim.size());
  return element;
}

std::string RestreindreAEncodage(std::string_view texte, TypeEncodage encodage) {
  return DecoderTexte(EncoderTexte(texte, encodage), encodage);
}

bool ContientCaracteresNonAscii(std::string_view texte) { return !EstAscii(texte); }

std::string NomFichierAscii(std::string_view texte) {
  // Must precede the removal below, which also takes away the "?" put in place of characters that
  // ASCII lacks. "Plan: A" ends as "Plan_A".
  std::string nom = RestreindreAEncodage(texte, TypeEncodage::Ascii);
  std::ranges::replace(nom, ' ', '_');
  TMethodesChaine::EnleverCaracteres(nom, "?*,\"~/\\<>:|");
  return nom;
}

std::size_t TMethodesChaine::PositionDerniereChaine(std::string_view sousChaine, std::string_view chaine) {
  const std::size_t position = chaine.rfind(sousChaine);
  // An empty search text would match at the end, so it is answered as absent. The last ";" of
  // "é;a;" is at 4, where counting bytes would give 5.
  return sousChaine.empty() || position == chaine.npos ? 0 : LongueurUtf16(chaine.substr(0, position)) + 1;
}

std::size_t TMethodesChaine::PositionDernierCaractere(char16_t caractere, std::string_view chaine) {
  return PositionDerniereChaine(DepuisUtf16({&caractere, 1}), chaine);
}

bool TMethodesChaine::CaracteresIdentiques(char16_t a, char16_t b) {
  return ComparerTextes(DepuisUtf16({&a, 1}), DepuisUtf16({&b, 1})) == 0;
}
