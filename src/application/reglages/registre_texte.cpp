#include "application/reglages/registre_texte.h"

#include <fmt/format.h>

#include <algorithm>

#include "plateforme/encodages.h"
#include "plateforme/textes.h"
#include "types/textes/chaine.h"
#include "types/textes/retours_chariot.h"

namespace {

constexpr std::string_view kEnteteRegistre = "Windows Registry Editor Version 5.00";
constexpr std::string_view kDword = "dword:";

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

RegistreTexte::RegistreTexte(std::string_view texte) {
  auto encodage = TypeEncodage::Utf8;
  // Some editors put one signature before another.
  while (const std::size_t signature = DetecterEncodage(texte, encodage, encodage)) texte.remove_prefix(signature);
  const std::string contenu = ConvertirRetoursChariot(DecoderTexte(texte, encodage), TypeRetourChariot::Lf);
  std::string_view reste = contenu;
  std::string cle;
  while (!reste.empty()) {
    const std::string_view debut = reste;
    Element element;
    if (auto valeur = cle.empty() ? std::nullopt : PrendreValeur(reste)) {
      element = {.Cle = cle, .Nom = std::move(valeur->first), .Valeur = std::move(valeur->second)};
    } else {
      const std::string_view ligne = SansBlancsAutour(PrendreLigne(reste));
      if (ligne.starts_with('[') && ligne.ends_with(']')) {
        element.Cle = cle = NormaliserCle(ligne.substr(1, ligne.size() - 2));
      }
    }
    element.Texte = debut.substr(0, debut.size() - reste.size());
    if (!element.Texte.ends_with('\n')) element.Texte += '\n';
    FElements.push_back(std::move(element));
  }
  if (FElements.empty()) FElements.push_back({.Texte = fmt::format("{}\n", kEnteteRegistre)});
}

std::string RegistreTexte::EnTexte() const {
  std::string texte;
  for (const Element& element : FElements) texte += element.Texte;
  return texte;
}

const RegistreTexte::Element* RegistreTexte::Chercher(std::string_view cle, std::string_view nom) const {
  const auto concerne = [&, cherchee = NormaliserCle(cle)](const Element& element) {
    return element.Nom && EgauxSansCasseAscii(element.Cle, cherchee) && EgauxSansCasseAscii(*element.Nom, nom);
  };
  const auto trouve = std::find_if(FElements.rbegin(), FElements.rend(), concerne);
  return trouve == FElements.rend() ? nullptr : &*trouve;
}

std::optional<std::string> RegistreTexte::LireStr(std::string_view cle, std::string_view nom) const {
  const Element* element = Chercher(cle, nom);
  if (element == nullptr || !element->Valeur.starts_with('"')) return {};
  return Decoder(element->Valeur);
}

std::optional<Integer> RegistreTexte::LireInt(std::string_view cle, std::string_view nom) const {
  const Element* element = Chercher(cle, nom);
  if (element == nullptr || !element->Valeur.starts_with(kDword)) return {};
  return EnNombre<Cardinal>(std::string_view(element->Valeur).substr(kDword.size()), 16);
}

// In the place of the value that was there; else behind the last one of its key, which ends for sure: what is not
// understood might swallow it.
void RegistreTexte::Ecrire(std::string_view cle, std::string_view nom,
                           const std::variant<std::string, Integer>& valeur) {
  const auto* texte = std::get_if<std::string>(&valeur);
  Element nouveau{.Cle = NormaliserCle(cle), .Nom = std::string(nom)};
  nouveau.Valeur = texte != nullptr ? Citer(*texte)
                                    : fmt::format("{}{:08x}", kDword, static_cast<Cardinal>(std::get<Integer>(valeur)));
  nouveau.Texte = fmt::format("{}={}\n", Citer(nom), nouveau.Valeur);
  if (const Element* ancien = Chercher(cle, nom)) {
    FElements[static_cast<std::size_t>(ancien - FElements.data())] = std::move(nouveau);
    return;
  }
  const auto dernier = std::find_if(FElements.rbegin(), FElements.rend(), [&](const Element& element) {
    return EgauxSansCasseAscii(element.Cle, nouveau.Cle);
  });
  auto place = dernier.base();
  if (dernier == FElements.rend()) {
    FElements.push_back({.Texte = fmt::format("\n[{}]\n", nouveau.Cle), .Cle = nouveau.Cle});
    place = FElements.end();
  }
  FElements.insert(place, std::move(nouveau));
}

bool RegistreTexte::DetruireClef(std::string_view cle) {
  const std::string nom = NormaliserCle(cle);
  const auto estDessous = [&](const Element& element) {
    return element.Cle.size() > nom.size() && element.Cle[nom.size()] == '\\' &&
           EgauxSansCasseAscii(std::string_view(element.Cle).substr(0, nom.size()), nom);
  };
  if (std::ranges::any_of(FElements, estDessous)) return false;
  return std::erase_if(FElements, [&](const Element& element) { return EgauxSansCasseAscii(element.Cle, nom); }) > 0;
}
