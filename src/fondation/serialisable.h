#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "fondation/formatter.h"

// Base of what is written by the name of its class and created again from it. Handed out as shared_ptr.
class TObjetSerialisable {
 public:
  virtual ~TObjetSerialisable() = default;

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

  bool EstTemporaire = false;  // a byte of many formats; lifetimes do not depend on it
};

// Classes that can be created by name. Each room declares its own at start-up, on the main thread.
class TSingletonMetaInfo {
 public:
  // Again for the same class: no effect.
  template <typename T>
  static void Declarer() {
    Declarer(T().NomClasse(), [] { return std::make_shared<T>(); });
  }
  static bool EstDeclaree(std::string_view nomClasse);
  // Any letter case. Throws EReadError when nobody declared the class.
  static std::shared_ptr<TObjetSerialisable> CreerInstance(std::string_view nomClasse);

 private:
  using Fabrique = std::function<std::shared_ptr<TObjetSerialisable>()>;
  static void Declarer(std::string_view nomClasse, Fabrique fabrique);
};
