#pragma once

#include "controles/bulles/hint_manager.h"

// The skin, the pictures and the hints of all windows. It comes after the desktop and before the first box, which may
// be a question of the application's constructor.
class Habillage {
 public:
  Habillage();
  ~Habillage();

  static void OnChangeOptionAccessibiliteCouleur(bool daltonien);  // pictures are loaded again in that mode

 private:
  THintManager FHintManager;
};
