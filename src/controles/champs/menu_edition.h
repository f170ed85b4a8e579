#pragma once

class QContextMenuEvent;
class QLineEdit;
class QPlainTextEdit;
class QTextEdit;

// Annuler, Couper, Copier, Coller...: for the contextMenuEvent of whatever edits a text. Returns when it has closed.
void AfficherMenuEdition(QLineEdit& champ, const QContextMenuEvent& demande);
void AfficherMenuEdition(QPlainTextEdit& champ, const QContextMenuEvent& demande);
void AfficherMenuEdition(QTextEdit& champ, const QContextMenuEvent& demande);
