#pragma once

#include <QImage>
#include <QPushButton>
#include <string_view>
#include <vector>

#include "controles/socle/evenement.h"
#include "controles/socle/skinnable.h"

using TModalResult = int;
inline constexpr TModalResult mrNone = 0;
inline constexpr TModalResult mrOk = 1;
inline constexpr TModalResult mrCancel = 2;
inline constexpr TModalResult mrRetry = 4;
inline constexpr TModalResult mrYes = 6;
inline constexpr TModalResult mrNo = 7;
inline constexpr TModalResult mrNoToAll = 9;
inline constexpr TModalResult mrYesToAll = 10;

enum class TbsButtonLayout { blGlyphLeft, blGlyphRight, blGlyphTop, blGlyphBottom };

struct PositionsGlypheTexte {
  QPoint glyphe;
  QPoint texte;
  bool operator==(const PositionsGlypheTexte&) const = default;
};
// A margin of -1 centres the two together.
PositionsGlypheTexte CalculerPositionsGlypheTexte(const QRect& rect, int marge, int espace, TbsButtonLayout disposition,
                                                  QSize glyphe, QSize texte);

// For the `event` of whatever has a caption: false when this is not its accelerator, which gives the focus and clicks.
bool CliquerParRaccourci(QAbstractButton& bouton, const QEvent& evenement);

// The push button. Enter clicks the one that has the focus, else the window's default one (`setDefault`), which is
// drawn filled.
class TQobsSkinButton : public ChampAvecSkin<QPushButton> {
 public:
  explicit TQobsSkinButton(QWidget* parent = nullptr, std::string_view caption = {}, TNotifyEvent surClic = {});

  TNotifyEvent OnClick;
  TModalResult ModalResult = mrNone;  // any other ends the window with that result, after OnClick
  bool Cancel = false;                // Escape clicks it
  void ButtonClick();

  void SetCaption(std::string_view caption);
  bool GetCanFocused() const { return focusPolicy() != Qt::NoFocus; }
  void SetCanFocused(bool accepte) { setFocusPolicy(accepte ? Qt::StrongFocus : Qt::NoFocus); }

  // Buttons of one parent and one group click on the press and stay down; they take no focus.
  int GetGroupIndex() const { return FGroupIndex; }
  void SetGroupIndex(int groupe);
  bool AllowAllUp = false;  // several of them may be down, or none
  bool GetDown() const { return FGroupIndex != 0 ? isChecked() : isDown(); }
  void SetDown(bool enfonce);

  // Up to four images side by side: normal, disabled, pressed, hovered.
  void SetGlyph(QImage bande, int nombre = 1);
  void SetLayout(TbsButtonLayout disposition);
  void SetSpacing(int espace);
  void SetMargin(int marge);  // below -1: ignored
  int GetMargin() const { return FMargin; }
  int NumeroGlyphe(bool enfonce, bool actif) const;  // from 1

  // With the house rule its width follows its caption, and those of its alignment group stay packed against it.
  int LargeurDuBouton() const;
  void SetCharteGraphique(bool charte);
  void SetGroupeAlignement(Qt::AlignmentFlag cote);  // AlignLeft or AlignRight
  void SetGroupeAlignementIndex(int groupe);         // -1: none

  QSize sizeHint() const override;
  QSize minimumSizeHint() const override { return sizeHint(); }

 protected:
  bool event(QEvent* evenement) override;
  void paintEvent(QPaintEvent* evenement) override;
  void changeEvent(QEvent* evenement) override;
  void keyPressEvent(QKeyEvent* evenement) override;
  void mousePressEvent(QMouseEvent* evenement) override;
  void mouseReleaseEvent(QMouseEvent* evenement) override;
  void mouseDoubleClickEvent(QMouseEvent* evenement) override;
  void nextCheckState() override;

 private:
  QSize TailleGlyphe() const;
  void AjusterLargeur();
  void AlignerGroupe();
  std::vector<TQobsSkinButton*> ListerGroupeAlignement();  // from left to right

  int FGroupIndex = 0;
  bool FAllowAllUpCheck = false;  // it was down when it was pressed
  QImage FGlyph;
  int FNumGlyphs = 1;
  int FMargin = -1;
  int FSpacing = 0;
  TbsButtonLayout FLayout = TbsButtonLayout::blGlyphLeft;
  bool FCharteGraphique = true;
  Qt::AlignmentFlag FGroupeAlignement = Qt::AlignRight;
  int FGroupeAlignementIndex = -1;
};
