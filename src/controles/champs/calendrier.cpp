/*
 * Shows one month as a grid under a banner with a month list and a year field, all derived from
 * the single date FDate. Every change of date ends in SetDate, which clamps it, refreshes both
 * fields and repaints. The two fields get there through Aller, which then raises OnClick; a mouse
 * click, Enter or Space through Choisir, which then raises OnNumberClick; the arrow keys call
 * SetDate directly and raise neither. The popup variant adds its placement by the field and a
 * rounded border.
 */
#include "controles/champs/calendrier.h"

#include <QKeyEvent>
#include <QScreen>

#include "application/langues/textes_communs.h"
#include "controles/champs/combo.h"
#include "controles/champs/edits.h"
#include "controles/peau/traits.h"
#include "controles/socle/panel_arrondi.h"
#include "plateforme/valeur_provisoire.h"
#include "types/temps/dates.h"

namespace {

constexpr Texte RS_CalendrierMois{"QobsCalendar_RS_Mois", "Mois"};
constexpr Texte RS_CalendrierAnnee{"QobsCalendar_RS_Annee", "Année"};

constexpr int kHauteurBandeauMois = 38;
constexpr int kMargeGrille = 7;
constexpr int kPremiereAnnee = 1761;

// Shifts by the difference in days: from the 17th, day 1 is date - 16.
TDateTime JourDuMois(TDateTime date, int jour) { return date + (jour - DecoderDate(date).jour); }

int JoursDuMois(TDateTime date) { return NombreJoursDuMois(DecoderDate(date).annee, DecoderDate(date).mois); }

}  // namespace

TQobsSkinMonthCalendar::TQobsSkinMonthCalendar(QWidget* parent)
    : AvecSkin(parent),
      FPanel(new TQoPanelArrondi(this)),
      FComboMonth(new TQobsSkinComboBox(FPanel)),
      FSpinYear(new TQobsSkinSpinEdit(FPanel)) {
  setFocusPolicy(Qt::StrongFocus);
  FPanel->Arrondi().Fixer(8, {});
  FPanel->SetColor(clHighlight);
  FComboMonth->setMaxVisibleItems(12);
  FComboMonth->setAccessibleName(EnQt(RS_CalendrierMois()));
  FComboMonth->OnChange = [this] { Aller(DecoderDate(FDate).annee, FComboMonth->currentData().toInt()); };
  FSpinYear->setKeyboardTracking(false);
  FSpinYear->setAccessibleName(EnQt(RS_CalendrierAnnee()));
  FSpinYear->OnChange = [this] { Aller(FSpinYear->value(), DecoderDate(FDate).mois); };
  resize(sizeHint());
  SetDate(Maintenant());
}

void TQobsSkinMonthCalendar::SetDate(TDateTime date) {
  FDate = FPermises.Borner(date);
  // An extreme year is clamped as a date, then reduced to its year: with dates allowed from 1
  // March 2020 to 30 June 2025, the field runs from 2020 to 2025.
  const auto annee = [this](int extreme) { return DecoderDate(FPermises.Borner(EncoderDate({extreme, 1, 1}))).annee; };
  // Otherwise setRange and setValue would call Aller, which would re-enter SetDate and raise
  // OnClick.
  const ValeurProvisoire<TNotifyEvent> silence(FSpinYear->OnChange, {});
  FSpinYear->setRange(annee(kPremiereAnnee), annee(9999));
  FSpinYear->setValue(DecoderDate(FDate).annee);
  RemplirListeMois();
  setAccessibleName(EnQt(FormaterDate("dddd d mmmm yyyy", FDate)));
  update();
}

void TQobsSkinMonthCalendar::SetDatesPermises(DatesPermises permises) {
  FPermises = std::move(permises);
  SetDate(FDate);
}

