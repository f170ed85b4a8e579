/*
 * Puts a TFrameNCheckBox inside each kind of message box, and closes a box after a delay. Passing
 * that frame class to the base is what lets QoMessage() cast the frame back. TQoCustomDelai is
 * independent of these boxes: it works on a QDialog through a timer of the loop.
 */
#include "controles/boites/messages_n_check_box.h"

#include "application/information_application.h"
#include "controles/socle/bureau.h"

TQoSkinBoiteDeDialogueNCheckBox::TQoSkinBoiteDeDialogueNCheckBox(QWidget* proprietaire, TQoBDBoutons boutons,
                                                                 std::string_view titre, TQobsSkinData* skinData,
                                                                 QImage image)
    : AvecNCheckBox(proprietaire, boutons, titre, ClasseDeCadre<TFrameNCheckBox>, skinData, std::move(image)) {}

TQoConfirmationNCheckBox::TQoConfirmationNCheckBox(QWidget* proprietaire, TQoBDBoutons boutons, TQobsSkinData* skinData)
    : AvecNCheckBox(proprietaire, boutons, ClasseDeCadre<TFrameNCheckBox>, skinData) {
  // Replaces the caption that the base made from NomApplication.
  SetCaption(TitrePour(GetInformationApplicationCX().NomKrtMessage));
}

TQoInformationNCheckBox::TQoInformationNCheckBox(QWidget* proprietaire, TQobsSkinData* skinData)
    : AvecNCheckBox(proprietaire, ClasseDeCadre<TFrameNCheckBox>, skinData) {
  SetCaption(TitrePour(GetInformationApplicationCX().NomKrtMessage));
  // Undoes what the constructor of TQoInformation has just set.
  Titre().SetBouton(BoutonTitre::Fermer, false);
}

TQoMrFicheNCheckBox::TQoMrFicheNCheckBox(QWidget* proprietaire, std::string_view titre, TQobsSkinData* skinData)
    : AvecNCheckBox(proprietaire, titre, ClasseDeCadre<TFrameNCheckBox>, skinData) {}

void TQoCustomDelai::SetDelai(std::chrono::milliseconds delai) {
  FDelai = delai;
  // A new call starts the count again, and a delay of 0 or less leaves no timer.
  FTimer.Annuler();
  if (delai.count() > 0) FTimer = Bureau::Courant().GetBoucle().Minuterie(delai, true, [this] { FermerApresDelai(); });
}

void TQoCustomDelai::FermerApresDelai() {
  // A box that is already closed keeps the result it closed with.
  if (FParent.isVisible()) FParent.done(mrOk);
}
