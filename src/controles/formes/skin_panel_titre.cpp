/*
 * Dresses title bands in the skin's colours, fonts and button images. The setters store the new
 * state first, then run AppliquerSkin again if skin data is present. The derived AppliquerSkin
 * methods start with the base one, which reloads the button images, then choose colours and font
 * from that state.
 */
#include "controles/formes/skin_panel_titre.h"

#include "controles/peau/skin_data.h"

TQoSkinCustomPanelTitre::TQoSkinCustomPanelTitre(QWidget* parent) : AvecSkin(parent) {
  Arrondi().SetParentRayonCourbure(false);
  Arrondi().SetParentCoinsArrondis(false);
}

void TQoSkinCustomPanelTitre::AffecterGlyph(TQoFlatBoutonImage& bouton, std::string_view nom) {
  if (const QImage* image = SkinData() ? SkinData()->GetImageSkinnee(nom) : nullptr) return bouton.SetGraphic(*image);
  // Fallback for a glyph the skin lacks: a button that already has a bitmap keeps it.
  if (bouton.Bitmap().isNull()) TQoCustomPanelTitre::AffecterGlyph(bouton, nom);
}

void TQoSkinPanelTitre::SetTypeTitre(EnumTypeTitre type) {
  FTypeTitre = type;
  if (SkinData()) AppliquerSkin(*SkinData());
}

void TQoSkinPanelTitre::AppliquerSkin(TQobsSkinData& skinData) {
  using enum EnumModeleFont;
  TQoSkinCustomPanelTitre::AppliquerSkin(skinData);
  const TJeuxCouleurs& jeu = skinData.GetSkinJeuxCouleurs();
  const bool principal = FTypeTitre == EnumTypeTitre::TT_Principal;
  SetColor(principal ? jeu.CouleurFoncee : jeu.CouleurMoyen1);
  // GetColor reads back the colour set just above, so a secondary title passes CouleurMoyen1
  // twice.
  SetCouleursDegrade(*GetColor(), jeu.CouleurMoyen1);
  SetFont(*this, skinData.GetFont(principal ? MF_PANELTITRE : MF_PANELTITRESECONDAIRE));
}

void TQoSkinPanelTitreDlg::SetActive(bool active) {
  // FActive is stored even without skin data, and an unchanged value triggers nothing.
  if (std::exchange(FActive, active) != active && SkinData()) AppliquerSkin(*SkinData());
}

void TQoSkinPanelTitreDlg::AppliquerSkin(TQobsSkinData& skinData) {
  using enum EnumModeleFont;
  TQoSkinCustomPanelTitre::AppliquerSkin(skinData);
  const TJeuxCouleurs& jeu = skinData.GetSkinJeuxCouleurs();
  TFont police = skinData.GetFont(FActive ? MF_PANELTITRE : MF_PANELTITREDESACTIVE);
  if (!FActive) police.Color = jeu.CouleurLight;
  SetFont(*this, police);
  SetColor(FActive ? jeu.CouleurFoncee : jeu.CouleurMoyen1);
  SetCouleursDegrade(*GetColor(), *GetColor());
}
