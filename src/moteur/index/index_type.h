#pragma once

#include <tuple>

#include "moteur/tables/xi.h"

// An index is a member of its table, named after what it finds:
//
//   IndexUnique<&R::NumeroSiteA, &R::NumeroSiteB> FIndexParSiteAEtSiteB{*this};
//   IndexMultiple<Decroissant<&R::Date>, Dans<&R::Adresse, &TypeAdresse::Ville>> FIndexParDateEtVille{*this};
//
// Its fields are among those that the table declares. It is sorted when first asked, and follows the table from then
// on.

namespace interne_moteur {

template <auto Groupe, auto Membre>
struct ChampImbrique {};
template <auto Champ>
struct ChampInverse {};

// The field of a record that one item of a key stands for.
template <typename T>
struct AccesChamp;
template <typename R, typename V>
struct AccesChamp<V R::*> {
  using Article = R;
  using Valeur = V;
  static constexpr bool kInverse = false;
  static V& De(V R::*membre, R& article) { return article.*membre; }
};
template <typename R, typename S, S R::*Groupe, typename V, V S::*Membre>
struct AccesChamp<ChampImbrique<Groupe, Membre>> {
  using Article = R;
  using Valeur = V;
  static constexpr bool kInverse = false;
  static V& De(ChampImbrique<Groupe, Membre>, R& article) { return article.*Groupe.*Membre; }
};
template <auto Champ>
using AccesA = AccesChamp<std::remove_const_t<decltype(Champ)>>;
template <auto Champ>
struct AccesChamp<ChampInverse<Champ>> : AccesA<Champ> {
  static constexpr bool kInverse = true;
  static auto& De(ChampInverse<Champ>, typename AccesA<Champ>::Article& article) {
    return AccesA<Champ>::De(Champ, article);
  }
};

}  // namespace interne_moteur

template <auto Groupe, auto Membre>
inline constexpr interne_moteur::ChampImbrique<Groupe, Membre> Dans;
template <auto Champ>
inline constexpr interne_moteur::ChampInverse<Champ> Decroissant;

// What every index answers about its order. Ranks run from 1.
class OrdreTable {
 public:
  OrdreTable(const OrdreTable&) = delete;
  OrdreTable& operator=(const OrdreTable&) = delete;

  TCardinalDynArray NumerosArticles() const { return FIndex.NumerosArticles(); }
  Cardinal NombreArticles() const { return FIndex.NombreArticles(); }
  Cardinal NumeroDuRang(Cardinal rang) const { return FIndex.NumeroDuRang(rang); }      // 0 when out of range
  Cardinal RangDuNumero(Cardinal numero) const { return FIndex.RangDuNumero(numero); }  // 0 when absent
  TCardinalDynArray TrierNumeros(const TCardinalDynArray& numeros) const { return FIndex.TrierNumeros(numeros); }
  Cardinal Identifiant() const { return static_cast<Cardinal>(FIndex.Identifiant()); }  // by which a refusal names it

  const TIndexComparaison& Ordre() const { return FIndex; }
  operator const TIndexXi&() const { return FIndex; }  // for the cursor

 protected:
  OrdreTable(const TXi& table, const TIndexComparaison& index) : FTable(table), FIndex(index) {}

  const TXi& FTable;
  const TIndexComparaison& FIndex;
};

// Lookups take values for the first fields of the key, as many as wanted. Texts are equal whatever their letter case.
template <bool Unique, auto... Champs>
class IndexType : public OrdreTable {
  template <std::size_t I>
  static constexpr auto kChamp = std::get<I>(std::tuple(Champs...));
  using R = typename interne_moteur::AccesA<kChamp<0>>::Article;

 public:
  explicit IndexType(TXi& table) : OrdreTable(table, Declarer(table, nullptr)) {}
  // Holds some articles only, or some as unique and others not.
  IndexType(TXi& table, TypeModeIndexation (*mode)(const R&))
      : OrdreTable(table, Declarer(table, [mode](const void* a) { return mode(*static_cast<const R*>(a)); })) {}

