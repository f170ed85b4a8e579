#pragma once

#include <cstdint>

#include "controles/champs/panneaux.h"
#include "controles/formes/forme_arrondie.h"
#include "plateforme/boucle.h"

// Small windows that stand while a treatment runs, and take the input from all others. They paint themselves without
// serving the loop: the treatment may be in the middle of a table.

class TGraphicPanel : public TQoPanelArrondi {
 public:
  using TQoPanelArrondi::TQoPanelArrondi;
  TNotifyEvent OnPaint;  // over what it has painted

 protected:
  virtual void DoPaint() { Declencher(OnPaint); }
  void paintEvent(QPaintEvent* evenement) override;
};

// The plain one: a picture over a line of text.
class TPatienter : public QWidget {
 public:
  explicit TPatienter(std::string_view texte);
};

// The user cannot close these.
class TQoMerePatience : public TQoSkinFormArrondie {
 public:
  void Afficher();
  void Masquer() { hide(); }

 protected:
  TQoMerePatience(QWidget* proprietaire, std::string_view titre, TQobsSkinData* skinData);
};

// The skinned one: an hourglass beside a text.
class TPatience2 : public TQoMerePatience {
 public:
  TPatience2(QWidget* proprietaire, std::string_view texte);
  void SetTexte(std::string_view texte);

 private:
  QLabel* FTexte;
};

enum class TQoPatienceOption : std::uint8_t { QoPOInfinie };
using TQoPatienceOptions = EnsembleDe<TQoPatienceOption>;

// A text over a gauge. With QoPOInfinie nobody knows how far the treatment is: the gauge only shows that it lives.
class TQoCustomPatienceSkinnable : public TQoMerePatience {
 public:
  TQoCustomPatienceSkinnable(QWidget* proprietaire, TQobsSkinData* skinData, std::string_view texte,
                             TQoPatienceOptions options = {});

  void SetChangeTitre(std::string_view texte);
  void SetValeurMax(std::int64_t maximum);
  void SetValeur(std::int64_t valeur);
  void Progresser(std::int64_t pas = 1) { SetValeur(FValeur + pas); }
  int Pourcentage() const;

 private:
  void MontrerAvancement();

  QLabel* FTexte;
  TQobsSkinGauge* FJauge;
  std::int64_t FValeur = 0;
  std::int64_t FValeurMax = 100;
  Boucle::Abonnement FAnimation;  // of the endless gauge
};

// Runs the treatment behind a window that shows the text, and goes however the treatment ends.
void FairePatienter(std::string_view texte, const Tache& traitement);
void FairePatienterParDefaut(std::string_view texte, const Tache& traitement);  // behind a TPatienter
void FairePatienterSkinne(std::string_view texte, const Tache& traitement);     // behind a TPatience2
inline auto* ProcFairePatienter = FairePatienterParDefaut;
