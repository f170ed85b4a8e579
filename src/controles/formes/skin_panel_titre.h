#pragma once

#include "controles/formes/panel_titre.h"
#include "controles/socle/skinnable.h"

// A title band whose colour, font and buttons are the skin's.
class TQoSkinCustomPanelTitre : public AvecSkin<TQoCustomPanelTitre> {
 protected:
  explicit TQoSkinCustomPanelTitre(QWidget* parent);
  void AppliquerSkin(TQobsSkinData&) override { AffecterGlyphs(); }
  void AffecterGlyph(TQoFlatBoutonImage& bouton, std::string_view nom) override;
};

enum class EnumTypeTitre { TT_Principal, TT_Secondaire };

// Over a part of a window.
class TQoSkinPanelTitre : public TQoSkinCustomPanelTitre {
 public:
  explicit TQoSkinPanelTitre(QWidget* parent = nullptr) : TQoSkinCustomPanelTitre(parent) {}
  EnumTypeTitre GetTypeTitre() const { return FTypeTitre; }
  void SetTypeTitre(EnumTypeTitre type);

 protected:
  void AppliquerSkin(TQobsSkinData& skinData) override;

 private:
  EnumTypeTitre FTypeTitre = EnumTypeTitre::TT_Principal;
};

// Of a window: paler while another one is active.
class TQoSkinPanelTitreDlg : public TQoSkinCustomPanelTitre {
 public:
  explicit TQoSkinPanelTitreDlg(QWidget* parent = nullptr) : TQoSkinCustomPanelTitre(parent) { SetDegrade(false); }
  bool GetActive() const { return FActive; }
  void SetActive(bool active);

 protected:
  void AppliquerSkin(TQobsSkinData& skinData) override;

 private:
  bool FActive = true;
};
