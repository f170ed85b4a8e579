/*
 * Implements a skinned push button with a picture strip, groups whose members stay down, and rows
 * of buttons that close up when one changes width. Mouse, keyboard and shortcuts all end in Qt's
 * click, which sets the group state and then runs the handler and the modal result. A change of
 * caption or font goes through the width adjustment, which realigns the row. Painting takes its
 * places from one layout function that knows nothing of the button.
 */
#include "controles/champs/bouton.h"

#include <QDialog>
#include <QKeyEvent>
#include <QPointer>
#include <QStyleOption>
#include <QStylePainter>
#include <algorithm>

#include "controles/peau/images.h"
#include "controles/peau/style.h"
#include "controles/peau/traits.h"
#include "controles/socle/parente.h"

PositionsGlypheTexte CalculerPositionsGlypheTexte(const QRect& rect, int marge, int espace, TbsButtonLayout disposition,
                                                  QSize glyphe, QSize texte) {
  using enum TbsButtonLayout;
  if (disposition == blGlyphTop || disposition == blGlyphBottom) {
    // A stacked layout is the side by side one with x and y exchanged, then exchanged back.
    const auto couche = CalculerPositionsGlypheTexte({rect.topLeft().transposed(), rect.size().transposed()}, marge,
                                                     espace, disposition == blGlyphTop ? blGlyphLeft : blGlyphRight,
                                                     glyphe.transposed(), texte.transposed());
    return {couche.glyphe.transposed(), couche.texte.transposed()};
  }
  const QPoint centre(rect.x() + rect.width() / 2, rect.y() + rect.height() / 2);
  const int bloc = glyphe.width() + espace + texte.width();
  const bool aGauche = disposition == blGlyphLeft;
  // A negative margin centres the block; otherwise it counts from the edge on the picture's side.
  // In 100 by 25, a picture of 16 by 16, a space of 4 and a text of 40 by 13 make a block of 60
  // from 20 to 80: picture at (20, 4), text at (40, 6).
  const int debut = marge < 0 ? centre.x() - bloc / 2
                    : aGauche ? rect.x() + marge
                              : rect.x() + rect.width() - marge - bloc;
  const int fin = marge < 0 ? centre.x() + bloc / 2 : debut + bloc;
  return {{aGauche ? debut : fin - glyphe.width(), centre.y() - glyphe.height() / 2},
          {aGauche ? fin - texte.width() : debut, centre.y() - texte.height() / 2}};
}

// Qt would click a moment later and leave the focus in a field, whose text is taken only when it is left.
bool CliquerParRaccourci(QAbstractButton& bouton, const QEvent& evenement) {
  // An ambiguous shortcut is left to Qt.
  if (evenement.type() != QEvent::Shortcut || static_cast<const QShortcutEvent&>(evenement).isAmbiguous()) return false;
  if (bouton.focusPolicy() == Qt::NoFocus) return true;
  // The field that loses the focus may run code that destroys this button.
  const QPointer<QAbstractButton> vivant(&bouton);
  bouton.setFocus(Qt::ShortcutFocusReason);
  if (vivant) bouton.click();
  return true;
}

TQobsSkinButton::TQobsSkinButton(QWidget* parent, std::string_view caption, TNotifyEvent surClic)
    : AvecSkin(EnQt(caption), parent), OnClick(std::move(surClic)) {
  setAutoDefault(false);  // else a window without a default button would make its first one so
  resize(LargeurDuBouton(), kHauteurChamp);
  connect(this, &QAbstractButton::clicked, this, [this] { ButtonClick(); });
}

void TQobsSkinButton::ButtonClick() {
  // Null when the window is no dialog; the guarded pointer also covers a handler that destroys the
  // window.
  const QPointer<QDialog> fenetre = dynamic_cast<QDialog*>(window());
  // Read before the handler, which may destroy the button: no member is touched after it.
  const TModalResult resultat = GetCanFocused() ? ModalResult : mrNone;
  Declencher(OnClick);
  if (fenetre && resultat != mrNone) fenetre->done(resultat);
}

void TQobsSkinButton::SetCaption(std::string_view caption) {
  setText(EnQt(caption));
  AjusterLargeur();
}

void TQobsSkinButton::SetGroupIndex(int groupe) {
  FGroupIndex = groupe;
  // Group 0 is an ordinary button, any other makes it stay down and keeps it out of the focus.
  setCheckable(groupe != 0);
  if (groupe != 0) SetCanFocused(false);
}

