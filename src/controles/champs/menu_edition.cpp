/*
 * Builds and runs one edit menu for Qt's line and text editors. Each public function sums up its
 * field in an EtatEdition and brings its own way to delete, then ProposerEdition offers the same
 * items for all. The state is read once, before the menu opens, and decides which items are
 * enabled.
 */
#include "controles/champs/menu_edition.h"

#include <QClipboard>
#include <QContextMenuEvent>
#include <QGuiApplication>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QTextEdit>

#include "application/langues/traductions.h"
#include "controles/champs/menu.h"

namespace {

constexpr Texte RS_EditionAnnuler{"QobsUtils_RS_Annuler", "Annuler"};
constexpr Texte RS_EditionCouper{"QobsUtils_RS_Couper", "Couper"};
constexpr Texte RS_EditionCopier{"QobsUtils_RS_Copier", "Copier"};
constexpr Texte RS_EditionColler{"QobsUtils_RS_Coller", "Coller"};
constexpr Texte RS_EditionSupprimer{"QobsUtils_RS_Supprimer", "Supprimer"};
constexpr Texte RS_EditionSelectionnerTout{"QobsUtils_RS_SelectionnerTout", "Sélectionner tout"};

struct EtatEdition {
  bool peutAnnuler;
  qsizetype selection;
  qsizetype longueur;
  // Set when the field does not show its text as typed. Cut and copy are then disabled, while
  // paste and delete remain possible.
  bool secret = false;
};

template <typename Champ>
void ProposerEdition(Champ& champ, const QContextMenuEvent& demande, const EtatEdition& etat, TNotifyEvent supprimer) {
  const bool modifiable = !champ.isReadOnly();
  const bool copiable = etat.selection > 0 && !etat.secret;
  // Not the field's child: the field may go while the menu is open.
  TQoSkinPopupMenu menu;
  // Without a parent the menu inherits no palette, so it is given the field's.
  menu.setPalette(champ.palette());
  // The items refer to the field, so the menu closes when the field is destroyed and leaves none
  // of them to choose.
  QObject::connect(&champ, &QObject::destroyed, &menu, &QWidget::hide);
  // The handlers capture by reference, which holds because Popup returns only once the chosen one
  // has run.
  menu.Ajouter(
      RS_EditionAnnuler(), [&] { champ.undo(); }, etat.peutAnnuler);
  menu.Ajouter("-");
  menu.Ajouter(
      RS_EditionCouper(), [&] { champ.cut(); }, copiable && modifiable);
  menu.Ajouter(
      RS_EditionCopier(), [&] { champ.copy(); }, copiable);
  menu.Ajouter(
      RS_EditionColler(), [&] { champ.paste(); }, modifiable && !QGuiApplication::clipboard()->text().isEmpty());
  menu.Ajouter(RS_EditionSupprimer(), std::move(supprimer), etat.selection > 0 && modifiable);
  menu.Ajouter("-");
  // Disabled when everything is selected already, and for an empty text, where both numbers are 0.
  menu.Ajouter(
      RS_EditionSelectionnerTout(), [&] { champ.selectAll(); }, etat.selection != etat.longueur);
  const bool auClavier = demande.reason() == QContextMenuEvent::Keyboard;
  // A request from the keyboard has no useful pointer position, so the menu opens at the middle of
  // the field.
  const QPoint point = auClavier ? champ.mapToGlobal(champ.rect().center()) : demande.globalPos();
  menu.Popup(point.x(), point.y());
}

void ProposerEditionDuDocument(auto& champ, const QContextMenuEvent& demande) {
  const QTextCursor curseur = champ.textCursor();
  // Qt counts the final paragraph mark as a character: "abc" counts 4, and less one it equals a
  // full selection of 3.
  const EtatEdition etat{champ.document()->isUndoAvailable(), curseur.selectionEnd() - curseur.selectionStart(),
                         champ.document()->characterCount() - 1};
  // The cursor is fetched again when the item is chosen. It is a copy, but removing text through
  // it edits the document.
  ProposerEdition(champ, demande, etat, [&] { champ.textCursor().removeSelectedText(); });
}

}  // namespace

void AfficherMenuEdition(QLineEdit& champ, const QContextMenuEvent& demande) {
  const bool secret = champ.echoMode() != QLineEdit::Normal;
  // Of a secret Qt undoes nothing: it clears it.
  const EtatEdition etat{champ.isUndoAvailable() && !secret, champ.selectionLength(), champ.displayText().size(),
                         secret};
  // With a selection, del() removes just that, and the item is enabled only when there is one.
  ProposerEdition(champ, demande, etat, [&] { champ.del(); });
}

void AfficherMenuEdition(QPlainTextEdit& champ, const QContextMenuEvent& demande) {
  ProposerEditionDuDocument(champ, demande);
}

void AfficherMenuEdition(QTextEdit& champ, const QContextMenuEvent& demande) {
  ProposerEditionDuDocument(champ, demande);
}
