#pragma once

#include <algorithm>
#include <concepts>
#include <cstring>
#include <limits>
#include <memory>
#include <stdexcept>
#include <string_view>
#include <type_traits>
#include <vector>

#include "fondation/valeurs/ensemble_de.h"
#include "plateforme/types.h"

class TContexteSerialisation;
class TObjetSerialisable;
struct TMetaInfoClasse;
using TClass = const TMetaInfoClasse*;  // a class as a value; null for none

// Which part of an object is written; passed on to the objects inside it.
enum class FormatSerialisation { Complet, Elements, DeclarationObjet, TraceInfoInvocation };

struct EWriteError : std::runtime_error {
  EWriteError() : std::runtime_error("Erreur d'écriture dans le flux") {}
};
struct EReadError : std::runtime_error {
  EReadError() : std::runtime_error("Erreur de lecture du flux") {}
  using std::runtime_error::runtime_error;
};

// Whether the stored bytes are those that the value has in memory. A type says so beside its declaration.
template <typename T>
inline constexpr bool kStockeTelQuel = false;
template <>
inline constexpr bool kStockeTelQuel<TGuid> = true;

template <typename T>
inline constexpr bool kEstEnsemble = false;
template <typename T>
inline constexpr bool kEstEnsemble<EnsembleDe<T>> = true;
template <typename T>
inline constexpr bool kEstTableau = false;
template <typename T>
inline constexpr bool kEstTableau<std::vector<T>> = true;

// Takes typed values one after the other. What leaves memory for a file, a frame or a trace goes through it.
class IFormatter {
 public:
  virtual ~IFormatter() = default;

  // Booleans, integers, floating numbers, dates, GUIDs, texts, enumerations, sets, what kStockeTelQuel admits, and
  // arrays of these. `long double` stands for the 80-bit format.
  template <typename T>
  void Write(const T& valeur) {
    if constexpr (std::same_as<T, bool>) {
      EcrireBooleen(valeur);
    } else if constexpr (std::is_enum_v<T>) {
      if (static_cast<std::size_t>(valeur) >= kNombreValeurs<T>) throw EWriteError();
      EcrireEnumere(static_cast<Cardinal>(valeur), NomValeur(valeur));
    } else if constexpr (std::same_as<T, char16_t>) {
      EcrireCaractere(valeur);
    } else if constexpr (std::integral<T>) {
      EcrireEntier(static_cast<std::int64_t>(valeur), sizeof(T), std::signed_integral<T>);
    } else if constexpr (std::floating_point<T>) {
      EcrireReel(valeur, std::same_as<T, long double> ? 10 : sizeof(T));
    } else if constexpr (std::same_as<T, TDateTime>) {
      EcrireDate(valeur);
    } else if constexpr (std::same_as<T, TGuid>) {
      EcrireGuid(valeur);
    } else if constexpr (kStockeTelQuel<T>) {
      WriteOctets({reinterpret_cast<const char*>(&valeur), sizeof(T)});
    } else if constexpr (kEstEnsemble<T>) {
      WriteOctets(valeur.EnOctets());
    } else if constexpr (kEstTableau<T>) {
      Write(EnTaille(valeur.size()));
      for (const auto& element : valeur) Write(element);
    } else {
      EcrireTexte(valeur);
    }
  }

  virtual void WriteOctets(std::string_view octets) = 0;  // as they are, without their number
  virtual void WriteFlux(std::string_view octets) = 0;    // their number first

  virtual void WriteStartingBlock(std::string_view nom) = 0;
  virtual void WriteEndingBlock() = 0;

  // The name of the class, "NIL" for null.
  void Write(TClass classe);

  // The name of the object's class, then what the format keeps of it; "NIL" alone for null.
  void SerialiserObjet(const TObjetSerialisable* objet, FormatSerialisation format);

  // Where the objects written find others by name; null when they need none. Lent.
  TContexteSerialisation* Contexte = nullptr;

 protected:
  virtual void EcrireBooleen(bool valeur) = 0;
  virtual void EcrireEntier(std::int64_t valeur, std::size_t octets, bool signe) = 0;
  virtual void EcrireCaractere(char16_t valeur) { EcrireEntier(valeur, 2, false); }
  virtual void EcrireEnumere(Cardinal rang, std::string_view) { EcrireEntier(rang, 4, false); }
  virtual void EcrireReel(long double valeur, std::size_t octets) = 0;
  virtual void EcrireDate(TDateTime valeur) = 0;
  virtual void EcrireGuid(const TGuid& valeur) = 0;
  virtual void EcrireTexte(std::string_view valeur) = 0;

  static Integer EnTaille(std::size_t nombre) {
    if (nombre > std::numeric_limits<Integer>::max()) throw EWriteError();
    return static_cast<Integer>(nombre);
  }
};

// Little-endian bytes without tags: the reader must ask for the very types that were written.
class TBinaryFormatter : public IFormatter {
 public:
  const Octets& Contenu() const { return FContenu; }
  Octets Prendre() { return std::move(FContenu); }

  void WriteOctets(std::string_view octets) override { FContenu += octets; }
  void WriteFlux(std::string_view octets) override {
    Ajouter(EnTaille(octets.size()));
    FContenu += octets;
  }
  void WriteStartingBlock(std::string_view) override {}
  void WriteEndingBlock() override {}

