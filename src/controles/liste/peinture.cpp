/*
 * Paints the list in clipped areas, the crossings of fixed, scrolled and pinned columns with title
 * and data rows, then lays the creation label and the mark of a running drag over them. A painter
 * lives for one paint: it takes its own copy of the look and the geometry, and lends its canvas to
 * the list, whose cell drawing fetches it through Canvas(). The text of a cell is obtained by the
 * same route, by drawing that cell alone on a scrap image and collecting what is written.
 */
#include <QPaintEvent>
#include <algorithm>

#include "controles/liste/abstract_list.h"
#include "controles/liste/texte_cellule.h"
#include "controles/peau/images.h"
#include "controles/peau/skin_data.h"
#include "plateforme/valeur_provisoire.h"

// One paint of a list.
class PeintreDeListe {
 public:
  PeintreDeListe(TKrTCustomAbstractList& liste, TCanvas& canvas, const QRect& sale)
      : FListe(liste), FCanvas(canvas), FPret(liste.FCanvas, &canvas), FSale(sale) {
    // The text colour comes from the palette with or without a skin; the colours below replace
    // those of the look only when there is none. They go into the painter's copy, so the list
    // keeps its own.
    FPolice.Color = DepuisQt(liste.palette().color(QPalette::Text));
    if (liste.GetEstQoSkinListe()) return;
    FAspect.CouleurSelection = clHighlight;
    FAspect.CouleurHorsListe = liste.Color;
    FAspect.CouleurTrait = clSilver;
    FAspect.CouleurTraitFixe = clBlack;
    FAspect.CouleurFontFixe = FAspect.CouleurFontCreation = FPolice.Color;
  }

  void PeindreTout() {
    const AxeDeListe &colonnes = FListe.FGeometrie.Colonnes, &lignes = FListe.FGeometrie.Lignes;
    const int gauche = FInfo.FixedBoundaryX, droite = FInfo.CoinFixeDroitX, haut = FInfo.FixedBoundaryY;
    const Plage colonnesFixes{0, colonnes.Fixes, 0, {0, gauche}, true};
    // The first scrolled column may start left of its area: with `gauche` at 50 and an offset of
    // 10 it is drawn from 40, and the clip hides its first 10 pixels.
    const Plage colonnesDuCorps{
        colonnes.Premier, colonnes.FinDefilants(), gauche - FListe.FGeometrie.ColOffset, {gauche, droite}};
    const Plage colonnesEpinglees{colonnes.FinDefilants(), colonnes.Nombre(), droite, {droite, FInfo.ListWidth}, true};
    const Plage titres{0, lignes.Fixes, 0, {0, haut}, true};
    const Plage donnees{lignes.Premier, lignes.Nombre(), haut, {haut, FInfo.ListHeight}};

    // Comes first, since the pinned columns are then painted over part of it.
    PeindreHorsListe();
    for (const Plage* y : {&titres, &donnees}) {
      for (const Plage* x : {&colonnesFixes, &colonnesDuCorps}) PeindreZone(*x, *y);
    }
    for (const Plage* y : {&titres, &donnees}) PeindreZone(colonnesEpinglees, *y);
    // The label and the drag mark run across several areas, so the last area's clip must go.
    FCanvas.setClipping(false);
    PeindreLibelleDeCreation();
    PeindreGeste();
  }

  // Places the cell at 0, 0 wherever it is in the list, so one that is scrolled out of view can be
  // drawn too. The dirty rectangle of the scrap image, a single pixel, touches it there.
  void PeindreSeule(TListCoord cellule) {
    const bool fixe = cellule.Y < FListe.GetFixedRows();
    const TRect rect{0, 0, FListe.FGeometrie.Colonnes.Taille(cellule.X), FListe.GetRowHeight(cellule.Y)};
    PeindreZone({cellule.X, cellule.X + 1, 0, {0, rect.Right}}, {cellule.Y, cellule.Y + 1, 0, {0, rect.Bottom}, fixe});
  }

 private:
  // `fin` is excluded. `origine` is where `premier` starts, which can be before `visible`, the
  // part that may be painted.
  struct Plage {  // of columns or of rows
    int premier, fin;
    int origine;
    Segment visible;
    bool fixe = false;
  };

