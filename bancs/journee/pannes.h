#pragma once

#include <span>

#include "bancs/journee/journee.h"

struct Panne {
  std::string_view Nom;
  void (*Subir)(Journee& journee, Duree duree);  // returns when the site is published; `duree` is for those that last
};

// Each program lives through one half of the day, or nothing that it leaks could pile up. The first three faults of
// each half are together all that there are.
std::span<const Panne> PannesDuMatin();       // the main server lives
std::span<const Panne> PannesDeLApresMidi();  // the web server lives
