#include "fenetres/aide/cadre_editeur.h"

#include <QBoxLayout>
#include <QTextEdit>
#include <utility>

#include "application/langues/traductions.h"
#include "controles/champs/menu_edition.h"

namespace {

constexpr Texte RS_TexteDuMessage{"CadreEditeur_RS_TexteDuMessage", "Texte du message"};

class EditeurDeTexteRiche : public QTextEdit {
 public:
  using QTextEdit::setViewportMargins;

 protected:
  void contextMenuEvent(QContextMenuEvent* evenement) override { AfficherMenuEdition(*this, *evenement); }
};

}  // namespace

TQoSkinCadreEditeur::TQoSkinCadreEditeur(QWidget* parent) : TQoSkinFrame(parent), Editeur(new EditeurDeTexteRiche) {
  Editeur->setAccessibleName(EnQt(RS_TexteDuMessage()));
  Editeur->setTabChangesFocus(true);
  auto* colonne = new QVBoxLayout(this);
  colonne->setContentsMargins({});
  colonne->addWidget(Editeur);
  SetMode(TQoModeEditeur::QoMVisualisation);
}

void TQoSkinCadreEditeur::SetHeader(const TEnteteTexteRiche& entete) {
  FHeader = entete;
  static_cast<EditeurDeTexteRiche*>(Editeur)->setViewportMargins(entete.Gauche, entete.Haut, entete.Droite, entete.Bas);
}

std::string TQoSkinCadreEditeur::GetRTFText() const {
  return Editeur->document()->isModified() ? DepuisQt(Editeur->toHtml()) : FTexteDonne;
}

void TQoSkinCadreEditeur::SetRTFText(std::string texte) {
  FTexteDonne = std::move(texte);
  Editeur->setHtml(EnQt(FTexteDonne));
  Editeur->document()->setModified(false);
}

TQoModeEditeur TQoSkinCadreEditeur::GetMode() const {
  return Editeur->isReadOnly() ? TQoModeEditeur::QoMVisualisation : TQoModeEditeur::QoMConception;
}

void TQoSkinCadreEditeur::SetMode(TQoModeEditeur mode) {
  Editeur->setReadOnly(mode == TQoModeEditeur::QoMVisualisation);
}

void TQoSkinCadreEditeur::SetTypeEditeur(TQoTypeEditeur type) {
  const bool encadre = type == TQoTypeEditeur::QoAucun || type == TQoTypeEditeur::QoBoite;
  Editeur->setFrameShape(encadre ? QFrame::StyledPanel : QFrame::NoFrame);
}

TQoMrFicheEditeur::TQoMrFicheEditeur(QWidget* proprietaire, TQoModeEditeur mode, TQobsSkinData* skinData)
    : TQoMrFiche(proprietaire, {}, ClasseDeCadre<TQoSkinCadreEditeur>, skinData) {
  SetMode(mode);
}
