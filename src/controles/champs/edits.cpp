/*
 * One-line text and number fields that pass Qt's signals on to handlers. Edited text is cleaned of
 * line ends before OnChange hears of it. When the focus goes to another control, focusOutEvent
 * calls Quitter, where a subclass may correct its text, and then OnExit. The numeric field relies
 * on this: a number beyond the bounds may stand while it is typed, GetValue clamps what it reads,
 * and Quitter writes the result back.
 */
#include "controles/champs/edits.h"

#include <QKeyEvent>
#include <QRegularExpression>
#include <cmath>

#include "controles/champs/menu_edition.h"

ChampDUneLigne::ChampDUneLigne(QWidget* parent) : QLineEdit(parent) {
  connect(this, &QLineEdit::textEdited, this, [this] { RamenerAUneLigne(); });
}

// Of a password, only what no key can type: it may begin or end with a blank, of whichever kind.
void ChampDUneLigne::RamenerAUneLigne() {
  static const QRegularExpression kAuxBords(R"(^[\p{Cc}\p{Zl}\p{Zp}]+|[\p{Cc}\p{Zl}\p{Zp}]+\z)"),
      kDedans(R"([\p{Cc}\p{Zl}\p{Zp}]+)");
  static const QRegularExpression kInvisibles(R"(\p{Cf}+)"), kBlancs(R"(\p{Zs})");
  QString ligne = text();
  if (echoMode() == Normal) ligne.remove(kInvisibles).replace(kBlancs, " ");
  // The ends go first, so that a final line end vanishes instead of turning into a blank: "12\r\n"
  // gives "12", and "a\r\nb" gives "a b".
  ligne.remove(kAuxBords).replace(kDedans, " ");
  // setText clears the undo history, so it is called only when something changes.
  if (ligne == text()) return;
  // The cursor is kept by its distance from the end, which cleaning the text before it does not
  // alter.
  const qsizetype suite = text().size() - cursorPosition();
  setText(ligne);
  setCursorPosition(static_cast<int>(ligne.size() - suite));
  // setText has reset this flag, although the user did edit.
  setModified(true);
}

void ChampDUneLigne::contextMenuEvent(QContextMenuEvent* evenement) { AfficherMenuEdition(*this, *evenement); }

TQobsSkinEdit::TQobsSkinEdit(QWidget* parent) : AvecSkin(parent) {
  resize(width(), 17);
  connect(this, &QLineEdit::textChanged, this, [this] { Declencher(OnChange); });
}

void TQobsSkinEdit::focusOutEvent(QFocusEvent* evenement) {
  QLineEdit::focusOutEvent(evenement);
  using enum Qt::FocusReason;
  for (const Qt::FocusReason passagere : {PopupFocusReason, MenuBarFocusReason, ActiveWindowFocusReason}) {
    if (evenement->reason() == passagere) return;
  }
  // Shows the beginning of a text longer than the field.
  home(false);
  if (!isVisible() || !isEnabled()) return;  // it was taken away from the user
  Quitter();
  Declencher(OnExit);
}

TQobsSkinMaskEdit::TQobsSkinMaskEdit(QWidget* parent, std::string_view masque) : TQobsSkinEdit(parent) {
  setInputMask(EnQt(masque));
}

TQobsSkinPasswordEdit::TQobsSkinPasswordEdit(QWidget* parent) : TQobsSkinEdit(parent) { setEchoMode(Password); }

TQobsSkinNumericEdit::TQobsSkinNumericEdit(QWidget* parent) : TQobsSkinEdit(parent) { setText("0"); }

double TQobsSkinNumericEdit::NombreSaisi() const {
  bool lisible = false;
  const double nombre =
      Decimal > 0 ? text().replace(',', '.').toDouble(&lisible) : static_cast<double>(text().toLongLong(&lisible));
  // An empty text or a lone "-" is no number, so the value last given to SetValue stands in for
  // it.
  return lisible && std::isfinite(nombre) ? nombre : FValue;
}

double TQobsSkinNumericEdit::Borner(double valeur) const {
  // std::clamp is undefined when its bounds are reversed, and the test rules that out as well.
  return MinValue < MaxValue ? std::clamp(valeur, MinValue, MaxValue) : valeur;
}

double TQobsSkinNumericEdit::GetValue() const { return Borner(NombreSaisi()); }

void TQobsSkinNumericEdit::SetValue(double valeur) {
  FValue = Borner(valeur);
  setText(QString::number(FValue, 'f', Decimal).replace('.', ','));
}

void TQobsSkinNumericEdit::Quitter() {
  // Must precede SetValue, which overwrites the typed number. With bounds 0 and 10 and "15" typed,
  // 15 differs from 10, the handler runs, then the text becomes "10".
  if (NombreSaisi() != GetValue()) Declencher(OnAutoCorrectionMinMax);
  SetValue(GetValue());
}

void TQobsSkinNumericEdit::keyPressEvent(QKeyEvent* evenement) {
  const QString frappe = evenement->text();
  // Arrows, Backspace and Ctrl shortcuts carry no printable text or have the modifier, and keep
  // Qt's behaviour.
  if (frappe.isEmpty() || !frappe[0].isPrint() || evenement->modifiers().testFlag(Qt::ControlModifier) ||
      isReadOnly()) {
    return TQobsSkinEdit::keyPressEvent(evenement);
  }
  if (frappe == "." || frappe == ",") {
    // A point is entered as a comma. A second comma is refused unless the selection about to be
    // replaced holds the first.
    if (Decimal > 0 && (!text().contains(',') || selectedText().contains(','))) insert(",");
  } else if (frappe[0].isDigit() || frappe == "-") {
    insert(frappe);
  }
}

TQobsSkinSpinEdit::TQobsSkinSpinEdit(QWidget* parent) : AvecSkin(parent) {
  resize(width(), 17);
  connect(this, &QSpinBox::valueChanged, this, [this] { Declencher(OnChange); });
}

void TQobsSkinSpinEdit::contextMenuEvent(QContextMenuEvent* evenement) { AfficherMenuEdition(*lineEdit(), *evenement); }
