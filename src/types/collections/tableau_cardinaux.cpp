/*
 * Stores numbers in a vector and turns positions counted from 1 into offsets, with VerifierRang
 * rejecting a bad position before anything changes.
 */
#include "types/collections/tableau_cardinaux.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

void VerifierRang(Integer index, Integer maximum) {
  if (index < 1 || index > maximum) {
    throw ETableauCardinauxError(fmt::format("Indice de liste hors limites ({})", index));
  }
}

}  // namespace

std::size_t TTableauCardinaux::Rang(Integer index) const {
  VerifierRang(index, Count());
  return static_cast<std::size_t>(index - 1);
}

void TTableauCardinaux::SetCount(Integer nombre) {
  if (nombre < 0 || nombre > kTailleMaximale) {
    throw ETableauCardinauxError(fmt::format("Compte de liste hors limites ({})", nombre));
  }
  // Shrinking drops the items at the end.
  FList.resize(static_cast<std::size_t>(nombre));
}

Integer TTableauCardinaux::Add(Cardinal item) {
  FList.push_back(item);
  return Count();
}

void TTableauCardinaux::Insert(Integer index, Cardinal item) {
  // One position past the last is allowed, so an insertion can append or fill an empty list.
  VerifierRang(index, Count() + 1);
  FList.insert(FList.begin() + index - 1, item);
}

void TTableauCardinaux::Delete(Integer index) { FList.erase(FList.begin() + static_cast<std::ptrdiff_t>(Rang(index))); }

void TTableauCardinaux::Move(Integer ancien, Integer nouveau) {
  const Cardinal item = Get(ancien);
  // Checked before the deletion, so a bad target leaves the list whole. The target is the final
  // position: Move(1, 3) turns 10, 20, 30 into 20, 30, 10.
  VerifierRang(nouveau, Count());
  Delete(ancien);
  Insert(nouveau, item);
}

Integer TTableauCardinaux::IndexOf(Cardinal item) const {
  const auto trouve = std::ranges::find(FList, item);
  return trouve == FList.end() ? -1 : static_cast<Integer>(trouve - FList.begin()) + 1;
}

Integer TTableauCardinaux::Remove(Cardinal item) {
  const Integer index = IndexOf(item);
  if (index > 0) Delete(index);
  return index;
}

void TTableauCardinaux::Sort(const std::function<Integer(Cardinal, Cardinal)>& comparer) {
  // Stable, so items that compare as 0 keep their order.
  std::ranges::stable_sort(FList, [&](Cardinal a, Cardinal b) { return comparer(a, b) < 0; });
}
