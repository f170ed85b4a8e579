#pragma once

#include <QAbstractScrollArea>
#include <QTimer>
#include <memory>

#include "controles/liste/evenements_liste.h"
#include "controles/liste/geometrie_liste.h"
#include "controles/socle/canvas.h"
#include "controles/socle/skinnable.h"
#include "types/collections/ensemble.h"

class TFantome;
class TQoPopupMenu;

// Members that only change the look: Invalidate after changing one of a list that is shown.
struct AspectListe {
  TColor Color = clWindow;
  TColor FixedColor = clBtnFace;
  TColor CreateColor = 0xFFFF80;
  TCreateBitmap CreateBitmap = TCreateBitmap::cbIndicators;
  QImage CustomCreateBitmap;
  bool DefaulTKrTDrawing = true;  // each cell is filled, and the canvas given its colours, before it is drawn
  bool Ctl3D = true;
  // The rest counts in a skinned list only.
  TColor CouleurSelection = clHighlight;
  TColor CouleurHorsListe = clWindow;
  TColor CouleurTrait = clSilver;
  TColor CouleurTraitFixe = clBlack;
  TColor CouleurFontFixe = clBlack;
  TColor CouleurFontCreation = clBlack;
  std::string LibelleCreationCourt;
  std::string LibelleCreationLong;  // when it fits
};

// A grid that holds no data: it knows how many rows there are, and its owner draws the cells that show. A million rows
// cost no more than ten. Coordinates are pixels of the viewport. What is out of range throws EInvalidListOperation.
// Entries wait inside the list's own handlers: it must not be destroyed while EnEdition.
class TKrTCustomAbstractList : public AvecSkin<QAbstractScrollArea>, public AspectListe, public EvenementsListe {
 public:
  explicit TKrTCustomAbstractList(QWidget* parent = nullptr);
  ~TKrTCustomAbstractList() override;

  // The look of the program's windows: skinned, flat, level lines only, in the colours of the palette.
  void AdopterLeSkin();
  bool GetEstQoSkinListe() const { return FGeometrie.DernierTraitDehors; }
  void SetEstQoSkinListe(bool skinnee);

  bool Editable = true;
  bool EffacerSurEdition = true;    // the cell is white during its entry
  bool EditerAuPlusProche = false;  // a double click on a column that is not editable goes to the nearest that is
  bool SuppressionSimple = false;   // a dragged row is deleted wherever it is dropped
  bool ShowKrtLigne = false;        // the ghost tells of the cell under the pointer
  bool ShowKrTHint = false;         // a right click on a title shows its hint
  int HintCursor = 2;
  TQoPopupMenu* PopupMenu = nullptr;     // of the selected rows; not owned
  std::shared_ptr<void> InfosAffichage;  // the owner's
  QWidget* OwnerForm() const;            // the nearest frame, else the window
  static QWidget* GetOwnerForm(const QObject* sender);

  // Counts and sizes.
  static constexpr int kMontrerSelection = 2;  // a `modeAffichage`
  void InitialiserNombreLignes(Cardinal nombreLignes, int modeAffichage = 0, Cardinal premiereLigne = 0);
  int GetColCount() const { return FGeometrie.Colonnes.Nombre(); }
  void SetColCount(int nombre);
  int GetRowCount() const { return FGeometrie.Lignes.Nombre(); }
  void SetRowCount(int nombre);
  int GetFixedCols() const { return FGeometrie.Colonnes.Fixes; }
  void SetFixedCols(int nombre);
  int GetRightFixedCols() const { return FGeometrie.Colonnes.Epingles; }
  void SetRightFixedCols(int nombre);
  int GetFixedRows() const { return FGeometrie.Lignes.Fixes; }
  void SetFixedRows(int nombre);  // 2 for titles and a creation row
  Cardinal NumeroDeLigne(int row) const { return static_cast<Cardinal>(row - GetFixedRows() + 1); }
  int RangDeLigne(Cardinal numero) const;  // the other way

  int GetDefaultColWidth() const { return FGeometrie.Colonnes.TailleParDefaut(); }
  void SetDefaultColWidth(int largeur);
  int GetDefaultMinColWidth() const { return FDefaultMinColWidth; }
  void SetDefaultMinColWidth(int largeur);
  int GetDefaultRowHeight() const { return FGeometrie.Lignes.TailleParDefaut(); }
  void SetDefaultRowHeight(int hauteur);
  int GetColWidth(int col) const { return FGeometrie.Colonnes.TaillePropre(col); }
  void SetColWidth(int col, int largeur);
  int GetRowHeight(int row) const { return FGeometrie.Lignes.Taille(row); }
  void SetRowHeight(int row, int hauteur);
  void SetColonneElastique(int col);  // it also takes the width that the others leave; -1: none
  int GetListLineWidth() const { return FListLineWidth; }
  void SetListLineWidth(int largeur);

