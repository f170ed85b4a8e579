#pragma once

#include "controles/liste/string_list.h"

// A skinned list whose titles sort it, by a click or with F6. The rows stay the owner's: it puts them in order.
class TKrTSortedStringList : public TKrTStringList {
 public:
  explicit TKrTSortedStringList(QWidget* parent = nullptr);

  struct Tri {
    std::string Colonne;  // its name; empty: not sorted
    bool Croissant = true;
    bool operator==(const Tri&) const = default;
  };
  const Tri& GetTri() const { return FTri; }
  void Trier(Tri tri);
  std::function<void(const Tri&)> SurTri;  // also selects the same things again; without it titles do nothing

  std::function<void(Cardinal ligne)> SurAccederCellule;  // puts the owner's data on the row that is drawn next

 protected:
  void DessinerCelluleListe(int col, int row, TListKrTDrawState etat, TRect& rect) override;
  void TitreClique(int col) override;
  void keyPressEvent(QKeyEvent* evenement) override;

 private:
  Tri FTri;
};
