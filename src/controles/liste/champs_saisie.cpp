#include "controles/liste/champs_saisie.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QRegularExpressionValidator>
#include <algorithm>
#include <memory>

#include "controles/liste/texte_cellule.h"
#include "controles/peau/traits.h"

namespace {

constexpr int kMargeDeQt = 2;  // that a line edit adds at each side of its text
constexpr int kLargeurBoutons = 18;

int ChiffresDuMasque(std::string_view masque) {
  return static_cast<int>(std::ranges::count_if(masque, [](char c) { return c == '9' || c == '#' || c == 'i'; }));
}

}  // namespace

TChampsSaisieSimple::TChampsSaisieSimple(QWidget& parent, OptionsSaisie options, EnsembleDe<DrapeauSaisie>& etat)
    : ChampDUneLigne(&parent), FOptions(std::move(options)), FEtat(etat) {
  FEtat = {};
  hide();
  setAttribute(Qt::WA_NoMousePropagation);
  setFrame(FOptions.AvecBordures);
  if (!FOptions.AvecBordures) setTextMargins(kMargeCellule - kMargeDeQt, 0, kMargeDeQt, 0);
}

void TChampsSaisieSimple::Move(const TRect& rect) {
  if (rect.EstVide()) return hide();
  setGeometry(EnQt(rect));
  show();
  setFocus();
  if (FOptions.AutoSelect) selectAll();
}

void TChampsSaisieSimple::SortirSiPossible(bool onValide) {
  using enum DrapeauSaisie;
  if (!onValide) return FEtat.Ajouter(Annulee);
  if (!FEtat.EstVide()) return;
  ManqueUneValeur() ? FEtat.Ajouter(Annulee) : void(FEtat = {Validee, Sortie});
}

std::string TChampsSaisieSimple::Valeur() const {
  std::string texte = DepuisQt(text());
  return texte.erase(texte.find_last_not_of(' ') + 1);
}

std::optional<TypeToucheDeValidation> TChampsSaisieSimple::Validation(const QKeyEvent& touche) const {
  const int code = touche.key() == Qt::Key_Backtab ? Qt::Key_Tab
                   : touche.key() == Qt::Key_Enter ? Qt::Key_Return
                                                   : touche.key();
  const bool aGauche = !hasSelectedText() && cursorPosition() == 0;
  const bool aDroite = !hasSelectedText() && cursorPosition() == text().size();
  const auto choisie =
      FOptions.FonctionTest ? FOptions.FonctionTest(code, touche.modifiers(), aGauche, aDroite) : std::nullopt;
  return choisie ? choisie : TestValidationParDefaut(code, touche.modifiers(), aGauche, aDroite);
}

// Over a slow network keys come in one go: those behind the one that has ended this entry are for the next cell, which
// opens before the desktop's next turn or not at all. A text that was refused comes back selected, and is left alone.
void TChampsSaisieSimple::Transmettre(const QKeyEvent& touche) {
  const auto donner = [fenetre = window(), touche = std::shared_ptr<QKeyEvent>(touche.clone())] {
    auto* const suivant = dynamic_cast<TChampsSaisieSimple*>(fenetre->focusWidget());
    if (suivant && !suivant->hasSelectedText()) QCoreApplication::sendEvent(suivant, touche.get());
  };
  connect(this, &QObject::destroyed, window(), donner, Qt::QueuedConnection);
}

// Before Qt moves the focus for Tab, or gives Escape to a shortcut of the window.
bool TChampsSaisieSimple::event(QEvent* evenement) {
  if (evenement->type() != QEvent::KeyPress && evenement->type() != QEvent::ShortcutOverride)
    return QLineEdit::event(evenement);
  auto& touche = static_cast<QKeyEvent&>(*evenement);
  if (evenement->type() == QEvent::KeyPress && FToucheFinale != TypeToucheDeValidation::tvAucune) {
    Transmettre(touche);
    return true;
  }
  if (touche.key() != Qt::Key_Escape && !Validation(touche)) return QLineEdit::event(evenement);
  evenement->accept();
  if (evenement->type() == QEvent::ShortcutOverride || !FEtat.EstVide()) return true;
  if (touche.key() == Qt::Key_Escape) {
    FEtat.Ajouter(DrapeauSaisie::Annulee);
  } else if (!ManqueUneValeur()) {
    FToucheFinale = *Validation(touche);
    FEtat.Ajouter(DrapeauSaisie::Validee);
  }
  return true;
}

void TChampsSaisieSimple::keyPressEvent(QKeyEvent* evenement) {
  if (FEtat.EstVide()) Taper(*evenement);
  evenement->accept();  // the list below must not move
}