  TListOptions GetOptions() const { return FOptions; }
  void SetOptions(TListOptions options);
  TKrTOptions GetKrTOptions() const { return FKrTOptions; }
  void SetKrTOptions(TKrTOptions options);
  TBorderStyle GetBorderStyle() const { return frameWidth() > 0 ? TBorderStyle::bsSingle : TBorderStyle::bsNone; }
  void SetBorderStyle(TBorderStyle bordure);
  TScrollStyle GetScrollBars() const { return FScrollBars; }
  void SetScrollBars(TScrollStyle barres);

  // Where things are. A rectangle is empty when none of its cells shows.
  const GeometrieListe& Geometrie() const { return FGeometrie; }
  TRect BoxRect(int left, int top, int right, int bottom) const;
  TRect CellRect(int col, int row) const { return BoxRect(col, row, col, row); }
  TRect CellScreenRect(int col, int row) const;
  TListCoord MouseCoord(int x, int y) const { return FGeometrie.CalcCoordFromPoint(x, y); }
  int VisibleColCount() const { return FGeometrie.CalcDrawInfo().LastFullVisibleCol - GetLeftCol() + 1; }
  int VisibleRowCount() const { return FGeometrie.CalcDrawInfo().LastFullVisibleRow - GetTopRow() + 1; }
  QSize sizeHint() const override { return {320, 120}; }

  // Scrolling.
  static constexpr int kEchelleDefilement = 32767;  // of a thumb's `position`, unless it counts pixels
  int GetLeftCol() const { return FGeometrie.Colonnes.Premier; }
  void SetLeftCol(int col) { DefinirHautGauche({col, GetTopRow()}); }
  int GetTopRow() const { return FGeometrie.Lignes.Premier; }
  void SetTopRow(int row) { DefinirHautGauche({GetLeftCol(), row}); }
  void ModifyScrollBar(Qt::Orientation barre, TScrollCode code, int position = 0);
  void ClampInView(TListCoord cellule);
  TScrollStyle ScrollState() const;  // the bars that show

  // The current cell.
  int GetCol() const { return FCurrent.X; }
  void SetCol(int col);
  int GetRow() const { return FCurrent.Y; }
  void SetRow(int row);
  TListRect GetSelection() const;
  void SetSelection(const TListRect& cellules);

  // The selected data rows. The first three neither repaint nor tell.
  bool AjouterSelection(Cardinal noLigne) { return FTableSelection.Add(noLigne); }
  bool EnleverSelection(Cardinal noLigne) { return FTableSelection.Remove(noLigne); }
  void DeselectionnerLignes() { FTableSelection.Clear(); }
  void DefinirSelection(EnsembleCardinal lignes);  // repaints
  void DeselectionnerTout();                       // repaints and tells
  void SelectionnerLigne(TListCoord cellule);      // as a click does
  void SignalerSelection();
  const EnsembleCardinal& LignesSelectionnees() const { return FTableSelection; }
  bool LaLigneEstSelectionnee(Cardinal noLigne) const { return FTableSelection.Contains(noLigne); }
  Cardinal NombreLignesSelectionnees() const { return static_cast<Cardinal>(FTableSelection.Count()); }
  Cardinal LigneSelectionnee(Cardinal n) const;  // the nth smallest, from 1; 0 when there is none
  void AfficherLigneSelectionnee();

  // Entries in place, as a click starts them; they return when the last one has ended.
  void EditerCreation(int col = 0);
  void EditerModification(TListCoord cellule) { Modifier(cellule, EditerAuPlusProche); }
  bool EstEditable() const { return Avec(TKrTOption::AvecCreation) || Avec(TKrTOption::AvecModification); }
  bool ConfirmerCreation() const { return SurCreation && SurCreation(); }
  TListKrTModeState ModeState() const { return FListModeState; }
  bool EnEdition() const { return FCelluleSaisie != TListCoord{}; }
  TListCoord CellEnEdition() const;  // in modification only
  void DeplacerSaisie(int row);      // the entry goes on there: its row is another now
  bool IsCellEnEdition(int col, int row) const { return CellEnEdition() == TListCoord{col, row}; }
  bool SuppressionClavier() const { return FSuppressionClavier; }

  // Painting.
  TCanvas& Canvas() const;  // while a cell is drawn
  void Invalidate();        // also gives up a drag: its row may be another now
  void InvalidateRow(int row);
  void InvalidateCol(int col);
  std::string TexteCellule(int col, int row);  // what the routines of texte_cellule.h write there, shown or not

