#pragma once

#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "fondation/valeurs/ensemble_de.h"
#include "plateforme/textes.h"
#include "plateforme/types.h"

class TProprietes;

// The values of a property, in the order of the kinds that messages and files count.
struct TypeBlob {
  Octets octets;
  bool operator==(const TypeBlob&) const = default;
};
using TypeByteSet = EnsembleDe<std::uint8_t>;
using SousProprietes = std::shared_ptr<TProprietes>;  // equal when they are the same tree
using TypeValeurProp = std::variant<Integer, Cardinal, std::int64_t, double, std::string, bool, SousProprietes,
                                    TypeByteSet, TypeBlob, TDateTime>;
enum class TypeTypeProp {
  tvInteger,
  tvCardinal,
  tvInt64,
  tvExtended,
  tvString,
  tvBoolean,
  tvProprietes,
  tvSet,
  tvBlob,
  tvTDateTime
};
inline TypeTypeProp TypeProp(const TypeValeurProp& valeur) { return static_cast<TypeTypeProp>(valeur.index()); }

struct EExceptionPropriete : std::runtime_error {
  using std::runtime_error::runtime_error;
};
struct EExceptionProprieteTypeMismatch : EExceptionPropriete {
  EExceptionProprieteTypeMismatch(std::size_t attendu, std::size_t trouve);
};
struct EExceptionProprieteInexistante : EExceptionPropriete {
  using EExceptionPropriete::EExceptionPropriete;
};
struct EExceptionProprietePathInvalide : EExceptionPropriete {
  using EExceptionPropriete::EExceptionPropriete;
};

// Values by name and sub-trees of them: "reseau.taille" is the value "taille" of the sub-tree "reseau". Names in French
// order, letter case ignored. A path that begins with "." or leads through a plain value throws.
class TProprietes {
 public:
  struct Ordre {
    using is_transparent = void;
    bool operator()(std::string_view a, std::string_view b) const { return ComparerTextes(a, b) < 0; }
  };
  using Niveau = std::map<std::string, TypeValeurProp, Ordre>;

  // Both create the sub-trees that are missing; Ajouter throws EDoublon when the name is taken.
  void Ajouter(std::string_view chemin, TypeValeurProp valeur) { Stocker(chemin, std::move(valeur), false); }
  void Affecter(std::string_view chemin, TypeValeurProp valeur) { Stocker(chemin, std::move(valeur), true); }

  const TypeValeurProp* Trouver(std::string_view chemin) const;           // null when absent
  const TypeValeurProp& GetAvecException(std::string_view chemin) const;  // EExceptionProprieteInexistante
  bool ProprieteExiste(std::string_view chemin) const;                    // throws for no path
  // A value of another type throws EExceptionProprieteTypeMismatch.
  template <typename T>
  T Get(std::string_view chemin, T defaut) const {
    const TypeValeurProp* valeur = Trouver(chemin);
    return valeur ? Valeur<T>(*valeur) : defaut;
  }
  template <typename T>
  static const T& Valeur(const TypeValeurProp& valeur) {
    if (const T* typee = std::get_if<T>(&valeur)) return *typee;
    throw EExceptionProprieteTypeMismatch(TypeValeurProp(T()).index(), valeur.index());
  }

  bool Supprimer(std::string_view chemin, bool supprimerProprietesVides);  // true when it was there
  SousProprietes DetacherSousPropriete(std::string_view chemin);           // null when there is no such sub-tree
  void Vider() { FProps.clear(); }
  TProprietes CreerCopie() const;  // sub-trees are copied too

  std::size_t NbProprietes() const { return FProps.size(); }  // of this level
  const Niveau& Props() const { return FProps; }
  const Niveau::value_type& GetPropNumero(std::size_t numero) const;
  // Every value that is no sub-tree, with its whole path.
  std::vector<std::pair<std::string, TypeValeurProp>> Feuilles() const;

  // Takes the values that the source has for what is here; with `purgerSource` they leave it.
  void Update(TProprietes& source, bool purgerSource);

 private:
  void Stocker(std::string_view chemin, TypeValeurProp valeur, bool remplacer);

  Niveau FProps;
};

// A list is a sub-tree whose names are "_0", "_1"...
template <typename T>
SousProprietes TableauEnProprietes(const std::vector<T>& valeurs) {
  const auto proprietes = std::make_shared<TProprietes>();
  for (std::size_t i = 0; i < valeurs.size(); ++i) proprietes->Ajouter("_" + std::to_string(i), valeurs[i]);
  return proprietes;
}
template <typename T>
std::vector<T> ProprietesEnTableau(const TProprietes& proprietes) {
  std::vector<T> valeurs;
  for (std::size_t i = 0; i < proprietes.NbProprietes(); ++i) {
    valeurs.push_back(TProprietes::Valeur<T>(proprietes.GetAvecException("_" + std::to_string(i))));
  }
  return valeurs;
}

// Keeps a tree somewhere.
class TSauvegardeur {
 public:
  virtual ~TSauvegardeur() = default;
  virtual void Lire(TProprietes& proprietes) = 0;  // in place of what it holds
  virtual void Ecrire(const TProprietes& proprietes) = 0;
  // Reads the values that `reference` knows into it, and answers the others.
  TProprietes MettreAJour(TProprietes& reference);
};
