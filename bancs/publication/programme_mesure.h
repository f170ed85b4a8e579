#pragma once

#include <sys/types.h>

#include <cstdio>
#include <ctime>
#include <filesystem>
#include <string>
#include <vector>

#include "domaine/web/types_http.h"
#include "plateforme/reseau/prises.h"

// The real program, started on a base whose folder takes its settings and journals.
class ProgrammeMesure {
 public:
  ProgrammeMesure(const std::filesystem::path& programme, const std::filesystem::path& base);
  ~ProgrammeMesure();
  ProgrammeMesure(const ProgrammeMesure&) = delete;
  ProgrammeMesure& operator=(const ProgrammeMesure&) = delete;

  Descripteur Connecter() const { return ConnecterTcp(TIPAddress::Loopback(), FPort); }
  double Microsecondes() const;  // of processor time so far
  double Megaoctets() const;     // the most that it has held since it was loaded
  double MegaoctetsCharge() const { return FMegaoctetsCharge; }

 private:
  pid_t FProcessus;
  clockid_t FHorloge;
  std::uint16_t FPort = 0;
  double FMegaoctetsCharge;
};

// A browser in the students' space.
class Visiteur {
 public:
  explicit Visiteur(const ProgrammeMesure& programme);

  // The bytes of the next call. `entetes` are more header lines.
  std::string Appel(std::string_view nom, std::string_view parametres, std::string_view entetes = "");
  void Envoyer(std::string_view octets);
  std::string Recevoir();  // the body of the next answer; throws when the program has closed
  std::string Appeler(std::string_view nom, std::string_view parametres);  // the answer, decoded
  std::vector<std::string> Idents(TypeHttpRessourceInternet genre);        // of all that are listed

 private:
  Descripteur FPrise;
  std::string FRecu;
  Cardinal FSession = 0, FOrdre = 0;
};

constexpr std::string_view kDeflate = "Accept-Encoding: gzip, deflate, br\r\n";
std::string RequetePost(std::string_view chemin, std::string_view corps, std::string_view entetes = "");
std::string ParametresListe(TypeHttpRessourceInternet genre, std::string_view debut);
std::string ParametresSemaine(std::string_view classe, Cardinal semaine, int affichage = 0);
