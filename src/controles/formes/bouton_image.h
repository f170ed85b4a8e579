#pragma once

#include <QAbstractButton>
#include <QImage>

#include "controles/socle/conversions.h"
#include "controles/socle/evenement.h"

// A flat button drawn from a strip of six images: normal, disabled, pressed, down, hovered, down and hovered.
// It has no text that a spoken interface could read: give it an accessible name.
class TQoFlatBoutonImage : public QAbstractButton {
 public:
  explicit TQoFlatBoutonImage(QWidget* parent = nullptr);

  TNotifyEvent OnClick;
  TNotifyEvent OnMouseEnter;
  TNotifyEvent OnMouseLeave;
  std::function<void(const QMouseEvent&)> OnMouseDown;

  void SetGraphic(QImage bande);  // the button takes the size of one image; an empty strip shows nothing
  void AffecterGlyphDepuisRessourcePng(std::string_view nom);
  void AffecterGlyphDepuisRessourceBmp(std::string_view nom);
  const QImage& Bitmap() const { return FBitmap; }
  int NumeroImage() const;
  QImage BitmapActif() const;
  bool Transparent = true;
  TColor TransparentColor = clFuchsia;
  TRect CaptionRect;  // of the text over the image; empty: all of it

  // Of the buttons of one parent and one group, other than 0, only one is down. Without a group it never stays down.
  void SetGroupIndex(int groupe);
  bool GetDown() const { return isChecked(); }
  void SetDown(bool enfonce);
  bool GetAllowAllUp() const { return FAllowAllUp; }
  void SetAllowAllUp(bool permis);  // for the whole group
  bool GetMouseOn() const { return FMouseOn; }
  void SetMouseOn(bool survole);

  QSize sizeHint() const override;

 protected:
  void paintEvent(QPaintEvent* evenement) override;
  void enterEvent(QEnterEvent* evenement) override;
  void leaveEvent(QEvent* evenement) override;
  void mousePressEvent(QMouseEvent* evenement) override;
  void nextCheckState() override { SetDown(!GetDown() || !FAllowAllUp); }

 private:
  void AvertirGroupe();

  QImage FBitmap;
  int FGroupIndex = 0;
  bool FAllowAllUp = false;
  bool FMouseOn = false;
};
