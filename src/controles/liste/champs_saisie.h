#pragma once

#include "controles/champs/edits.h"
#include "controles/liste/saisie.h"

// The fields behind the entries of saisie.h. Each tells how its entry ends in the state that it is given.

class TChampsSaisieSimple : public ChampDUneLigne {
 public:
  TChampsSaisieSimple(QWidget& parent, OptionsSaisie options, EnsembleDe<DrapeauSaisie>& etat);

  virtual void Move(const TRect& rect);  // shows it there, with the focus; an empty rectangle hides it
  void SortirSiPossible(bool onValide);
  virtual std::string Valeur() const;
  TypeToucheDeValidation ToucheFinale() const { return FToucheFinale; }

 protected:
  virtual void Taper(QKeyEvent& touche) { QLineEdit::keyPressEvent(&touche); }

  bool event(QEvent* evenement) override;
  void paintEvent(QPaintEvent* evenement) override;
  void keyPressEvent(QKeyEvent* evenement) override;
  void focusOutEvent(QFocusEvent* evenement) override;
  void hideEvent(QHideEvent* evenement) override;

 private:
  void Transmettre(const QKeyEvent& touche);
  std::optional<TypeToucheDeValidation> Validation(const QKeyEvent& touche) const;
  bool ManqueUneValeur() const { return FOptions.SaisieObligatoire && Valeur().empty(); }

  const OptionsSaisie FOptions;
  EnsembleDe<DrapeauSaisie>& FEtat;
  TypeToucheDeValidation FToucheFinale = TypeToucheDeValidation::tvAucune;
};

class TChampsSaisieNumerique : public TChampsSaisieSimple {
 public:
  TChampsSaisieNumerique(QWidget& parent, OptionsSaisie options, EnsembleDe<DrapeauSaisie>& etat,
                         const FormatNombre& format);

  void Move(const TRect& rect) override;
  std::string Valeur() const override;

 protected:
  void Taper(QKeyEvent& touche) override;
  void paintEvent(QPaintEvent* evenement) override;
  void mousePressEvent(QMouseEvent* evenement) override;
  void mouseDoubleClickEvent(QMouseEvent* evenement) override;

 private:
  QRect Boutons() const;  // empty without them
  void Ajouter(int pas);

  const bool FAvecBoutons;
  int FDecimales = 0;
};
