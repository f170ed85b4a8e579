/*
 * Implements check boxes and radio buttons on top of QAbstractButton, with a state of their own,
 * FState, that Qt's checked flag merely mirrors. A click reaches Basculer, which goes through
 * SetState or SetChecked: the state is stored first, then SignalerChangement reports it and, for a
 * radio button, unchecks the rest of its group. The base class measures and places the caption and
 * the mark, and the derived classes draw the mark. The skinned variants only change sizes, colours
 * and font.
 */
#include "controles/champs/cases.h"

#include <QButtonGroup>
#include <QKeyEvent>
#include <QStyle>
#include <algorithm>

#include "controles/champs/bouton.h"
#include "controles/peau/traits.h"
#include "controles/peau/utilitaires_affichage.h"
#include "controles/socle/parente.h"

using enum TCheckBoxState;

TQoCustomCBRB::TQoCustomCBRB(QWidget* parent, QSize cadre, QSize coche)
    : QAbstractButton(parent), FCadre(cadre), FCoche(coche) {
  setCheckable(true);
  setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
  // A fixed size for now: sizeHint needs LargeurHorsTexte, which is still pure virtual while this
  // base is being built. SetCaption measures for real.
  resize(93, 17);
}

// FState must be written before setChecked, which calls checkStateSet: that one then finds both
// sides equal and stops, so nothing is signalled. Grayed is passed to Qt as unchecked.
void TQoCustomCBRB::InitialiserEtat(TCheckBoxState etat) {
  FState = etat;
  setChecked(GetChecked());
  update();
}

void TQoCustomCBRB::InitialiserChecked(bool coche) { InitialiserEtat(coche ? cbChecked : cbUnchecked); }

// Signals even when the state is the same as before; SetChecked filters that case out.
void TQoCustomCBRB::SetState(TCheckBoxState etat) {
  InitialiserEtat(etat);
  SignalerChangement();
}

void TQoCustomCBRB::SetChecked(bool coche) {
  const TCheckBoxState etat = coche ? cbChecked : cbUnchecked;
  if (etat != FState) SetState(etat);
}

// A spoken interface goes through Qt's own setter.
void TQoCustomCBRB::checkStateSet() {
  // The two differ only when Qt's flag was changed from outside; FState then follows and the
  // change is signalled.
  if (isChecked() != GetChecked()) SetChecked(isChecked());
}

void TQoCustomCBRB::SetCaption(std::string_view caption) {
  setText(EnQt(caption));
  Retailler();
}

void TQoCustomCBRB::SetAutoSize(bool automatique) {
  FAutoSize = automatique;
  Retailler();
}

void TQoCustomCBRB::SetWordWrap(bool retour) {
  FWordWrap = retour;
  QSizePolicy politique(QSizePolicy::Preferred, retour ? QSizePolicy::Preferred : QSizePolicy::Fixed);
  politique.setHeightForWidth(retour);
  setSizePolicy(politique);
  Retailler();
}

void TQoCustomCBRB::SetCouleurs(const Couleurs& couleurs) {
  FCouleurs = couleurs;
  update();
}

void TQoCustomCBRB::PrendreSkin(TQobsSkinData& skinData, std::optional<EnumModeleFont> police) {
  const TJeuxCouleurs& jeu = skinData.GetSkinJeuxCouleurs();
  // A background is recoloured only if there was one, so a transparent button stays transparent.
  if (FCouleurs.Color) FCouleurs.Color = jeu.CouleurLight;
  FCouleurs.CouleurCoche = jeu.CouleurFoncee;
  FCouleurs.CouleurClick = jeu.CouleurMoyen1;
  FCouleurs.CouleurCadre = jeu.CouleurMoyen2;
  if (police) SetFont(*this, skinData.GetFont(*police));
}

QSize TQoCustomCBRB::TailleTexte(int largeur) const {
  const int format = Qt::TextShowMnemonic | (FWordWrap ? Qt::TextWordWrap : Qt::TextSingleLine);
  const QRect place(0, 0, std::max(largeur - LargeurHorsTexte(), 1), QWIDGETSIZE_MAX);
  // An empty caption still counts as one line high.
  return fontMetrics().boundingRect(place, format, text()).size().expandedTo({0, fontMetrics().height()});
}

int TQoCustomCBRB::heightForWidth(int largeur) const {
  return std::max(FCadre.height(), TailleTexte(largeur).height() + 2) + 4;
}

QSize TQoCustomCBRB::sizeHint() const {
  // heightForWidth takes LargeurHorsTexte off again, so the caption is measured at exactly its own
  // width.
  const int largeur = TailleTexte(QWIDGETSIZE_MAX).width() + LargeurHorsTexte();
  return {largeur, heightForWidth(largeur)};
}

void TQoCustomCBRB::Retailler() {
  // With word wrap the width is given and only the height follows; otherwise the caption decides
  // both.
  if (FAutoSize) resize(FWordWrap ? QSize(width(), heightForWidth(width())) : sizeHint());
  updateGeometry();
  update();
}

