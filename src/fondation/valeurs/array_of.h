#pragma once

#include <algorithm>
#include <limits>
#include <vector>

#include "fondation/valeurs/parametres.h"

// An array that travels with its settings: the part that does not know the type of the elements. Indexes count from 0;
// what is asked outside the array, or against its settings, is refused without a word.
class TCustomArray : public TObjetSerialisable {
 public:
  bool LibererElements = false;  // a byte of the format; elements are shared
  bool TraceActive = true;

  virtual Integer NombreElements() const = 0;
  virtual void Vider() = 0;
  virtual void ExtraireElement(Integer indice) = 0;  // removes it
  virtual void EchangerElements(Integer indice1, Integer indice2) = 0;
  virtual void DeplacerElement(Integer source, Integer destination) = 0;  // refused when the array stays sorted
  virtual bool EstValeurNulle(Integer indice) const = 0;

  // Capacity and step by which it grows are stored; memory does not depend on them.
  Integer Taille() const { return FTaille; }
  void SetTaille(Integer taille) {
    if (taille > NombreElements()) FTaille = taille;
  }
  void Compacter() { FTaille = NombreElements(); }
  Integer IncrementTaille() const { return FOrdre.IncrementTaille; }
  void SetIncrementTaille(Integer increment) { FOrdre.IncrementTaille = increment; }

  // Whether the elements are in order now, under which comparison, and whether they must stay so.
  bool Trie() const { return FOrdre.Trie; }
  Integer ModeComparaison() const { return FOrdre.Mode; }
  const TObject& ParamComparaison() const { return FOrdre.Param; }
  bool ToujoursTrie() const { return FOrdre.ToujoursTrie; }
  bool DoublonsAutorises() const { return FOrdre.DoublonsAutorises; }

  void SetModeComparaison(Integer mode) { ChangerComparaison(mode, FOrdre.Param); }
  void SetParamComparaison(const TObject& param) { ChangerComparaison(FOrdre.Mode, param); }
  void SetToujoursTrie(bool toujoursTrie);    // false allows duplicates again
  void SetDoublonsAutorises(bool autorises);  // false sorts; duplicates that are there stay, and stay allowed
  void Trier() { Trier(FOrdre.Mode, FOrdre.Param); }
  void Trier(Integer mode, const TObject& param = nullptr);  // duplicates found become allowed
  bool IlYADesDoublons() const { return IlYADesDoublons(FOrdre.Mode, FOrdre.Param); }
  bool IlYADesDoublons(Integer mode, const TObject& param = nullptr) const;

  virtual std::shared_ptr<TCustomArray> Dupliquer() const = 0;
  // Another array of the same type, else EInvalidCast.
  virtual void Assign(const TCustomArray& tableau) = 0;
  virtual void Ajouter(const TCustomArray& tableau) = 0;
  virtual void Enlever(const TCustomArray& tableau) = 0;

  // The elements by way of a parameter of their type, else EInvalidCast.
  virtual void GetElementParam(Integer indice, TCustomParametre& valeur) const = 0;
  virtual void SetElementParam(Integer indice, const TCustomParametre& valeur) = 0;
  virtual void InsererElementParam(const TCustomParametre& valeur, Integer indice) = 0;
  virtual Integer AjouterElementParam(const TCustomParametre& valeur) = 0;
  virtual Integer SupprimerValeurParam(const TCustomParametre& valeur, Integer maximum) = 0;
  bool SupprimerElementParam(const TCustomParametre& valeur) { return SupprimerValeurParam(valeur, -1) > 0; }
  virtual bool ChercherElementParam(const TCustomParametre& valeur, Integer mode, const TObject& param, Integer& indice,
                                    Integer depart = 0, bool croissant = true) const = 0;
  bool ElementParamExiste(const TCustomParametre& valeur) const {
    Integer indice;
    return ChercherElementParam(valeur, FOrdre.Mode, FOrdre.Param, indice);
  }

  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;
  std::string TraceDebug() const override;  // empty when TraceActive is off

 protected:
  struct Ordre {
    Integer IncrementTaille = 100;
    Integer Mode = 0;
    TObject Param;
    bool Trie = true;
    bool ToujoursTrie = false;
    bool DoublonsAutorises = true;
  };

