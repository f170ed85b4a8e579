// Only the product's other programs use it.
#pragma once

#include <cstddef>
#include <optional>
#include <vector>

#include "moteur/tables/numeros.h"

// Numbers whose changes can be taken back, in nested levels. Positions count from 0 and must exist.
class TCollection_Transactionnelle {
 public:
  const TCardinalDynArray& Items() const { return FItems; }
  bool IsEqual(const TCardinalDynArray& valeurs) const { return FItems == valeurs; }
  Cardinal Delete(std::size_t position);  // answers what stood there
  void Clear() { Remplacer({}); }

  // Without an open level the two ends do nothing.
  void InitTrans() { FNiveaux.push_back(FJournal.size()); }
  void Commit();
  void Rollback();

 protected:
  void Inserer(std::size_t position, Cardinal valeur);
  void Remplacer(TCardinalDynArray valeurs);

 private:
  enum TypeGenreRollback { opInsert, opDel, opRestore };
  struct TypeOpRollback {
    TypeGenreRollback Genre;
    std::size_t Position = 0;
    Cardinal Valeur = 0;
    TCardinalDynArray Items = {};
  };
  void Noter(TypeOpRollback operation);
  TCardinalDynArray::iterator Place(std::size_t position) {
    return FItems.begin() + static_cast<std::ptrdiff_t>(position);
  }

  TCardinalDynArray FItems;
  std::vector<TypeOpRollback> FJournal;
  std::vector<std::size_t> FNiveaux;  // the length of the journal when each was opened
};

// In any order, with repeats.
class TListe_Transactionnelle : public TCollection_Transactionnelle {
 public:
  void Append(Cardinal valeur) { Inserer(Items().size(), valeur); }
  void Insert(std::size_t position, Cardinal valeur) { Inserer(position, valeur); }
  void MovePos(std::size_t de, std::size_t vers) { Inserer(vers, Delete(de)); }
  Cardinal Set(std::size_t position, Cardinal valeur);  // answers what stood there
  void Assign(TCardinalDynArray valeurs) { Remplacer(std::move(valeurs)); }
};

// Ascending, without repeats.
class TEnsemble_Transactionnel : public TCollection_Transactionnelle {
 public:
  std::optional<std::size_t> Find(Cardinal valeur) const;
  bool Contains(Cardinal valeur) const { return Find(valeur).has_value(); }
  bool Add(Cardinal valeur);                     // false when it is there already
  bool Remove(Cardinal valeur);                  // false when it is not there
  void AssignSorted(TCardinalDynArray valeurs);  // throws ERangeError when they do not ascend
};