bool TQoCustomCBRB::event(QEvent* evenement) {
  return CliquerParRaccourci(*this, *evenement) || QAbstractButton::event(evenement);
}

void TQoCustomCBRB::changeEvent(QEvent* evenement) {
  if (evenement->type() == QEvent::FontChange) Retailler();
  QAbstractButton::changeEvent(evenement);
}

void TQoCustomCBRB::keyPressEvent(QKeyEvent* evenement) {
  const int touche = evenement->key();
  // An ignored key goes on to the parent, so Enter on a radio button can still serve the window. A
  // repeated key is consumed without a click: holding Space toggles once.
  if (touche != Qt::Key_Space && touche != Qt::Key_Return && touche != Qt::Key_Enter) return evenement->ignore();
  if (!BasculeAuClavier()) return evenement->ignore();
  if (!evenement->isAutoRepeat()) click();
}

QColor TQoCustomCBRB::CouleurSelonEtat(TColor active) const {
  return EnQt(isEnabled() ? active : FCouleurs.CouleurInactive, palette());
}

QColor TQoCustomCBRB::CouleurInterieur() const {
  if (!isEnabled()) return Qt::transparent;
  return EnQt(isDown() ? FCouleurs.CouleurClick : FCouleurs.CouleurFondcadre, palette());
}

void TQoCustomCBRB::paintEvent(QPaintEvent*) {
  QPainter peintre(this);
  if (FCouleurs.Color) peintre.fillRect(rect(), EnQt(*FCouleurs.Color, palette()));
  // Everything below is computed from left to right; this mirrors each rectangle for a
  // right-to-left layout.
  const auto place = [this](const QRect& zone) { return QStyle::visualRect(layoutDirection(), rect(), zone); };
  const QSize taille = TailleTexte(width());
  const QRect texte({FCadre.width() + 8, std::max((height() - taille.height()) / 2, 1)}, taille);
  const QRect cadre({1, texte.y() + (fontMetrics().height() - FCadre.height()) / 2}, FCadre);
  const QSize jeu = FCadre - FCoche;
  DessinerMarque(peintre, place(cadre), place({cadre.topLeft() + QPoint(jeu.width() / 2, jeu.height() / 2), FCoche}));

  peintre.setPen(CouleurSelonEtat(DepuisQt(palette().color(foregroundRole()))));
  // The same width as in TailleTexte, so that the lines break where they were measured.
  const QRect lignes(texte.topLeft(), QSize(std::max(width() - LargeurHorsTexte(), 1), texte.height()));
  peintre.drawText(place(lignes), Qt::TextShowMnemonic | (FWordWrap ? Qt::TextWordWrap : Qt::TextSingleLine), text());
  if (!hasFocus()) return;
  const QRect focus = text().isEmpty() ? cadre.adjusted(-1, -1, 1, 1) : texte.adjusted(-3, -2, 3, 2);
  DessinerBoite(peintre, place(focus & rect()), Qt::transparent, CouleurSelonEtat(FCouleurs.CouleurCoche));
}

TQoCustomCheckBox::TQoCustomCheckBox(QWidget* parent, std::string_view caption)
    : TQoCustomCBRB(parent, {11, 11}, {7, 7}) {
  if (!caption.empty()) SetCaption(caption);
}

// A frame set to 8 around a tick of 10 brings the tick down to 6. The minimums, 4 here and 5 for
// the width, leave a shrunken tick at least the 2 and 3 that its own setters allow.
void TQoCustomCheckBox::SetHauteurCadre(int hauteur) {
  FCadre.setHeight(std::max(hauteur, 4));
  if (FCoche.height() > FCadre.height()) FCoche.setHeight(FCadre.height() - 2);
  update();
}

void TQoCustomCheckBox::SetLargeurCadre(int largeur) {
  FCadre.setWidth(std::max(largeur, 5));
  if (FCoche.width() > FCadre.width()) FCoche.setWidth(FCadre.width() - 2);
  update();
}

// Here the frame gives way: a tick of 12 in a frame of 11 makes the frame 14.
void TQoCustomCheckBox::SetHauteurCoche(int hauteur) {
  FCoche.setHeight(std::max(hauteur, 2));
  if (FCadre.height() < FCoche.height()) FCadre.setHeight(FCoche.height() + 2);
  update();
}

void TQoCustomCheckBox::SetLargeurCoche(int largeur) {
  FCoche.setWidth(std::max(largeur, 3));
  if (FCadre.width() < FCoche.width()) FCadre.setWidth(FCoche.width() + 2);
  update();
}

void TQoCustomCheckBox::Basculer() {
  // The cycle is unchecked, grayed if allowed, checked, unchecked. A grayed box becomes checked
  // even when AllowGrayed is false.
  SetState(GetChecked() ? cbUnchecked : GetState() == cbUnchecked && AllowGrayed ? cbGrayed : cbChecked);
}