  bool EstTrieSelon(Integer mode, const TObject& param) const {
    return FOrdre.Trie && FOrdre.Mode == mode && FOrdre.Param == param;
  }
  void Agrandir();  // before an element comes in
  virtual void TrierElements() = 0;
  virtual bool EstEnOrdre() const = 0;
  virtual bool ContientDesEgaux(Integer mode) const = 0;
  virtual std::string TracerElement(Integer indice) const = 0;
  virtual void SerialiserElements(IFormatter& formatter, FormatSerialisation format) const = 0;
  virtual void DeserialiserElements(Lecteur& lecteur, FormatSerialisation format, std::size_t nombre) = 0;

  Integer FTaille = 0;
  Ordre FOrdre;

 private:
  void ChangerComparaison(Integer mode, const TObject& param);
};

template <typename T>
class TArrayOf : public TCustomArray {
 public:
  using Methodes = TMethodes<T>;

  TArrayOf() = default;
  std::string_view NomClasse() const override {  // TParametreCardinal gives TArrayOfCardinal
    static const std::string nom = "TArrayOf" + std::string(Methodes::kParametre.substr(10));
    return nom;
  }

  const std::vector<T>& Items() const { return FElements; }
  void SetItems(std::vector<T> elements);  // leaves them unsorted, whatever the settings
  auto begin() const { return FElements.begin(); }
  auto end() const { return FElements.end(); }
  Integer NombreElements() const override { return static_cast<Integer>(FElements.size()); }
  T GetElement(Integer indice) const { return Existe(indice) ? FElements[Rang(indice)] : T{}; }
  bool EstValeurNulle(Integer indice) const override {
    return !Existe(indice) || Methodes::EstValeurNulle(FElements[Rang(indice)]);
  }

  void SetElement(Integer indice, T valeur);      // refused when the array stays sorted
  void InsererElement(T valeur, Integer indice);  // the same
  // Where the value went; where its equal is when duplicates are refused. In a sorted array it goes before its equals.
  Integer AjouterElement(T valeur);
  void AjouterElements(std::vector<T> valeurs) {
    for (T& valeur : valeurs) AjouterElement(std::move(valeur));
  }
  Integer SupprimerValeur(const T& valeur, Integer maximum);  // how many went; a negative maximum is no limit
  bool SupprimerElement(const T& valeur) { return SupprimerValeur(valeur, -1) > 0; }
  void ExtraireElement(Integer indice) override;
  void EchangerElements(Integer indice1, Integer indice2) override {
    std::swap(FElements.at(Rang(indice1)), FElements.at(Rang(indice2)));
  }
  void DeplacerElement(Integer source, Integer destination) override;
  void Vider() override { FElements.clear(); }

  // From `depart` upwards: the first equal element, or where the value would go. Downwards: the last equal element, or
  // the one that the value would follow. Fast when the array is sorted under that comparison.
  bool ChercherElement(const T& valeur, Integer& indice, Integer depart = 0, bool croissant = true) const {
    return ChercherElement(valeur, FOrdre.Mode, FOrdre.Param, indice, depart, croissant);
  }
  bool ChercherElement(const T& valeur, Integer mode, const TObject& param, Integer& indice, Integer depart = 0,
                       bool croissant = true) const;
  bool ElementExiste(const T& valeur) const {
    Integer indice;
    return ChercherElement(valeur, indice);
  }
  // Every element is in the other array; false for an empty one.
  bool EstInclusDans(const TArrayOf& contenant) const;
  bool MemesValeursQue(const TArrayOf& autre) const { return FElements == autre.FElements; }

  void Assign(const TCustomArray& tableau) override;
  std::shared_ptr<TCustomArray> Dupliquer() const override { return std::make_shared<TArrayOf>(*this); }
  void Ajouter(const TCustomArray& tableau) override { AjouterElements(EnTableau(tableau).Items()); }
  void Enlever(const TCustomArray& tableau) override {
    for (const T& valeur : std::vector<T>(EnTableau(tableau).Items())) SupprimerElement(valeur);
  }

