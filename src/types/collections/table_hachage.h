// Only the product's other programs use it.
#pragma once

#include <algorithm>
#include <concepts>
#include <memory>
#include <numeric>
#include <string>
#include <string_view>
#include <vector>

#include "plateforme/textes.h"

// An object that gives its own key, and decides which texts stand for it.
template <typename T>
concept ObjetHachable = requires(const T& objet, std::string_view valeur) {
  { objet.GetValeurHachage() } -> std::convertible_to<std::string>;
  { objet.MemeValeurHachage(valeur) } -> std::convertible_to<bool>;
};

// Objects found by their key, in a fixed number of buckets.
template <ObjetHachable T>
class TTableHachage {
 public:
  explicit TTableHachage(std::size_t dimension) : FObjets(dimension) {}

  bool Ajouter(std::shared_ptr<T> objet) {  // false when its key is present already
    const std::string cle = objet->GetValeurHachage();
    if (Chercher(cle)) return false;
    FObjets[Hacher(cle)].push_back(std::move(objet));
    return true;
  }
  bool Enlever(std::string_view cle) {  // false when absent
    return std::erase_if(FObjets[Hacher(cle)], [&](const auto& objet) { return objet->MemeValeurHachage(cle); }) > 0;
  }
  std::shared_ptr<T> Chercher(std::string_view cle) const {  // null when absent
    const auto& paquet = FObjets[Hacher(cle)];
    const auto trouve = std::ranges::find_if(paquet, [&](const auto& objet) { return objet->MemeValeurHachage(cle); });
    return trouve == paquet.end() ? nullptr : *trouve;
  }

  // Bucket by bucket, each in the order in which its objects came.
  std::vector<std::shared_ptr<T>> Objets() const {
    std::vector<std::shared_ptr<T>> objets;
    for (const auto& paquet : FObjets) objets.insert(objets.end(), paquet.begin(), paquet.end());
    return objets;
  }
  std::size_t GetNombreElements() const {
    return std::transform_reduce(FObjets.begin(), FObjets.end(), std::size_t{0}, std::plus(),
                                 [](const auto& paquet) { return paquet.size(); });
  }

 private:
  std::size_t Hacher(std::string_view cle) const {
    const std::u16string unites = EnUtf16(cle);
    return std::accumulate(unites.begin(), unites.end(), std::size_t{0}) % FObjets.size();
  }

  std::vector<std::vector<std::shared_ptr<T>>> FObjets;
};
