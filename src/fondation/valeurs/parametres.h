#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "fondation/resultats/resultat.h"
#include "fondation/valeurs/methodes.h"

// A parameter, an array or an object is not of the class that the operation needs.
struct EInvalidCast : std::runtime_error {
  EInvalidCast(std::string_view attendue, std::string_view trouvee);
};

// A named value that travels: a property of a network order, a changed setting, an element of an array.
class TCustomParametre : public TObjetSerialisable {
 public:
  std::string Nom;
  bool LibererValeur = false;  // a byte of the format; values are shared
  Integer IndiceParcours = 0;  // free for the users of the parameter
  bool TraceActive = true;     // when off, TraceDebug is empty

  // The format Elements keeps the value alone.
  void Serialiser(IFormatter& formatter, FormatSerialisation format) const override;
  void Deserialiser(Lecteur& lecteur, FormatSerialisation format) override;
  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;
  virtual void SerialiserValeur(IFormatter& formatter, FormatSerialisation format) const = 0;
  virtual void DeserialiserValeur(Lecteur& lecteur, FormatSerialisation format) = 0;

  // Name, LibererValeur and value of another parameter of the same type, else EInvalidCast.
  virtual void Assign(const TCustomParametre& source) = 0;

  virtual std::string TexteValeur() const = 0;  // for traces
};
using TCustomParametres = std::vector<std::shared_ptr<TCustomParametre>>;

template <typename T>
class TParametre : public TCustomParametre {
 public:
  using Methodes = TMethodes<T>;

  TParametre() = default;
  explicit TParametre(T valeur) : Valeur(std::move(valeur)) { EstTemporaire = true; }
  TParametre(std::string_view nom, T valeur) : TParametre(std::move(valeur)) { Nom = nom; }

  T Valeur{};

  std::string_view NomClasse() const override { return Methodes::kParametre; }
  void SerialiserValeur(IFormatter& formatter, FormatSerialisation format) const override {
    Methodes::Serialiser(Valeur, formatter, format);
  }
  void DeserialiserValeur(Lecteur& lecteur, FormatSerialisation format) override {
    Valeur = Methodes::Deserialiser(lecteur, format);
  }
  void Assign(const TCustomParametre& source) override;
  std::string TexteValeur() const override { return Methodes::Texte(Valeur); }
  std::string TraceDebug() const override {
    return TraceActive ? TCustomParametre::TraceDebug() + IndenterTrace(TracerValeur(Valeur)) : std::string();
  }
};

using TParametreInteger = TParametre<Integer>;
using TParametreCardinal = TParametre<Cardinal>;
using TParametreInt64 = TParametre<std::int64_t>;
using TParametreBooleen = TParametre<bool>;
using TParametreDateTime = TParametre<TDateTime>;
using TParametreReal = TParametre<double>;
using TParametreSingle = TParametre<float>;
using TParametreString = TParametre<std::string>;
using TParametreClass = TParametre<TClass>;
using TParametreObject = TParametre<TObject>;
using TParametreInterface = TParametre<IInterface>;

// The parameter as one of that type, else EInvalidCast.
template <typename T>
const TParametre<T>& EnParametre(const TCustomParametre& parametre) {
  if (const auto* typee = dynamic_cast<const TParametre<T>*>(&parametre)) return *typee;
  throw EInvalidCast(TMethodes<T>::kParametre, parametre.NomClasse());
}
template <typename T>
TParametre<T>& EnParametre(TCustomParametre& parametre) {
  return const_cast<TParametre<T>&>(EnParametre<T>(std::as_const(parametre)));
}

template <typename T>
void TParametre<T>::Assign(const TCustomParametre& source) {
  Valeur = EnParametre<T>(source).Valeur;
  Nom = source.Nom;
  LibererValeur = source.LibererValeur;
}

// The parameters of a change, by name: letter case counts.
class TDictionnaireParametres {
 public:
  using Parametres = std::map<std::string, std::shared_ptr<TCustomParametre>, OrdreOrdinal>;

  void Ajouter(std::shared_ptr<TCustomParametre> parametre);         // under its Nom, in place of what was there
  const TCustomParametre* GetParametre(std::string_view nom) const;  // null when absent
  std::size_t NombreCles() const { return FParametres.size(); }
  void Vider() { FParametres.clear(); }
  Parametres::const_iterator begin() const { return FParametres.begin(); }
  Parametres::const_iterator end() const { return FParametres.end(); }

  // False, and the value untouched, when the name is absent. A parameter of another type throws EInvalidCast.
  template <typename T>
  bool TryGet(std::string_view nom, T& valeur) const {
    const TCustomParametre* parametre = GetParametre(nom);
    if (parametre) valeur = EnParametre<T>(*parametre).Valeur;
    return parametre != nullptr;
  }
  // The same, but an absent name throws EExceptionLectureFichier.
  template <typename T>
  T Get(std::string_view nom) const {
    return EnParametre<T>(Exiger(nom)).Valeur;
  }
  bool GetBoolean(std::string_view nom) const { return Get<bool>(nom); }
  Integer GetInteger(std::string_view nom) const { return Get<Integer>(nom); }
  Cardinal GetCardinal(std::string_view nom) const { return Get<Cardinal>(nom); }
  std::string GetChaine(std::string_view nom) const { return Get<std::string>(nom); }
  double GetReal(std::string_view nom) const { return Get<double>(nom); }
  TDateTime GetDateTime(std::string_view nom) const { return Get<TDateTime>(nom); }
  std::int64_t GetInt64(std::string_view nom) const { return Get<std::int64_t>(nom); }

 private:
  const TCustomParametre& Exiger(std::string_view nom) const;

  Parametres FParametres;
};

void AssocierParametre(std::string_view nomDuType, TClass classe);

// Lets parameters of the type be created by the name of their class, and of the type.
template <typename T>
void DeclarerParametre() {
  const TClass classe = TSingletonMetaInfo::Declarer<TParametre<T>>();
  for (const std::string_view nom : TMethodes<T>::kNoms) AssocierParametre(nom, classe);
}
// Any letter case: "Cardinal", "LongWord". Throws EReadError when no parameter holds that type.
std::shared_ptr<TCustomParametre> CreerParametre(std::string_view nomDuType, std::string_view nom);
