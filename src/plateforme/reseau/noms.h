#pragma once

#include <vector>

#include "plateforme/reseau/adresses.h"

// Machines and their names.

std::string NomHoteLocal();
std::vector<TIPAddress> AdressesLocales();  // of this machine's interfaces, the loopback among them
unsigned InterfaceDe(TIPAddress adresse);   // its number; 0 when none has that address
// May wait seconds for a name server: for a helper thread. Nothing when nobody knows the name.
std::optional<TIPAddress> ResoudreNom(const std::string& nom);
