#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "plateforme/types.h"

// Keys and values in the layout of a registry export:
//
//   [HKEY_LOCAL_MACHINE\Software\Orsolen\Traces]
//   "Reseau"=dword:00000002
//   "Base 1"="C:\\Bases\\lycée.cx"
//
// Names ignore letter case; of two values of one name, the last one counts. All else stays as somebody wrote it: values
// of other types, comments, lines with a slip.
class RegistreTexte {
 public:
  explicit RegistreTexte(std::string_view texte);  // also in UTF-16, as exports are
  std::string EnTexte() const;                     // in UTF-8

  std::optional<std::string> LireStr(std::string_view cle, std::string_view nom) const;
  std::optional<Integer> LireInt(std::string_view cle, std::string_view nom) const;
  void Ecrire(std::string_view cle, std::string_view nom, const std::variant<std::string, Integer>& valeur);
  bool DetruireClef(std::string_view cle);  // a key that has others below it stays

 private:
  struct Element {
    std::string Texte;  // whole lines
    std::string Cle;    // that it opens, or has a value of; empty for what means nothing here
    std::optional<std::string> Nom;
    std::string Valeur;  // as written after the "="
  };

  const Element* Chercher(std::string_view cle, std::string_view nom) const;

  std::vector<Element> FElements;
};