void TQobsSkinButton::SetDown(bool enfonce) {
  if (FGroupIndex == 0) return setDown(enfonce);
  setChecked(enfonce);
  if (!enfonce || AllowAllUp) return;
  for (TQobsSkinButton* frere : Freres(*this)) {
    // The nested call passes false and returns before its own loop, so this goes no deeper.
    if (frere->FGroupIndex == FGroupIndex) frere->SetDown(false);
  }
}

void TQobsSkinButton::nextCheckState() {
  // Takes the place of Qt's own toggle. A button that is up goes down, and one that is down comes
  // up only with AllowAllUp.
  if (FGroupIndex != 0) SetDown(!GetDown() || !AllowAllUp);
}

void TQobsSkinButton::mousePressEvent(QMouseEvent* evenement) {
  if (FGroupIndex == 0 || evenement->button() != Qt::LeftButton) return QPushButton::mousePressEvent(evenement);
  FAllowAllUpCheck = GetDown();
  // A grouped button goes down on the press, not on the release. One that is already down waits
  // for the release.
  if (!FAllowAllUpCheck) click();
}

void TQobsSkinButton::mouseReleaseEvent(QMouseEvent* evenement) {
  if (FGroupIndex == 0 || evenement->button() != Qt::LeftButton) return QPushButton::mouseReleaseEvent(evenement);
  // Only a press that found the button down may raise it, else the release would undo the press
  // that has just lowered it.
  if (std::exchange(FAllowAllUpCheck, false) && AllowAllUp && GetDown() && rect().contains(evenement->pos())) click();
}

// Of a double click the first one counts: what it did may have given the button the opposite meaning.
void TQobsSkinButton::mouseDoubleClickEvent(QMouseEvent* evenement) {
  // For a grouped button Qt's default handles it as another press, so fast clicks all count.
  if (FGroupIndex != 0) QPushButton::mouseDoubleClickEvent(evenement);
}

bool TQobsSkinButton::event(QEvent* evenement) {
  return CliquerParRaccourci(*this, *evenement) || QPushButton::event(evenement);
}

void TQobsSkinButton::keyPressEvent(QKeyEvent* evenement) {
  // Qt's button takes these keys only when it is a default or auto-default one, which the
  // constructor turned off.
  evenement->key() == Qt::Key_Return || evenement->key() == Qt::Key_Enter ? click()
                                                                          : QPushButton::keyPressEvent(evenement);
}

void TQobsSkinButton::SetGlyph(QImage bande, int nombre) {
  FGlyph = AvecTransparence(std::move(bande), clFuchsia);
  // At least 1, as the strip's width is divided by it.
  FNumGlyphs = std::clamp(nombre, 1, 4);
  updateGeometry();
  update();
}

void TQobsSkinButton::SetLayout(TbsButtonLayout disposition) {
  FLayout = disposition;
  updateGeometry();
  update();
}

void TQobsSkinButton::SetSpacing(int espace) {
  FSpacing = espace;
  update();
}

void TQobsSkinButton::SetMargin(int marge) {
  // -1 centres the content; anything lower leaves the margin as it was.
  if (marge >= -1) FMargin = marge;
  update();
}

// Picture 1 is the normal one, 2 disabled, 3 pressed, 4 under the pointer. A strip too short for a
// state falls back: with two pictures, a pressed button still shows the first.
int TQobsSkinButton::NumeroGlyphe(bool enfonce, bool actif) const {
  if (enfonce && actif && FNumGlyphs > 2) return 3;
  if (actif && FNumGlyphs > 3) return 4;
  return isEnabled() || FNumGlyphs < 2 ? 1 : 2;
}

QSize TQobsSkinButton::TailleGlyphe() const {
  const QSize bande = FGlyph.deviceIndependentSize().toSize();
  return {bande.width() / FNumGlyphs, bande.height()};
}

int TQobsSkinButton::LargeurDuBouton() const {
  const int texte = fontMetrics().size(Qt::TextShowMnemonic, text()).width();
  // A text 60 wide gives 90, one 20 wide gives the minimum of 75, and more than 25 characters get
  // 60 of room instead of 30.
  return std::max(texte + (text().size() > 25 ? 60 : 30), 75);
}

