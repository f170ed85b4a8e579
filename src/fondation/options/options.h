#pragma once

#include <filesystem>
#include <functional>
#include <span>
#include <vector>

#include "fondation/options/proprietes.h"

class OptionDeclaree;

// A table of switches for developers and support, each declared once, as a member:
//
//   struct TOptionsWrapperHttp : TOptionsWrapper {
//     TOptionsWrapperHttp() : TOptionsWrapper("TOptionsWrapperHttp", "Options HTTP") {}
//     TOption<bool> Debug{*this, "debug", false, "page de debug"};
//   };
//
// Code reads the members. An editor works on a copy of the values: Initialiser takes it, Valider puts it back. In it
// options are numbered from 0 in the order of their paths. The file, named after the table, holds the copy.
class TOptionsWrapper {
 public:
  // Lets the user change a value; true when he did. `noms`: the values of an enumeration or of a set, else empty.
  using Saisir =
      std::function<bool(TypeValeurProp& valeur, const std::string& titre, std::span<const std::string_view> noms)>;

  TOptionsWrapper(std::string_view classe, std::string_view nomOptions) : FClasse(classe), FNomOptions(nomOptions) {}
  TOptionsWrapper(const TOptionsWrapper&) = delete;
  TOptionsWrapper& operator=(const TOptionsWrapper&) = delete;

  void Initialiser();
  void Valider();

  std::size_t NbOptions() const { return FValeurs.Feuilles().size(); }
  std::pair<std::string, TypeValeurProp> GetOption(std::size_t numero) const { return FValeurs.Feuilles().at(numero); }
  std::string GetDescriptionOption(std::size_t numero) const;
  std::string GetNomTypeOption(std::size_t numero) const;
  std::string GetTexteValeurOption(std::size_t numero) const;
  bool EstValeurParDefaut(std::size_t numero) const;
  void AffecterValeurParDefautAOptionNumero(std::size_t numero);
  void EditerOptionNumero(std::size_t numero, const Saisir& saisir);  // a Boolean changes without a question

  std::filesystem::path FichierSauvegarde(const std::filesystem::path& dossier) const;
  void ToFile(const std::filesystem::path& dossier) const;  // what cannot be written is left
  void DeleteFile(const std::filesystem::path& dossier) const;
  // Reads the file into the options, if there is one and `confirmer` agrees to the question. A file that cannot be read
  // is deleted.
  void FromFile(const std::filesystem::path& dossier, const std::function<bool(const std::string&)>& confirmer);

 private:
  friend class OptionDeclaree;
  const OptionDeclaree& OptionNumero(std::size_t numero) const;

  std::string FClasse;
  std::string FNomOptions;
  std::vector<OptionDeclaree*> FOptions;
  TProprietes FValeurs;
};

class OptionDeclaree {
 public:
  OptionDeclaree(TOptionsWrapper& table, std::string_view chemin, std::string_view description)
      : Chemin(chemin), Description(description) {
    table.FOptions.push_back(this);
  }
  OptionDeclaree(const OptionDeclaree&) = delete;
  OptionDeclaree& operator=(const OptionDeclaree&) = delete;
  virtual ~OptionDeclaree() = default;

  const std::string Chemin;
  const std::string Description;

  virtual TypeValeurProp Valeur() const = 0;
  virtual TypeValeurProp ValeurParDefaut() const = 0;
  virtual void Affecter(const TypeValeurProp& valeur) = 0;
  // Of an enumeration, or of what a set holds; else empty.
  virtual std::string_view NomType() const = 0;
  virtual std::span<const std::string_view> NomsValeurs() const = 0;
};

// The description of an option that only other programs read, from the same file. Any other one is read somewhere.
std::string SansEffetIci(std::string_view description);

// How the type of an option stands in the tree, and what its values are called there. An enumeration is an Integer, a
// set of its values a set of numbers.
template <typename T>
struct FormeOption {
  static constexpr std::string_view kNomType{};
  static std::span<const std::string_view> Noms() { return {}; }
  static TypeValeurProp EnProp(const T& valeur) { return valeur; }
  static T DepuisProp(const TypeValeurProp& valeur) { return TProprietes::Valeur<T>(valeur); }
};
template <Enumere E>
struct FormeOption<E> {
  static constexpr std::string_view kNomType = kNomEnumeration<E>;
  static std::span<const std::string_view> Noms() { return enumerations::kNoms<E>; }
  static TypeValeurProp EnProp(E valeur) { return static_cast<Integer>(valeur); }
  static E DepuisProp(const TypeValeurProp& valeur) {
    const E lue = static_cast<E>(TProprietes::Valeur<Integer>(valeur));
    if (NomValeur(lue).empty()) throw EExceptionPropriete("Valeur inconnue de " + std::string(kNomType));
    return lue;
  }
};
template <Enumere E>
struct FormeOption<EnsembleDe<E>> : FormeOption<E> {
  static TypeValeurProp EnProp(const EnsembleDe<E>& valeur) {
    TypeByteSet numeros;
    for (const E membre : valeur) numeros.Ajouter(static_cast<std::uint8_t>(membre));
    return numeros;
  }
  static EnsembleDe<E> DepuisProp(const TypeValeurProp& valeur) {
    EnsembleDe<E> ensemble;
    for (const std::uint8_t numero : TProprietes::Valeur<TypeByteSet>(valeur)) {
      if (numero < EnsembleDe<E>::kNombre) ensemble.Ajouter(static_cast<E>(numero));
    }
    return ensemble;
  }
};

// Behaves as the value that it holds.
template <typename T>
class TOption : public OptionDeclaree {
 public:
  TOption(TOptionsWrapper& table, std::string_view chemin, T defaut, std::string_view description)
      : OptionDeclaree(table, chemin, description), FDefaut(defaut), FValeur(std::move(defaut)) {}

  TOption& operator=(T valeur) {
    FValeur = std::move(valeur);
    return *this;
  }
  operator const T&() const { return FValeur; }

  TypeValeurProp Valeur() const override { return FormeOption<T>::EnProp(FValeur); }
  TypeValeurProp ValeurParDefaut() const override { return FormeOption<T>::EnProp(FDefaut); }
  void Affecter(const TypeValeurProp& valeur) override { FValeur = FormeOption<T>::DepuisProp(valeur); }
  std::string_view NomType() const override { return FormeOption<T>::kNomType; }
  std::span<const std::string_view> NomsValeurs() const override { return FormeOption<T>::Noms(); }

 private:
  const T FDefaut;
  T FValeur;
};
