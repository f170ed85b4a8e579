#include "moteur/modifications/publisher.h"

#include <algorithm>

TPublisher::Noeud& TPublisher::Creer(const TypeChemin& chemin) {
  Noeud* noeud = FRacine.get();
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

struct TPublisher::Abonne {
  Abonne(TypeCallbackNotification c, std::shared_ptr<Noeud> n) : callback(std::move(c)), noeud(n) {}
  ~Abonne() {
    const std::shared_ptr<Noeud> quitte = noeud.lock();
    if (!quitte) return;
    std::erase_if(quitte->abonnes, [](const auto& abonne) { return abonne.expired(); });
    Elaguer(quitte.get());
  }

  TypeCallbackNotification callback;
  std::weak_ptr<Noeud> noeud;  // counted with the root: a node stays as long as somebody listens to it
};

AbonnementEvenement TPublisher::Abonner(const TypeChemin& chemin, TypeCallbackNotification callback) {
  Noeud& noeud = Creer(chemin);
  auto abonne = std::make_shared<Abonne>(std::move(callback), std::shared_ptr<Noeud>(FRacine, &noeud));
  noeud.abonnes.push_back(abonne);
  return abonne;
}

void TPublisher::Notifier(const TypeChemin& chemin, const void* argument) {
  // Who listens is settled before the first call: a callback may free the nodes of the path.
  std::vector<std::pair<std::weak_ptr<Abonne>, std::size_t>> appels;
  const Noeud* noeud = FRacine.get();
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
    if (const auto abonne = appel->first.lock())
      abonne->callback(TypeEvenement(chemin).subspan(appel->second), argument);
  }
}

void TPublisher::ActivationEvenement(const TypeChemin& chemin, bool active) {
  Noeud& noeud = Creer(chemin);
  noeud.desactivations = active ? std::max(noeud.desactivations - 1, 0) : noeud.desactivations + 1;
  Elaguer(&noeud);
}

bool TPublisher::EstEcoute(std::initializer_list<std::string_view> debut) const {
  const Noeud* noeud = FRacine.get();
  bool ecoute = !noeud->abonnes.empty();
  for (const std::string_view mot : debut) {
    const auto suivant = noeud->suffixes.find(mot);
    if (suivant == noeud->suffixes.end()) return ecoute;
    noeud = suivant->second.get();
    ecoute = ecoute || !noeud->abonnes.empty();
  }
  return ecoute || !noeud->suffixes.empty();
}
