#pragma once

#include "domaine/base_xi.h"
#include "domaine/documents/configuration_fichier_externe.h"
#include "http/fichiers/fichiers_publies.h"

// The folders of a web server: attached documents are copies of the main server's, below its web root.
TInstanciateurConfigurationFichierExterne ConfigurationFichierExterneServeurHttp(
    const std::filesystem::path& repertoireApplication);
// Without a main server they are published where they lie, beside the file of the base.
TConfigurationFichierExterne ConfigurationFichierExterneSansServeur(const std::filesystem::path& nomBase);

// As long as it lives, the external files of a loaded base have an address, which follows their changes.
class DocumentsPublies {
 public:
  DocumentsPublies(TGestionnaireFichiersPubliesRirazOve& publies, TBaseXiCX& base);
  ~DocumentsPublies() { FPublies.StopperSynchronisation(); }
  DocumentsPublies(const DocumentsPublies&) = delete;

 private:
  void OnChangeFichiersExternes(TypeEvenement evenement);

  TGestionnaireFichiersPubliesRirazOve& FPublies;
  AbonnementEvenement FAbonnement;
};
