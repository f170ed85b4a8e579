#pragma once

#include <deque>
#include <memory>
#include <unordered_map>

#include "http/comptes.h"
#include "plateforme/processeur.h"

class TCanalHttp;

// Who is answered next where the event loop is short of time. However many visitors keep it busy, one who has cost it
// little lately does not wait for them.
class TToursHttp {
 public:
  using Instant = TCompteVisiteur::Instant;

  explicit TToursHttp(Boucle& boucle) : FBoucle(boucle) {}

  // His request has just held the loop for that long.
  void Compter(TCompteVisiteur& visiteur, Boucle::Horloge::duration duree);
  // He has held the loop for long enough in this turn of it.
  bool AEuLeSien(const TCompteVisiteur& visiteur) const;
  // Others come before him, or this turn has been long.
  bool DoitAttendre(const TCompteVisiteur& visiteur, Instant maintenant) const;
  // Until `Rappeler` tells the connection that its visitor has a turn.
  void Attendre(const std::shared_ptr<TCanalHttp>& canal);

 private:
  // A connection that is closed leaves nothing behind but its place.
  struct Place {
    std::weak_ptr<TCanalHttp> canal;
    Instant depuis;
  };
  // Seldom more than a few hundred visitors: others have no time to cost much.
  using Attentes = std::unordered_map<TComptesVisiteurs::Compte, std::deque<Place>>;

  void Rappeler();
  void DonnerUnTour(TComptesVisiteurs::Compte visiteur);

  Boucle& FBoucle;
  TempsDeTravail FTravail;
  Boucle::Abonnement FRappel;
  Attentes FAttentes;
};
