#pragma once

#include <span>

#include "fondation/serialisation/objet_serialisable.h"
#include "types/collections/collection.h"

// Numbers, usually of articles, that travel in orders. Positions count from 1; those outside throw ERangeError.
// Whether the numbers are sorted is up to the caller: what needs them ascending says so. Loops walk a snapshot.
class TTableauIndices : public TObjetSerialisable, private TCollection<Cardinal> {
 public:
  TTableauIndices() = default;
  explicit TTableauIndices(TCardinalDynArray indices) : TCollection(std::move(indices)) {}

  std::string_view NomClasse() const override { return "TTableauIndices"; }
  // The numbers alone, without what the base class writes.
  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;

  using TCollection::begin;
  using TCollection::end;
  using TCollection::ToArray;
  Integer NombreElements() const { return Count(); }
  Cardinal GetIndice(Integer position) const { return Items()[Rang(position)]; }
  void Vider() { Clear(); }

  // In the order of the caller.
  void AjouterUnIndiceNonTrie(Cardinal indice) { Ecrire().push_back(indice); }
  void AddNonTries(const TTableauIndices& source);
  bool AjouterEnIemePosition(Cardinal indice, Integer position);  // zeros fill a gap; false for position 0
  bool TrouverIndiceNonTrie(Cardinal indice, Integer& position) const;
  void SupprimerIemeElement(Integer position);
  bool SupprimerUnIndiceNonTrie(Cardinal indice);
  void SupprimerDoublons();  // the first of equals stays
  void TrierRapidement();
  void Sommer(const TTableauIndices& source);  // number by number, when both hold as many; a copy when this is empty

  // For sorted numbers.
  Integer RangIndice(Cardinal indice) const;  // where it stands or would be inserted
  bool TrouverIndice(Cardinal indice, Integer& position) const;
  bool TrouverIndice(Cardinal indice) const;
  bool AjouterUnIndice(Cardinal indice);  // false when present already
  void AjouterUnIndiceAvecDoublon(Cardinal indice);
  void AjouterIndices(std::span<const Cardinal> indices);
  bool SupprimerUnIndice(Cardinal indice);
  void Add(const TTableauIndices& source);  // what is missing here; repeats only after the last number of this
  void Sub(const TTableauIndices& source);
  bool AUnIndiceEnCommun(const TTableauIndices& source) const;
  bool EstInclusDans(const TTableauIndices& source) const;
  TTableauIndices Intersection(const TTableauIndices& source) const;  // each common number once

 private:
  std::size_t Rang(Integer position) const {
    if (position < 1 || position > Count()) throw ERangeError();
    return static_cast<std::size_t>(position - 1);
  }
};
