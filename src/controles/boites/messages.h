#pragma once

#include "controles/boites/boite_de_dialogue.h"
#include "plateforme/boucle.h"

// A box that tells or asks something: a white page under a band in the colour of its kind.
class TQoCustomMessage : public TQoCustomBoiteDeDialogue {
 public:
  TQoBDBouton Afficher() override;  // at once; those that wait follow before it returns

  static bool UnMessageEstAffiche();
  // `afficher` builds a box and shows it, once no other message is on the screen.
  static void Empiler(Tache afficher);
  static void AfficherLesMessages();

 protected:
  TQoCustomMessage(QWidget* proprietaire, TQoBDBoutons boutons, std::string_view titre,
                   const TQoCustomFrameClass& classeCadre, TQobsSkinData* skinData, TColor bandeau, QImage image);
  void AppliquerSkin(TQobsSkinData& skinData) override;
};

// An error looks the same.
class TQoInformation : public TQoCustomMessage {
 public:
  explicit TQoInformation(QWidget* proprietaire = nullptr, const TQoCustomFrameClass& classeCadre = {},
                          TQobsSkinData* skinData = nullptr);
  static std::string TitrePour(std::string_view programme);
};

class TQoConfirmation : public TQoCustomMessage {
 public:
  explicit TQoConfirmation(QWidget* proprietaire = nullptr,
                           TQoBDBoutons boutons = {TQoBDBouton::QoBYes, TQoBDBouton::QoBNo},
                           const TQoCustomFrameClass& classeCadre = {}, TQobsSkinData* skinData = nullptr);
  static std::string TitrePour(std::string_view programme);
};

// A note of the help assistant.
class TQoMrFiche : public TQoCustomMessage {
 public:
  explicit TQoMrFiche(QWidget* proprietaire = nullptr, std::string_view titre = {},
                      const TQoCustomFrameClass& classeCadre = {}, TQobsSkinData* skinData = nullptr);
};
