/*
 * A masked date field with a calendar button painted at its right end. A keystroke arrives twice:
 * ControlerFrappe may first put back the last accepted text, then NoterTexte records what is there
 * and reports a new whole date. SetDate, which the calendar also uses, goes only through
 * NoterTexte, since Qt calls no setText an edit.
 */
#include "controles/champs/date_edit.h"

#include <QKeyEvent>
#include <algorithm>

#include "controles/peau/traits.h"
#include "plateforme/valeur_provisoire.h"
#include "types/temps/dates.h"

namespace {

constexpr int kLargeurBoutonCalendrier = 24;

}  // namespace

TQobsSkinDateEdit::TQobsSkinDateEdit(QWidget* parent)
    : TQobsSkinMaskEdit(parent, "99/99/9999"),
      FCalendrier(new TQobsSkinPopupMonthCalendar(this)),
      FTexteAccepte(displayText()) {
  setTextMargins(0, 0, kLargeurBoutonCalendrier - 6, 0);
  // Qt tells of an edit first, then of the change.
  connect(this, &QLineEdit::textEdited, this, [this] { ControlerFrappe(); });
  connect(this, &QLineEdit::textChanged, this, [this] { NoterTexte(); });
  FCalendrier->OnNumberClick = [this] {
    FCalendrier->hide();
    SetDate(FCalendrier->GetDate());
  };
}

std::optional<TDateTime> TQobsSkinDateEdit::GetDate() const {
  // displayText keeps the blanks of the mask, which text() would drop, so a blank here means that
  // a digit is missing.
  return displayText().contains(' ') ? std::nullopt : LireDate(DepuisQt(displayText()));
}

void TQobsSkinDateEdit::SetDate(TDateTime date) { SetText(DateEnChaine(date)); }

void TQobsSkinDateEdit::InitDate(TDateTime date) {
  // Only OnDateChange is silenced. The inherited OnChange still runs.
  const ValeurProvisoire<TNotifyEvent> silence(OnDateChange, {});
  SetDate(date);
}

void TQobsSkinDateEdit::ControlerFrappe() {
  const QString texte = displayText();
  // Finds the first character that is neither unchanged nor erased. When there is none the edit
  // only erased, and it passes without a check. From "3 /  /    ", typing 9 gives "39/  /    ":
  // the difference is at 1, day 39 is refused, and the old text returns with the cursor at 1.
  const auto effaceOuEgal = [](QChar nouveau, QChar ancien) { return nouveau == ancien || nouveau == ' '; };
  const auto frappe = std::ranges::mismatch(texte, FTexteAccepte, effaceOuEgal).in1;
  if (frappe == texte.end() || GetDatesPermises().TexteAcceptable(DepuisQt(texte))) return;
  setText(FTexteAccepte);
  // setText has sent the cursor to the end, so it goes back to where the refused character was.
  setCursorPosition(static_cast<int>(frappe - texte.begin()));
}

void TQobsSkinDateEdit::NoterTexte() {
  FTexteAccepte = displayText();
  const auto date = GetDate();
  // The exchange is reached only with a whole date. Erasing a digit and typing it again therefore
  // reports nothing.
  if (date && std::exchange(FDerniereDate, date) != date) Declencher(OnDateChange);
}

void TQobsSkinDateEdit::DropDown() {
  if (isReadOnly()) return;
  FCalendrier->SetDate(GetDate().value_or(Maintenant()));
  FCalendrier->Derouler();
}

QRect TQobsSkinDateEdit::Bouton() const { return rect().adjusted(width() - kLargeurBoutonCalendrier, 0, 0, 0); }

void TQobsSkinDateEdit::paintEvent(QPaintEvent* evenement) {
  QLineEdit::paintEvent(evenement);
  QPainter peintre(this);
  const QColor couleur = palette().highlight().color();
  const QRect page(Bouton().center() - QPoint(6, 5), QSize(12, 12));
  DessinerBoite(peintre, page, Qt::transparent, couleur, 1, 2);
  peintre.fillRect(page.x() + 1, page.y() + 1, 10, 3, couleur);
  peintre.fillRect(page.x() + 7, page.y() + 7, 2, 2, couleur);
}

void TQobsSkinDateEdit::mousePressEvent(QMouseEvent* evenement) {
  const bool surBouton = evenement->button() == Qt::LeftButton && Bouton().contains(evenement->pos());
  surBouton ? DropDown() : QLineEdit::mousePressEvent(evenement);
}

void TQobsSkinDateEdit::mouseMoveEvent(QMouseEvent* evenement) {
  setCursor(Bouton().contains(evenement->pos()) ? Qt::ArrowCursor : Qt::IBeamCursor);
  QLineEdit::mouseMoveEvent(evenement);
}

void TQobsSkinDateEdit::keyPressEvent(QKeyEvent* evenement) {
  const bool deroule = evenement->key() == Qt::Key_F4 || evenement->keyCombination() == (Qt::ALT | Qt::Key_Down);
  deroule ? DropDown() : QLineEdit::keyPressEvent(evenement);
}
