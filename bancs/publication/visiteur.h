#pragma once

#include <string>
#include <utility>
#include <vector>

#include "domaine/web/types_http.h"
#include "plateforme/reseau/prises.h"

// A browser in the students' space.
class Visiteur {
 public:
  explicit Visiteur(Descripteur prise, std::string entetes = "");  // more header lines, of all requests

  // The bytes of the next call. `entetes` are more header lines.
  std::string Appel(std::string_view nom, std::string_view parametres, std::string_view entetes = "");
  void Envoyer(std::string_view octets);
  std::string Recevoir();  // the body of the next answer; throws when the program has closed
  std::string Appeler(std::string_view nom, std::string_view parametres);  // the answer, decoded
  std::vector<std::string> Idents(TypeHttpRessourceInternet genre);        // of all that are listed

 private:
  Descripteur FPrise;
  std::string FEntetes;
  std::string FRecu;
  Cardinal FSession = 0, FOrdre = 0;
};

constexpr std::string_view kDeflate = "Accept-Encoding: gzip, deflate, br\r\n";
std::string RequetePost(std::string_view chemin, std::string_view corps, std::string_view entetes = "");
std::string ParametresListe(TypeHttpRessourceInternet genre, std::string_view debut);
std::string ParametresSemaine(std::string_view classe, Cardinal semaine, int affichage = 0);

// The costliest requests that are known, each by its name. `n` makes them new to the cache. They are sent in this
// order.
std::vector<std::pair<const char*, std::string>> RequetesCouteuses(Visiteur& visiteur, const std::string& classe,
                                                                   std::size_t n);
