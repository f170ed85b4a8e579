#pragma once

#include <string>

#include "plateforme/types.h"

// "[1..5,7]": the numbers from 1 to `dernier` that `contient` accepts, each as `enTexte` writes it.
template <typename Contient, typename EnTexte>
std::string IntervallesEnChaine(Cardinal dernier, Contient contient, EnTexte enTexte) {
  std::string texte = "[";
  Cardinal longueur = 0;
  for (Cardinal nombre = 1; nombre <= dernier + 1; ++nombre) {
    if (nombre <= dernier && contient(nombre)) {
      ++longueur;
      continue;
    }
    if (longueur > 0 && texte.size() > 1) texte += ',';
    if (longueur > 1) texte += enTexte(nombre - longueur) + "..";
    if (longueur > 0) texte += enTexte(nombre - 1);
    longueur = 0;
  }
  return texte + "]";
}