  // The owner's cursor goes over all the data rows of an area, dirty or not, and is restored whatever happens.
  class CurseurDesDonnees {
   public:
    explicit CurseurDesDonnees(const EvenementsListe& evenements) : FEvenements(evenements) {}
    // The owner's handler may throw, which a destructor forbids by default.
    ~CurseurDesDonnees() noexcept(false) {
      if (FSauve) Declencher(FEvenements.SurRestaurerPointeurs);
    }
    // For rows 3, 4 and 5: save, go to 3, advance to 4, advance to 5, and restore at the end of
    // the area. FSauve is set between the save and the first access, so that a failure in the
    // latter still restores, and an area without data rows calls nothing.
    void Atteindre(TListCoord cellule) {
      if (FSauve) return FEvenements.SurAvancer ? FEvenements.SurAvancer(cellule) : void();
      Declencher(FEvenements.SurSauverPointeurs);
      FSauve = true;
      Declencher(FEvenements.SurAccederAuPremier, cellule);
    }

   private:
    const EvenementsListe& FEvenements;
    bool FSauve = false;
  };

  bool Option(TListOption option) const { return FListe.FOptions.Contient(option); }
  void Remplir(const TRect& rect, TColor couleur) {
    FCanvas.Brush.Color = couleur;
    FCanvas.FillRect(rect);
  }

  void PeindreHorsListe() {
    // With a boundary of 300 scrolled by 20, the empty part starts at 280.
    const int droite = std::max(FInfo.ListBoundaryX - FListe.FGeometrie.ColOffset, 0);
    Remplir({droite, 0, FInfo.ListWidth, FInfo.ListBoundaryY}, FAspect.CouleurHorsListe);
    Remplir({0, FInfo.ListBoundaryY, FInfo.ListWidth, FInfo.ListHeight}, FAspect.CouleurHorsListe);
  }

  void PeindreZone(const Plage& x, const Plage& y) {
    if (x.premier >= x.fin) return;
    FCanvas.setClipRect(EnQt(TRect{x.visible.Debut, y.visible.Debut, x.visible.Fin, y.visible.Fin}));
    const AxeDeListe &colonnes = FListe.FGeometrie.Colonnes, &lignes = FListe.FGeometrie.Lignes;
    CurseurDesDonnees curseur(FListe);
    for (int row = y.premier, haut = y.origine; row < y.fin && haut < y.visible.Fin; haut += lignes.Pas(row++)) {
      // Must stay ahead of the dirty test below: the cursor advances by one row at a time, and a
      // skipped row would shift all the following ones.
      if (!y.fixe) curseur.Atteindre({x.premier, row});
      const TListKrTDrawState etat = EtatDeLigne(row, x.fixe || y.fixe);
      for (int col = x.premier, gauche = x.origine; col < x.fin && gauche < x.visible.Fin;
           gauche += colonnes.Pas(col++)) {
        const TRect rect{gauche, haut, gauche + colonnes.Taille(col), haut + lignes.Taille(row)};
        // Pas rather than Taille: the lines beside a cell belong to it and may be the only dirty
        // part.
        if (!FSale.intersects({gauche, haut, colonnes.Pas(col), lignes.Pas(row)})) continue;
        PeindreTraits(rect, x.fixe || y.fixe);
        PeindreCellule({col, row}, rect, etat, x);
      }
    }
  }

  TListKrTDrawState EtatDeLigne(int row, bool fixe) const {
    TListKrTDrawState etat;
    if (fixe) etat.Ajouter(EtatCellule::gdFixed);
    // The last title row counts as well: it is where the creation label goes.
    if (row >= FListe.GetFixedRows() - 1 && !FListe.Avec(TKrTOption::SansSelection) &&
        FListe.LaLigneEstSelectionnee(FListe.NumeroDeLigne(row))) {
      etat.Ajouter(EtatCellule::gdSelected);
    }
    return etat;
  }

  void PeindreTraits(const TRect& cellule, bool fixe) {
    using enum TListOption;
    const TColor fond = fixe ? FAspect.FixedColor : FAspect.Color;
    // Grey keeps the data lines visible on a silver background.
    const TColor trait = fixe ? FAspect.CouleurTraitFixe : FFondArgente ? clGray : FAspect.CouleurTrait;
    const int droite = cellule.Right + FInfo.EffectiveHorzLineWidth,
              bas = cellule.Bottom + FInfo.EffectiveVertLineWidth;
    const bool vertical = Option(fixe ? goFixedVertLine : goVertLine),
               horizontal = Option(fixe ? goFixedHorzLine : goHorzLine);
    // A line that is switched off is still filled, with the background, or old pixels would stay
    // between the cells. The corner goes to the vertical line when there is one, else to the
    // horizontal strip, which spans the full width.
    Remplir({cellule.Left, cellule.Bottom, droite, bas}, horizontal ? trait : fond);
    Remplir({cellule.Right, cellule.Top, droite, vertical ? bas : cellule.Bottom}, vertical ? trait : fond);
  }

