#pragma once

#include <array>
#include <memory>
#include <string>

#include "controles/peau/skin_data.h"

inline constexpr int kSkinFenetres = 0;
inline constexpr int kSkinBoites = 1;

class IGestionSkin {
 public:
  virtual ~IGestionSkin() = default;
  virtual TQobsSkinData* GetSkinData(int slot) = 0;  // null beyond the last slot
  virtual void SetJeuxCouleursParDefaut(int slot, const TJeuxCouleurs& jeu) = 0;
};

std::shared_ptr<IGestionSkin> GestionSkin();  // null until the program has registered one
TQobsSkinData* SkinDataDe(int slot);          // null without the service too

// Windows are "Tomette", boxes "Souris". It must outlive the controls that are bound to its data.
class TGestionSkinCX : public IGestionSkin {
 public:
  explicit TGestionSkinCX(std::string nomFichierSkin = "RIZuda2010.skn");

  TQobsSkinData* GetSkinData(int slot) override;
  void SetJeuxCouleursParDefaut(int slot, const TJeuxCouleurs& jeu) override;

  const std::string NomFichierSkin;  // a name only: the skin is drawn by code

 private:
  std::array<TQobsSkinData, 2> FSlots;
};
