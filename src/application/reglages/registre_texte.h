#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "plateforme/types.h"

// Keys and values in the layout of a registry export:
//
//   [HKEY_LOCAL_MACHINE\Software\Orsolen\Traces]
//   "Reseau"=dword:00000002
//   "Base 1"="C:\\Bases\\lycée.cx"
//
// Names ignore letter case. Values of other types are kept as they are.
class RegistreTexte {
 public:
  explicit RegistreTexte(std::string_view texte);  // also in UTF-16, as exports are; lines of another form are skipped
  std::string EnTexte() const;

  std::optional<std::string> LireStr(std::string_view cle, std::string_view nom) const;
  std::optional<Integer> LireInt(std::string_view cle, std::string_view nom) const;
  void Ecrire(std::string_view cle, std::string_view nom, const std::variant<std::string, Integer>& valeur);
  bool DetruireClef(std::string_view cle);  // a key that has others below it stays

 private:
  struct SansCasse {
    using is_transparent = void;
    bool operator()(std::string_view a, std::string_view b) const;
  };
  using Valeurs = std::map<std::string, std::string, SansCasse>;  // as written after the "="

  const std::string* Chercher(std::string_view cle, std::string_view nom) const;

  std::map<std::string, Valeurs, SansCasse> FCles;
};
