#include "moteur/modifications/publisher.h"

#include <algorithm>

TPublisher::Noeud& TPublisher::Creer(const TypeChemin& chemin) {
  Noeud* noeud = &FRacine;
  for (const std::string& mot : chemin) {
    std::unique_ptr<Noeud>& suivant = noeud->suffixes[mot];
    if (!suivant) suivant.reset(new Noeud{noeud});
    noeud = suivant.get();
  }
  return *noeud;
}

// Removes the branch that ends here as far up as nothing hangs on it.
void TPublisher::Elaguer(Noeud* noeud) {
  while (noeud->parent && noeud->suffixes.empty() && noeud->abonnes.empty() && noeud->desactivations == 0) {
    Noeud* const parent = noeud->parent;
    std::erase_if(parent->suffixes, [noeud](const auto& suffixe) { return suffixe.second.get() == noeud; });
    noeud = parent;
  }
}

void TPublisher::Vider(Noeud& noeud) {
  for (const auto& abonne : noeud.abonnes) abonne->present = false;
  noeud.abonnes.clear();
  for (const auto& [mot, suivant] : noeud.suffixes) Vider(*suivant);
}

bool TPublisher::Abonner(const TypeChemin& chemin, TypeCallbackNotification callback) {
  Noeud& noeud = Creer(chemin);
  const bool nouveau = std::ranges::none_of(noeud.abonnes, [&](const auto& a) { return a->callback == callback; });
  if (nouveau) noeud.abonnes.push_back(std::make_shared<Abonne>(Abonne{callback}));
  return nouveau;
}

bool TPublisher::Desabonner(const TypeChemin& chemin, TypeCallbackNotification callback) {
  Noeud* noeud = &FRacine;
  for (const std::string& mot : chemin) {
    const auto suivant = noeud->suffixes.find(mot);
    if (suivant == noeud->suffixes.end()) break;
    noeud = suivant->second.get();
  }
  const bool trouve = std::erase_if(noeud->abonnes, [&](const auto& abonne) {
    if (abonne->callback != callback) return false;
    abonne->present = false;
    return true;
  });
  if (trouve) Elaguer(noeud);
  return trouve;
}

void TPublisher::Notifier(const TypeChemin& chemin, const void* argument) {
  // Who listens is settled before the first call: a callback may free the nodes of the path.
  std::vector<std::pair<std::shared_ptr<Abonne>, std::size_t>> appels;
  const Noeud* noeud = &FRacine;
  for (std::size_t niveau = 0;; ++niveau) {
    if (noeud->desactivations > 0) return;
    for (auto abonne = noeud->abonnes.rbegin(); abonne != noeud->abonnes.rend(); ++abonne) {
      appels.emplace_back(*abonne, niveau);
    }
    if (niveau == chemin.size()) break;
    const auto suivant = noeud->suffixes.find(chemin[niveau]);
    if (suivant == noeud->suffixes.end()) break;
    noeud = suivant->second.get();
  }
  for (auto appel = appels.rbegin(); appel != appels.rend(); ++appel) {
    const auto& [abonne, niveau] = *appel;
    if (!abonne->present) continue;
    abonne->callback.Code(abonne->callback.Objet, *this, TypeEvenement(chemin).subspan(niveau), argument);
  }
}

void TPublisher::ActivationEvenement(const TypeChemin& chemin, bool active) {
  Noeud& noeud = Creer(chemin);
  noeud.desactivations = active ? std::max(noeud.desactivations - 1, 0) : noeud.desactivations + 1;
  Elaguer(&noeud);
}

bool TPublisher::EstEcoute(std::initializer_list<std::string_view> debut) const {
  const Noeud* noeud = &FRacine;
  bool ecoute = !noeud->abonnes.empty();
  for (const std::string_view mot : debut) {
    const auto suivant = noeud->suffixes.find(mot);
    if (suivant == noeud->suffixes.end()) return ecoute;
    noeud = suivant->second.get();
    ecoute = ecoute || !noeud->abonnes.empty();
  }
  return ecoute || !noeud->suffixes.empty();
}
