#include "plateforme/atelier.h"

void Atelier::Confier(Tache travail, Suite suite) {
  {
    const std::lock_guard verrou(FVerrou);
    FCommandes.push_back({std::move(travail), std::move(suite)});
  }
  FArrivee.notify_one();
  if (!FFil.joinable()) FFil = std::jthread([this](std::stop_token fin) { Travailler(std::move(fin)); });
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
