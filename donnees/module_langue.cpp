// module_langue SOURCES HELP MODULE: collects each `Texte NAME{"key", "French text"}` of the sources, and each file of
// the folder of help texts, into a language module.
#include <cstdio>
#include <filesystem>
#include <map>
#include <optional>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>

#include "application/langues/entites.h"
#include "plateforme/fichiers/archive.h"
#include "plateforme/fichiers/fichiers.h"

namespace fs = std::filesystem;

namespace {

constexpr std::string_view kBlancs = " \t\r\n";
constexpr std::string_view kLettres = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_";

// On nothing but blanks the search gives npos, which std::min cuts to the length, so the view ends
// up empty.
void PasserBlancs(std::string_view& reste) {
  reste.remove_prefix(std::min(reste.find_first_not_of(kBlancs), reste.size()));
}

// Takes the sign after any blanks. When it is missing the blanks are gone all the same, but
// nothing else is.
bool Prendre(std::string_view& reste, char signe) {
  PasserBlancs(reste);
  if (!reste.starts_with(signe)) return false;
  reste.remove_prefix(1);
  return true;
}

// What has no case stands for itself, which covers the escaped quote and backslash.
char DecoderEchappement(char c) {
  switch (c) {
    case 'n':
      return '\n';
    case 'r':
      return '\r';
    case 't':
      return '\t';
    default:
      return c;
  }
}

// Literals that follow each other are one.
std::optional<std::string> PrendreLitteral(std::string_view& reste) {
  // Stays without a value when no quote follows, so that callers tell a missing literal from an
  // empty one.
  std::optional<std::string> texte;
  while (Prendre(reste, '"')) {
    if (!texte) texte.emplace();
    for (; !reste.empty() && reste.front() != '"'; reste.remove_prefix(1)) {
      if (reste.front() == '\\') {
        reste.remove_prefix(1);
        *texte += DecoderEchappement(reste.front());
      } else {
        *texte += reste.front();
      }
    }
    Prendre(reste, '"');
  }
  return texte;
}

// Keeps declarations that are commented out from being collected. Only whole lines go; a remark
// after code stays.
std::string SansCommentaires(const std::string& source) {
  std::istringstream lignes(source);
  std::string resultat;
  for (std::string ligne; std::getline(lignes, ligne);) {
    std::string_view texte = ligne;
    PasserBlancs(texte);
    if (!texte.starts_with("//")) resultat += ligne + '\n';
  }
  return resultat;
}

using Textes = std::map<std::string, std::string>;

// Searches without parsing the C++: what does not go on as name, brace, key, comma, French text
// and brace is passed over in silence.
void AjouterTextes(std::string_view reste, Textes& textes) {
  constexpr std::string_view kMot = "Texte";
  for (std::size_t position; (position = reste.find(kMot)) != std::string_view::npos;) {
    // In kTexte the word is only an ending, and does not count.
    const bool debutDeMot = position == 0 || kLettres.find(reste[position - 1]) == std::string_view::npos;
    reste.remove_prefix(position + kMot.size());
    if (!debutDeMot) continue;
    // A copy, so that after a failed match the search resumes right behind the word, not where the
    // match broke off.
    std::string_view suite = reste;
    PasserBlancs(suite);
    suite.remove_prefix(std::min(suite.find_first_not_of(kLettres), suite.size()));
    if (!Prendre(suite, '{')) continue;
    const auto cle = PrendreLitteral(suite);
    if (!cle || !Prendre(suite, ',')) continue;
    const auto francais = PrendreLitteral(suite);
    if (!francais || !Prendre(suite, '}')) continue;
    const auto [place, nouveau] = textes.emplace(*cle, *francais);
    // The same pair may be declared in several sources; a key with two texts stops the program,
    // since the map has room for one.
    if (!nouveau && place->second != *francais) throw std::runtime_error("two French texts for the key " + *cle);
  }
}

// The map is sorted by key, so the order in which the folders are read does not show in the
// result.
Octets EnChaines(const Textes& textes) {
  Octets chaines;
  for (const auto& [cle, francais] : textes) {
    chaines += "<chaine cle=\"" + EchapperCaracteresXml(cle, true) + "\">" + EchapperCaracteresXml(francais, false) +
               "</chaine>\n";
  }
  return chaines;
}

}  // namespace

int main(int nombre, char** arguments) try {
  if (nombre != 4) throw std::runtime_error("usage: module_langue SOURCES HELP MODULE");
  Textes textes;
  for (const auto& fichier : fs::recursive_directory_iterator(arguments[1])) {
    if (fichier.is_regular_file()) AjouterTextes(SansCommentaires(LireFichier(fichier.path())), textes);
  }
  std::map<std::string, Octets> entrees{{"CHAINES", EnChaines(textes)}};
  for (const auto& aide : fs::directory_iterator(arguments[2])) {
    // Named without the extension: aide.txt becomes DFM/aide.
    entrees["DFM/" + aide.path().stem().string()] = LireFichier(aide.path());
  }
  EcrireArchive(arguments[3], entrees);
} catch (const std::exception& erreur) {
  std::fprintf(stderr, "module_langue: %s\n", erreur.what());
  return 1;
}
