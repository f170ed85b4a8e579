#include "application/langues/traductions.h"

#include <algorithm>
#include <atomic>

#include "application/langues/entites.h"
#include "application/langues/table_traductions.h"
#include "plateforme/textes.h"
#include "types/textes/retours_chariot.h"

namespace {

// The language is the one thing that changes for the whole program at once: texts are asked for everywhere, in errors
// and in tables, where nobody could hand over a dictionary. A reader keeps the table it found.
constinit std::atomic<std::shared_ptr<const TTableTraductions>> gTraductions;

char MinusculeCle(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; }

std::string DecoderChaine(std::string_view chaine) {
  return RemplacerEntitesParCaracteres(ConvertirRetoursChariot(chaine, TypeRetourChariot::CrLf), TEntitesXml(), false);
}

}  // namespace

std::string TraduireCle(std::string_view cle) {
  const auto traductions = gTraductions.load();
  const std::string* traduction = traductions ? traductions->ChercherTraduction(cle) : nullptr;
  return traduction != nullptr ? *traduction : std::string();
}

bool TraductionsChargees() {
  const auto traductions = gTraductions.load();
  return traductions && traductions->AUnTexte();
}

std::size_t TTableTraductions::Hachage::operator()(std::string_view cle) const {
  std::size_t hachage = 0xCBF29CE484222325;  // FNV-1a
  for (const char c : cle) hachage = (hachage ^ static_cast<unsigned char>(MinusculeCle(c))) * 0x100000001B3;
  return hachage;
}

bool TTableTraductions::Egalite::operator()(std::string_view a, std::string_view b) const {
  return EgauxSansCasseAscii(a, b);
}

TTableTraductions::TTableTraductions(std::string_view chaines) {
  constexpr std::string_view kAvantCle = "cle=\"";
  constexpr std::string_view kApresCle = "\">";
  constexpr std::string_view kApresValeur = "</chaine>";
  for (std::size_t debut = 0; (debut = chaines.find(kAvantCle, debut)) != std::string_view::npos;) {
    debut += kAvantCle.size();
    const std::size_t finCle = chaines.find(kApresCle, debut);
    const std::size_t finValeur = chaines.find(kApresValeur, finCle);
    if (finCle == std::string_view::npos || finValeur == std::string_view::npos) return;
    const std::size_t debutValeur = finCle + kApresCle.size();
    FTraductions.emplace(Minuscules(DecoderChaine(chaines.substr(debut, finCle - debut))),
                         DecoderChaine(chaines.substr(debutValeur, finValeur - debutValeur)));
    debut = finValeur + kApresValeur.size();
  }
}

const std::string* TTableTraductions::ChercherTraduction(std::string_view cle) const {
  auto traduction = FTraductions.find(cle);
  if (traduction == FTraductions.end()) traduction = FTraductions.find(Minuscules(cle));  // accented capitals are rare
  return traduction == FTraductions.end() ? nullptr : &traduction->second;
}

bool TTableTraductions::AUnTexte() const {
  return std::ranges::any_of(FTraductions, [](const auto& traduction) { return !traduction.second.empty(); });
}

IResultat TDictionnaire::ChangementDeLanguePossible(const Archive& module) {
  try {
    auto traductions = std::make_shared<const TTableTraductions>(module.Lire("CHAINES").value_or(""));
    if (traductions->EstVide()) return std::make_shared<TErreur>("Le module de langue ne contient aucun texte.");
    FNouvellesTraductions = std::move(traductions);
    return {};
  } catch (const std::exception& erreur) {  // an unreadable entry, a wrong entity
    return std::make_shared<TErreur>(erreur.what());
  }
}

void TDictionnaire::EffectuerChangementDeLangue() {
  gTraductions = std::move(FNouvellesTraductions);
  SetTraducteur(TraduireCle);
}
