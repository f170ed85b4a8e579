#pragma once

#include <map>
#include <memory>
#include <string>
#include <type_traits>

#include "fondation/serialisation/objet_serialisable.h"
#include "fondation/valeurs/comparateurs.h"
#include "plateforme/encodages.h"

// Bytes that travel as an object: the content of a file, a picture.
class TFluxSerialisable : public TObjetSerialisable {
 public:
  TFluxSerialisable() = default;
  explicit TFluxSerialisable(Octets contenu) : Contenu(std::move(contenu)) {}
  std::string_view NomClasse() const override { return "TFluxSerialisable"; }

  Octets Contenu;
  std::int64_t Position = 0;  // where its users stand in it

  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;
};

// Named streams: the files of one entry. Letter case counts.
class TDictionnaireFlux : public TObjetSerialisable {
 public:
  using Flux = std::map<std::string, std::shared_ptr<TFluxSerialisable>, OrdreOrdinal>;

  std::string_view NomClasse() const override { return "TDictionnaireFlux"; }

  // In place of the one of that name. A stream given by reference is copied.
  void Ajouter(std::string_view nom, std::shared_ptr<TFluxSerialisable> flux);
  void Ajouter(std::string_view nom, const TFluxSerialisable& flux);
  void Supprimer(std::string_view nom);
  std::shared_ptr<TFluxSerialisable> Get(std::string_view nom) const;  // null when absent
  std::size_t GetTaille() const;                                       // of all contents
  Flux::const_iterator begin() const { return FFlux.begin(); }
  Flux::const_iterator end() const { return FFlux.end(); }

  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;

 private:
  Flux FFlux;
};

template <typename T>
concept ValeurEnOctets = std::is_trivially_copyable_v<T> && !std::convertible_to<T, std::string_view>;

// Values kept as their bytes in memory, their size first: a reader passes over one of another size.
class TQoStream {
 public:
  TQoStream() = delete;

  static void EcrireDansStream(IFormatter& formatter, std::string_view octets) { formatter.WriteFlux(octets); }
  template <ValeurEnOctets T>
  static void EcrireDansStream(IFormatter& formatter, const T& valeur) {
    EcrireDansStream(formatter, std::string_view(reinterpret_cast<const char*>(&valeur), sizeof(T)));
  }

  // False, and the value untouched, for another size, for a number that no value of the enumeration has, at the end.
  template <ValeurEnOctets T>
  static bool LireDansStream(Lecteur& lecteur, T& valeur) {
    const std::string_view octets = Lire(lecteur);
    T lue;
    if (octets.size() != sizeof(T)) return false;
    if (std::same_as<T, bool> && static_cast<unsigned char>(octets.front()) > 1) return false;
    std::memcpy(static_cast<void*>(&lue), octets.data(), sizeof(T));
    if (!ValeurEnumereeValide(lue)) return false;
    valeur = lue;
    return true;
  }

 private:
  static std::string_view Lire(Lecteur& lecteur);  // empty at the end
};

// A text file in memory.
class TFluxMemoireTexte {
 public:
  Octets Contenu;

  // Both answer the size in bytes, signature of the encoding included. A text without signature is read as `parDefaut`.
  std::size_t LireContenu(std::string& texte, TypeEncodage parDefaut) const;
  std::size_t EcrireContenu(std::string_view texte, TypeEncodage encodage);
};
