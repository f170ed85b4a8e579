#pragma once

#include <array>
#include <cmath>
#include <concepts>
#include <memory>
#include <string>
#include <string_view>

#include "fondation/serialisation/objet_serialisable.h"
#include "fondation/valeurs/comparateurs.h"

// The types of value that typed parameters, typed arrays and network orders can hold. Each is described once, by a
// specialisation of TMethodes; parameters and arrays of that type then follow by themselves. A room adds its own type
// beside the declaration of the type:
//
//   template <>
//   struct TMethodes<TypeDuree> : MethodesDeValeur<TypeDuree> {
//     static constexpr std::array<std::string_view, 1> kNoms{"TypeDuree"};
//     static constexpr std::string_view kParametre = "TParametreDuree";
//     // what differs from MethodesDeValeur, for instance:
//     static void Serialiser(TypeDuree valeur, IFormatter& formatter, FormatSerialisation) {...}
//     static TypeDuree Deserialiser(Lecteur& lecteur, FormatSerialisation) {...}
//     static std::string Texte(TypeDuree valeur) {...}
//   };
//   using TParametreDuree = TParametre<TypeDuree>;   // and DeclarerParametre<TypeDuree>() at start-up
//
// kNoms: the name of the type, then its other names. kParametre: the class of its parameters in streams.
template <typename T>
struct TMethodes;

template <typename T>
struct MethodesDeValeur {
  static void Vider(T& valeur) { valeur = T{}; }
  static bool EstValeurNulle(const T&) { return false; }
  // Mode 1 is the reverse order.
  static int Comparer(const T& a, const T& b, int mode = 0) { return AppliquerMode(ComparerValeurs(a, b), mode); }
  static void Serialiser(const T& valeur, IFormatter& formatter, FormatSerialisation) { formatter.Write(valeur); }
  static T Deserialiser(Lecteur& lecteur, FormatSerialisation) { return lecteur.Read<T>(); }
  static std::string Texte(const T& valeur) { return std::to_string(valeur); }  // for traces
};

// An object that another owns or shares: TObject and IInterface are the same thing here, under two names.
using TObject = std::shared_ptr<TObjetSerialisable>;
struct IInterface : TObject {
  using TObject::TObject;
  IInterface(TObject objet) : TObject(std::move(objet)) {}
};

std::string TexteDeTrace(double valeur);
std::string TexteDeTrace(TDateTime valeur);
std::string TexteDeTrace(const TObjetSerialisable* valeur);

template <>
struct TMethodes<Integer> : MethodesDeValeur<Integer> {
  static constexpr std::array<std::string_view, 2> kNoms{"INTEGER", "LONGINT"};
  static constexpr std::string_view kParametre = "TParametreInteger";
};

template <>
struct TMethodes<Cardinal> : MethodesDeValeur<Cardinal> {
  static constexpr std::array<std::string_view, 4> kNoms{"CARDINAL", "LONGWORD", "LONGCARD", "UINT32"};
  static constexpr std::string_view kParametre = "TParametreCardinal";
};

template <>
struct TMethodes<std::int64_t> : MethodesDeValeur<std::int64_t> {
  static constexpr std::array<std::string_view, 1> kNoms{"INT64"};
  static constexpr std::string_view kParametre = "TParametreInt64";
};

template <>
struct TMethodes<bool> : MethodesDeValeur<bool> {
  static constexpr std::array<std::string_view, 1> kNoms{"BOOLEAN"};
  static constexpr std::string_view kParametre = "TParametreBooleen";
  static std::string Texte(bool valeur) { return valeur ? "TRUE" : "FALSE"; }
};

template <>
struct TMethodes<TDateTime> : MethodesDeValeur<TDateTime> {
  static constexpr std::array<std::string_view, 1> kNoms{"TDateTime"};
  static constexpr std::string_view kParametre = "TParametreDateTime";
  static bool EstValeurNulle(TDateTime valeur) { return std::isnan(valeur.jours); }
  static std::string Texte(TDateTime valeur) { return TexteDeTrace(valeur); }
};

template <>
struct TMethodes<double> : MethodesDeValeur<double> {
  static constexpr std::array<std::string_view, 2> kNoms{"REAL", "DOUBLE"};
  static constexpr std::string_view kParametre = "TParametreReal";
  static bool EstValeurNulle(double valeur) { return std::isnan(valeur); }
  static std::string Texte(double valeur) { return TexteDeTrace(valeur); }
};

