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

// Eight letters at a time, without the bit that tells capitals apart.
std::size_t TTableTraductions::Hachage::operator()(std::string_view cle) const {
  constexpr std::uint64_t kCasse = 0x2020202020202020;
  std::uint64_t hachage = 0;
  while (!cle.empty()) {
    std::uint64_t lettres = 0;
    const std::size_t nombre = cle.copy(reinterpret_cast<char*>(&lettres), sizeof(lettres));
    hachage = (hachage ^ (hachage >> 32) ^ (lettres | kCasse)) * 0x9E3779B97F4A7C15;
    cle.remove_prefix(nombre);
  }
  return hachage ^ (hachage >> 32);
}

bool TTableTraductions::Egalite::operator()(std::string_view a, std::string_view b) const {
  return a == b || EgauxSansCasseAscii(a, b);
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
    std::string cle = DecoderChaine(chaines.substr(debut, finCle - debut));
    if (!EstAscii(cle)) cle = Minuscules(cle);  // the others stay as those who ask write them: equal at first sight
    FTraductions.emplace(std::move(cle), DecoderChaine(chaines.substr(debutValeur, finValeur - debutValeur)));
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
