#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "fondation/serialisation/contexte.h"
#include "fondation/serialisation/formatter.h"
#include "plateforme/textes.h"

// Base of what is written by the name of its class and created again from it. Handed out as shared_ptr.
class TObjetSerialisable : public TObjetInterfacable {
 public:
  // As it stands in streams, where it is written in upper case: "TErreur".
  virtual std::string_view NomClasse() const = 0;

  // The whole content. A class writes that of its base first.
  virtual void SerialiserTout(IFormatter& formatter, FormatSerialisation) const { formatter.Write(EstTemporaire); }
  virtual void DeserialiserTout(Lecteur& lecteur, FormatSerialisation) { EstTemporaire = lecteur.Read<bool>(); }

  // What `format` keeps: here everything.
  virtual void Serialiser(IFormatter& formatter, FormatSerialisation format) const {
    SerialiserTout(formatter, format);
  }
  virtual void Deserialiser(Lecteur& lecteur, FormatSerialisation format) { DeserialiserTout(lecteur, format); }

  // What it holds, a line each (CR LF), for traces.
  virtual std::string TraceDebug() const { return std::string(NomClasse()) + "\r\n"; }

  bool EstTemporaire = false;  // a byte of many formats; lifetimes do not depend on it
};

// What streams know of a class.
struct TMetaInfoClasse {
  std::string Nom;  // in upper case
  std::function<std::shared_ptr<TObjetSerialisable>()> CreerInstance;
};

// Nobody declared the class, or the type, that a stream or a caller names.
struct EMetaInfoManquante : EReadError {
  explicit EMetaInfoManquante(std::string_view nom);
};

// Classes that can be created by name. Each room declares its own at start-up, on the main thread.
class TSingletonMetaInfo {
 public:
  // Again for the same class: no effect. With an alias, that name creates the class too.
  template <typename T>
  static TClass Declarer(std::string_view alias = {}) {
    return Declarer({MajusculesAscii(T().NomClasse()), [] { return std::make_shared<T>(); }}, alias);
  }
  // Any letter case. Null when nobody declared the class.
  static TClass GetMetaInfoParNom(std::string_view nom);
  static bool EstDeclaree(std::string_view nom) { return GetMetaInfoParNom(nom) != nullptr; }
  // These throw EMetaInfoManquante when nobody declared the class.
  static const TMetaInfoClasse& Trouver(std::string_view nom);
  static std::shared_ptr<TObjetSerialisable> CreerInstance(std::string_view nom) {
    return Trouver(nom).CreerInstance();
  }

 private:
  static TClass Declarer(TMetaInfoClasse classe, std::string_view alias);
};
