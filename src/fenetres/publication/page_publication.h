#pragma once

#include "fenetres/commun/formulaire.h"
#include "fenetres/commun/poste.h"

// Starts and stops the site, above its settings.
class PagePublication : public Page {
 public:
  explicit PagePublication(Poste& poste);

 private:
  QLayout* CreerEtat();
  void Basculer();

  Poste& FPoste;
};