void TQobsSkinMonthCalendar::RemplirListeMois() {
  const ChampsDate date = DecoderDate(FDate);
  // FDate lies within the bounds, so either end of its year, once clamped, is still in that year
  // and its month is enough. With a lower bound of 15 March 2024, the list for 2024 runs from 3 to
  // 12 and May has index 2.
  const int premier = DecoderDate(FPermises.Borner(EncoderDate({date.annee, 1, 1}))).mois;
  const int dernier = DecoderDate(FPermises.Borner(EncoderDate({date.annee, 12, 31}))).mois;
  if (FComboMonth->itemData(0) != premier || FComboMonth->count() != dernier - premier + 1) {
    FComboMonth->InitClear();
    for (int mois = premier; mois <= dernier; ++mois) FComboMonth->InitAddStrComboBox(kNomsMois[mois - 1](), mois);
  }
  FComboMonth->InitIndex(date.mois - premier);
}

void TQobsSkinMonthCalendar::Aller(int annee, int mois) {
  // The day is kept as far as the new month has it: 31 January 2023 taken to February gives the
  // 28th.
  SetDate(EncoderDate({annee, mois, std::min(DecoderDate(FDate).jour, NombreJoursDuMois(annee, mois))}));
  Declencher(OnClick);
}

void TQobsSkinMonthCalendar::Choisir(TDateTime date) {
  if (FPermises.EstDateInterdite(date)) return;
  SetDate(date);
  Declencher(OnNumberClick);
}

// Ranks run left to right, then down, over one row of names and six of days. At 238 by 236 a cell
// is 32 by 27 and the grid starts at x = 7, so rank 8 has its corner at (39, 67).
QRect TQobsSkinMonthCalendar::Case(int rang) const {
  const QSize taille((width() - 2 * kMargeGrille) / 7, (height() - kHauteurBandeauMois - kMargeGrille) / 7);
  const int gauche = (width() - 7 * taille.width()) / 2;
  return {{gauche + rang % 7 * taille.width(), kHauteurBandeauMois + 2 + rang / 7 * taille.height()}, taille};
}

// The 7 skips the row of names. With the first in column 3, day 1 has rank 10; at worst, from
// column 6, day 31 has rank 43, still in the seventh row.
QRect TQobsSkinMonthCalendar::CaseDuJour(int jour) const {
  const int colonneDuPremier = (JourDeSemaine(JourDuMois(FDate, 1)) + 6 - static_cast<int>(FirstDayOfWeek)) % 7;
  return Case(7 + colonneDuPremier + jour - 1);
}

int TQobsSkinMonthCalendar::JourSousPoint(QPoint point) const {
  int jour = JoursDuMois(FDate);
  while (jour > 0 && !CaseDuJour(jour).contains(point)) --jour;
  return jour;
}

void TQobsSkinMonthCalendar::resizeEvent(QResizeEvent*) {
  FPanel->setGeometry(0, 0, width(), kHauteurBandeauMois);
  const int haut = (kHauteurBandeauMois - 24) / 2;
  FComboMonth->setGeometry(8, haut, 108, 24);
  FSpinYear->setGeometry(width() - 68 - 8, haut, 68, 24);
}

void TQobsSkinMonthCalendar::paintEvent(QPaintEvent*) {
  QPainter peintre(this);
  peintre.fillRect(rect(), palette().window());
  for (int colonne = 0; colonne < 7; ++colonne) {
    // The table of names starts on Monday, whatever the first column shows.
    const int depuisLundi = (static_cast<int>(FirstDayOfWeek) + colonne + 6) % 7;
    peintre.drawText(Case(colonne), Qt::AlignCenter, EnQt(kNomsJoursCourts[depuisLundi]()));
  }
  peintre.fillRect(QRect(Case(0).bottomLeft(), Case(6).bottomRight()), palette().midlight());
  for (int jour = 1; jour <= JoursDuMois(FDate); ++jour) DessinerJour(peintre, jour);
}

