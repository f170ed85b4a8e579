#pragma once

#include <functional>
#include <string>
#include <tuple>
#include <vector>

#include "http/serveur.h"
#include "types/cryptage/login_crypte.h"
#include "web/persistance_parametres_applicatif.h"

using TypeDrapeau = std::uint8_t;  // 0: no

// What the administrator of the web server chooses.
struct TypeParametresServeurHttp {
  std::string Port = "80";
  TypeDrapeau AutoPublication = 0;

  // Paths of the pages: the names below count where these say so.
  TypeDrapeau PreciserNomPageAccueil = 0, PreciserNomEspaceEnseignants = 0, PreciserNomEspaceAdministratifs = 0,
              PreciserNomEspaceEtudiants = 0, PreciserNomEspaceInvites = 0;
  std::string NomPageAccueil, NomEspaceEnseignants = "enseignant", NomEspaceAdministratifs = "administratif",
                              NomEspaceEtudiants = "etudiant", NomEspaceInvites = "invite";

  // Whose timetables other sites may show within their own pages.
  TypeDrapeau IntegrerLesKRTPourLesEnseignants = 0, IntegrerLesKRTPourLesEtudiants = 0,
              IntegrerLesKRTPourLesDiplomes = 0, IntegrerLesKRTPourLesSalles = 0;

  TypeDrapeau OptionActiverLesLogs = 1;
  TypeDrapeau OptionAutoriserOrsolen = 0;  // the maker's support may read the journals
  TypeDrapeau OptionActiverCompression = 1;
  TypeGestionKeepAlive KeepAlive = TypeGestionKeepAlive::MKA_Automatique;
  std::string ProxysAutorises;  // on other machines: "10.0.0.1; 10.0.1.1-10.0.1.9"

  // Access through the portal of the school. While it is on, the two spaces open without it only where the next two
  // say so.
  TypeDrapeau ActiverLAccesENT = 0, PermettreAccesEnseignant = 0, PermettreAccesEtudiant = 0;
  TypeDrapeau ActiverEncryption = 1;
  TypeMotDePasseCrypte CleDEncryptionMDP = CrypterMotDePasseTelQuel("");
  std::vector<std::string> IPAutorisees;  // of the portal
  TypeDrapeau OptionENTLog = 1;
  // Stands for the password of those for whom the portal calls. The browser client knows the same one.
  TypeMotDePasseCrypte CleModeDirect = CrypterMotDePasseTelQuel("@ravine");

  std::string GetCleDEncryption() const { return DecrypterMotDePasse(CleDEncryptionMDP); }
  bool EstPortailAutorise(TIPAddress adresse) const;        // whether it may send requests from there
  std::string CrypterPourPortail(std::string texte) const;  // when that is asked for
  // What keeps others from coming that way.
  auto GardePortail() const {
    return std::tuple(ActiverLAccesENT, ActiverEncryption, CleDEncryptionMDP.FValeurCryptee, IPAutorisees);
  }
  std::string GetCleModeDirect() const { return DecrypterMotDePasse(CleModeDirect); }
  void SetCleDEncryption(std::string_view cle) { CleDEncryptionMDP = CrypterMotDePasseTelQuel(cle); }
};

// These settings and their place in the settings file. They are read once, here.
class TParametresServeurHttp {
 public:
  explicit TParametresServeurHttp(TPersistanceParametresApplicatif& persistance);

  const TypeParametresServeurHttp& operator*() const { return FValeurs; }
  const TypeParametresServeurHttp* operator->() const { return &FValeurs; }
  // The file is written at once; false when that failed, and the change lasts as long as the program.
  bool Modifier(const std::function<void(TypeParametresServeurHttp&)>& changer);

 private:
  void Lire(pugi::xml_node noeud);

  TPersistanceParametresApplicatif& FPersistance;
  TypeParametresServeurHttp FValeurs;
};
