/*
 * Ends the innermost transaction by committing or rolling back only the tables that joined it,
 * after lowering the depth they share.
 */
#include "moteur/tables/transactions.h"

#include "moteur/tables/xi.h"

void TransactionsDesTables::Valider() { Terminer(&TXi::ValiderTransaction); }
void TransactionsDesTables::Annuler() { Terminer(&TXi::AnnulerTransaction); }

void TransactionsDesTables::Terminer(void (TXi::*fin)()) {
  std::vector<TXi*>& inscrites = FInscrites[--FProfondeur];
  for (TXi* table : inscrites) {
    --table->FTransactionsRejointes;
    (table->*fin)();
  }
  inscrites.clear();
}
