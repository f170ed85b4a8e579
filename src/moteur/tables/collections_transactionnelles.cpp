/*
 * Each change is applied at once and, while a level is open, its opposite goes on one journal
 * shared by all levels. A level is only the journal's length at its opening, so a rollback undoes
 * entries from the newest back to that length. The list and the set build on the same noted
 * operations.
 */
#include "moteur/tables/collections_transactionnelles.h"

#include <algorithm>
#include <utility>

#include "moteur/tables/tableau_indices.h"
#include "types/erreurs.h"

void TCollection_Transactionnelle::Noter(TypeOpRollback operation) {
  if (!FNiveaux.empty()) FJournal.push_back(std::move(operation));
}

void TCollection_Transactionnelle::Inserer(std::size_t position, Cardinal valeur) {
  FItems.insert(Place(position), valeur);
  Noter({opDel, position});
}

Cardinal TCollection_Transactionnelle::Delete(std::size_t position) {
  const Cardinal valeur = FItems[position];
  FItems.erase(Place(position));
  Noter({opInsert, position, valeur});
  return valeur;
}

void TCollection_Transactionnelle::Remplacer(TCardinalDynArray valeurs) {
  Noter({.Genre = opRestore, .Items = std::exchange(FItems, std::move(valeurs))});
}

void TCollection_Transactionnelle::Commit() {
  if (!FNiveaux.empty()) FNiveaux.pop_back();
  // An inner commit keeps its entries, since a rollback of the outer level must still undo them.
  if (FNiveaux.empty()) FJournal.clear();
}

void TCollection_Transactionnelle::Rollback() {
  if (FNiveaux.empty()) return;
  // Newest first, as positions hold only in that order: {5}, insert 9 at 1, delete at 0 gives {9};
  // undoing puts 5 back at 0, then erases position 1.
  for (; FJournal.size() > FNiveaux.back(); FJournal.pop_back()) {
    TypeOpRollback& operation = FJournal.back();
    if (operation.Genre == opInsert) FItems.insert(Place(operation.Position), operation.Valeur);
    if (operation.Genre == opDel) FItems.erase(Place(operation.Position));
    if (operation.Genre == opRestore) FItems = std::move(operation.Items);
  }
  FNiveaux.pop_back();
}

Cardinal TListe_Transactionnelle::Set(std::size_t position, Cardinal valeur) {
  const Cardinal ancienne = Delete(position);
  Inserer(position, valeur);
  return ancienne;
}

std::optional<std::size_t> TEnsemble_Transactionnel::Find(Cardinal valeur) const {
  Cardinal rang = 0;
  return TableIndChercher(valeur, Items(), rang) ? std::optional<std::size_t>(rang - 1) : std::nullopt;
}

bool TEnsemble_Transactionnel::Add(Cardinal valeur) {
  Cardinal rang = 0;
  if (TableIndChercher(valeur, Items(), rang)) return false;
  // For a missing value, rang is the place, counted from 1, where it keeps the order.
  Inserer(rang - 1, valeur);
  return true;
}

bool TEnsemble_Transactionnel::Remove(Cardinal valeur) {
  const std::optional<std::size_t> position = Find(valeur);
  if (position) Delete(*position);
  return position.has_value();
}

void TEnsemble_Transactionnel::AssignSorted(TCardinalDynArray valeurs) {
  if (!std::ranges::is_sorted(valeurs)) {
    throw ERangeError("Liste non triée en argument de TEnsemble_Transactionnel.AssignSorted");
  }
  // Equal neighbours pass the check above: {2, 2, 5} becomes {2, 5}.
  valeurs.erase(std::unique(valeurs.begin(), valeurs.end()), valeurs.end());
  Remplacer(std::move(valeurs));
}