  void PeindreCellule(TListCoord cellule, const TRect& rect, TListKrTDrawState etat, const Plage& colonnes) {
    const bool creation = FListe.EstLigneDeCreation(cellule.Y), fixe = etat.Contient(EtatCellule::gdFixed);
    // Fixed and pinned columns keep their own colours in a selected row, though `etat` still tells
    // the drawing method that it is selected.
    const bool choisie = etat.Contient(EtatCellule::gdSelected) && !colonnes.fixe;
    if (FAspect.DefaulTKrTDrawing) {
      FCanvas.Font = FPolice;
      if (fixe) FCanvas.Font.Color = creation ? FAspect.CouleurFontCreation : FAspect.CouleurFontFixe;
      if (choisie) FCanvas.Font.Color = clHighlightText;
      const TColor fond = creation ? FAspect.CreateColor : fixe ? FAspect.FixedColor : FAspect.Color;
      Remplir(rect, choisie ? FAspect.CouleurSelection : fond);
    }
    // The drawing method may shrink the rectangle that it gets, as the sorted list does for its
    // mark; what follows needs the whole cell.
    TRect place = rect;
    FListe.DessinerCelluleListe(cellule.X, cellule.Y, etat, place);
    // After the drawing, so that the text does not show around the entry field.
    if (FListe.EffacerSurEdition && cellule == FListe.FCelluleSaisie) Remplir(rect, clWhite);
    if (FAspect.DefaulTKrTDrawing && FAspect.Ctl3D && fixe && !creation) {
      // Without vertical lines the title looks like one long bar: only its first cell has a left
      // edge, and the others start their top edge a pixel earlier, at 60 for a cell at 61, to
      // bridge the gap.
      const bool aGauche = Option(TListOption::goFixedVertLine) || cellule.X == colonnes.premier;
      Remplir({rect.Left - (aGauche ? 0 : 1), rect.Top, rect.Right, rect.Top + 1}, clWhite);
      if (aGauche) Remplir({rect.Left, rect.Top, rect.Left + 1, rect.Bottom}, clWhite);
    }
  }

  void PeindreLibelleDeCreation() {
    const auto y = FListe.FGeometrie.SegmentLignes(FListe.GetFixedRows() - 1, FListe.GetFixedRows() - 1);
    if (!y || !FListe.GetEstQoSkinListe() || !FListe.Avec(TKrTOption::AvecCreation)) return;
    if (FListe.ModeState().Contient(TKrTOption::AvecCreation)) return;
    if (FAspect.LibelleCreationCourt.empty() && FAspect.LibelleCreationLong.empty()) return;
    // The right image takes room only when the last column is in full view; otherwise the label
    // may run to the edge of the list.
    const bool entiere = FInfo.LastFullVisibleCol >= FListe.GetColCount() - 1;
    const int droite = entiere ? FInfo.FullVisBoundaryX - FListe.PlaceImageDeCreation(true) : FInfo.ListWidth;
    const int gauche = FListe.GetLeftCol() == 0 || FListe.GetFixedCols() > 0 ? FListe.PlaceImageDeCreation(false) : 0;
    const TRect rect{gauche, y->Debut, droite - 1, y->Fin};
    FCanvas.Brush.Color = FAspect.CreateColor;
    // Set before the width is measured, as bold text is wider.
    FCanvas.Font = {FPolice.Name, FPolice.Size, FAspect.CouleurFontCreation, kGras};
    std::string libelle = "< " + FAspect.LibelleCreationLong + " >";
    if (FAspect.LibelleCreationLong.empty() || FCanvas.TextWidth(libelle) >= rect.Width()) {
      libelle = "< " + FAspect.LibelleCreationCourt + " >";
    }
    DessinerTexteAvecMarges(FCanvas, rect, libelle, 3, 0, Qt::AlignVCenter);
  }

