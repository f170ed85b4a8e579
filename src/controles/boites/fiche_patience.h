#pragma once

#include <memory>

#include "controles/champs/memo.h"
#include "controles/formes/forme_arrondie.h"

struct OptionsPatience {
  bool AvecJauge = false;
  bool AvecInterruption = false;
  bool AvecTrace = false;
  bool TracerALEnvers = false;
};

// Tells how a long treatment goes on, and lets the user ask it to stop. Each step serves what waits on the loop.
class TFichePatience : public TQoSkinFormArrondie {
 public:
  TFichePatience(TQobsSkinData* skinData, std::string_view titre, std::string_view texte, OptionsPatience options);

  void Show();  // until it is hidden the other windows take no input
  void SetTexte(std::string_view texte);
  void Tracer(std::string_view texte);  // with its own line ends
  void SetPourcentageProgression(int pourcentage);
  int GetNumeroOperation() const { return FNumeroOperation; }
  void SetNumeroOperation(int numero);
  void TerminerTraitement();  // returns once the user has closed it

  int NombreOperations = 100;
  bool TracerALEnvers;
  bool InterruptionDemandee = false;  // by the button, or because it was hidden: for the treatment to look at

 protected:
  void hideEvent(QHideEvent* evenement) override;

 private:
  void AjusterTaille();

  QLabel* PanelTexte;
  QWidget* PanelTrace;
  TQoSkinMemo* Memo1;
  QWidget* PanelGauge;
  TQobsSkinGauge* ProgressBar;
  QLabel* PanelPourcent;
  TQobsSkinButton* BtnInterrompre;
  int FNumeroOperation = 0;
};

// Still hidden.
inline std::unique_ptr<TFichePatience> CreerFichePatience(TQobsSkinData* skinData, std::string_view titre,
                                                          std::string_view texte, OptionsPatience options) {
  return std::make_unique<TFichePatience>(skinData, titre, texte, options);
}