  // Ghost and title hints.
  const TFantome* Fantome() const { return FFantome.get(); }  // null when none is up
  void AccederCouleursFantomeParDefaut(TColor& fond, TColor& forme) const;
  virtual std::string TexteHintCellule(int col, int row) const { return OnKrTHint ? OnKrTHint(col, row) : ""; }
  void AfficherKrTHint(QPoint ecran);  // of the title at that point, until the pointer leaves it

 protected:
  virtual void DessinerCelluleListe(int col, int row, TListKrTDrawState etat, TRect& rect) = 0;
  virtual void NombreLignesChange() = 0;
  virtual void ColonneDeplacee(int origine, int cible) = 0;
  virtual void LigneDeplacee(int origine, int cible) = 0;
  virtual bool SelectionnerCellule(int col, int row) = 0;
  virtual void AvantChangementHautGauche(TListCoord ancien, TListCoord nouveau) = 0;
  virtual void HautGaucheChange() = 0;
  virtual void LargeursColonnesChangees();
  virtual bool AccepterTouche(const QKeyEvent&) { return true; }
  virtual void TitreClique(int /*col*/) {}
  // The walks over the cells. Here they only prepare the state, for an owner that makes the entries itself.
  virtual void ParcourirCreation(TListCoord cellule);
  virtual void ParcourirModification(TListCoord cellule, bool auPlusProche);

  bool Avec(TKrTOption option) const { return FKrTOptions.Contient(option); }
  bool EstLigneDeCreation(int row) const { return Avec(TKrTOption::AvecCreation) && row == GetFixedRows() - 1; }
  int NombreLignesDeTitre() const { return GetFixedRows() - (Avec(TKrTOption::AvecCreation) ? 1 : 0); }
  void DefinirMode(TListKrTModeState mode);
  void DeplacerCourant(TListCoord cellule, bool avecAncre = true);
  TListCoord DansLaGrille(TListCoord cellule) const;
  void ChoisirPourModifier(TListCoord cellule);
  void EntrerDansCellule(TListCoord cellule, const std::function<void()>& saisir);
  const QImage& ImageDeCreation(bool aDroite);  // empty when that end has none
  int PlaceImageDeCreation(bool aDroite);

  void AppliquerSkin(TQobsSkinData&) override { FImagesCreation = {}; }
  bool event(QEvent* evenement) override;
  bool viewportEvent(QEvent* evenement) override;
  void paintEvent(QPaintEvent* evenement) override;
  void resizeEvent(QResizeEvent*) override { ActualiserDefilement(); }
  void scrollContentsBy(int dx, int dy) override;
  void mousePressEvent(QMouseEvent* evenement) override { MouseDown(*evenement, false); }
  void mouseDoubleClickEvent(QMouseEvent* evenement) override { MouseDown(*evenement, true); }
  void mouseMoveEvent(QMouseEvent* evenement) override;
  void mouseReleaseEvent(QMouseEvent* evenement) override;
  void wheelEvent(QWheelEvent* evenement) override;
  void contextMenuEvent(QContextMenuEvent* evenement) override;
  void keyPressEvent(QKeyEvent* evenement) override;
  void focusInEvent(QFocusEvent* evenement) override;
  void focusOutEvent(QFocusEvent* evenement) override;
  bool focusNextPrevChild(bool suivant) override;

 private:
  friend class PeintreDeListe;

  // What the held left button does to a column or a row.
  struct Geste {
    TListState etat = TListState::gsNormal;
    int rang = 0;
    int cible = 0;     // a rank when moving, a position when sizing
    int decalage = 0;  // from the pointer to that position
    bool SurColonne() const { return etat == TListState::gsColSizing || etat == TListState::gsColMoving; }
    bool Retaille() const { return etat == TListState::gsColSizing || etat == TListState::gsRowSizing; }
  };
  struct Appui {
    QPoint PointInitial;
    TListCoord CelluleInitiale;
  };
  enum class RoleFantome : std::uint8_t { Glisser, Titre, TitreDiffere };

