/*
 * Keeps typed values in nested maps and reaches them by dotted paths. Each operation cuts the
 * first name off the path, looks it up in its own level and hands the rest to the sub-tree found
 * there. Sub-trees are held by shared pointers, so copying a value shares its tree, and only
 * CreerCopie duplicates it. Feuilles flattens the tree into whole paths, on which Update relies to
 * merge one tree into another.
 */
#include "fondation/options/proprietes.h"

#include <fmt/format.h>

#include "fondation/objets/extensions.h"

namespace {

constexpr char kSeparateur = '.';

struct CheminDecoupe {
  std::string_view premier;
  std::string_view reste;  // empty at the last level
};

// "a.b.c" gives "a" and "b.c". A final dot is dropped, so "a." reads as "a", while "a..b" leaves
// ".b", which throws at the next level. Both views point into the caller's text.
CheminDecoupe DecouperChemin(std::string_view chemin) {
  const std::size_t position = chemin.find(kSeparateur);
  if (position == 0) {
    throw EExceptionProprietePathInvalide(fmt::format("Séparateur \"{}\" mal placé dans \"{}\"", kSeparateur, chemin));
  }
  if (position == std::string_view::npos) return {chemin, {}};
  return {chemin.substr(0, position), chemin.substr(position + 1)};
}

void VerifierChemin(std::string_view chemin) {
  while (!chemin.empty()) chemin = DecouperChemin(chemin).reste;
}

// The tree comes back modifiable from a const value, since the constness of a shared pointer does
// not extend to what it points to. The pointer must not be null.
TProprietes& SousArbre(const TypeValeurProp& valeur, std::string_view mot = "sous-propriété") {
  if (const auto* proprietes = std::get_if<SousProprietes>(&valeur)) return **proprietes;
  throw EExceptionProprietePathInvalide(fmt::format("Path invalide : {} de type {} et non {} (tvProprietes)", mot,
                                                    valeur.index(), static_cast<int>(TypeTypeProp::tvProprietes)));
}

}  // namespace

// The numbers are positions in TypeValeurProp: asking for an Integer where a Boolean is stored
// gives "0 attendu 5 trouvé".
EExceptionProprieteTypeMismatch::EExceptionProprieteTypeMismatch(std::size_t attendu, std::size_t trouve)
    : EExceptionPropriete(fmt::format("Type mismatch : {} attendu {} trouvé", attendu, trouve)) {}

void TProprietes::Stocker(std::string_view chemin, TypeValeurProp valeur, bool remplacer) {
  VerifierChemin(chemin);  // a wrong one creates nothing
  const auto [premier, reste] = DecouperChemin(chemin);
  if (!reste.empty()) {
    // try_emplace keeps a sub-tree that is already there, so storing "reseau.b" leaves "reseau.a"
    // in place.
    const auto sousArbre = FProps.try_emplace(std::string(premier), std::make_shared<TProprietes>()).first;
    SousArbre(sousArbre->second, "sous-propriete").Stocker(reste, std::move(valeur), remplacer);
  } else if (remplacer) {
    // Replaces a whole sub-tree as well as a plain value. The key keeps its first spelling:
    // assigning "debug" over "Debug" leaves the name "Debug".
    FProps.insert_or_assign(std::string(premier), std::move(valeur));
  } else if (!FProps.try_emplace(std::string(premier), std::move(valeur)).second) {
    throw EDoublon();
  }
}

// Null means that a name is missing; a plain value in the middle of the path throws instead. The
// pointer leads into the map and lasts until that entry is removed.
const TypeValeurProp* TProprietes::Trouver(std::string_view chemin) const {
  const auto [premier, reste] = DecouperChemin(chemin);
  const auto trouvee = FProps.find(premier);
  if (trouvee == FProps.end()) return nullptr;
  return reste.empty() ? &trouvee->second : SousArbre(trouvee->second).Trouver(reste);
}

const TypeValeurProp& TProprietes::GetAvecException(std::string_view chemin) const {
  if (const TypeValeurProp* valeur = Trouver(chemin)) return *valeur;
  throw EExceptionProprieteInexistante(fmt::format("Propriété non trouvée : {}", chemin));
}

