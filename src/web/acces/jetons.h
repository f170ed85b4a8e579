#pragma once

#include <map>
#include <string>
#include <unordered_map>

#include "domaine/web/types_http.h"
#include "plateforme/boucle.h"
#include "plateforme/types.h"

// Whom a connection token lets in, and where to.
struct TypeAccesJeton {
  Cardinal IdentUtilisateur = 0;  // of a student or of a resource
  TypeHttpRessourceInternet Genre = RessourceInternetEnseignants;
  std::uint8_t Onglet = 0, SousOnglet = 0;
  std::uint8_t Modalite = 0;
};
// Tokens of these two open one page only.
enum TypeModaliteAcces : std::uint8_t { ModaliteAcces_Directe = 1, ModaliteAcces_Unique = 2, ModaliteAcces_Jeton = 4 };

// Connection tokens spare those whom the portal of the school knows their password. The address of a page shows one
// text of the token; the browser then proves that it got the other one, which no address ever shows.
class THttpGestionJetonconnexionUtilisateur {
 public:
  using Date = Boucle::Horloge::time_point;

  struct Textes {
    std::string Identification, Authentification;
  };
  Textes CreerJetonHttp(const TypeAccesJeton& acces, Date maintenant);

  // The number of the token, 0 when there is none. The access of a token that has expired is empty.
  struct Utilisation {
    Cardinal Entree = 0;
    TypeAccesJeton Acces = {};
  };
  Utilisation UtiliserJetonHttp(const std::string& identification, Date maintenant);

  // By its number. Without a valid token: a text that nobody knows, and no access.
  std::string GetJetonAuthentification(Cardinal entree, Date maintenant) const;
  TypeAccesJeton GetAcces(Cardinal entree, Date maintenant) const;
  void SupprimerJeton(Cardinal entree);
  void SupprimerJetons(const std::function<bool(const TypeAccesJeton&)>& sontVises);

  bool EstJetonValide(const std::string& identification, Date maintenant) const;
  bool EstEntreeValide(Cardinal entree, Date maintenant) const { return Trouver(entree, maintenant) != nullptr; }
  std::size_t GetNombreJetons() const { return FJetons.size(); }  // with those that wait to be purged

  std::chrono::seconds GetDureeVieJeton() const { return FDureeVieJeton; }
  void SetDureeVieJeton(std::chrono::seconds duree) { FDureeVieJeton = duree; }

  // The page that opens the teachers' space with a token: an invisible frame hands the second text to the browser
  // client.
  std::string ComposerPageJeton(const Textes& jeton) const;
  std::string IP_Publique, Port_Public;  // of the site in that page; a path may follow the host

 private:
  struct Jeton {
    Textes textes;
    TypeAccesJeton acces;
    Date creation;
  };
  const Jeton* Trouver(Cardinal entree, Date maintenant) const;  // null unless it is valid
  void PurgerJetonsPerimes(Date maintenant);

  std::map<Cardinal, Jeton> FJetons;  // the oldest first
  std::unordered_map<std::string, Cardinal> FParIdentification;
  Cardinal FDerniereEntree = 0;
  std::chrono::seconds FDureeVieJeton{120};
};
