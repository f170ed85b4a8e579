#include "http/tours.h"

#include <algorithm>
#include <tuple>

#include "http/canal.h"

using namespace std::chrono_literals;

namespace {

constexpr auto kTourDUnVisiteur = 2ms;
constexpr auto kPartDesCouteux = 1ms;  // of a turn: the shorter it is, the sooner are new requests looked for
constexpr TCompteVisiteur::Secondes kPeu = 500us;
constexpr auto kTropCourtPourDemander = 200us;  // how much of it was work: the answer takes microseconds

}  // namespace

void TToursHttp::Compter(TCompteVisiteur& visiteur, Boucle::Horloge::duration duree) {
  const auto travail = duree < kTropCourtPourDemander ? duree : FTravail.Pendant(duree);
  visiteur.AjouterDuree(FBoucle.Maintenant(), duree, travail);
}

bool TToursHttp::AEuLeSien(const TCompteVisiteur& visiteur) const {
  return visiteur.Duree(FBoucle.Maintenant()) > kTourDUnVisiteur;
}

bool TToursHttp::DoitAttendre(const TCompteVisiteur& visiteur, Instant maintenant) const {
  const Instant tour = FBoucle.Maintenant();
  return visiteur.EnAttente > 0 ||
         ((!FAttentes.empty() || maintenant - tour > kPartDesCouteux) && visiteur.Cout(tour) > kPeu);
}

void TToursHttp::Attendre(const std::shared_ptr<TCanalHttp>& canal) {
  FAttentes[canal->Compte()].push_back({canal, FBoucle.Maintenant()});
  if (!FRappel) FRappel = FBoucle.Minuterie({}, false, [this] { Rappeler(); });
}

// First who has waited longest, so that nobody does for ever. Then who has cost least; of each only one request counts,
// since a whole school behind one address has many short ones.
void TToursHttp::Rappeler() {
  FRappel = FBoucle.Minuterie({}, false, [this] { Rappeler(); });  // a handler may wait, and this goes on inside
  const Instant tour = FBoucle.Maintenant();
  const auto depuis = [](const auto& attente) { return attente.second.front().depuis; };
  const auto rang = [&](const auto& attente) {
    const TCompteVisiteur& visiteur = *attente.first;
    return std::tuple(AEuLeSien(visiteur), visiteur.CoutDUneRequete(tour), depuis(attente));
  };
  if (!FAttentes.empty()) DonnerUnTour(std::ranges::min_element(FAttentes, {}, depuis)->first);
  const Instant fin = Boucle::Horloge::now() + kPartDesCouteux;
  while (!FAttentes.empty() && Boucle::Horloge::now() < fin) {
    const auto premier = std::ranges::min_element(FAttentes, {}, rang);
    if (AEuLeSien(*premier->first)) break;
    DonnerUnTour(premier->first);
  }
  if (FAttentes.empty()) FRappel.Annuler();
}

void TToursHttp::DonnerUnTour(TComptesVisiteurs::Compte visiteur) {
  for (auto siens = FAttentes.find(visiteur); siens != FAttentes.end() && !AEuLeSien(*visiteur);
       siens = FAttentes.find(visiteur)) {
    const auto canal = siens->second.front().canal.lock();
    siens->second.pop_front();
    if (siens->second.empty()) FAttentes.erase(siens);
    if (canal) canal->Rappeler();
  }
}
