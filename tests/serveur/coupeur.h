#pragma once

#include <gtest/gtest.h>
#include <sys/epoll.h>

#include "liaison/lien/charges.h"
#include "plateforme/boucle.h"
#include "plateforme/reseau/prises.h"

// Stands between a client and its server, and cuts the link once so many frames have passed, whichever way.
class Coupeur {
 public:
  Coupeur(Boucle& boucle, std::uint16_t portServeur)
      : FBoucle(boucle), FSurveillance(boucle.Surveiller(FEcoute.Numero(), EPOLLIN, [=, this](std::uint32_t) {
          Couper();
          FCotes[0].prise = AccepterTcp(FEcoute).value().prise;
          FCotes[1].prise = ConnecterTcp(TIPAddress::Loopback(), portServeur);
          for (const int i : {0, 1}) {
            FCotes[i].surveillance = FBoucle.Surveiller(FCotes[i].prise.Numero(), EPOLLIN,
                                                        [=, this](std::uint32_t) { Passer(FCotes[i], FCotes[1 - i]); });
          }
        })) {}

  std::uint16_t Port() const { return PortLocal(FEcoute); }
  void Couper() {
    for (Cote& cote : FCotes) cote = {};
  }
  int Restantes = -1;

 private:
  struct Cote {
    Boucle::Abonnement surveillance;
    Descripteur prise;
    Octets recus;
  };

  void Passer(Cote& de, Cote& vers) {
    char tampon[1 << 16];
    const std::ptrdiff_t lus = Recevoir(de.prise, tampon, sizeof(tampon));
    if (lus == kPriseFermee) return Couper();
    de.recus.append(tampon, static_cast<std::size_t>(lus));
    while (de.recus.size() >= 6) {
      const std::size_t taille = 6 + ChargeDe<Cardinal>(de.recus.substr(2, 4));
      if (de.recus.size() < taille) return;
      ASSERT_EQ(Envoyer(vers.prise, de.recus.substr(0, taille)), static_cast<std::ptrdiff_t>(taille));
      de.recus.erase(0, taille);
      if (--Restantes == 0) return Couper();
    }
  }

  Boucle& FBoucle;
  Descripteur FEcoute = EcouterTcp(TIPAddress::Loopback(), 0, 5);
  Boucle::Abonnement FSurveillance;
  std::array<Cote, 2> FCotes;
};
