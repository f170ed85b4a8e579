#include "bancs/journee/troupe.h"

#include <fmt/format.h>

#include <algorithm>
#include <condition_variable>

namespace {

// False when told to stop meanwhile.
bool Dormir(std::stop_token fin, Duree duree) {
  std::mutex seul;
  std::unique_lock verrou(seul);
  std::condition_variable_any().wait_for(verrou, fin, duree, [] { return false; });
  return !fin.stop_requested();
}

}  // namespace

Troupe::~Troupe() { std::ranges::for_each(FActeurs, &std::jthread::request_stop); }

void Troupe::Engager(std::string_view role, double parSeconde, std::function<void()> agir) {
  FActeurs.emplace_back([=, &journee = Jour](std::stop_token fin) {
    std::mt19937 hasard(std::random_device{}());
    for (std::exponential_distribution pause(parSeconde); Dormir(fin, Duree(pause(hasard)));) {
      const int epoque = journee.Machines.Epoque();
      try {
        agir();
      } catch (const std::exception& erreur) {
        if (!journee.Machines.SansRechargeDepuis(epoque)) continue;
        journee.Incidents.Noter(fmt::format("{}: {}", role, erreur.what()));
      }
    }
  });
}
