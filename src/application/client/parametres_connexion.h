#pragma once

#include <string>
#include <string_view>

#include "plateforme/reseau/ports.h"

class IDialogue;

// How one peer is reached: searched on the network by UDP, or called at an address by TCP.
struct TParametresConnexionClient {
  bool RechercheUdpActivee = true;
  std::string AdresseIpServeur = "localhost";
  bool ConnexionTcpAutomatique = false;
  std::string PortUdpServeur = "49300";  // numbers or names of services
  std::string PortTcpServeur = "49300";

  bool Verifier() const;  // the port that counts is usable
  bool operator==(const TParametresConnexionClient&) const = default;
};

enum class ClassePort { Valide, ServiceInconnu, Invalide, Reserve };
// Ports below 49152 are reserved: they work, but another program may want them.
ClassePort ClasserPort(std::string_view texte, Protocole protocole);
// Of a port that the user has typed: warns of all but a valid one, and refuses only an invalid one.
bool VerifierPort(std::string_view texte, Protocole protocole, IDialogue& dialogue);
