// Only the product's other programs use it.
#pragma once

#include <algorithm>
#include <list>
#include <optional>

// A std::list by positions, which run from 1.

// At the end when the list is shorter.
template <typename T>
void InsererElement(T element, std::size_t position, std::list<T>& liste) {
  liste.insert(std::ranges::next(liste.begin(), std::max<std::ptrdiff_t>(position, 1) - 1, liste.end()),
               std::move(element));
}

template <typename T>
std::size_t PositionElement(const T& element, const std::list<T>& liste) {  // 0 when absent
  const auto trouve = std::ranges::find(liste, element);
  return trouve == liste.end() ? 0 : static_cast<std::size_t>(std::distance(liste.begin(), trouve)) + 1;
}

template <typename T>
T* ElementEnPosition(std::size_t position, std::list<T>& liste) {  // null when there is none
  return position - 1 < liste.size() ? &*std::next(liste.begin(), position - 1) : nullptr;
}

template <typename T>
std::optional<T> ExtraireElementEnPosition(std::size_t position, std::list<T>& liste) {
  if (position - 1 >= liste.size()) return {};
  const auto place = std::next(liste.begin(), position - 1);
  T element = std::move(*place);
  liste.erase(place);
  return element;
}
