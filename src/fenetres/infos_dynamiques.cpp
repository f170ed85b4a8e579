/*
 * Fills in the product's identity for a news request and reads the stored news status from the
 * registry.
 */
#include "fenetres/infos_dynamiques.h"

#include "application/information_application.h"

TypeDemandeInfosDynamiques InitDemandeInfosDynamiques() {
  const TInformationApplicationCX& programme = GetInformationApplicationCX();
  // Vs is not named here and keeps its 0; language and country are fixed to FR.
  return {.Produit = std::string(programme.IDNomProduit),
          .Composant = std::string(programme.IDNomComposant),
          .IDLangue = "FR",
          .PaysDistribution = "FR",
          .Version = programme.Version};
}

Integer TInfosDynamiques::LireStatut(TRegistreApplication& registre) {
  return registre.Registre().LireClefsInt(registre.RacineRegistre() + "InfosDynamiques", "Statut", 0,
                                          TypeOrdreLectureClefs::OLC_MachineUser);
}
