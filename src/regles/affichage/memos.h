// Only the product's other programs use it.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "plateforme/types.h"

class TBaseXiCX;

// The memo of a course where there is room for less than all its lines.

enum class TypeModeMemo : std::uint8_t { Entier, SurUneLigne, PremiereLigne, LigneNumero };
struct TypePresentationMemo {
  TypeModeMemo Mode = TypeModeMemo::Entier;
  Cardinal Ligne = 0;                 // LigneNumero: from 0; the whole text when it has fewer
  std::string_view Separateur = " ";  // SurUneLigne: in place of each line break
};
struct TypeTexteMemo {
  std::string Texte;
  bool Tronque = false;  // PremiereLigne: there was a line break
};
TypeTexteMemo PresenterTexteMemo(std::string_view texte, const TypePresentationMemo& presentation);
TypeTexteMemo StrMemoCoursSelonMode(const TBaseXiCX& base, Cardinal cours, const TypePresentationMemo& presentation);