// Unlike Trouver, answers false when a plain value blocks the path, so Update can query a source
// of another shape.
bool TProprietes::ProprieteExiste(std::string_view chemin) const {
  const auto [premier, reste] = DecouperChemin(chemin);
  const auto trouvee = FProps.find(premier);
  if (trouvee == FProps.end()) return false;
  const auto* sousArbre = std::get_if<SousProprietes>(&trouvee->second);
  return reste.empty() || (sousArbre && (*sousArbre)->ProprieteExiste(reste));
}

bool TProprietes::Supprimer(std::string_view chemin, bool supprimerProprietesVides) {
  const auto [premier, reste] = DecouperChemin(chemin);
  const auto trouvee = FProps.find(premier);
  if (trouvee == FProps.end()) return false;
  if (reste.empty()) {
    FProps.erase(trouvee);
    return true;
  }
  TProprietes& sousArbre = SousArbre(trouvee->second);
  const bool supprimee = sousArbre.Supprimer(reste, supprimerProprietesVides);
  // Runs on the way back up, so removing "a.b.c" can clear "b" and then "a" if each is left empty.
  // The reference sousArbre is dead after the erase.
  if (supprimee && supprimerProprietesVides && sousArbre.NbProprietes() == 0) FProps.erase(trouvee);
  return supprimee;
}

SousProprietes TProprietes::DetacherSousPropriete(std::string_view chemin) {
  const TypeValeurProp* valeur = Trouver(chemin);
  if (!valeur || !std::holds_alternative<SousProprietes>(*valeur)) return nullptr;
  // This copy of the pointer keeps the tree alive once Supprimer has erased its entry.
  const SousProprietes detachee = std::get<SousProprietes>(*valeur);
  Supprimer(chemin, false);
  return detachee;
}

TProprietes TProprietes::CreerCopie() const {
  TProprietes copie;
  for (const auto& [nom, valeur] : FProps) {
    const auto* sousArbre = std::get_if<SousProprietes>(&valeur);
    // Copying the map alone would leave both trees sharing their sub-trees, and a change in one
    // would show in the other.
    copie.FProps.emplace(nom, sousArbre ? std::make_shared<TProprietes>((*sousArbre)->CreerCopie()) : valeur);
  }
  return copie;
}

const TProprietes::Niveau::value_type& TProprietes::GetPropNumero(std::size_t numero) const {
  if (numero >= FProps.size()) {
    throw EExceptionProprieteInexistante(fmt::format("Index propriété hors limites ({})", numero));
  }
  return *std::next(FProps.begin(), static_cast<std::ptrdiff_t>(numero));
}

std::vector<std::pair<std::string, TypeValeurProp>> TProprietes::Feuilles() const {
  std::vector<std::pair<std::string, TypeValeurProp>> feuilles;
  for (const auto& [nom, valeur] : FProps) {
    if (const auto* sousArbre = std::get_if<SousProprietes>(&valeur)) {
      for (auto& [chemin, feuille] : (*sousArbre)->Feuilles()) {
        // An empty sub-tree yields no leaf. Order follows the names level by level.
        feuilles.emplace_back(nom + kSeparateur + chemin, std::move(feuille));
      }
    } else {
      feuilles.emplace_back(nom, valeur);
    }
  }
  return feuilles;
}

// Loops over a copy of the leaves, so Affecter may change the map meanwhile. Types are not
// compared: the source's value replaces the old one whatever its kind. With {a, t.x} here and
// {t.x, t.y, z} in a purged source, t.x is taken and {t.y, z} remains there.
void TProprietes::Update(TProprietes& source, bool purgerSource) {
  for (const auto& [chemin, ancienne] : Feuilles()) {
    if (!source.ProprieteExiste(chemin)) continue;
    Affecter(chemin, source.GetAvecException(chemin));
    if (purgerSource) source.Supprimer(chemin, true);
  }
}

TProprietes TSauvegardeur::MettreAJour(TProprietes& reference) {
  TProprietes lues;
  Lire(lues);
  // Purging is what reduces lues to the values that reference does not know.
  reference.Update(lues, true);
  return lues;
}
