#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <memory>
#include <unordered_map>

#include "plateforme/boucle.h"
#include "plateforme/reseau/adresses.h"

// What one visitor costs all others: where room or time is short, whoever has most of it gives way.
struct TCompteVisiteur {
  using Instant = Boucle::Horloge::time_point;
  using Secondes = std::chrono::duration<double>;

  std::size_t Octets = 0;    // of his requests that arrive, and of his answers that have not left
  std::size_t Fichiers = 0;  // bytes that he has uploaded, and that have not gone on
  Cardinal Sessions = 0;     // places that he has taken
  Cardinal EnAttente = 0;    // connections that wait for his next turn
  bool EstConnu = false;     // he has signed in

  // How long his requests have held the event loop in this turn of it.
  Boucle::Horloge::duration Duree(Instant tour) const { return tour == FTour ? FDuree : Boucle::Horloge::duration(); }
  // `travail` is what they have cost: less than `duree` when other programs had the processor meanwhile.
  void AjouterDuree(Instant tour, Boucle::Horloge::duration duree, Boucle::Horloge::duration travail) {
    if (tour != FTour) CommencerTour(tour);
    FDuree += duree;
    FCout += travail;
    const Secondes comptee = std::min<Secondes>(travail, kDureeComptee);
    FCoutCompte += comptee;
    FCoutPese += comptee * (comptee / kDureeComptee);
  }

  // What they have cost lately: each second half of it is forgotten.
  Secondes Cout(Instant tour) const { return FCout * Reste(tour); }
  // Of one request lately, each weighing as much as it takes: tiny ones beside a dear one do not hide it, and a single
  // dear one tells little of him.
  Secondes CoutDUneRequete(Instant tour) const {
    return FCoutPese * Reste(tour) / std::max(1.0, FCoutCompte * Reste(tour) / kDureeComptee);
  }

 private:
  // At most, of a request: a school may have a few long ones among its short ones.
  static constexpr Secondes kDureeComptee = std::chrono::milliseconds(1);

  double Reste(Instant tour) const { return std::exp2(-Secondes(tour - FTour).count()); }
  void CommencerTour(Instant tour) {
    for (Secondes* cout : {&FCout, &FCoutCompte, &FCoutPese}) *cout *= Reste(tour);
    FDuree = {};
    FTour = tour;
  }

  Instant FTour;
  Boucle::Horloge::duration FDuree{};
  Secondes FCout{}, FCoutCompte{}, FCoutPese{};
};

// A visitor is an address or, since a whole school may share one, whoever has signed in.
class TComptesVisiteurs {
 public:
  using Compte = std::shared_ptr<TCompteVisiteur>;

  Compte DeLAdresse(TIPAddress adresse) { return Trouver(adresse.EnNombre()); }
  Compte DeLaPersonne(Cardinal ident) {
    Compte compte = Trouver(std::uint64_t{1} << 32 | ident);
    compte->EstConnu = true;
    return compte;
  }

  // Those that nobody holds. Done now and then: a visitor is still the same on his next connection.
  void Purger() {
    std::erase_if(FComptes, [](const auto& compte) { return compte.second.use_count() == 1; });
  }

 private:
  Compte Trouver(std::uint64_t visiteur) {
    Compte& compte = FComptes[visiteur];
    if (!compte) compte = std::make_shared<TCompteVisiteur>();
    return compte;
  }

  std::unordered_map<std::uint64_t, Compte> FComptes;
};
