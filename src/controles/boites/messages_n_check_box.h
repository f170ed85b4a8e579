#pragma once

#include <chrono>

#include "controles/boites/cadre_n_check_box.h"
#include "controles/boites/messages.h"

// The four kinds of box around a TFrameNCheckBox:
//
//   TQoConfirmationNCheckBox boite(this, {QoBYes, QoBNo}, SkinDataDe(kSkinBoites));
//   boite.QoMessage().SetTexteQuestion("Supprimer ce groupe ?");
//   if (boite.Afficher() == QoBYes) ...
template <typename Boite>
class AvecNCheckBox : public Boite {
 public:
  TFrameNCheckBox& QoMessage() { return dynamic_cast<TFrameNCheckBox&>(*this->Cadre()); }

 protected:
  using Boite::Boite;
};

class TQoSkinBoiteDeDialogueNCheckBox : public AvecNCheckBox<TQoSkinBoiteDeDialogue> {
 public:
  TQoSkinBoiteDeDialogueNCheckBox(QWidget* proprietaire, TQoBDBoutons boutons, std::string_view titre,
                                  TQobsSkinData* skinData, QImage image = {});
};

class TQoConfirmationNCheckBox : public AvecNCheckBox<TQoConfirmation> {
 public:
  TQoConfirmationNCheckBox(QWidget* proprietaire, TQoBDBoutons boutons, TQobsSkinData* skinData);
};

class TQoInformationNCheckBox : public AvecNCheckBox<TQoInformation> {
 public:
  TQoInformationNCheckBox(QWidget* proprietaire, TQobsSkinData* skinData);
};

class TQoMrFicheNCheckBox : public AvecNCheckBox<TQoMrFiche> {
 public:
  TQoMrFicheNCheckBox(QWidget* proprietaire, std::string_view titre, TQobsSkinData* skinData);
};

// Closes any box by itself, without a button. It must go before the box.
class TQoCustomDelai {
 public:
  explicit TQoCustomDelai(QDialog& boite) : FParent(boite) {}

  std::chrono::milliseconds GetDelai() const { return FDelai; }
  void SetDelai(std::chrono::milliseconds delai);  // counted from now; 0: never
  void FermerApresDelai();

 private:
  QDialog& FParent;
  std::chrono::milliseconds FDelai{0};
  Boucle::Abonnement FTimer;
};
