/*
 * Registers the picture cache and the skin as shared extensions for as long as the object lives,
 * and sets up the skinned waiting display and the hints.
 */
#include "fenetres/habillage.h"

#include "controles/boites/patience.h"
#include "controles/peau/cache_images.h"
#include "controles/peau/gestion_skin.h"
#include "fondation/objets/extensions.h"

Habillage::Habillage() {
  TSingletonDictionnaireExtensions::AjouterExtension<TGestionCacheImages>(std::make_shared<TGestionCacheImages>());
  TSingletonDictionnaireExtensions::AjouterExtension<IGestionSkin>(std::make_shared<TGestionSkinCX>());
  ProcFairePatienter = FairePatienterSkinne;
  InstallerGestionBulles(FHintManager);
}

Habillage::~Habillage() {
  TSingletonDictionnaireExtensions::SupprimerExtension<IGestionSkin>();
  TSingletonDictionnaireExtensions::SupprimerExtension<TGestionCacheImages>();
}

// The mode changes first, so that pictures dropped from the cache are loaded again in the new one.
void Habillage::OnChangeOptionAccessibiliteCouleur(bool daltonien) {
  SetModeDaltonien(daltonien);
  TSingletonDictionnaireExtensions::GetExtension<TGestionCacheImages>()->OublierImagesDaltoniennes();
}
