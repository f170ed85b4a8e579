#pragma once

#include <cstddef>
#include <vector>

class TXi;

// The nested transactions of all tables of a base. A table joins those that are open at its first change: one costs
// nothing for the tables that it leaves alone.
class TransactionsDesTables {
 public:
  void Ouvrir() {
    if (++FProfondeur > FInscrites.size()) FInscrites.emplace_back();
  }
  void Valider();  // the innermost one
  void Annuler();

 private:
  friend TXi;
  void Terminer(void (TXi::*fin)());

  std::vector<std::vector<TXi*>> FInscrites;  // for each depth; the lists of ended transactions serve again
  std::size_t FProfondeur = 0;
};
