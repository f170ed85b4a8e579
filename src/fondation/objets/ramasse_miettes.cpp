#include "fondation/objets/ramasse_miettes.h"

#include <algorithm>

bool TServiceRamasseMiettes::Ajouter(Objet objet) {
  auto& objets = FObjets.GetDonnees();
  if (std::ranges::find(objets, objet) != objets.end()) return false;
  objets.push_back(std::move(objet));
  return true;
}

bool TServiceRamasseMiettes::Enlever(const Objet& objet) { return std::erase(FObjets.GetDonnees(), objet) > 0; }

void TServiceRamasseMiettes::Collecter() {
  auto& objets = FObjets.GetDonnees();
  FObjets.Nettoyer([&](std::vector<Objet> autres) { objets.insert(objets.end(), autres.begin(), autres.end()); });
  while (!objets.empty()) {
    const Objet objet = std::move(objets.back());  // its end may put others here
    objets.pop_back();
  }
}
