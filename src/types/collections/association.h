#pragma once

#include <algorithm>
#include <concepts>
#include <numeric>
#include <optional>

#include "types/collections/collection.h"

template <typename K, typename V>
struct TCouple {
  K Cle;
  V Valeur;
  bool operator==(const TCouple&) const = default;
};

// One value a key. A loop walks the pairs in the order of their keys, as they were when it began:
//   for (const auto& [cle, valeur] : table)
// References to values last until the next change.
template <typename K, typename V, typename TOrdreCle = Ordre<K>, typename TOrdreValeur = Ordre<V>>
class TTableCouples : protected TCollection<TCouple<K, V>> {
 public:
  using Couple = TCouple<K, V>;
  using Cherchee = std::conditional_t<std::same_as<K, std::string>, std::string_view, const K&>;

  using TCollection<Couple>::begin;
  using TCollection<Couple>::end;

  // The value of an absent key.
  const V& Defaut() const { return FDefaut; }
  const V& GetValeur(Cherchee cle) const {
    const Integer index = IndexOf(cle);
    return index < 0 ? FDefaut : this->GetItem(index).Valeur;
  }
  bool CleEstPresente(Cherchee cle) const { return IndexOf(cle) >= 0; }
  Integer IndexOf(Cherchee cle) const {  // -1 when absent
    const std::size_t place = Place(cle);
    return EstEn(place, cle) ? static_cast<Integer>(place) : -1;
  }
  const K& NiemeCle(Integer indice) const { return this->GetItem(indice).Cle; }

  // The other way round. The order of values is made when first asked for after a change.
  std::vector<Couple> ParValeur() const {  // by value, then by key
    std::vector<Couple> couples;
    for (const std::size_t place : IndexParValeur()) couples.push_back(this->Items()[place]);
    return couples;
  }
  std::optional<K> ValeurEstPresente(const V& valeur) const {  // the smallest key that holds it
    const auto places = PlacesDeValeur(valeur);
    return places.empty() ? std::optional<K>() : this->Items()[places.front()].Cle;
  }
  std::vector<K> ClesDeValeur(const V& valeur) const {  // ascending
    std::vector<K> cles;
    for (const std::size_t place : PlacesDeValeur(valeur)) cles.push_back(this->Items()[place].Cle);
    return cles;
  }

  void Vider() {
    FIndexParValeur.clear();
    this->Clear();
  }

 protected:
  TTableCouples() = default;
  explicit TTableCouples(V defaut) : FDefaut(std::move(defaut)) {}

  std::vector<Couple>& Changer() {
    FIndexParValeur.clear();
    return this->Ecrire();
  }
  void Supprimer(Integer index) {
    std::vector<Couple>& couples = Changer();
    couples.erase(couples.begin() + index);
  }
  // The value of the key, inserted with the default value when absent.
  V& ValeurModifiable(K cle) {
    const std::size_t place = Place(cle);
    std::vector<Couple>& couples = Changer();
    if (!EstEn(place, cle)) {
      couples.insert(couples.begin() + static_cast<std::ptrdiff_t>(place), Couple{std::move(cle), FDefaut});
    }
    return couples[place].Valeur;
  }
  // Where the key stands or would be inserted.
  std::size_t Place(Cherchee cle) const {
    const auto avant = [](const Couple& couple, Cherchee c) { return TOrdreCle()(couple.Cle, c); };
    const auto couples = this->Items();
    return static_cast<std::size_t>(std::lower_bound(couples.begin(), couples.end(), cle, avant) - couples.begin());
  }
  bool EstEn(std::size_t place, Cherchee cle) const {
    return place < this->Items().size() && !TOrdreCle()(cle, this->Items()[place].Cle);
  }

 private:
  auto ValeurEn() const {
    return [this](std::size_t place) -> const V& { return this->Items()[place].Valeur; };
  }
  const std::vector<std::size_t>& IndexParValeur() const {
    if (FIndexParValeur.size() != this->Items().size()) {
      FIndexParValeur.resize(this->Items().size());
      std::iota(FIndexParValeur.begin(), FIndexParValeur.end(), 0);
      std::ranges::stable_sort(FIndexParValeur, TOrdreValeur(), ValeurEn());
    }
    return FIndexParValeur;
  }
  auto PlacesDeValeur(const V& valeur) const {
    return std::ranges::equal_range(IndexParValeur(), valeur, TOrdreValeur(), ValeurEn());
  }

  V FDefaut{};
  mutable std::vector<std::size_t> FIndexParValeur;  // empty after a change
};

// Every key has a value: the default one, unless another was set. Setting the default value removes the key.
// Objects are held by shared_ptr, and go with the last pair that holds them.
template <typename K, typename V, typename TOrdreCle = Ordre<K>, typename TOrdreValeur = Ordre<V>>
class TAssociation : public TTableCouples<K, V, TOrdreCle, TOrdreValeur> {
  using Base = TTableCouples<K, V, TOrdreCle, TOrdreValeur>;

 public:
  using typename Base::Cherchee;
  using typename Base::Couple;

  TAssociation() = default;
  explicit TAssociation(V defaut) : Base(std::move(defaut)) {}

  Integer NombreCles() const { return this->Count(); }
  void SetValeur(K cle, V valeur) {
    if (valeur != this->Defaut()) {
      this->ValeurModifiable(std::move(cle)) = std::move(valeur);
    } else if (const Integer index = this->IndexOf(cle); index >= 0) {
      this->Supprimer(index);
    }
  }
  // The greatest key that is not above this one.
  std::optional<K> ChercherCle(Cherchee cle) const {
    const std::size_t place = this->Place(cle);
    if (this->EstEn(place, cle)) return this->Items()[place].Cle;
    if (place == 0) return {};
    return this->Items()[place - 1].Cle;
  }

  // Removes the key when it holds this very value; false otherwise.
  bool DetacherAssociation(Cherchee cle, const V& valeur) {
    const Integer index = this->IndexOf(cle);
    if (index < 0 || this->GetItem(index).Valeur != valeur) return false;
    this->Supprimer(index);
    return true;
  }
  // Removes the pairs of which `condition(cle, valeur)` is true; answers how many.
  template <typename Condition>
  Integer EnleverSi(Condition condition) {
    return static_cast<Integer>(
        std::erase_if(this->Changer(), [&](const Couple& couple) { return condition(couple.Cle, couple.Valeur); }));
  }
  // Adds the pairs of another association, up to the first key that has another value here: false then. False at once
  // when the default values differ.
  bool Fusionner(const TAssociation& source) {
    if (source.Defaut() != this->Defaut()) return false;
    for (const auto& [cle, valeur] : source) {
      V& presente = this->ValeurModifiable(cle);
      if (presente != valeur && presente != this->Defaut()) return false;
      presente = valeur;
    }
    return true;
  }
};

using TAssociationCardinalCardinal = TAssociation<Cardinal, Cardinal>;
using TAssociationCardinalString = TAssociation<Cardinal, std::string>;
using TAssociationStringCardinal = TAssociation<std::string, Cardinal>;
template <typename T>
using TAssociationCardinalObjet = TAssociation<Cardinal, std::shared_ptr<T>>;
template <typename T>
using TAssociationStringObject = TAssociation<std::string, std::shared_ptr<T>>;
