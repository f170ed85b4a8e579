#pragma once

#include <optional>
#include <vector>

#include "controles/liste/types_liste.h"

// The columns or the rows of a list: fixed ones, those that scroll, then those pinned at the far edge.
class AxeDeListe {
 public:
  AxeDeListe(int nombre, int tailleParDefaut) : FNombre(nombre), FTailleParDefaut(tailleParDefaut) {}

  int Fixes = 1;
  int Epingles = 0;
  int Premier = 1;  // of those that scroll, the first one shown
  int Trait = 1;    // width of the line after each
  int Elastique = -1;
  int Supplement = 0;  // what the elastic one has beyond its own size

  int Nombre() const { return FNombre; }
  void SetNombre(int nombre);
  int FinDefilants() const { return FNombre - Epingles; }
  void Verifier(int rang) const;  // throws outside the axis

  // No memory for each until one has a size of its own.
  int TailleParDefaut() const { return FTailleParDefaut; }
  void SetTailleParDefaut(int taille);  // for all
  int TaillePropre(int rang) const;
  void SetTaille(int rang, int taille);
  void ImposerMinimum(int minimum);
  void Deplacer(int origine, int cible);

  int Taille(int rang) const { return TaillePropre(rang) + (rang == Elastique ? Supplement : 0); }
  int Pas(int rang) const { return Taille(rang) + Trait; }
  int Etendue(int debut, int fin) const;                 // with their lines, `fin` excluded; INT_MAX at the most
  int Chercher(int debut, int fin, int distance) const;  // the one at that distance from `debut`; -1 when none
  int PremierPourMontrer(int dernier, int place) const;  // so that `dernier` is the last that fits

 private:
  int FNombre;
  int FTailleParDefaut;
  std::vector<int> FTailles;
};

int SuivreDeplacement(int rang, int origine, int cible);  // where `rang` is after another has moved

struct TListKrTDrawInfo {
  int EffectiveHorzLineWidth, EffectiveVertLineWidth;  // after each column, after each row
  int FixedBoundaryX, FixedBoundaryY;
  int ListBoundaryX, ListBoundaryY;
  int CoinFixeDroitX, CoinFixeDroitY;  // of the pinned columns
  int ListHeight, ListWidth;
  int LastFullVisibleCol, LastFullVisibleRow;
  int FullVisBoundaryX, FullVisBoundaryY;
};

// Pixels along one axis; `Fin` is outside.
struct Segment {
  int Debut, Fin;
  bool operator==(const Segment&) const = default;
};

// A border between columns or rows, which the mouse can take.
struct ZoneRedimensionnement {
  TListState Etat;
  int Rang;
  int Position;
};

// Where the cells of a list are. Nothing here costs more with more rows.
struct GeometrieListe {
  AxeDeListe Colonnes{5, 64};
  AxeDeListe Lignes{5, 24};
  int Largeur = 0;  // of the client area
  int Hauteur = 0;
  int ColOffset = 0;                // a single column scrolls by pixels
  bool DernierTraitDehors = false;  // the line after the last column may fall under the frame

  void Retailler(int largeur, int hauteur);
  TListKrTDrawInfo CalcFixedInfo() const;  // all but what depends on scrolling
  TListKrTDrawInfo CalcDrawInfo() const;
  TListCoord CalcCoordFromPoint(int x, int y) const;
  // Without the last line, cut at the client area; nothing when none of them shows.
  std::optional<Segment> SegmentColonnes(int premiere, int derniere) const;
  std::optional<Segment> SegmentLignes(int premiere, int derniere) const;
  std::optional<ZoneRedimensionnement> CalcZoneRedimensionnement(int x, int y) const;

  TListCoord HautGauche() const { return {Colonnes.Premier, Lignes.Premier}; }
  TListCoord HautGauchePourMontrer(TListCoord basDroite) const;
  TListCoord HautGaucheMaximal() const;
  bool DefileParPixels() const { return Colonnes.Nombre() == 1; }
  TListCoord Course() const;  // how far each bar goes: columns or pixels, and rows
};
