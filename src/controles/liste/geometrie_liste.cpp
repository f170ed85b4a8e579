/*
 * Works out where the columns and rows of a list fall in pixels, and which cell or border lies
 * under a point. Each axis keeps its sizes and answers sums and searches; GeometrieListe joins two
 * axes with the client size and splits the width into fixed, scrolling and pinned bands.
 * CalcFixedInfo gives the limits of these bands and the other calculations start from it.
 * Retailler must run again when column sizes change, since the elastic column's extra width is
 * stored, not computed on demand.
 */
#include "controles/liste/geometrie_liste.h"

#include <algorithm>
#include <climits>
#include <numeric>

namespace {

constexpr int kTaillesAuPlus = 0x7FFFFFD;
constexpr int kBandeDeBordure = 7;

void VerifierNombreDeTailles(int nombre) {
  if (nombre > kTaillesAuPlus) throw EInvalidListOperation("Grille trop grande pour l'opération");
}

struct PartieVisible {
  int dernierEntier, finDesEntiers, fin;
};

// Adds up steps from Premier until one passes `limite`. With origin 65, steps of 65 and limit 200,
// the ends are 130, 195 and 260: the second is the last whole one, finDesEntiers is 195 and fin
// becomes `client`. If even the first doesn't fit, dernierEntier is still Premier.
PartieVisible MesurerVisible(const AxeDeListe& axe, int origine, int limite, int client) {
  PartieVisible partie{axe.Premier, origine, origine};
  for (int rang = axe.Premier; rang < axe.FinDefilants(); ++rang) {
    partie.fin += axe.Pas(rang);
    if (partie.fin > limite) return {partie.dernierEntier, partie.finDesEntiers, client};
    partie = {rang, partie.fin, partie.fin};
  }
  return partie;
}

// The fixed ones, those that scroll and the pinned ones each have their band of pixels.
struct Bande {
  int premier, fin;
  int origine;
  Segment visible;
};

std::optional<Segment> SegmentDans(const AxeDeListe& axe, std::initializer_list<Bande> bandes, int de, int a) {
  std::optional<Segment> total;
  for (const Bande& bande : bandes) {
    int position = bande.origine;
    for (int rang = bande.premier; rang < bande.fin && rang <= a && position < bande.visible.Fin; ++rang) {
      const Segment vu{std::max(position, bande.visible.Debut),
                       std::min(position + axe.Taille(rang), bande.visible.Fin)};
      // The start comes from the first visible piece and the end from the latest, so a range that
      // crosses several bands gives one segment. Taille, not Pas, leaves out the line after the
      // last.
      if (rang >= de && vu.Debut < vu.Fin) total = Segment{total ? total->Debut : vu.Debut, vu.Fin};
      position += axe.Pas(rang);
    }
  }
  return total;
}

std::optional<ZoneRedimensionnement> BordureProche(const AxeDeListe& axe, TListState etat, Segment bande, int point,
                                                   int client) {
  const int largeur = std::max(axe.Trait, kBandeDeBordure);
  // The band that can be grabbed is centred on the line: with a line of 1 it is 7 wide and begins
  // 3 before, so a border at 129 answers from 126 to 132.
  const int avant = (largeur - axe.Trait) / 2;
  int bord = bande.Debut;
  for (int rang = axe.Premier; rang < axe.FinDefilants(); ++rang) {
    bord += axe.Taille(rang);
    if (bord > bande.Fin) {
      // This one is cut by the edge of the band, so its real border can't be reached; the last few
      // pixels before the edge stand in for it.
      if (point >= bande.Fin - avant) return ZoneRedimensionnement{etat, rang, client};
      break;
    }
    if (point >= bord - avant && point < bord - avant + largeur) return ZoneRedimensionnement{etat, rang, bord};
    bord += axe.Trait;
  }
  return {};
}

}  // namespace

void AxeDeListe::SetNombre(int nombre) {
  if (!FTailles.empty()) {
    // Checked before anything changes, so a refused count leaves the axis as it was.
    VerifierNombreDeTailles(nombre);
    FTailles.resize(nombre, FTailleParDefaut);
  }
  FNombre = nombre;
  if (nombre >= Fixes + Epingles) return;
  Fixes = std::min(Fixes, nombre);
  Epingles = 0;
}

void AxeDeListe::Verifier(int rang) const {
  if (rang < 0 || rang >= FNombre) throw EInvalidListOperation("Indice de grille hors limites");
}

void AxeDeListe::SetTailleParDefaut(int taille) {
  // An empty table means that all have the default size; assigning a new vector, unlike clear(),
  // also gives the memory back.
  FTailles = std::vector<int>();
  FTailleParDefaut = taille;
}