  // abstract_list.cpp
  void DefinirNombres(int colonnes, int lignes);
  void ReinitialiserPositions();
  void HauteursLignesChangees();
  void Reagencer();
  void DesactiverHint(bool restaurer);
  // defilement.cpp
  void ActualiserDefilement();
  void PlacerCurseursDesBarres();
  void DefinirHautGauche(TListCoord cellule);
  void DefinirColOffset(int decalage);
  void Defiler(Qt::Orientation barre, int valeur);
  int ValeurDeBarre(Qt::Orientation barre) const;
  // selection.cpp
  bool EstCelluleDeDonnees(TListCoord cellule) const;
  bool RequeteSelection(TListCoord cellule);
  bool RequeteSuppression(TListCoord cellule) const;
  bool RequeteDeplacement(TListCoord cellule) const;
  bool RequeteCreation(TListCoord cellule) const;
  bool RequeteModification(TListCoord cellule) const;
  void EtendreSelectionJusqua(TListCoord cellule);
  void BasculerSelectionLigne(TListCoord cellule);
  void Modifier(TListCoord cellule, bool auPlusProche);
  // souris.cpp
  void MouseDown(const QMouseEvent& evenement, bool doubleClic);
  void AppuyerAGauche(const QMouseEvent& evenement, bool doubleClic);
  void AppuyerSurCelluleFixe(TListCoord cellule);
  void AppuyerSurDonnees(TListCoord cellule, Qt::KeyboardModifiers touches);
  std::optional<ZoneRedimensionnement> BordureSous(QPoint point) const;
  void SuivreGeste(QPoint point);
  void TerminerGeste(const Geste& geste);
  void ChoisirCurseur(QPoint point);
  // glisser.cpp
  void ArmerGlisser(TKrTOption mode, int delai);
  void AfficherFantome();
  void SuivreGlisser(QPoint point);
  void Deposer(const QMouseEvent& evenement);
  std::string HintDuTitre(TListCoord cellule) const;
  void MontrerHintDuTitre(TListCoord cellule);
  void SuivreHintDuTitre(QPoint point);
  bool FantomeEst(RoleFantome role) const { return FFantome && FRoleFantome == role; }
  void DetruireFantome();
  // clavier.cpp
  bool KeyDown(const QKeyEvent& touche);
  bool KeyPress(const QKeyEvent& touche);
  bool Commander(int touche);
  int LigneDeTravail() const;
  std::optional<TListCoord> CibleDeTouche(int touche, bool avecCtrl) const;
  void AllerA(TListCoord cible, bool avecAncre);

  GeometrieListe FGeometrie;
  int FDefaultMinColWidth = 5;
  int FListLineWidth = 1;
  TListOptions FOptions{Cardinal{0x81F}};  // all lines, goRangeSelect, goThumbTracking
  TKrTOptions FKrTOptions{TKrTOption::AvecMultiSelec};
  TScrollStyle FScrollBars = TScrollStyle::ssBoth;
  bool FBarresEnReglage = false;
  int FCransDeMolette = 0;

  TListCoord FCurrent{1, 1};
  TListCoord FAnchor{1, 1};
  EnsembleCardinal FTableSelection;
  TListKrTModeState FListModeState;
  TListCoord FCelluleSaisie;
  bool FSuppressionClavier = false;
  QString FChaineParseur;
  std::uint64_t FDerniereModifChaineParseur = 0;  // when its last key was typed

  std::optional<Appui> FAppui;  // while the left button is held
  bool FAppuiPerdu = false;     // the last press has only ended an entry
  Geste FGeste;
  QTimer TimerSuppression;
  std::unique_ptr<TFantome> FFantome;
  RoleFantome FRoleFantome = RoleFantome::Glisser;
  TListCoord FCelluleDuFantome;
  QPoint FPointeur;
  std::optional<QString> FHintSuspendu;

  TCanvas* FCanvas = nullptr;
  std::array<std::optional<QImage>, 3> FImagesCreation;
};

// The list whose cells are drawn by one event.
class TKrTDrawAbstractList : public TKrTCustomAbstractList {
 public:
  using TKrTCustomAbstractList::TKrTCustomAbstractList;

  std::function<void(int col, int row, TRect& rect, TListKrTDrawState etat)> OnDrawCell;
  std::function<bool(int col, int row)> OnSelectCell;  // may it become the current cell?
  std::function<void(TListCoord ancien, TListCoord nouveau)> OnPreTopLeftChanged;
  TNotifyEvent OnTopLeftChanged;
  TNotifyEvent OnRowCountChanged;
  std::function<void(int origine, int cible)> OnColumnMoved;
  std::function<void(int origine, int cible)> OnRowMoved;

 protected:
  void DessinerCelluleListe(int col, int row, TListKrTDrawState etat, TRect& rect) override {
    if (OnDrawCell) OnDrawCell(col, row, rect, etat);
  }
  void NombreLignesChange() override { Declencher(OnRowCountChanged); }
  void ColonneDeplacee(int origine, int cible) override { Declencher(OnColumnMoved, origine, cible); }
  void LigneDeplacee(int origine, int cible) override { Declencher(OnRowMoved, origine, cible); }
  bool SelectionnerCellule(int col, int row) override { return !OnSelectCell || OnSelectCell(col, row); }
  void AvantChangementHautGauche(TListCoord ancien, TListCoord nouveau) override {
    Declencher(OnPreTopLeftChanged, ancien, nouveau);
  }
  void HautGaucheChange() override { Declencher(OnTopLeftChanged); }
};
