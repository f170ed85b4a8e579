/*
 * Edits a list of numbers in two ways: one set of methods takes any order and scans, the other
 * relies on ascending numbers and searches by halves. RangIndice underlies the sorted lookups, and
 * its position serves both to find a number and to insert it where the order holds. Nothing checks
 * that the list is sorted, so after unsorted additions TrierRapidement must run before the sorted
 * methods.
 */
#include "types/collections/tableau_indices.h"

#include <algorithm>
#include <unordered_set>

void TTableauIndices::SerialiserTout(IFormatter& formatter, FormatSerialisation) const { formatter.Write(ToArray()); }

void TTableauIndices::DeserialiserTout(Lecteur& lecteur, FormatSerialisation) {
  Ecrire() = lecteur.Read<TCardinalDynArray>();
}

void TTableauIndices::AddNonTries(const TTableauIndices& source) {
  // The copy lets a list be added to itself, as a vector cannot insert a range of its own items.
  const TCardinalDynArray ajouts = source.ToArray();
  Ecrire().insert(Ecrire().end(), ajouts.begin(), ajouts.end());
}

bool TTableauIndices::AjouterEnIemePosition(Cardinal indice, Integer position) {
  if (position <= 0) return false;
  const auto rang = static_cast<std::size_t>(position - 1);
  TCardinalDynArray& indices = Ecrire();
  // Putting 9 at position 4 of {7} first pads to 7, 0, 0 and then gives 7, 0, 0, 9.
  if (rang > indices.size()) indices.resize(rang);
  indices.insert(indices.begin() + position - 1, indice);
  return true;
}

bool TTableauIndices::TrouverIndiceNonTrie(Cardinal indice, Integer& position) const {
  const auto trouve = std::ranges::find(Items(), indice);
  if (trouve == Items().end()) return false;
  position = static_cast<Integer>(trouve - Items().begin()) + 1;
  return true;
}

// Rang must check first, because Extract takes a negative index as counted from the end.
void TTableauIndices::SupprimerIemeElement(Integer position) { Extract(static_cast<Integer>(Rang(position))); }

bool TTableauIndices::SupprimerUnIndiceNonTrie(Cardinal indice) {
  Integer position;
  if (!TrouverIndiceNonTrie(indice, position)) return false;
  SupprimerIemeElement(position);
  return true;
}

void TTableauIndices::SupprimerDoublons() {
  std::unordered_set<Cardinal> vus;
  // The second insertion of a number fails, which marks it as a repeat; the list need not be
  // sorted.
  std::erase_if(Ecrire(), [&](Cardinal indice) { return !vus.insert(indice).second; });
}

void TTableauIndices::TrierRapidement() { std::ranges::sort(Ecrire()); }

void TTableauIndices::Sommer(const TTableauIndices& source) {
  // When neither holds nor counts match, the list stays as it is.
  if (Count() == 0) {
    *this = source;
  } else if (Count() == source.Count()) {
    std::ranges::transform(Items(), source.Items(), Ecrire().begin(), std::plus());
  }
}

Integer TTableauIndices::RangIndice(Cardinal indice) const {
  // In {5, 8, 8}, 8 gives 2, the first of its equals, and 9 gives 4, one past the end.
  return static_cast<Integer>(std::ranges::lower_bound(Items(), indice) - Items().begin()) + 1;
}

bool TTableauIndices::TrouverIndice(Cardinal indice, Integer& position) const {
  // Set even when the number is absent, since AjouterUnIndice inserts there.
  position = RangIndice(indice);
  return position <= Count() && GetIndice(position) == indice;
}

bool TTableauIndices::TrouverIndice(Cardinal indice) const {
  Integer position;
  return TrouverIndice(indice, position);
}

bool TTableauIndices::AjouterUnIndice(Cardinal indice) {
  Integer position;
  return !TrouverIndice(indice, position) && AjouterEnIemePosition(indice, position);
}

void TTableauIndices::AjouterUnIndiceAvecDoublon(Cardinal indice) { AjouterEnIemePosition(indice, RangIndice(indice)); }

void TTableauIndices::AjouterIndices(std::span<const Cardinal> indices) {
  for (const Cardinal indice : indices) AjouterUnIndice(indice);
}

bool TTableauIndices::SupprimerUnIndice(Cardinal indice) {
  Integer position;
  if (!TrouverIndice(indice, position)) return false;
  SupprimerIemeElement(position);
  return true;
}

void TTableauIndices::Add(const TTableauIndices& source) {
  // Built aside, because both lists are still being read during the merge.
  TCardinalDynArray reunis;
  reunis.reserve(Items().size() + source.Items().size());
  auto ici = Items().begin();
  for (auto la = source.Items().begin(); la != source.Items().end(); ++la) {
    while (ici != Items().end() && *ici < *la) reunis.push_back(*ici++);
    if (ici == Items().end()) {
      // This list is used up, so the rest of the source is copied whole, repeats included: {2, 5}
      // with {1, 2, 6, 6} gives 1, 2, 5, 6, 6.
      reunis.insert(reunis.end(), la, source.Items().end());
      break;
    }
    // A number equal to *ici is left for this list to supply, and one just added from the source
    // is not added again.
    if (*la != *ici && (reunis.empty() || reunis.back() != *la)) reunis.push_back(*la);
  }
  reunis.insert(reunis.end(), ici, Items().end());
  Ecrire() = std::move(reunis);
}

void TTableauIndices::Sub(const TTableauIndices& source) {
  // Each number of the source removes one occurrence: {4, 4} less {4} leaves {4}.
  for (const Cardinal indice : source) SupprimerUnIndice(indice);
}

bool TTableauIndices::AUnIndiceEnCommun(const TTableauIndices& source) const {
  // Only the source is searched by halves, so only it must be sorted.
  return std::ranges::any_of(Items(), [&](Cardinal indice) { return source.TrouverIndice(indice); });
}

bool TTableauIndices::EstInclusDans(const TTableauIndices& source) const {
  // Repeats are not counted, so {3, 3} lies within {3}, and an empty list lies within any.
  return std::ranges::all_of(Items(), [&](Cardinal indice) { return source.TrouverIndice(indice); });
}

TTableauIndices TTableauIndices::Intersection(const TTableauIndices& source) const {
  TCardinalDynArray communs;
  std::ranges::set_intersection(Items(), source.Items(), std::back_inserter(communs));
  // Numbers repeated in both lists come out repeated, hence this step.
  const auto doublons = std::ranges::unique(communs);
  communs.erase(doublons.begin(), doublons.end());
  return TTableauIndices(std::move(communs));
}
