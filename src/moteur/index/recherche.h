// Only the product's other programs use it.
#pragma once

#include "moteur/tables/xi.h"

// Walks an order of a table from a key on, to its end: the caller stops at the first article that no longer matches.
// The table may change meanwhile; the walk ends when its present article is deleted or moves to an earlier rank. A
// loop that changes nothing is better served by Egaux.
class TypeXiSearch {
 public:
  explicit TypeXiSearch(const TIndexXi& index) : FIndex(index) {}

  // From the first article whose key is not below the record's; from the first of all.
  void InitSearch(const void* masque, int niveau = 0) { Commencer(FIndex.RangArticle(masque, 0, niveau)); }
  void FromStart() { Commencer(1); }

  bool MoveNext();
  Cardinal Numero() const { return FNumero; }  // 0 before the first MoveNext found something, and after the last
  Cardinal Rang() const { return FRang; }

 private:
  enum class Etat : std::uint8_t { Debut, EnCours, Fini };

  void Commencer(Cardinal rang) {
    FEtat = Etat::Debut;
    FRang = rang;
    FNumero = FIndex.NumeroDuRang(rang);
  }
  Cardinal RangSuivant() const;  // 0 at the end

  const TIndexXi& FIndex;
  Etat FEtat = Etat::Fini;
  Cardinal FRang = 0, FNumero = 0;
};
