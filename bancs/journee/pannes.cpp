#include "bancs/journee/pannes.h"

namespace {

void TuerLeSite(Journee& journee, Duree) {
  Installation& machines = journee.Machines;
  machines.Recharger([&] {
    machines.Site.Tuer();
    machines.Site.Demarrer();
    journee.Sessions = 0;
  });
}

void TuerLeServeur(Journee& journee, Duree) {
  Installation& machines = journee.Machines;
  machines.Recharger([&] {
    machines.Serveur.Tuer();
    machines.Serveur.Demarrer();
  });
}

// At the worst moment: an entry has reached the main server, and its answer never comes.
void CouperLeLien(Journee& journee, Duree duree) {
  Installation& machines = journee.Machines;
  machines.Reseau.Etat = Relais::SansReponses;
  std::this_thread::sleep_for(duree / 2);
  machines.Recharger([&] { machines.Reseau.Etat = Relais::Coupe; });
}

// The site goes on with the copy that it has, and entries wait.
void FigerLeLien(Journee& journee, Duree duree) {
  journee.Machines.Reseau.Etat = Relais::Fige;
  std::this_thread::sleep_for(duree);
  journee.Machines.Reseau.Etat = Relais::Ouvert;
}

// The site goes on without its journals and its copies of new documents.
void RemplirLeDisqueDuSite(Journee& journee, Duree duree) {
  const std::scoped_lock personneNEnABesoin(journee.DisqueDuSite);
  journee.Machines.Site.LimiterFichiers(0);
  std::this_thread::sleep_for(duree);
  journee.Machines.Site.LimiterFichiers({});
}

// In the middle of some transaction. The main server stops, and is started again once there is room.
void RemplirLeDisqueDuServeur(Journee& journee, Duree) {
  Installation& machines = journee.Machines;
  machines.Recharger([&] {
    machines.Serveur.LimiterFichiers(file_size(machines.Base) + 1 + Tirer(2000));
    machines.Serveur.AttendreFin(1);
    machines.Serveur.Demarrer();
  });
}

constexpr Panne kLienCoupe{"the link is cut", CouperLeLien}, kLienFige{"the link stalls", FigerLeLien};
constexpr Panne kDuMatin[] = {{"the web server is killed", TuerLeSite},
                              kLienCoupe,
                              {"the web server's disk is full", RemplirLeDisqueDuSite},
                              kLienFige};
constexpr Panne kDeLApresMidi[] = {{"the main server is killed", TuerLeServeur},
                                   {"the main server's disk is full", RemplirLeDisqueDuServeur},
                                   kLienFige,
                                   kLienCoupe};

}  // namespace

std::span<const Panne> PannesDuMatin() { return kDuMatin; }
std::span<const Panne> PannesDeLApresMidi() { return kDeLApresMidi; }
