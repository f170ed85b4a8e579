#pragma once

#include <cstdint>
#include <stdexcept>

#include "fondation/valeurs/ensemble_de.h"

// Columns and rows of the grid count from 0, fixed ones included. Data rows count from 1.

struct TListCoord {
  int X = -1;  // -1 in both: no cell
  int Y = -1;
  bool operator==(const TListCoord&) const = default;
};

struct TListRect {  // of cells, the four edges included
  int Left, Top, Right, Bottom;
  bool operator==(const TListRect&) const = default;
};

enum class TListState : std::uint8_t { gsNormal, gsSelecting, gsRowSizing, gsColSizing, gsRowMoving, gsColMoving };

enum class TListOption : std::uint8_t {
  goFixedVertLine,
  goFixedHorzLine,
  goVertLine,
  goHorzLine,
  goRangeSelect,
  goRowSizing,
  goColSizing,
  goRowMoving,
  goColMoving,
  goEditing,
  goTabs,
  goThumbTracking,
};
using TListOptions = EnsembleDe<TListOption>;

enum class TKrTOption : std::uint8_t {
  AvecMultiSelec,
  AvecCreation,      // the last fixed row is a creation row; a click or Insert
  AvecSuppression,   // by dragging a row out, or Delete
  AvecModification,  // a double click or F2
  SansSelection,
  AvecToggle,       // a plain click toggles a row
  AvecDeplacement,  // by dragging with Ctrl and Alt
};
using TKrTOptions = EnsembleDe<TKrTOption>;
using TListKrTModeState = TKrTOptions;  // what is under way

enum class EtatCellule : std::uint8_t { gdSelected, gdFixed };
using TListKrTDrawState = EnsembleDe<EtatCellule>;

enum class TCreateBitmap : std::uint8_t { cbNone, cbIndicators, cbPlus, cbCustom };
enum class TBorderStyle : std::uint8_t { bsNone, bsSingle };
enum class TScrollStyle : std::uint8_t { ssNone, ssHorizontal, ssVertical, ssBoth };
enum class TScrollCode : std::uint8_t {
  scLineUp,
  scLineDown,
  scPageUp,
  scPageDown,
  scPosition,
  scTrack,
  scTop,
  scBottom
};

// The key that ended an entry.
enum class TypeToucheDeValidation : std::uint8_t {
  tvAucune,
  tvRetour,
  tvTabulationAvant,
  tvTabulationArriere,
  tvFlecheHaut,
  tvFlecheBas,
  tvDebut,
  tvFin,
  tvPageHaut,
  tvPageBas,
  tvFlecheGauche,
  tvFlecheDroite,
};

struct EInvalidListOperation : std::logic_error {
  using std::logic_error::logic_error;
};
