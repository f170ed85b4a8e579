#pragma once

#include "http/connexion.h"
#include "publication/publication.h"

// A call as the browser sent it.
struct TypeAppelFonction {
  std::string Nom;
  std::string Parametre;  // the document that comes with it
  std::string NumeroOrdre = {};
  std::string Cryptage = {};
  Cardinal SessionVerifiee = 0;  // the one whose numbers the path of the call showed
  Cardinal NumeroCas = 0;        // the teacher for whom the portal of the school calls
  Boucle::Horloge::time_point Date = {};
};

// What the sessions of all browsers share.
struct ServicesSessions {
  Publication& Reponses;
  std::function<std::string(std::size_t)> GenererAleas;  // so many characters that nobody can guess
};

// What a visitor is doing: the space of his browser, who he is, what he may see. Functions that answer from it are rows
// of the table too, see De.
class Objet_SessionutilisateurXML : public TypeSessionHttp {
 public:
  Objet_SessionutilisateurXML(const ServicesSessions& services, Cardinal numero, std::string challengeBis,
                              std::string cleAES);

  // The document that answers; empty when the call makes no sense at this moment. Throws when its own cannot be read.
  Reponse Execute(const TypeAppelFonction& appel);

  bool EstAuthentifie() const { return Etape == TypeEtapeSession::Authentifiee; }

  static Objet_SessionutilisateurXML& De(Appel& appel) {
    return static_cast<Objet_SessionutilisateurXML&>(appel.session);
  }

 private:
  Reponse TraiterPremiereRequete(const TypeAppelFonction& appel);
  Reponse ExecuterFonction(const TypeAppelFonction& appel);
  void ImposerParametres(pugi::xml_node parametres) const;

  const ServicesSessions& FServices;
  const std::string FCleAES;
  bool FPremiereRequete = true;
  bool FAutoriserLesRequetes = false;
};