int AxeDeListe::TaillePropre(int rang) const {
  return rang >= 0 && rang < std::ssize(FTailles) ? FTailles[rang] : FTailleParDefaut;
}

void AxeDeListe::SetTaille(int rang, int taille) {
  Verifier(rang);
  VerifierNombreDeTailles(FNombre);
  // The first size set creates the whole table, filled with the default; later calls leave the
  // others untouched.
  FTailles.resize(FNombre, FTailleParDefaut);
  FTailles[rang] = taille;
}

void AxeDeListe::ImposerMinimum(int minimum) {
  FTailleParDefaut = std::max(FTailleParDefaut, minimum);
  for (int& taille : FTailles) taille = std::max(taille, minimum);
}

void AxeDeListe::Deplacer(int origine, int cible) {
  // The elastic one is followed even when there is no table of sizes, since it is known by its
  // index.
  Elastique = SuivreDeplacement(Elastique, origine, cible);
  if (FTailles.empty()) return;
  const int taille = FTailles[origine];
  FTailles.erase(FTailles.begin() + origine);
  // `cible` is the index once the move is done, so it needs no correction after the erase: moving
  // 0 to 2 turns {10, 20, 30, 40} into {20, 30, 10, 40}.
  FTailles.insert(FTailles.begin() + cible, taille);
}

int AxeDeListe::Etendue(int debut, int fin) const {
  fin = std::min(fin, FNombre);
  if (fin <= debut) return 0;
  // Summed in 64 bits, because many rows can exceed an int before the cap is applied.
  const std::int64_t nombre = fin - debut;
  std::int64_t total = nombre * Trait + (Elastique >= debut && Elastique < fin ? Supplement : 0);
  total += FTailles.empty() ? nombre * FTailleParDefaut
                            : std::accumulate(FTailles.begin() + debut, FTailles.begin() + fin, std::int64_t{0});
  return static_cast<int>(std::min<std::int64_t>(total, INT_MAX));
}

// The line after an element belongs to it: with steps of 65, distances 0 to 64 give `debut` and 65
// gives the next one.
int AxeDeListe::Chercher(int debut, int fin, int distance) const {
  for (int rang = debut; rang < fin; ++rang) {
    distance -= Pas(rang);
    if (distance < 0) return rang;
  }
  return -1;
}

// Walks back from `dernier` while the one before still fits. With steps of 25, place 100 and
// `dernier` 9, it gives 6, as 6 to 9 fill the place exactly. An element too big for the place
// comes first itself.
int AxeDeListe::PremierPourMontrer(int dernier, int place) const {
  int premier = dernier;
  for (place -= Pas(dernier); premier > Fixes && Pas(premier - 1) <= place; place -= Pas(premier)) --premier;
  return std::max(premier, Fixes);
}

// For a move from 1 to 3, 1 becomes 3, 2 becomes 1, 3 becomes 2 and the rest stay. An index of -1
// stays -1.
int SuivreDeplacement(int rang, int origine, int cible) {
  if (rang == origine) return cible;
  if (rang > origine && rang <= cible) return rang - 1;
  return rang < origine && rang >= cible ? rang + 1 : rang;
}

void GeometrieListe::Retailler(int largeur, int hauteur) {
  Largeur = largeur;
  Hauteur = hauteur;
  // Reset first, or the old supplement would count in the sum. Three columns of 64 with lines of 1
  // take 195, so a width of 300 leaves 105.
  Colonnes.Supplement = 0;
  Colonnes.Supplement = std::max(largeur - Colonnes.Etendue(0, Colonnes.Nombre()), 0);
}

TListKrTDrawInfo GeometrieListe::CalcFixedInfo() const {
  TListKrTDrawInfo info{};
  info.EffectiveHorzLineWidth = Colonnes.Trait;
  info.EffectiveVertLineWidth = Lignes.Trait;
  info.FixedBoundaryX = Colonnes.Etendue(0, Colonnes.Fixes);
  info.CoinFixeDroitY = info.FixedBoundaryY = Lignes.Etendue(0, Lignes.Fixes);
  info.ListWidth = Largeur;
  info.ListHeight = Hauteur;
  info.CoinFixeDroitX = Largeur + (DernierTraitDehors ? Colonnes.Trait : 0);
  // Pinned columns take their room from the right edge until one no longer fits: in a width of
  // 300, two with steps of 65 put the corner at 170.
  for (int col = Colonnes.FinDefilants(); col < Colonnes.Nombre() && Colonnes.Pas(col) < info.CoinFixeDroitX; ++col) {
    info.CoinFixeDroitX -= Colonnes.Pas(col);
  }
  return info;
}