 protected:
  void EcrireBooleen(bool valeur) override { EcrireEntier(valeur, 1, false); }
  void EcrireEntier(std::int64_t valeur, std::size_t octets, bool) override { Ajouter(valeur, octets); }
  void EcrireReel(long double valeur, std::size_t octets) override {
    if (octets == 4) return Ajouter(static_cast<float>(valeur));
    if (octets == 8) return Ajouter(static_cast<double>(valeur));
    Ajouter(valeur, octets);
  }
  void EcrireDate(TDateTime valeur) override { EcrireReel(valeur.jours, 8); }
  void EcrireGuid(const TGuid& valeur) override;
  void EcrireTexte(std::string_view valeur) override { WriteFlux(valeur); }

  template <typename T>
  void Ajouter(T valeur, std::size_t octets = sizeof(T)) {
    FContenu.append(reinterpret_cast<const char*>(&valeur), octets);
  }

  Octets FContenu;
};

// The same, each value preceded by its size and each block by the size of its content.
class TBinaryFormatterWithSize : public TBinaryFormatter {
 public:
  void WriteOctets(std::string_view octets) override;
  void WriteStartingBlock(std::string_view nom) override;
  void WriteEndingBlock() override;  // without an open block: EWriteError

 protected:
  void EcrireEntier(std::int64_t valeur, std::size_t octets, bool signe) override;
  void EcrireReel(long double valeur, std::size_t octets) override;

 private:
  std::vector<std::size_t> FDebuts;  // where the open blocks begin
};

// Reads what the binary formatters wrote. Each reading is measured against what is left, and throws EReadError
// beyond it. The bytes are lent: they must outlive the reader and the views it hands out.
class Lecteur {
 public:
  enum class Tailles { Sans, Avec };     // written by TBinaryFormatter, by TBinaryFormatterWithSize
  enum class Encodage { Utf8, Cp1252 };  // old bases hold texts in code page 1252

  explicit Lecteur(std::string_view octets, Tailles tailles = Tailles::Sans, Encodage encodage = Encodage::Utf8)
      : FDebut(octets.data()),
        FPosition(octets.data()),
        FFin(octets.data() + octets.size()),
        FAvecTailles(tailles == Tailles::Avec),
        FEncodage(encodage) {}
  template <std::same_as<Octets> Temporaire>
  explicit Lecteur(Temporaire&&, auto...) = delete;  // the bytes would be gone at once

  template <typename T>
  T Read() {
    if constexpr (std::same_as<T, std::string>) {
      return LireTexte();
    } else if constexpr (std::same_as<T, TDateTime>) {
      return TDateTime(Read<double>());
    } else if constexpr (std::same_as<T, TClass>) {
      return LireClasse();
    } else if constexpr (std::same_as<T, bool>) {
      return Read<std::uint8_t>() != 0;
    } else if constexpr (std::is_enum_v<T>) {
      const Cardinal rang = Read<Cardinal>();
      if (rang >= kNombreValeurs<T>) throw EReadError();
      return static_cast<T>(rang);
    } else if constexpr (kEstEnsemble<T>) {
      const auto ensemble = T::DepuisOctets(ReadOctets(sizeof(T)));
      if (!ensemble) throw EReadError();
      return *ensemble;
    } else if constexpr (kEstTableau<T>) {
      using Element = typename T::value_type;
      T tableau(ReadNombre(std::min(sizeof(Element), sizeof(Integer))));
      for (auto&& element : tableau) element = Read<Element>();
      return tableau;
    } else {
      static_assert(std::integral<T> || std::floating_point<T> || kStockeTelQuel<T>);
      T valeur{};
      std::memcpy(&valeur, ReadOctets(std::same_as<T, long double> ? 10 : sizeof(T)).data(),
                  std::same_as<T, long double> ? 10 : sizeof(T));
      return valeur;
    }
  }

  std::string_view ReadOctets(std::size_t nombre) {
    if (FAvecTailles) VerifierTaille(nombre);
    return Avancer(nombre);
  }
  std::string_view ReadFlux();
  void Reculer(std::size_t nombre) {  // to read the last bytes again
    if (nombre > Position()) throw EReadError();
    FPosition -= nombre;
  }
  // A number of elements that take at least `octetsParElement` bytes each: more than can follow throws.
  std::size_t ReadNombre(std::size_t octetsParElement = 1);

  void ReadStartingBlock();
  void ReadEndingBlock();  // what was not read of the block is skipped

  // Null for "NIL". A class that nobody declared, or objects nested more than 64 deep, throw.
  std::shared_ptr<TObjetSerialisable> DeserialiserObjet(FormatSerialisation format);

  // Where the objects read find others by name: without it those that need some throw EListError. Lent.
  TContexteSerialisation* Contexte = nullptr;

  std::size_t Position() const { return static_cast<std::size_t>(FPosition - FDebut); }
  std::size_t Reste() const { return static_cast<std::size_t>(FFin - FPosition); }
  bool Fini() const { return FPosition == FFin; }
  Encodage GetEncodage() const { return FEncodage; }

 private:
  std::string_view Avancer(std::size_t nombre) {
    if (nombre > Reste()) throw EReadError();
    const std::string_view octets(FPosition, nombre);
    FPosition += nombre;
    return octets;
  }
  void VerifierTaille(std::size_t nombre);
  std::string LireTexte();
  TClass LireClasse();

  const char* FDebut;
  const char* FPosition;
  const char* FFin;
  bool FAvecTailles;
  Encodage FEncodage;
  int FProfondeur = 0;
  std::vector<const char*> FFins;  // ends of the blocks around the open one
};
