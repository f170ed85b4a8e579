/*
 * Holds skin data in numbered slots, filled once by the constructor, and finds the registered
 * service for callers.
 */
#include "controles/peau/gestion_skin.h"

#include "controles/peau/dessins.h"
#include "controles/peau/images.h"
#include "fondation/objets/extensions.h"

std::shared_ptr<IGestionSkin> GestionSkin() { return TSingletonDictionnaireExtensions::GetExtension<IGestionSkin>(); }

TQobsSkinData* SkinDataDe(int slot) {
  const auto gestion = GestionSkin();
  // Callers must be ready for null, from a missing service or a slot out of range.
  return gestion ? gestion->GetSkinData(slot) : nullptr;
}

TGestionSkinCX::TGestionSkinCX(std::string nomFichierSkin) : NomFichierSkin(std::move(nomFichierSkin)) {
  for (TQobsSkinData& slot : FSlots) {
    slot.SetSkinJeuxCouleurs(JeuDeDessin());
    for (const std::string_view nom : NomsImagesSkinnables()) {
      slot.AddImageASkinnee(ChargerGraphiqueRessource(ClasseGraphique::TBitmap, nom), std::string(nom), false);
    }
  }
  // Replaces the colours set in the loop; the pictures stay.
  FSlots[kSkinFenetres].SetSkinJeuxCouleurs(kJeuxCouleurs[2]);
  FSlots[kSkinBoites].SetSkinJeuxCouleurs(kJeuxCouleurs[0]);
}

TQobsSkinData* TGestionSkinCX::GetSkinData(int slot) {
  // The pointer leads into this object and dies with it.
  return slot >= 0 && slot < std::ssize(FSlots) ? &FSlots[slot] : nullptr;
}

void TGestionSkinCX::SetJeuxCouleursParDefaut(int slot, const TJeuxCouleurs& jeu) {
  // An unknown slot is ignored.
  if (TQobsSkinData* skinData = GetSkinData(slot)) skinData->SetSkinJeuxCouleurs(jeu);
}