void TChampsSaisieSimple::paintEvent(QPaintEvent* evenement) {
  QLineEdit::paintEvent(evenement);
  if (hasFrame()) return;
  TCanvas canvas(*this);
  canvas.Brush.Color = clHighlight;
  for (const int retrait : {0, 1}) canvas.FrameRect(DepuisQt(rect() - (QMargins() + retrait)));
}

void TChampsSaisieSimple::focusOutEvent(QFocusEvent* evenement) {
  QLineEdit::focusOutEvent(evenement);
  // Neither for its own menu, nor for a look at another window.
  if (evenement->reason() != Qt::PopupFocusReason && evenement->reason() != Qt::ActiveWindowFocusReason)
    SortirSiPossible(true);
}

void TChampsSaisieSimple::hideEvent(QHideEvent* evenement) {
  if (!evenement->spontaneous()) SortirSiPossible(true);  // with its page or its window
}

TChampsSaisieNumerique::TChampsSaisieNumerique(QWidget& parent, OptionsSaisie options, EnsembleDe<DrapeauSaisie>& etat,
                                               const FormatNombre& format)
    : TChampsSaisieSimple(parent, std::move(options), etat), FAvecBoutons(format.AvecBoutons) {
  const int entiers = ChiffresDuMasque(std::string_view(format.Masque).substr(0, format.Masque.find('.')));
  FDecimales = ChiffresDuMasque(format.Masque) - entiers;
  QString motif = QString(format.AutoriseValeurNegative ? "-?" : "") + QString("[0-9]{0,%1}").arg(entiers);
  if (FDecimales > 0) motif += QString("([.,][0-9]{0,%1})?").arg(FDecimales);
  setValidator(new QRegularExpressionValidator(QRegularExpression(motif), this));
  if (FAvecBoutons) setTextMargins(textMargins() + QMargins(0, 0, kLargeurBoutons, 0));
}

void TChampsSaisieNumerique::Move(const TRect& rect) {
  TChampsSaisieSimple::Move(rect);
  selectAll();
}

std::string TChampsSaisieNumerique::Valeur() const {
  const bool avecChiffre = std::ranges::any_of(text(), [](QChar c) { return c.isDigit(); });
  return avecChiffre ? DepuisQt(text().trimmed().replace(QRegularExpression("[.,]"), locale().decimalPoint())) : "";
}

void TChampsSaisieNumerique::Taper(QKeyEvent& touche) {
  if (touche.text() == ".") return insert(locale().decimalPoint());
  const bool fleche = touche.key() == Qt::Key_Up || touche.key() == Qt::Key_Down;
  FAvecBoutons&& fleche ? Ajouter(touche.key() == Qt::Key_Up ? 1 : -1) : TChampsSaisieSimple::Taper(touche);
}

void TChampsSaisieNumerique::Ajouter(int pas) {
  const double nombre = text().replace(',', '.').toDouble() + pas;
  QString texte = QString::number(nombre, 'f', FDecimales).replace('.', locale().decimalPoint());
  int curseur = 0;
  if (validator()->validate(texte, curseur) == QValidator::Acceptable) setText(texte);
}

QRect TChampsSaisieNumerique::Boutons() const {
  return FAvecBoutons ? QRect(width() - kLargeurBoutons - kMargeDeQt, 0, kLargeurBoutons, height()) : QRect();
}

void TChampsSaisieNumerique::paintEvent(QPaintEvent* evenement) {
  TChampsSaisieSimple::paintEvent(evenement);
  if (!FAvecBoutons) return;
  QPainter peintre(this);
  const QPointF centre = QRectF(Boutons()).center(), ecart(0, height() / 6.0);
  DessinerChevron(peintre, centre - ecart, Qt::UpArrow, palette().highlight().color(), 3);
  DessinerChevron(peintre, centre + ecart, Qt::DownArrow, palette().highlight().color(), 3);
}

void TChampsSaisieNumerique::mousePressEvent(QMouseEvent* evenement) {
  const QPoint point = evenement->position().toPoint();
  Boutons().contains(point) ? Ajouter(point.y() < height() / 2 ? 1 : -1) : QLineEdit::mousePressEvent(evenement);
}

void TChampsSaisieNumerique::mouseDoubleClickEvent(QMouseEvent* evenement) {
  const bool surBoutons = Boutons().contains(evenement->position().toPoint());
  surBoutons ? mousePressEvent(evenement) : QLineEdit::mouseDoubleClickEvent(evenement);
}