  template <typename... V>
  Cardinal Trouver(const V&... valeurs) const {  // the first one, 0 when none
    return FIndex.TrouverNumero(Masque(std::index_sequence_for<V...>(), valeurs...), sizeof...(V));
  }
  // Copies nothing, and throws when it is walked after the table has changed: Lister is for loops that change it.
  template <typename... V>
  PlageArticles Egaux(const V&... valeurs) const {
    return FIndex.Egaux(Masque(std::index_sequence_for<V...>(), valeurs...), sizeof...(V));
  }
  template <typename... V>
  TCardinalDynArray Lister(const V&... valeurs) const {
    return FIndex.TrouverNumeros(Masque(std::index_sequence_for<V...>(), valeurs...), sizeof...(V));
  }
  template <typename... V>
  Cardinal Compter(const V&... valeurs) const {
    return FIndex.NombreArticlesEgaux(Masque(std::index_sequence_for<V...>(), valeurs...), sizeof...(V));
  }
  // One field of each of them.
  template <typename C, typename... V>
  std::vector<C> Extraire(C R::*champ, const V&... valeurs) const {
    std::vector<C> extraits;
    for (const Cardinal n : Egaux(valeurs...)) extraits.push_back(static_cast<const R*>(FTable.Contenu(n))->*champ);
    return extraits;
  }

 private:
  template <auto Champ>
  static auto& De(void* article) {
    return interne_moteur::AccesA<Champ>::De(Champ, *static_cast<R*>(article));
  }
  static const TIndexComparaison& Declarer(TXi& table, TIndexComparaison::Mode mode) {
    std::vector<CleIndex::Critere> criteres = {CleIndex::Critere{&table.ChampIndexable(&De<Champs>(table.Masque())),
                                                                 interne_moteur::AccesA<Champs>::kInverse}...};
    return table.DeclarerIndex(CleIndex(std::move(criteres)), Unique, std::move(mode));
  }

  template <std::size_t... I, typename... V>
  const void* Masque(std::index_sequence<I...>, const V&... valeurs) const {
    static_assert(sizeof...(V) >= 1 && sizeof...(V) <= sizeof...(Champs), "one value for each of the first fields");
    (Poser(De<kChamp<I>>(FTable.Masque()), valeurs, I), ...);
    return FTable.Masque();
  }
  template <typename T>
  requires(!std::same_as<T, std::string>) static void Poser(T& champ, const std::type_identity_t<T>& valeur,
                                                            std::size_t) {
    champ = valeur;
  }
  void Poser(std::string& champ, std::string_view valeur, std::size_t rang) const {
    champ = valeur;
    FIndex.Cle().Criteres()[rang].champ->Couper(FTable.Masque());
  }
};

template <auto... Champs>
using IndexUnique = IndexType<true, Champs...>;
template <auto... Champs>
using IndexMultiple = IndexType<false, Champs...>;

// In the order of a routine: `niveau` is the number of key fields to compare, 0 for all.
template <typename R>
class IndexParMethode : public OrdreTable {
 public:
  IndexParMethode(TXi& table, bool unique, int (*comparer)(const R&, const R&, int niveau))
      : OrdreTable(table, table.DeclarerIndex(CleIndex([comparer](const void* a, const void* b, int niveau) {
                                                return comparer(*static_cast<const R*>(a), *static_cast<const R*>(b),
                                                                niveau);
                                              }),
                                              unique, nullptr)) {}

  // Only the fields that the routine compares are read.
  Cardinal Trouver(const R& cle, int niveau = 0) const { return FIndex.TrouverNumero(&cle, niveau); }
  PlageArticles Egaux(const R& cle, int niveau = 0) const { return FIndex.Egaux(&cle, niveau); }
};
