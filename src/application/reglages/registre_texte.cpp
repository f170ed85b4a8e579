#include "application/reglages/registre_texte.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

#include "plateforme/encodages.h"
#include "types/textes/chaine.h"
#include "types/textes/retours_chariot.h"

namespace {

constexpr std::string_view kEnteteRegistre = "Windows Registry Editor Version 5.00";
constexpr std::string_view kDword = "dword:";

char MinusculeRegistre(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; }

// Doubled and trailing separators mean nothing.
std::string NormaliserCle(std::string_view cle) {
  std::string resultat;
  for (const char c : cle) {
    if (c != '\\' || (!resultat.empty() && resultat.back() != '\\')) resultat += c;
  }
  if (resultat.ends_with('\\')) resultat.pop_back();
  return resultat;
}

std::string Citer(std::string_view texte) {
  std::string resultat = "\"";
  for (const char c : texte) {
    if (c == '\\' || c == '"') resultat += '\\';
    resultat += c;
  }
  return resultat += '"';
}

// The quoted text at the beginning of `reste`, quotes included; empty when there is none.
std::string_view PrendreCitation(std::string_view& reste) {
  if (!reste.starts_with('"')) return {};
  for (std::size_t i = 1; i < reste.size(); ++i) {
    if (reste[i] == '\\') {
      ++i;
    } else if (reste[i] == '"') {
      const std::string_view citation = reste.substr(0, i + 1);
      reste.remove_prefix(citation.size());
      return citation;
    }
  }
  return {};
}

std::string Decoder(std::string_view citation) {
  std::string texte;
  for (std::size_t i = 1; i + 1 < citation.size(); ++i) {
    if (citation[i] == '\\') ++i;
    texte += citation[i];
  }
  return texte;
}

std::string_view PrendreLigne(std::string_view& reste) {
  const std::size_t fin = std::min(reste.find('\n'), reste.size());
  const std::string_view ligne = reste.substr(0, fin);
  reste.remove_prefix(std::min(fin + 1, reste.size()));
  return ligne;
}

// People who edit the file leave some.
void PasserBlancs(std::string_view& reste) {
  reste.remove_prefix(std::min(reste.find_first_not_of(" \t"), reste.size()));
}

// Name and value of a line, which is longer than one when a text holds line breaks or another value ends with "\\".
// A value without its end is refused: written back elsewhere it would swallow its neighbours.
std::optional<std::pair<std::string, std::string>> PrendreValeur(std::string_view& reste) {
  std::string_view suite = reste;
  PasserBlancs(suite);
  const std::string_view nom = PrendreCitation(suite);
  PasserBlancs(suite);
  if (nom.empty() || !suite.starts_with('=')) return {};
  suite.remove_prefix(1);
  PasserBlancs(suite);
  std::string valeur(PrendreCitation(suite));
  if (valeur.empty()) {
    if (suite.starts_with('"')) return {};
    valeur = SansBlancsAutour(PrendreLigne(suite));
    while (valeur.ends_with('\\') && !suite.empty()) valeur.append("\n").append(PrendreLigne(suite));
    if (valeur.ends_with('\\')) return {};
  } else if (!SansBlancsAutour(PrendreLigne(suite)).empty()) {
    return {};
  }
  reste = suite;
  return std::pair(Decoder(nom), std::move(valeur));
}

}  // namespace

bool RegistreTexte::SansCasse::operator()(std::string_view a, std::string_view b) const {
  return std::lexicographical_compare(a.begin(), a.end(), b.begin(), b.end(),
                                      [](char x, char y) { return MinusculeRegistre(x) < MinusculeRegistre(y); });
}

RegistreTexte::RegistreTexte(std::string_view texte) {
  TypeEncodage encodage;
  texte.remove_prefix(DetecterEncodage(texte, encodage, TypeEncodage::Utf8));
  const std::string contenu = ConvertirRetoursChariot(DecoderTexte(texte, encodage), TypeRetourChariot::Lf);
  std::string_view reste = contenu;
  Valeurs* cle = nullptr;
  while (!reste.empty()) {
    if (cle != nullptr) {
      if (auto valeur = PrendreValeur(reste)) {
        cle->insert_or_assign(std::move(valeur->first), std::move(valeur->second));
        continue;
      }
    }
    const std::string_view ligne = SansBlancsAutour(PrendreLigne(reste));
    if (ligne.starts_with('[') && ligne.ends_with(']')) cle = &FCles[NormaliserCle(ligne.substr(1, ligne.size() - 2))];
  }
}

std::string RegistreTexte::EnTexte() const {
  std::string texte(kEnteteRegistre);
  texte += '\n';
  for (const auto& [cle, valeurs] : FCles) {
    texte += fmt::format("\n[{}]\n", cle);
    for (const auto& [nom, valeur] : valeurs) texte += fmt::format("{}={}\n", Citer(nom), valeur);
  }
  return texte;
}

const std::string* RegistreTexte::Chercher(std::string_view cle, std::string_view nom) const {
  const auto valeurs = FCles.find(NormaliserCle(cle));
  if (valeurs == FCles.end()) return nullptr;
  const auto valeur = valeurs->second.find(nom);
  return valeur == valeurs->second.end() ? nullptr : &valeur->second;
}

std::optional<std::string> RegistreTexte::LireStr(std::string_view cle, std::string_view nom) const {
  const std::string* valeur = Chercher(cle, nom);
  if (valeur == nullptr || !valeur->starts_with('"')) return {};
  return Decoder(*valeur);
}

std::optional<Integer> RegistreTexte::LireInt(std::string_view cle, std::string_view nom) const {
  const std::string* valeur = Chercher(cle, nom);
  if (valeur == nullptr || !valeur->starts_with(kDword)) return {};
  Cardinal nombre = 0;
  const char* fin = valeur->data() + valeur->size();
  const auto lu = std::from_chars(valeur->data() + kDword.size(), fin, nombre, 16);
  if (lu.ec != std::errc() || lu.ptr != fin) return {};
  return static_cast<Integer>(nombre);
}

void RegistreTexte::Ecrire(std::string_view cle, std::string_view nom,
                           const std::variant<std::string, Integer>& valeur) {
  const auto* texte = std::get_if<std::string>(&valeur);
  FCles[NormaliserCle(cle)][std::string(nom)] =
      texte != nullptr ? Citer(*texte)
                       : fmt::format("{}{:08x}", kDword, static_cast<Cardinal>(std::get<Integer>(valeur)));
}

bool RegistreTexte::DetruireClef(std::string_view cle) {
  const std::string nom = NormaliserCle(cle);
  const auto dessous = FCles.lower_bound(nom + '\\');
  const bool aDesSousCles =
      dessous != FCles.end() && !SansCasse()(nom + '\\', dessous->first.substr(0, nom.size() + 1));
  return !aDesSousCles && FCles.erase(nom) > 0;
}
