#pragma once

#include <array>
#include <filesystem>
#include <string>

#include "http/fichiers/fichiers_publies.h"
#include "web/pages/espaces.h"

// The files of the browser client: makes them public, and writes the tags by which the page of a space loads its own.
class THttpDeclarationsFichiersEspaces {
 public:
  // The files lie in the folder "wwwroot" of `repertoireApplication`.
  THttpDeclarationsFichiersEspaces(TGestionnaireFichiersPubliesServeurHttp& fichiers,
                                   const std::filesystem::path& repertoireApplication);

  std::string ComposeCssEtScriptDEspace(TypeHttpEspace espace) const;

 private:
  struct TypeBalises {
    int NombreFichiers = 0;  // whose loading is shown
    std::string Texte;
  };
  static TypeBalises ComposerBalises(const TGestionnaireFichiersPubliesServeurHttp& fichiers, TypeHttpEspace espace);

  std::array<TypeBalises, kNombreEspaces> FBalises;
};

// Declared files that are missing, and those whose content is not what was declared: their names, separated by ", ".
struct TypeFichiersAlteres {
  std::string Absents;
  std::string Modifies;
};
TypeFichiersAlteres GetFichiersAlteres(const TGestionnaireFichiersPubliesServeurHttp& fichiers);