QSize TQobsSkinButton::sizeHint() const {
  const QSize glyphe = TailleGlyphe();
  const bool empile = FLayout == TbsButtonLayout::blGlyphTop || FLayout == TbsButtonLayout::blGlyphBottom;
  // A stacked picture adds to the height, one beside the text adds to the width.
  if (empile) return {std::max(LargeurDuBouton(), glyphe.width() + 12), kHauteurChamp + glyphe.height()};
  return {LargeurDuBouton() + glyphe.width(), std::max(kHauteurChamp, glyphe.height() + 6)};
}

void TQobsSkinButton::SetCharteGraphique(bool charte) {
  FCharteGraphique = charte;
  AjusterLargeur();
}

void TQobsSkinButton::SetGroupeAlignement(Qt::AlignmentFlag cote) {
  // The list is complete, sorted by the old side, before the side of any button changes.
  for (TQobsSkinButton* bouton : ListerGroupeAlignement()) bouton->FGroupeAlignement = cote;
}

void TQobsSkinButton::SetGroupeAlignementIndex(int groupe) {
  if (std::exchange(FGroupeAlignementIndex, groupe) != groupe) AlignerGroupe();
}

void TQobsSkinButton::AjusterLargeur() {
  const int largeur = LargeurDuBouton();
  if (!FCharteGraphique || largeur == width()) return;
  // Aligned right, the right edge stays: from 90 to 120 wide, x goes from 200 to 170.
  setGeometry(FGroupeAlignement == Qt::AlignRight ? x() + width() - largeur : x(), y(), largeur, height());
  AlignerGroupe();
}

std::vector<TQobsSkinButton*> TQobsSkinButton::ListerGroupeAlignement() {
  // The button itself is always in the list, even with index -1, which means no group.
  std::vector<TQobsSkinButton*> groupe{this};
  for (TQobsSkinButton* frere : Freres(*this)) {
    if (FGroupeAlignementIndex != -1 && frere->FGroupeAlignementIndex == FGroupeAlignementIndex)
      groupe.push_back(frere);
  }
  // By the edge that stays: one that has just grown over its neighbour must not pass it.
  std::ranges::stable_sort(groupe, {}, [this](const QWidget* bouton) {
    return FGroupeAlignement == Qt::AlignRight ? bouton->geometry().right() : bouton->x();
  });
  return groupe;
}

void TQobsSkinButton::AlignerGroupe() {
  std::vector<TQobsSkinButton*> groupe = ListerGroupeAlignement();
  const bool aDroite = FGroupeAlignement == Qt::AlignRight;
  if (aDroite) std::ranges::reverse(groupe);
  // Buttons before this one stay put. If it comes first it is the anchor and the second moves, so
  // there is always a neighbour to lean on: after one at 10 that is 90 wide, the next goes to 100.
  for (auto bouton = std::max(std::ranges::find(groupe, this), groupe.begin() + 1); bouton != groupe.end(); ++bouton) {
    const QWidget& appui = *bouton[-1];
    (*bouton)->move(aDroite ? appui.x() - (*bouton)->width() : appui.x() + appui.width(), (*bouton)->y());
  }
}

void TQobsSkinButton::changeEvent(QEvent* evenement) {
  // Another font gives the same text another width.
  if (evenement->type() == QEvent::FontChange) AjusterLargeur();
  QPushButton::changeEvent(evenement);
}

void TQobsSkinButton::paintEvent(QPaintEvent*) {
  QStyleOptionButton option;
  initStyleOption(&option);
  QStylePainter peintre(this);
  peintre.drawPrimitive(QStyle::PE_PanelButtonCommand, option);

  // An empty text would still measure one line high.
  const QSize texte = text().isEmpty() ? QSize(0, 0) : fontMetrics().size(Qt::TextShowMnemonic, text());
  const auto places = CalculerPositionsGlypheTexte(rect(), FMargin, FSpacing, FLayout, TailleGlyphe(), texte);
  const QColor encre = CouleurTexteBouton(option);
  // The panel is already drawn, so only the text and picture shift when pressed.
  if (isDown()) peintre.translate(1, 1);
  peintre.setPen(encre);
  peintre.drawText(QRect(places.texte, texte), int{Qt::AlignCenter} | Qt::TextShowMnemonic | Qt::TextDontClip, text());
  if (FGlyph.isNull()) return;
  // The hover picture needs an enabled button, while a grouped one that is down counts as active
  // without the pointer.
  const int numero = NumeroGlyphe(GetDown(), isEnabled() && (GetDown() || underMouse()));
  peintre.drawImage(places.glyphe, ALEncre(ImageDeBande(FGlyph, numero - 1, FNumGlyphs), encre));
}
