#pragma once

#include "publication/session_http.h"
#include "publication/vocabulaire/articles.h"
#include "regles/web/parametres_publication.h"

class Publication;

// Whom a call is about. It is read once: the right is asked for the very one whom the answer shows.
struct SujetAppel {
  std::optional<TypeHttpRessourceInternet> Genre;  // nothing when there is no such kind
  Cardinal Numero = 0;                             // 0: nobody in particular

  static SujetAppel DuGenre(Cardinal genre);
  static SujetAppel Lire(const TBaseXiCX& base, pugi::xml_node categorie);  // by its G and its N
};

// One call of a browser: all that the function which answers it may see. It reads the base and the parameters, and
// writes into x.
class Appel {
 public:
  // `parametres` is the root of the document that came with the call.
  Appel(Publication& publication, TypeSessionHttp& session, pugi::xml_node parametres);

  Publication& publication;
  const TBaseXiCX& base;
  const ParametresPublication& reglages;
  TypeSessionHttp& session;
  const TypeHttpEspace espace;
  const pugi::xml_node parametres;
  const TDateTime jour;  // today
  SujetAppel sujet;      // see Fonction::Sujet
  Xml x;

  // Parameters by name. What is missing, or of another type, reads as false, 0 or empty.
  bool Existe(const char* nom) const { return !parametres.child(nom).empty(); }
  bool GetBoolean(const char* nom) const;
  Cardinal GetCardinal(const char* nom) const;
  std::string GetString(const char* nom) const;
  TypeDomaine GetDomaine(const char* nom) const;
  TDateTime GetDateTime(const char* nom) const;
  Cardinal GetGenre(const char* nom) const;  // G of a category
  template <typename R>
  Num<R> GetNumero(const char* nom) const {  // the article that a category names
    return Num<R>::Lire(base, parametres.child(nom));
  }
  template <typename R>
  std::vector<Num<R>> GetListeNumeros(const char* nom) const {  // those of all categories of that name, without 0
    std::vector<Num<R>> numeros;
    for (const pugi::xml_node categorie : parametres.children(nom)) numeros.push_back(Num<R>::Lire(base, categorie));
    std::erase(numeros, Num<R>());
    return numeros;
  }
  // The subject, unless it is nobody in particular.
  std::optional<RessourceInternet> GetRessourceInternet() const;
};

// The subject of most calls: the "RessourceInternet" whose page the browser shows.
SujetAppel SujetDeLaPage(const Appel& a);
