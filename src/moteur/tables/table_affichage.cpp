#include "moteur/tables/table_affichage.h"

bool TListeArticles::Ajouter(Cardinal numero) {
  if (numero != 0) FListe.push_back(numero);
  return numero != 0;
}

bool TListeArticles::Enlever(Cardinal numero) {
  const auto place = std::find(FListe.begin(), FListe.end(), numero);
  if (place == FListe.end()) return false;
  FListe.erase(place);
  return true;
}

// A list made in the middle of a transaction has nothing to go back to.
void TListeArticles::HookCommit() {
  if (!FSauvegardes.empty()) FSauvegardes.pop_back();
}

void TListeArticles::HookRollback() {
  if (FSauvegardes.empty()) return;
  FListe = std::move(FSauvegardes.back());
  FSauvegardes.pop_back();
}
