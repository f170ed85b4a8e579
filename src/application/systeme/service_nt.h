#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "application/client/parametres_reseau_client.h"
#include "plateforme/types.h"

// What the system's service manager is told of the program.
struct TServiceNTOrsolen {
  std::string Identifiant;  // ".NETCX80Service12"
  std::string Titre;
  std::string Description;
  std::vector<std::string> ParametresLigneDeCommande;
  std::map<std::string, Octets> Secrets;  // by name; handed to the service alone, never on its command line
};

struct ProfilServeur {
  Cardinal Ident = 0;
  std::string Nom;
};

// Before a server profile is chosen the service knows no server yet.
TServiceNTOrsolen ServiceServeurHttp(std::string description);
// Starts with this profile on the server that `reseau` reaches.
TServiceNTOrsolen ServiceServeurHttp(std::string description, const ProfilServeur& profil,
                                     const TParametresReseauClientCx& reseau);

// The unit file of systemd; `compte` runs the program, `secrets` is the folder that holds the service's secrets.
std::string UniteSystemd(const TServiceNTOrsolen& service, const std::filesystem::path& executable, unsigned compte,
                         const std::filesystem::path& secrets);

// The account with which a service logs in, as one text: "12 " and then 12 characters of login, the rest is the
// password.
struct IdentifiantsService {
  std::string Login;
  std::string MotDePasse;
  bool operator==(const IdentifiantsService&) const = default;
};
std::string EcrireIdentifiantsService(const IdentifiantsService& identifiants);
IdentifiantsService LireIdentifiantsService(std::string_view texte);  // a text of another form gives an empty login
std::optional<IdentifiantsService> DemanderIdentifiants();  // two lines of the standard input; nothing without a login

// Hands the account to the service, enciphered with a key of its own that only the service can read.
using TCryptageService = std::function<std::string(std::string_view texte, std::string_view cle)>;
void ConfierIdentifiants(TServiceNTOrsolen& service, const IdentifiantsService& identifiants,
                         const TCryptageService& crypter);
// What "-L" gave, already enciphered with the key that all programs of the maker share.
void ConfierIdentifiants(TServiceNTOrsolen& service, std::string identifiantsCryptes);
// The key of "-L": a setting of the machine, which programs that write each other's command lines must share.
std::string LireClePartagee(TRegistreApplication& registre);
// The account that this service was given, else that of "-L"; empty when there is none.
IdentifiantsService IdentifiantsRecus(const TCmdLine& ligne, std::string_view clePartagee,
                                      const TCryptageService& decrypter);
