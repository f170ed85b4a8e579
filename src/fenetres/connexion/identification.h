#pragma once

#include "controles/formes/forme_arrondie.h"
#include "fenetres/commun/formulaire.h"
#include "fenetres/commun/poste.h"

inline constexpr Texte RS_TitreIdentification{"EcrLicencesTitreFenetre", "Identification"};

// A user's code and password, over Annuler and Valider. Enter goes from each to the next.
class ChampsIdentification : public QWidget {
 public:
  ChampsIdentification();

  void Preparer(std::string_view login, std::string_view refus = {});  // the password is emptied
  std::string Login() const { return EditLogin->GetText(); }
  std::string MotDePasse() const { return EditMotDePasse->GetText(); }

  AvecEntree<TQobsSkinEdit>* const EditLogin = new AvecEntree<TQobsSkinEdit>;
  AvecEntree<TQobsSkinPasswordEdit>* const EditMotDePasse = new AvecEntree<TQobsSkinPasswordEdit>;
  TQobsSkinButton* const BtnValider = Bouton(SupConstValider(), {});
  TQobsSkinButton* const BtnAnnuler = Bouton(SupConstAnnuler(), {});

 protected:
  void showEvent(QShowEvent*) override { BtnValider->setDefault(true); }

 private:
  Refus* const FRefus = new Refus;
};

// Those fields in a window of their own.
class FicheIdentification : public TQoSkinFormArrondie {
 protected:
  FicheIdentification(QWidget* proprietaire, std::string_view titre);
  void Preparer(std::string_view login, std::string_view refus = {});

  ChampsIdentification* const FChamps = new ChampsIdentification;
};

// The identification at the controller. The states of the connection enable it, disable it and close it.
class TEcranLicenceServeur : public FicheIdentification {
 public:
  TEcranLicenceServeur(QWidget* proprietaire, Poste& poste);
  void SetActive(bool active);  // again after a refusal, which it tells

 private:
  void BtnValiderClick();

  Poste& FPoste;
};

// Asks who wants to unlock the main window.
class TPasswordDlgSkinee : public FicheIdentification {
 public:
  static bool LoginDialog(QWidget* proprietaire, Poste& poste);  // true: he may

 private:
  TPasswordDlgSkinee(QWidget* proprietaire, std::string_view titre) : FicheIdentification(proprietaire, titre) {}
};