// Stored as a double: 8 bytes.
template <>
struct TMethodes<float> : MethodesDeValeur<float> {
  static constexpr std::array<std::string_view, 1> kNoms{"SINGLE"};
  static constexpr std::string_view kParametre = "TParametreSingle";
  static bool EstValeurNulle(float valeur) { return std::isnan(valeur); }
  static void Serialiser(float valeur, IFormatter& formatter, FormatSerialisation) {
    formatter.Write(static_cast<double>(valeur));
  }
  static float Deserialiser(Lecteur& lecteur, FormatSerialisation) {
    return static_cast<float>(lecteur.Read<double>());
  }
  static std::string Texte(float valeur) { return TexteDeTrace(valeur); }
};

template <>
struct TMethodes<std::string> : MethodesDeValeur<std::string> {
  static constexpr std::array<std::string_view, 1> kNoms{"STRING"};
  static constexpr std::string_view kParametre = "TParametreString";
  static bool EstValeurNulle(std::string_view valeur) { return valeur.empty(); }
  static std::string Texte(std::string_view valeur) { return std::string(valeur); }
};

template <>
struct TMethodes<TClass> : MethodesDeValeur<TClass> {
  static constexpr std::array<std::string_view, 1> kNoms{"TClass"};
  static constexpr std::string_view kParametre = "TParametreClass";
  static bool EstValeurNulle(TClass valeur) { return !valeur; }
  static std::string Texte(TClass valeur) { return valeur ? valeur->Nom : ""; }
  static int Comparer(TClass a, TClass b, int mode = 0) {  // by name, none first
    return AppliquerMode(ComparerTextes(Texte(a), Texte(b)), mode);
  }
};

// Any class of serialisable objects. What arrives as an object of another class counts as none.
template <std::derived_from<TObjetSerialisable> Objet>
struct TMethodes<std::shared_ptr<Objet>> : MethodesDeValeur<std::shared_ptr<Objet>> {
  using Valeur = std::shared_ptr<Objet>;
  static constexpr std::array<std::string_view, 1> kNoms{"TOBJECT"};
  static constexpr std::string_view kParametre = "TParametreObject";
  static bool EstValeurNulle(const Valeur& valeur) { return !valeur; }
  static int Comparer(const Valeur& a, const Valeur& b, int mode = 0) {
    return ComparerInstances(a.get(), b.get(), mode);
  }
  static void Serialiser(const Valeur& valeur, IFormatter& formatter, FormatSerialisation format) {
    formatter.SerialiserObjet(valeur.get(), format);
  }
  static Valeur Deserialiser(Lecteur& lecteur, FormatSerialisation format) {
    return std::dynamic_pointer_cast<Objet>(lecteur.DeserialiserObjet(format));
  }
  static std::string Texte(const Valeur& valeur) { return TexteDeTrace(valeur.get()); }
};

template <>
struct TMethodes<IInterface> : TMethodes<TObject> {
  static constexpr std::array<std::string_view, 1> kNoms{"IINTERFACE"};
  static constexpr std::string_view kParametre = "TParametreInterface";
  static void Vider(IInterface& valeur) { valeur.reset(); }
  static int Comparer(const IInterface& a, const IInterface& b, int mode = 0) {  // by address alone
    return AppliquerMode(ComparerValeurs(a.get(), b.get()), mode);
  }
};

// The type and the value, a line each; of an object what it holds too.
template <typename T>
std::string TracerValeur(const T& valeur) {
  std::string trace = std::string(TMethodes<T>::kNoms[0]) + "\r\nValeur = " + TMethodes<T>::Texte(valeur) + "\r\n";
  if constexpr (std::convertible_to<T, TObject>) trace += valeur ? valeur->TraceDebug() : "NIL\r\n";
  return trace;
}
std::string IndenterTrace(std::string_view lignes);  // by one level of traces

using TMethodesInteger = TMethodes<Integer>;
using TMethodesCardinal = TMethodes<Cardinal>;
using TMethodesInt64 = TMethodes<std::int64_t>;
using TMethodesBooleen = TMethodes<bool>;
using TMethodesDateTime = TMethodes<TDateTime>;
using TMethodesReal = TMethodes<double>;
using TMethodesSingle = TMethodes<float>;
using TMethodesString = TMethodes<std::string>;
using TMethodesClass = TMethodes<TClass>;
using TMethodesObject = TMethodes<TObject>;
using TMethodesInterface = TMethodes<IInterface>;
