#pragma once

#include "web/site.h"

// What the browser client opens on.
struct TypeOuvertureEspace {
  TypeHttpEspace GenreEspace;
  Cardinal ModeAcces = 0;
  Cardinal Onglet = 15;  // none in particular
  Cardinal SousOnglet = 15;
  Cardinal Ident = 0;        // of whoever is shown
  std::string Libelle = {};  // his name as it is shown, and the last name alone
  std::string Nom = {};
};

// The shell that loads the browser client. Browsers for which it was not made get a page that names others, unless
// the address says "FD=1".
std::string ComposerPageEspace(const TSiteWeb& site, const TQoConnexionHttp& connexion, TReponseHttp& reponse,
                               const TypeOuvertureEspace& ouverture);
