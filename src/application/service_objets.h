// Only the product's other programs use it.
#pragma once

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "application/services.h"

// A service that works on objects of its own, which end with it. For those of others there is TServiceInterfaces.
template <typename T>
class TServiceObjets : public TServiceOrsolen {
 public:
  using TServiceOrsolen::TServiceOrsolen;

  T& Ajouter(std::unique_ptr<T> objet) { return *FDonnees.emplace_back(std::move(objet)); }
  // Hands it back; null when it was not there.
  std::unique_ptr<T> Enlever(const T& objet) {
    const int position = Chercher(objet);
    if (position < 0) return nullptr;
    std::unique_ptr<T> rendu = std::move(FDonnees[static_cast<std::size_t>(position)]);
    FDonnees.erase(FDonnees.begin() + position);
    return rendu;
  }
  int Chercher(const T& objet) const {  // its position, or -1
    const auto place = std::ranges::find(FDonnees, &objet, &std::unique_ptr<T>::get);
    return place == FDonnees.end() ? -1 : static_cast<int>(place - FDonnees.begin());
  }

 protected:
  const std::vector<std::unique_ptr<T>>& GetDonnees() const { return FDonnees; }

 private:
  std::vector<std::unique_ptr<T>> FDonnees;
};