void TQoCustomCheckBox::DessinerMarque(QPainter& peintre, const QRect& cadre, const QRect& coche) const {
  const QColor encre = CouleurSelonEtat(GetCouleurs().CouleurCoche);
  if (GetChecked()) {
    DessinerBoite(peintre, cadre, isDown() ? CouleurInterieur() : encre, encre, 1, 2.5);
    return DessinerCoche(peintre, coche, EnQt(GetCouleurs().CouleurFondcadre, palette()));
  }
  DessinerBoite(peintre, cadre, CouleurInterieur(), CouleurSelonEtat(GetCouleurs().CouleurCadre), 1, 2.5);
  if (GetState() == cbGrayed) TQoDessinerObjet::DessinerHachures(peintre, DepuisQt(coche), 3, 1, DepuisQt(encre));
}

TQoCustomRadioButton::TQoCustomRadioButton(QWidget* parent, std::string_view caption)
    : TQoCustomCBRB(parent, {11, 11}, {5, 5}) {
  // The first has a spoken interface call it a radio button; the second keeps Qt from making one group of each parent.
  setAutoExclusive(true);
  // In a group, Qt follows the group's exclusivity and not autoExclusive. Without it, Qt would
  // refuse to uncheck the checked button, and its flag would no longer match FState.
  auto* seul = new QButtonGroup(this);
  seul->setExclusive(false);
  seul->addButton(this);
  if (!caption.empty()) SetCaption(caption);
}

void TQoCustomRadioButton::SetDiametreBouton(int diametre) {
  FCadre = QSize(diametre, diametre).expandedTo(FCoche);
  update();
}

void TQoCustomRadioButton::SetDiametreCoche(int diametre) {
  // Unlike the check box, the size being set is the one that yields: 20 in a frame of 11 gives 11,
  // and a negative one gives 0.
  FCoche = QSize(diametre, diametre).expandedTo({0, 0}).boundedTo(FCadre);
  update();
}

void TQoCustomRadioButton::SignalerChangement() {
  // Unchecking a sibling below comes back here and stops, so only the newly checked button raises
  // OnClick, once the others are already unchecked.
  if (!GetChecked()) return;
  setFocusPolicy(Qt::StrongFocus);
  for (TQoCustomRadioButton* frere : Freres(*this)) {
    if (frere->GroupeIndex != GroupeIndex) continue;
    frere->SetChecked(false);
    // Tab then stops only at the checked button of the group; the arrow keys reach the others.
    frere->setFocusPolicy(Qt::ClickFocus);
  }
  Declencher(OnClick);
}

void TQoCustomRadioButton::keyPressEvent(QKeyEvent* evenement) {
  const int touche = evenement->key();
  const int pas = touche == Qt::Key_Down || touche == Qt::Key_Right ? 1
                  : touche == Qt::Key_Up || touche == Qt::Key_Left  ? -1
                                                                    : 0;
  if (pas == 0 || !parentWidget()) return TQoCustomCBRB::keyPressEvent(evenement);
  auto groupe = Enfants<TQoCustomRadioButton>(*parentWidget());
  std::erase_if(groupe, [this](const auto* bouton) {
    return bouton->GroupeIndex != GroupeIndex || !bouton->isEnabled() || bouton->isHidden();
  });
  const auto rang = std::ranges::find(groupe, this) - groupe.begin();
  // Adding the size keeps the remainder from being negative: Up from rank 0 of 3 gives (0 - 1 + 3)
  // % 3 = 2. A button alone comes back to itself, and its click changes nothing.
  TQoCustomRadioButton* suivant = groupe[(rang + pas + std::ssize(groupe)) % std::ssize(groupe)];
  suivant->setFocus();
  suivant->click();
}

void TQoCustomRadioButton::DessinerMarque(QPainter& peintre, const QRect& cadre, const QRect& coche) const {
  const QColor encre = CouleurSelonEtat(GetCouleurs().CouleurCoche);
  const QColor contour = GetChecked() ? encre : CouleurSelonEtat(GetCouleurs().CouleurCadre);
  DessinerBoite(peintre, cadre, CouleurInterieur(), contour, 1, cadre.width());
  if (GetChecked()) DessinerBoite(peintre, coche, encre, Qt::transparent, 1, coche.width());
}

TQoSkinCheckBox::TQoSkinCheckBox(QWidget* parent, std::string_view caption) : AvecSkin(parent) {
  // The sizes come before SetCaption, which measures with them; it is called even for an empty
  // caption, to resize to the larger frame.
  FCadre = {14, 14};
  FCoche = {10, 10};
  SetCaption(caption);
}

void TQoSkinCheckBox::AppliquerSkin(TQobsSkinData& skinData) {
  PrendreSkin(skinData, QoSkinInformations().UseSkinFont ? std::optional(EnumModeleFont::MF_CHECKBOX) : std::nullopt);
}

TQoSkinRadioButton::TQoSkinRadioButton(QWidget* parent, std::string_view caption) : AvecSkin(parent) {
  FCadre = {14, 14};
  FCoche = {8, 8};
  SetCaption(caption);
}

void TQoSkinRadioButton::AppliquerSkin(TQobsSkinData& skinData) {
  PrendreSkin(skinData, QoSkinInformations().UseSkinFont ? std::optional(EnumModeleFont::MF_RADIO) : std::nullopt);
}
