#pragma once

#include <string>
#include <string_view>

#include "application/version.h"

enum class TypeApplicationReseau {
  AR_Defaut,
  AR_Monoposte,
  AR_Controleur,
  AR_Serveur,
  AR_Client,
  AR_ServeurHttp,
  AR_ServiceWeb,
};

// Which program this is, for its own texts, for the main server and for updates.
struct TInformationApplicationCX {
  TypeVersion Version;
  std::string_view NomProduit;
  std::string_view NomApplication;
  std::string_view NomKrtMessage;  // titles of message boxes
  std::string_view Millesime;
  std::string_view IDNomProduit;
  std::string_view IDNomComposant;
  std::string_view NomLogicielMajFtp;
  std::string_view LangueMaj;
  TypeApplicationReseau GenreApplicationReseau;

  // "CORMALEX  2010 - 0.6.7". `niveau` counts the numbers; the detail names the kind of program, this one's for
  // AR_Defaut.
  std::string StrVersionCX(const TypeVersion& version, int niveau, bool avecDetailReseau, bool avecNomApplication,
                           TypeApplicationReseau applicationReseau) const;
  std::string StrVersionCX(int niveau, bool avecDetailReseau, bool avecNomApplication,
                           TypeApplicationReseau applicationReseau) const {
    return StrVersionCX(Version, niveau, avecDetailReseau, avecNomApplication, applicationReseau);
  }
  std::string NumeroVersionEnChaine(const TypeVersion& version) const;
  std::string StrTitreApplicationCX() const;
};

const TInformationApplicationCX& GetInformationApplicationCX();
