#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "plateforme/reseau/adresses.h"

// Ranges of addresses, as settings write them: "127.0.0.1; 10.0.0.1-10.0.1.255".
class TPlagesAdressesIp {
 public:
  // False at the first entry that is no address: those before it are kept, it and the others admit nobody.
  bool Initialiser(std::string_view plages);
  bool Contient(TIPAddress adresse) const;
  std::string EnChaine() const;

 private:
  struct TPlageAdressesIp {
    TIPAddress Debut;
    TIPAddress Fin;  // included
  };
  std::vector<TPlageAdressesIp> FPlages;
};
