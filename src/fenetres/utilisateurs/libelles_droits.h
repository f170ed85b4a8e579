#pragma once

#include <span>

#include "application/langues/traductions.h"
#include "utilisateurs/droits.h"

struct LibelleDroit {
  TypeDroit Droit;
  Texte Libelle;
};

struct RubriqueDroits {
  Texte Titre;
  std::span<const LibelleDroit> Droits;
};

std::span<const RubriqueDroits> RubriquesDesDroits();  // every right that can be given, once
