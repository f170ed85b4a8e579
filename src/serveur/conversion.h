#pragma once

#include "utilisateurs/comptes_serveur.h"

class IDialogue;

// What became of a base of an older version.
struct TypeConversion {
  std::filesystem::path Original;  // kept beside the new base, under this name; empty: the base is of today's version
  IResultat NonRepris;             // what the new base lacks
};

// Makes the base in that file one of today's version, in the name of this administrator of its profile. The file holds
// the old or the new base, whatever happens. Throws, with a text for him, when it cannot.
TypeConversion ConvertirBase(const std::filesystem::path& fichier, TComptesServeur& comptes, std::string_view login,
                             std::string_view motDePasse, IDialogue& dialogue);
