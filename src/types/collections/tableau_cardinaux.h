// Only the product's other programs use it.
#pragma once

#include <functional>
#include <stdexcept>

#include "types/collections/collection.h"

struct ETableauCardinauxError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Numbers at positions counted from 1. A position or a size outside what is allowed throws ETableauCardinauxError.
class TTableauCardinaux {
 public:
  static constexpr Integer kTailleMaximale = 134217727;

  Integer Count() const { return static_cast<Integer>(FList.size()); }
  void SetCount(Integer nombre);  // new items are 0
  Cardinal Get(Integer index) const { return FList[Rang(index)]; }
  void Put(Integer index, Cardinal item) { FList[Rang(index)] = item; }
  Cardinal First() const { return Get(1); }
  Cardinal Last() const { return Get(Count()); }

  Integer Add(Cardinal item);  // answers its position
  void Insert(Integer index, Cardinal item);
  void Delete(Integer index);
  void Exchange(Integer index1, Integer index2) { std::swap(FList[Rang(index1)], FList[Rang(index2)]); }
  void Move(Integer ancien, Integer nouveau);
  void Clear() { FList.clear(); }

  Integer IndexOf(Cardinal item) const;  // -1 when absent
  Integer Remove(Cardinal item);         // answers where it was, -1 when absent
  // By a comparison that answers a negative number, 0 or a positive one.
  void Sort(const std::function<Integer(Cardinal, Cardinal)>& comparer);

 private:
  std::size_t Rang(Integer index) const;

  std::vector<Cardinal> FList;
};
