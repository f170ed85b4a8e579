#include "plateforme/atelier.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

void Atelier::Confier(Tache travail, Suite suite) {
  {
    const std::lock_guard verrou(FVerrou);
    FCommandes.push_back({std::move(travail), std::move(suite)});
  }
  FArrivee.notify_one();
  if (!FFil.joinable()) FFil = std::jthread([this](std::stop_token fin) { Travailler(std::move(fin)); });
}

Atelier::Attente Atelier::Demander(const std::shared_ptr<const void>& demandeur, Travail travail, Suite suite) {
  const auto demande = std::make_shared<const Demande>(Demande{std::move(travail), std::move(suite)});
  auto sienne = std::ranges::find(*FFiles, demandeur, &File::demandeur);
  if (sienne == FFiles->end()) sienne = FFiles->insert(FFiles->end(), File{demandeur, {}});
  sienne->demandes.push_back(demande);
  if (!FOccupe) Continuer();
  return demande;
}

std::shared_ptr<const Atelier::Demande> Atelier::File::Premiere() const {
  std::vector<std::shared_ptr<const Demande>> presentes;
  std::unordered_map<std::shared_ptr<const void>, int> nombres;
  for (const auto& place : demandes) {
    const auto demande = place.lock();
    if (!demande) continue;
    presentes.push_back(demande);
    ++nombres[demande->travail.Objet];
  }
  const auto premiere =
      std::ranges::max_element(presentes, {}, [&](const auto& d) { return nombres[d->travail.Objet]; });
  return premiere == presentes.end() ? nullptr : *premiere;
}

// Its place is kept until it is done: who asks for the same thing meanwhile stands in the files, too.
void Atelier::Continuer() {
  for (FOccupe = false; !FFiles->empty(); FFiles->pop_front()) {
    const auto demande = FFiles->front().Premiere();
    if (!demande) continue;
    FOccupe = true;
    const Travail& travail = demande->travail;
    return Confier(travail.Calculer, [this, existe = std::weak_ptr(FFiles), retenir = travail.Retenir,
                                      objet = travail.Objet](std::exception_ptr erreur) {
      if (!existe.expired()) Conclure(retenir, objet, std::move(erreur));
    });
  }
}

void Atelier::Conclure(const Tache& retenir, const std::shared_ptr<const void>& objet, std::exception_ptr erreur) {
  try {
    if (!erreur) retenir();
  } catch (...) {
    erreur = std::current_exception();
  }
  for (File& file : *FFiles) {
    std::erase_if(file.demandes, [&](const std::weak_ptr<const Demande>& place) {
      const auto demande = place.lock();
      if (!demande || demande->travail.Objet != objet) return !demande;
      // One after the other: there may be hundreds, and the loop has others to serve.
      FBoucle.Poster([place, erreur] {
        if (const auto attendue = place.lock()) attendue->suite(erreur);
      });
      return true;
    });
  }
  FFiles->splice(FFiles->end(), *FFiles, FFiles->begin());
  Continuer();
}

void Atelier::Travailler(std::stop_token fin) {
  while (true) {
    std::unique_lock verrou(FVerrou);
    if (!FArrivee.wait(verrou, fin, [&] { return !FCommandes.empty(); }) || fin.stop_requested()) return;
    Commande commande = std::move(FCommandes.front());
    FCommandes.pop_front();
    verrou.unlock();

    std::exception_ptr erreur;
    try {
      commande.travail();
    } catch (...) {
      erreur = std::current_exception();
    }
    commande.travail = nullptr;  // what both share goes with `suite`, on the loop
    FBoucle.Poster([suite = std::move(commande.suite), erreur] { suite(erreur); });
  }
}
