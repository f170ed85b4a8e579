/*
 * Builds the boxes with a coloured band and keeps one queue for the messages that must wait their
 * turn. The count of boxes on the screen, the queue and the mark that it is being emptied are
 * shared by all boxes through Messages(). Afficher raises the count during the modal display and
 * empties the queue afterwards; Empiler asks the loop to do so when no box is there to do it. The
 * derived classes supply the caption, the colour of the band and the picture.
 */
#include "controles/boites/messages.h"

#include <deque>

#include "application/information_application.h"
#include "application/langues/traductions.h"
#include "controles/peau/dessins.h"
#include "controles/peau/images.h"
#include "controles/peau/skin_data.h"
#include "controles/socle/bureau.h"
#include "plateforme/valeur_provisoire.h"

namespace {

constexpr Texte QoMessageInformation{"QoMessageInformation", "Information"};
constexpr Texte QoMessageConfiramtion{"QoMessageConfiramtion", "Confirmation"};

// A count rather than a flag, because one message can be opened while another is still on the
// screen. There is no lock: use it from one thread.
struct FileDesMessages {
  int NombreMessagesAffiches = 0;
  bool enCours = false;  // of being emptied
  std::deque<Tache> FileMessages;
};

FileDesMessages& Messages() {
  static FileDesMessages messages;
  return messages;
}

std::string TitreDeMessage(const Texte& genre, std::string_view programme) {
  // With the program "Demo" and the untranslated kind this gives "Information - Demo"; without a
  // program, the kind alone.
  return programme.empty() ? genre() : genre().append(" - ").append(programme);
}

}  // namespace

TQoCustomMessage::TQoCustomMessage(QWidget* proprietaire, TQoBDBoutons boutons, std::string_view titre,
                                   const TQoCustomFrameClass& classeCadre, TQobsSkinData* skinData, TColor bandeau,
                                   QImage image)
    : TQoCustomBoiteDeDialogue(proprietaire, new TQoPanelTitre) {
  Titre().SetBouton(BoutonTitre::Fermer, false);
  Titre().SetColor(bandeau);
  Titre().SetImage(std::move(image));
  SetFont(Titre(), {.Size = 9, .Style = kGras});
  Client().SetColor(clWhite);
  Client().Arrondi().Fixer(6, kTousLesCoins);
  Client().setContentsMargins(6, 14, 6, 6);
  // Colours to start with, which AppliquerSkin replaces by those of a skin.
  PrendreCouleurs(kJeuxCouleurs[0]);
  Arrondi().SetLargeurBordure(1);
  CreerBoite(boutons, titre, classeCadre, skinData);
}

void TQoCustomMessage::AppliquerSkin(TQobsSkinData& skinData) { PrendreCouleurs(skinData.GetSkinJeuxCouleurs()); }

TQoBDBouton TQoCustomMessage::Afficher() {
  using enum TQoBDBouton;
  // Fermer takes the focus only when it is the sole button, and QoBYes whenever it is present.
  // Other sets leave the focus as it was.
  if (GetBoutons() == TQoBDBoutons{QoBFermer}) SetBoutonFocused(QoBFermer);
  if (GetBoutons().Contient(QoBYes)) SetBoutonFocused(QoBYes);
  {
    // This block must end before the queue is looked at: while the count is above zero,
    // AfficherLesMessages returns without showing anything.
    const ValeurProvisoire affiches(Messages().NombreMessagesAffiches, Messages().NombreMessagesAffiches + 1);
    TQoCustomBoiteDeDialogue::Afficher();
  }
  AfficherLesMessages();
  return DernierBoutonClique();
}

bool TQoCustomMessage::UnMessageEstAffiche() { return Messages().NombreMessagesAffiches > 0; }

void TQoCustomMessage::Empiler(Tache afficher) {
  Messages().FileMessages.push_back(std::move(afficher));
  // Deferred, so that the caller goes on first. When a message is on the screen, its own Afficher
  // sees to the queue as it closes. Several requests in a row do no harm, as the later ones find
  // the queue empty.
  if (!UnMessageEstAffiche()) Bureau::Courant().GetBoucle().Differer(AfficherLesMessages);
}

void TQoCustomMessage::AfficherLesMessages() {
  FileDesMessages& messages = Messages();
  // Each box shown by the loop below calls this method again when it closes. enCours makes that
  // inner call return, so the messages follow one another here instead of nesting.
  if (UnMessageEstAffiche() || messages.enCours) return;
  const ValeurProvisoire enCours(messages.enCours, true);
  while (!messages.FileMessages.empty()) {
    // Taken out before it runs: the task stays in a modal display during which Empiler may add to
    // the queue. What is added meanwhile is shown by this same loop.
    const Tache afficher = std::move(messages.FileMessages.front());
    messages.FileMessages.pop_front();
    afficher();
  }
}

TQoInformation::TQoInformation(QWidget* proprietaire, const TQoCustomFrameClass& classeCadre, TQobsSkinData* skinData)
    : TQoCustomMessage(proprietaire, {TQoBDBouton::QoBFermer}, TitrePour(GetInformationApplicationCX().NomApplication),
                       classeCadre, skinData, 0x99CC99,
                       ChargerGraphiqueRessource(ClasseGraphique::TQoPngImage, "MessageInformationIcone")) {
  // The common constructor turned this button off; a confirmation leaves it so.
  Titre().SetBouton(BoutonTitre::Fermer, true);
}

std::string TQoInformation::TitrePour(std::string_view programme) {
  return TitreDeMessage(QoMessageInformation, programme);
}

TQoConfirmation::TQoConfirmation(QWidget* proprietaire, TQoBDBoutons boutons, const TQoCustomFrameClass& classeCadre,
                                 TQobsSkinData* skinData)
    : TQoCustomMessage(proprietaire, boutons, TitrePour(GetInformationApplicationCX().NomApplication), classeCadre,
                       skinData, 0x9999CC,
                       ChargerGraphiqueRessource(ClasseGraphique::TQoPngImage, "MessageConfirmationIcone")) {}

std::string TQoConfirmation::TitrePour(std::string_view programme) {
  return TitreDeMessage(QoMessageConfiramtion, programme);
}

// The caption comes from the caller here, not from the name of the application.
TQoMrFiche::TQoMrFiche(QWidget* proprietaire, std::string_view titre, const TQoCustomFrameClass& classeCadre,
                       TQobsSkinData* skinData)
    : TQoCustomMessage(
          proprietaire, {TQoBDBouton::QoBFermer}, titre, classeCadre, skinData, 0x77E4FC,
          ImageDeBande(ChargerGraphiqueRessource(ClasseGraphique::TBitmap, "MonsieurFiche"), 3, kImagesParBande)) {
  Titre().SetBouton(BoutonTitre::Fermer, true);
}
