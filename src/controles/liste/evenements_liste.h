#pragma once

#include <functional>
#include <string>

#include "controles/liste/types_liste.h"
#include "controles/socle/conversions.h"
#include "controles/socle/evenement.h"

class QKeyEvent;
class QMouseEvent;

using TRequeteEvent = std::function<bool(TListCoord cellule)>;  // yes without a handler
using TChaineEvent = std::function<std::string(int col, int row)>;
using TMouseEvent = std::function<void(const QMouseEvent&)>;

// What a list asks of its owner and tells it. The list asks before it acts; the owner changes the data.
struct EvenementsListe {
  // The owner's cursor, for each area of a paint that has data rows: saved, put on the first row, advanced to each
  // next one, restored. None of the handlers of a paint may repaint the list.
  TNotifyEvent SurSauverPointeurs;
  std::function<void(TListCoord cellule)> SurAccederAuPremier;
  std::function<void(TListCoord cellule)> SurAvancer;
  TNotifyEvent SurRestaurerPointeurs;
  TNotifyEvent SurAfficherInfos;  // before each paint, and after SurSelection

  TRequeteEvent SurRequeteSelection;
  TRequeteEvent SurRequeteSuppression;
  TRequeteEvent SurRequeteDeplacement;
  TRequeteEvent SurRequeteModification;
  TRequeteEvent SurRequeteCreation;

  TNotifyEvent SurSelection;
  TNotifyEvent SurSuppression;                               // of the selected rows
  TMouseEvent SurDeplacement;                                // with the release that ends the drag
  TNotifyEvent SurModification;                              // before the first cell is entered
  std::function<bool()> SurCreation;                         // for ConfirmerCreation only
  std::function<int(const std::string& frappe)> SurParseur;  // the data row that begins so; negative: none

  TChaineEvent SurAccederInfoFantome;  // the text of a dragged row
  std::function<void(TColor& fond, TColor& forme)> SurAccederCouleursFantome;
  TChaineEvent OnKrTHint;  // of a title cell

  TNotifyEvent OnColWidthsChanged;
  TNotifyEvent OnRowHeightsChanged;
  std::function<void(int colOffSet)> OnColOffSetChange;

  TNotifyEvent OnClick;
  TNotifyEvent OnDblClick;
  TNotifyEvent OnEnter;
  TNotifyEvent OnExit;
  TNotifyEvent OnMouseEnter;
  TNotifyEvent OnMouseLeave;
  TMouseEvent OnMouseDown;
  TMouseEvent OnMouseMove;
  TMouseEvent OnMouseUp;
  std::function<bool(const QKeyEvent&)> OnKeyDown;   // true: the key is used up
  std::function<bool(QPoint ecran)> OnContextPopup;  // true: no PopupMenu
};
