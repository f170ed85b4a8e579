/*
 * Edits a list of article numbers: Ajouter refuses zero, Enlever drops the first match, and a
 * deletion repeats that until the number is gone.
 */
#include "moteur/tables/table_affichage.h"

#include <algorithm>

bool TListeArticles::Ajouter(Cardinal numero) {
  if (numero != 0) FListe.Append(numero);
  return numero != 0;
}

bool TListeArticles::Enlever(Cardinal numero) {
  const auto place = std::ranges::find(Numeros(), numero);
  if (place == Numeros().end()) return false;
  FListe.Delete(static_cast<std::size_t>(place - Numeros().begin()));
  return true;
}

void TListeArticles::ApresDestruction(Cardinal numero) {
  while (Enlever(numero)) continue;
}