  // Where the border that is pulled, or the column or row that is carried, would come.
  void PeindreGeste() {
    const auto& geste = FListe.FGeste;
    if (geste.etat == TListState::gsNormal) return;
    // For a resize, `cible` is a position in pixels; for a move, it is the index of a column or
    // row.
    Segment trait{geste.cible, geste.cible + 1};
    if (!geste.Retaille()) {
      const auto cible = geste.SurColonne() ? FListe.FGeometrie.SegmentColonnes(geste.cible, geste.cible)
                                            : FListe.FGeometrie.SegmentLignes(geste.cible, geste.cible);
      if (!cible || geste.cible == geste.rang) return;
      // A carried column lands after a target further on and before an earlier one. From 2 to 4,
      // with column 4 ending at 200, the mark covers 198 to 202.
      const int bord = geste.cible > geste.rang ? cible->Fin : cible->Debut;
      trait = {bord - 2, bord + 2};
    }
    Remplir(geste.SurColonne() ? TRect{trait.Debut, 0, trait.Fin, FInfo.ListHeight}
                               : TRect{0, trait.Debut, FInfo.ListWidth, trait.Fin},
            clBtnShadow);
  }

  TKrTCustomAbstractList& FListe;
  TCanvas& FCanvas;
  const ValeurProvisoire<TCanvas*> FPret;
  const QRect FSale;
  const TListKrTDrawInfo FInfo = FListe.FGeometrie.CalcDrawInfo();
  AspectListe FAspect = FListe;
  // Reads FCanvas and FAspect, so it has to be declared after them.
  const bool FFondArgente = DepuisQt(FCanvas.Couleur(FAspect.Color)) == clSilver;
  TFont FPolice = GetFont(FListe);
};

void TKrTCustomAbstractList::paintEvent(QPaintEvent* evenement) {
  // Before the painter copies look and geometry, so that what a handler changes shows in this
  // paint.
  Declencher(SurAfficherInfos);
  TCanvas canvas(*viewport());
  PeintreDeListe(*this, canvas, evenement->rect()).PeindreTout();
}

TCanvas& TKrTCustomAbstractList::Canvas() const {
  if (!FCanvas) throw EInvalidListOperation("La liste n'a de canevas que pendant le dessin d'une cellule");
  return *FCanvas;
}

// Runs the owner's cursor events as a paint does: for a data row, the position is saved, moved and
// restored.
std::string TKrTCustomAbstractList::TexteCellule(int col, int row) {
  FGeometrie.Colonnes.Verifier(col);
  FGeometrie.Lignes.Verifier(row);
  QImage brouillon(1, 1, QImage::Format_RGB32);
  TCanvas canvas(brouillon);
  return ReleverTextes([&] { PeintreDeListe(*this, canvas, brouillon.rect()).PeindreSeule({col, row}); });
}

const QImage& TKrTCustomAbstractList::ImageDeCreation(bool aDroite) {
  static const QImage aucune;
  static constexpr std::string_view kNoms[] = {"CREATIONGAUCHE", "CREATIONDROITE", "CREATIONPLUS"};
  if (CreateBitmap == TCreateBitmap::cbNone || (aDroite && CreateBitmap != TCreateBitmap::cbIndicators)) return aucune;
  if (CreateBitmap == TCreateBitmap::cbCustom) return CustomCreateBitmap;
  const int rang = CreateBitmap == TCreateBitmap::cbPlus ? 2 : aDroite ? 1 : 0;
  // Kept from the first use on: after a change of skin, the old image stays until this slot is
  // emptied.
  std::optional<QImage>& image = FImagesCreation[rang];
  if (!image) {
    const QImage* teintee = SkinData() ? SkinData()->GetImageSkinnee(kNoms[rang]) : nullptr;
    image = AvecTransparence(teintee ? *teintee : ChargerGraphiqueRessource(ClasseGraphique::TBitmap, kNoms[rang]),
                             clSilver);
  }
  return *image;
}

int TKrTCustomAbstractList::PlaceImageDeCreation(bool aDroite) {
  const QImage& image = ImageDeCreation(aDroite);
  if (image.isNull()) return 0;
  // In logical pixels: an image 32 wide at a ratio of 2 takes 16 + 2 = 18 without a skin.
  return static_cast<int>(image.deviceIndependentSize().width()) + (GetEstQoSkinListe() ? kMargeCellule : 2);
}
