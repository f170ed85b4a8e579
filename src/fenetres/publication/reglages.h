#pragma once

#include "fenetres/commun/formulaire.h"
#include "fenetres/commun/poste.h"
#include "web/noms_pages.h"

class ListeArticles;
class QGridLayout;

// The settings of the site. Each change is saved at once.
class PageDeReglages : public Page {
 protected:
  using Parametres = TypeParametresServeurHttp;

  explicit PageDeReglages(Poste& poste) : Page(poste.SurChangement), FPoste(poste) {
    FPage->setContentsMargins(kEspace, 2 * kEspace, 0, 0);
  }
  const Parametres& Valeurs() const { return *FPoste.Site.Parametres; }
  // It can be changed only while `condition` is set.
  TQoSkinCheckBox* Drapeau(const Texte& titre, TypeDrapeau Parametres::*champ,
                           TypeDrapeau Parametres::*condition = nullptr);
  void Section(const Texte& titre);

  Poste& FPoste;
  QVBoxLayout* const FPage = Colonne(this);
};

class ReglagesAdresses : public PageDeReglages {
 public:
  explicit ReglagesAdresses(Poste& poste);

 private:
  void AjouterPort();
  void AjouterPage(QGridLayout& grille, const TypeNomEspace& page);
  std::string Nommer(const TypeNomEspace& page, const std::function<void(Parametres&)>& changer);

  Refus* const FRefus = new Refus;
};

class ReglagesIntegration : public PageDeReglages {
 public:
  explicit ReglagesIntegration(Poste& poste);
};

class ReglagesPortail : public PageDeReglages {
 public:
  explicit ReglagesPortail(Poste& poste);

 private:
  QLayout* CreerAcces();
  void Activer(bool valeur);
  QLayout* CreerAdresses();
  TQobsSkinEdit* CreerCle();
  bool RemplacerAdresse(const std::string& ancienne, const std::string& nouvelle);  // either may be empty

  Refus* const FRefus = new Refus;
};

class ReglagesOptions : public PageDeReglages {
 public:
  explicit ReglagesOptions(Poste& poste);
};