TListKrTDrawInfo GeometrieListe::CalcDrawInfo() const {
  TListKrTDrawInfo info = CalcFixedInfo();
  const PartieVisible x = MesurerVisible(Colonnes, info.FixedBoundaryX, info.CoinFixeDroitX, Largeur);
  // The extra Trait lets a row count as whole when only its line falls below the client area.
  const PartieVisible y = MesurerVisible(Lignes, info.FixedBoundaryY, Hauteur + Lignes.Trait, Hauteur);
  info.LastFullVisibleCol = x.dernierEntier;
  info.FullVisBoundaryX = x.finDesEntiers;
  info.ListBoundaryX = x.fin;
  info.LastFullVisibleRow = y.dernierEntier;
  info.FullVisBoundaryY = y.finDesEntiers;
  info.ListBoundaryY = y.fin;
  return info;
}

TListCoord GeometrieListe::CalcCoordFromPoint(int x, int y) const {
  if (x < 0 || y < 0 || x > Largeur || y > Hauteur) return {};
  const TListKrTDrawInfo info = CalcFixedInfo();
  const int col =
      x < info.FixedBoundaryX ? Colonnes.Chercher(0, Colonnes.Fixes, x)
      : x >= info.CoinFixeDroitX
          ? Colonnes.Chercher(Colonnes.FinDefilants(), Colonnes.Nombre(), x - info.CoinFixeDroitX)
          : Colonnes.Chercher(Colonnes.Premier, Colonnes.FinDefilants(), x + ColOffset - info.FixedBoundaryX);
  const int ligne = y < info.FixedBoundaryY ? Lignes.Chercher(0, Lignes.Fixes, y)
                                            : Lignes.Chercher(Lignes.Premier, Lignes.Nombre(), y - info.FixedBoundaryY);
  return col < 0 || ligne < 0 ? TListCoord{} : TListCoord{col, ligne};
}

std::optional<Segment> GeometrieListe::SegmentColonnes(int premiere, int derniere) const {
  const TListKrTDrawInfo info = CalcFixedInfo();
  // The corner can lie one line beyond the client area when DernierTraitDehors is set, hence the
  // min.
  const int gauche = info.FixedBoundaryX, droite = std::min(info.CoinFixeDroitX, Largeur);
  return SegmentDans(Colonnes,
                     {{0, Colonnes.Fixes, 0, {0, Largeur}},
                      {Colonnes.Premier, Colonnes.FinDefilants(), gauche - ColOffset, {gauche, droite}},
                      {Colonnes.FinDefilants(), Colonnes.Nombre(), droite, {droite, Largeur}}},
                     premiere, derniere);
}

std::optional<Segment> GeometrieListe::SegmentLignes(int premiere, int derniere) const {
  const int haut = Lignes.Etendue(0, Lignes.Fixes);
  return SegmentDans(Lignes,
                     {{0, Lignes.Fixes, 0, {0, Hauteur}}, {Lignes.Premier, Lignes.Nombre(), haut, {haut, Hauteur}}},
                     premiere, derniere);
}

std::optional<ZoneRedimensionnement> GeometrieListe::CalcZoneRedimensionnement(int x, int y) const {
  const TListKrTDrawInfo info = CalcFixedInfo();
  if (x > info.FixedBoundaryX && x < info.CoinFixeDroitX && y < info.FixedBoundaryY) {
    const Segment bande{info.FixedBoundaryX - ColOffset, info.CoinFixeDroitX};
    return BordureProche(Colonnes, TListState::gsColSizing, bande, x, Largeur);
  }
  if (y > info.FixedBoundaryY && x < info.FixedBoundaryX && x >= info.CoinFixeDroitX) {
    return BordureProche(Lignes, TListState::gsRowSizing, {info.FixedBoundaryY, Hauteur}, y, Hauteur);
  }
  return {};
}

TListCoord GeometrieListe::HautGauchePourMontrer(TListCoord basDroite) const {
  const TListKrTDrawInfo info = CalcFixedInfo();
  return {Colonnes.PremierPourMontrer(basDroite.X, info.CoinFixeDroitX - info.FixedBoundaryX),
          Lignes.PremierPourMontrer(basDroite.Y, Hauteur + Lignes.Trait - info.FixedBoundaryY)};
}

TListCoord GeometrieListe::HautGaucheMaximal() const {
  return HautGauchePourMontrer({Colonnes.FinDefilants() - 1, Lignes.Nombre() - 1});
}

TListCoord GeometrieListe::Course() const {
  const TListCoord maximal = HautGaucheMaximal();
  // A single column is measured in pixels that overflow the width; otherwise the range is the
  // number of first columns possible beyond the fixed ones.
  return {DefileParPixels() ? std::max(Colonnes.Taille(0) - Largeur, 0) : maximal.X - Colonnes.Fixes,
          maximal.Y - Lignes.Fixes};
}
