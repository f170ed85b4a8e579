#pragma once

#include <span>

#include "application/version.h"
#include "fondation/resultats/resultat.h"
#include "types/semaines/domaine.h"

// Carries the values of a settings block one after the other, in or out: the one description of a section serves to
// read it and to write it. Reading beyond the end throws EReadError; a value that none of today's can be leaves the one
// that was there, and is told in Ecarts.
class FluxParametres {
 public:
  FluxParametres(Lecteur& lecteur, TypeVersion version) : FLecteur(&lecteur), FVersion(std::move(version)) {}
  FluxParametres(IFormatter& formatter, TypeVersion version) : FFormatter(&formatter), FVersion(std::move(version)) {}

  bool EnLecture() const { return FLecteur != nullptr; }
  const TypeVersion& Version() const { return FVersion; }
  // Whether the block is of an older version than that: Avant({8, 0, 0}).
  bool Avant(std::initializer_list<Cardinal> numeros) const { return VersionInferieureATableau(FVersion, numeros); }

  template <typename... T>
  void operator()(T&... valeurs) {
    (Passer(valeurs), ...);
  }
  // A value that the block holds as another type: flux.Comme<std::uint8_t>(tache.Frequence).
  template <typename Stocke, typename T>
  void Comme(T& valeur) {
    auto stockee = static_cast<Stocke>(valeur);
    Passer(stockee);
    if constexpr (std::is_enum_v<T>) {
      if (static_cast<std::size_t>(stockee) >= kNombreValeurs<T>) {
        return Ecarter(std::string(kNomEnumeration<T>) + " = " + std::to_string(stockee));
      }
    }
    valeur = static_cast<T>(stockee);
  }
  void Octets(std::span<char> octets);
  void Flux(std::string& octets);  // any bytes, their number first
  // Reading another name, in any letter case, or another canary throws EExceptionLectureFichier. Blocks before 7.0.0
  // hold no names.
  void Nom(const std::string& nom);
  void Canary();
  void Ecarter(std::string_view lue);  // what was read cannot be kept

  IResultat Ecarts;  // null while there are none

  // Read before the first section when the block is older than 8.0.0, 0 otherwise.
  struct {
    Cardinal PlacesParJour = 0, HeuresParJour = 0;
  } AncienneGrille;

 private:
  template <typename T>
  void Passer(T& valeur) {
    if constexpr (std::same_as<T, TypeDomaine>) {
      std::int64_t bits = valeur.EnInt64();
      Passer(bits);
      valeur = TypeDomaine::DepuisInt64(bits);
    } else if constexpr (std::is_enum_v<T>) {
      Comme<Cardinal>(valeur);
    } else if constexpr (std::same_as<T, std::string>) {
      PasserTexte(valeur);
    } else if (FLecteur) {
      valeur = FLecteur->Read<T>();
    } else {
      FFormatter->Write(valeur);
    }
  }

  void PasserTexte(std::string& texte);

  Lecteur* FLecteur = nullptr;
  IFormatter* FFormatter = nullptr;
  TypeVersion FVersion;
  std::string FEnsemble;  // whose section it is in
};