  void GetElementParam(Integer indice, TCustomParametre& valeur) const override {
    EnParametre<T>(valeur).Valeur = GetElement(indice);
  }
  void SetElementParam(Integer indice, const TCustomParametre& valeur) override {
    SetElement(indice, EnParametre<T>(valeur).Valeur);
  }
  void InsererElementParam(const TCustomParametre& valeur, Integer indice) override {
    InsererElement(EnParametre<T>(valeur).Valeur, indice);
  }
  Integer AjouterElementParam(const TCustomParametre& valeur) override {
    return AjouterElement(EnParametre<T>(valeur).Valeur);
  }
  Integer SupprimerValeurParam(const TCustomParametre& valeur, Integer maximum) override {
    return SupprimerValeur(EnParametre<T>(valeur).Valeur, maximum);
  }
  bool ChercherElementParam(const TCustomParametre& valeur, Integer mode, const TObject& param, Integer& indice,
                            Integer depart, bool croissant) const override {
    return ChercherElement(EnParametre<T>(valeur).Valeur, mode, param, indice, depart, croissant);
  }

 protected:
  void TrierElements() override { std::stable_sort(FElements.begin(), FElements.end(), Avant(FOrdre.Mode)); }
  bool EstEnOrdre() const override { return std::is_sorted(FElements.begin(), FElements.end(), Avant(FOrdre.Mode)); }
  bool ContientDesEgaux(Integer mode) const override;
  std::string TracerElement(Integer indice) const override { return TracerValeur(FElements[Rang(indice)]); }
  void SerialiserElements(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserElements(Lecteur& lecteur, FormatSerialisation format, std::size_t nombre) override;

 private:
  static auto Avant(Integer mode) {
    return [mode](const T& a, const T& b) { return Methodes::Comparer(a, b, mode) < 0; };
  }
  static std::size_t Rang(Integer indice) { return static_cast<std::size_t>(indice); }
  static const TArrayOf& EnTableau(const TCustomArray& tableau);
  bool Existe(Integer indice) const { return indice >= 0 && Rang(indice) < FElements.size(); }
  void Placer(T valeur, Integer indice) {
    Agrandir();
    FElements.insert(FElements.begin() + indice, std::move(valeur));
  }

  std::vector<T> FElements;
};

using TArrayOfObject = TArrayOf<TObject>;
using TArrayOfInterface = TArrayOf<IInterface>;
using TArrayOfString = TArrayOf<std::string>;
using TArrayOfInteger = TArrayOf<Integer>;
using TArrayOfCardinal = TArrayOf<Cardinal>;
using TArrayOfDateTime = TArrayOf<TDateTime>;
using TArrayOfClass = TArrayOf<TClass>;

// Numbers of articles.
class TArrayOfNumero : public TArrayOfCardinal {
 public:
  TArrayOfNumero() = default;
  // Duplicates are refused only by an array that stays sorted.
  TArrayOfNumero(bool avecDoublons, bool toujoursTrie) {
    SetDoublonsAutorises(avecDoublons);
    SetToujoursTrie(toujoursTrie);
  }
  std::string_view NomClasse() const override { return "TArrayOfNumero"; }
  std::shared_ptr<TCustomArray> Dupliquer() const override { return std::make_shared<TArrayOfNumero>(*this); }
};

template <typename T>
void TArrayOf<T>::SetItems(std::vector<T> elements) {
  FElements = std::move(elements);
  FTaille = NombreElements();
  FOrdre.Trie = false;
}

template <typename T>
void TArrayOf<T>::SetElement(Integer indice, T valeur) {
  if (FOrdre.ToujoursTrie || !Existe(indice)) return;
  FElements[Rang(indice)] = std::move(valeur);
  FOrdre.Trie = false;
}

template <typename T>
void TArrayOf<T>::InsererElement(T valeur, Integer indice) {
  if (FOrdre.ToujoursTrie || indice < 0 || indice > NombreElements()) return;
  Placer(std::move(valeur), indice);
  FOrdre.Trie = false;
}

template <typename T>
Integer TArrayOf<T>::AjouterElement(T valeur) {
  Integer indice = NombreElements();
  if (!FOrdre.ToujoursTrie) {
    InsererElement(std::move(valeur), indice);
  } else if (!ChercherElement(valeur, indice) || FOrdre.DoublonsAutorises) {
    Placer(std::move(valeur), indice);
  }
  return indice;
}

template <typename T>
Integer TArrayOf<T>::SupprimerValeur(const T& valeur, Integer maximum) {
  const T cherchee = valeur;  // it may be the element that goes
  Integer nombre = 0;
  for (Integer indice = 0; nombre != maximum && ChercherElement(cherchee, indice, indice); ++nombre) {
    ExtraireElement(indice);
  }
  return nombre;
}

template <typename T>
void TArrayOf<T>::ExtraireElement(Integer indice) {
  if (Existe(indice)) FElements.erase(FElements.begin() + indice);
}

template <typename T>
void TArrayOf<T>::DeplacerElement(Integer source, Integer destination) {
  if (FOrdre.ToujoursTrie || source == destination || !Existe(source) || !Existe(destination)) return;
  T valeur = std::move(FElements[Rang(source)]);
  ExtraireElement(source);
  InsererElement(std::move(valeur), destination);
}

template <typename T>
bool TArrayOf<T>::ChercherElement(const T& valeur, Integer mode, const TObject& param, Integer& indice, Integer depart,
                                  bool croissant) const {
  indice = depart;
  if (!Existe(depart)) return false;
  const auto egal = [&](const T& element) { return Methodes::Comparer(valeur, element, mode) == 0; };
  const auto debut = FElements.begin();
  const auto limite = debut + depart;
  if (croissant) {
    const auto trouve = EstTrieSelon(mode, param) ? std::lower_bound(limite, FElements.end(), valeur, Avant(mode))
                                                  : std::find_if(limite, FElements.end(), egal);
    indice = static_cast<Integer>(trouve - debut);
    return trouve != FElements.end() && egal(*trouve);
  }
  const auto apres = EstTrieSelon(mode, param)
                         ? std::upper_bound(debut, limite + 1, valeur, Avant(mode))
                         : std::find_if(std::make_reverse_iterator(limite + 1), FElements.rend(), egal).base();
  indice = static_cast<Integer>(apres - debut) - 1;
  return apres != debut && egal(*(apres - 1));
}

template <typename T>
bool TArrayOf<T>::EstInclusDans(const TArrayOf& contenant) const {
  return !FElements.empty() &&
         std::all_of(begin(), end(), [&](const T& valeur) { return contenant.ElementExiste(valeur); });
}

template <typename T>
const TArrayOf<T>& TArrayOf<T>::EnTableau(const TCustomArray& tableau) {
  if (const auto* type = dynamic_cast<const TArrayOf*>(&tableau)) return *type;
  throw EInvalidCast(TArrayOf().NomClasse(), tableau.NomClasse());
}

template <typename T>
void TArrayOf<T>::Assign(const TCustomArray& tableau) {
  FElements = EnTableau(tableau).FElements;
  LibererElements = tableau.LibererElements;
  TraceActive = tableau.TraceActive;
  FOrdre = EnTableau(tableau).FOrdre;
  FTaille = NombreElements();
}

template <typename T>
bool TArrayOf<T>::ContientDesEgaux(Integer mode) const {
  const auto egaux = [mode](const T& a, const T& b) { return Methodes::Comparer(a, b, mode) == 0; };
  if (EstTrieSelon(mode, FOrdre.Param)) return std::adjacent_find(begin(), end(), egaux) != end();
  std::vector<T> elements = FElements;
  std::stable_sort(elements.begin(), elements.end(), Avant(mode));
  return std::adjacent_find(elements.begin(), elements.end(), egaux) != elements.end();
}

template <typename T>
void TArrayOf<T>::SerialiserElements(IFormatter& formatter, FormatSerialisation format) const {
  for (const T& element : FElements) Methodes::Serialiser(element, formatter, format);
}

template <typename T>
void TArrayOf<T>::DeserialiserElements(Lecteur& lecteur, FormatSerialisation format, std::size_t nombre) {
  FElements.reserve(nombre);
  for (; nombre > 0; --nombre) FElements.push_back(Methodes::Deserialiser(lecteur, format));
}