// Layers go from back to front. FDate may be a forbidden day, as SetDate only applies the bounds:
// it then gets no fill, but keeps the focus frame so that the keyboard position stays visible.
void TQobsSkinMonthCalendar::DessinerJour(QPainter& peintre, int jour) const {
  const TDateTime date = JourDuMois(FDate, jour);
  const bool interdit = FPermises.EstDateInterdite(date);
  const bool choisi = date == FDate && !interdit;
  const QColor couleur = palette().highlight().color();
  const QRect marque = CaseDuJour(jour).adjusted(2, 2, -2, -1);
  if (choisi) DessinerBoite(peintre, marque, couleur, Qt::transparent, 1, 6);
  if (date == JourEntier(Maintenant())) DessinerBoite(peintre, marque, Qt::transparent, couleur, 1, 6);
  if (date == FDate && hasFocus()) {
    DessinerBoite(peintre, marque.adjusted(2, 2, -2, -2), Qt::transparent, choisi ? Qt::white : couleur, 1, 4);
  }
  QFont police = font();
  police.setItalic(interdit);
  peintre.setFont(police);
  peintre.setPen(interdit ? EnQt(kJeuxCouleurs[0].CouleurMoyen1) : choisi ? Qt::white : couleur);
  peintre.drawText(marque, Qt::AlignCenter, QString::number(jour));
}

void TQobsSkinMonthCalendar::mouseReleaseEvent(QMouseEvent* evenement) {
  const int jour = evenement->button() == Qt::LeftButton ? JourSousPoint(evenement->pos()) : 0;
  if (jour != 0) Choisir(JourDuMois(FDate, jour));
}

void TQobsSkinMonthCalendar::keyPressEvent(QKeyEvent* evenement) {
  switch (evenement->key()) {
    case Qt::Key_Left:
      return SetDate(FDate - 1);
    case Qt::Key_Right:
      return SetDate(FDate + 1);
    case Qt::Key_Up:
      return SetDate(FDate - 7);
    case Qt::Key_Down:
      return SetDate(FDate + 7);
    case Qt::Key_Space:
    case Qt::Key_Return:
    case Qt::Key_Enter:
      // A key that a banner field leaves unhandled rises to this widget; while such a field holds
      // the focus, it must not choose the day.
      return hasFocus() || !FPanel->isAncestorOf(focusWidget()) ? Choisir(FDate) : void();
    default:
      return QWidget::keyPressEvent(evenement);
  }
}

// The field stays the parent of this separate window: Derouler takes the position from it.
TQobsSkinPopupMonthCalendar::TQobsSkinPopupMonthCalendar(QWidget* champ) : AvecArrondi(champ) {
  setWindowFlags(Qt::Popup);
  setAttribute(Qt::WA_WindowPropagation);
  setAttribute(Qt::WA_NoMouseReplay);  // the click that closes it may be on the button that opens it
  Arrondi().Fixer(8, kCoinsMaison);
  Arrondi().SetBordure(true);
  Arrondi().SetLargeurBordure(1);
  for (const bool actif : {true, false}) Arrondi().CouleurBordure.SetCouleur(actif, clHighlight);
}

void TQobsSkinPopupMonthCalendar::Derouler() {
  const QWidget& champ = *parentWidget();
  const QRect ecran = champ.screen()->availableGeometry();
  QPoint coin = champ.mapToGlobal(QPoint(0, champ.height() + 2));
  // For a field 24 high at y = 900, a popup 236 high and a screen bottom at 1079: 926 + 236 is too
  // low, so y becomes 926 - 264 = 662 and the popup ends 2 pixels above the field.
  if (coin.y() + height() > ecran.bottom()) coin.ry() -= champ.height() + height() + 4;
  move(std::min(coin.x(), ecran.right() - width()), coin.y());
  show();
  setFocus();
}

void TQobsSkinPopupMonthCalendar::paintEvent(QPaintEvent* evenement) {
  TQobsSkinMonthCalendar::paintEvent(evenement);
  QPainter peintre(this);
  Arrondi().AppliquerArrondis(peintre);
}
