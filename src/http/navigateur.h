#pragma once

#include <string>
#include <string_view>

#include "plateforme/types.h"

enum class TypeGenreNomNavigateur {
  NavigateurInconnu,
  Explorer,
  Netscape,
  Mozilla,
  Firefox,
  Iceweasel,
  Safari,
  Konqueror,
  Omniweb,
  Opera,
  Icab,
  Aol,
  Camino,
  Chrome,
  Fennec
};
enum class TypeGenreNomSysteme { SystemeInconnu, Windows, Mac, Unix, Linux, Android };
enum class TypeGenreNiveauCompatibilite { Compatible, Incompatible, CompatiblePartiellement };

// What a User-Agent text tells.
struct TypeUserAgent {
  std::string UserAgentString;
  TypeGenreNomNavigateur NomNavigateur = TypeGenreNomNavigateur::NavigateurInconnu;
  double VersionNavigateur = 0;  // 0 when it names none
  TypeGenreNomSysteme NomSysteme = TypeGenreNomSysteme::SystemeInconnu;
  std::string VersionSysteme;  // of Windows only
};

// Which browser a client uses, and whether the pages were made for it.
class THttpNavigateur {
 public:
  static TypeUserAgent GetUserAgent(std::string_view userAgent);
  static std::string GetNavigateur(const TypeUserAgent& agent);  // "Firefox 3,6"; empty when unknown
  static std::string GetSysteme(const TypeUserAgent& agent);     // "Windows XP", "Linux "

  // `genreEspace` is 3 for every ordinary space and 5 for every mobile one.
  static TypeGenreNiveauCompatibilite GetNiveauCompatibilite(const TypeUserAgent& agent, Cardinal genreEspace);
  // HTML list of the browsers of that level on that system; empty when there is none.
  static std::string ComposeLigneNavigateurCompatible(Cardinal genreEspace, TypeGenreNomSysteme systeme,
                                                      TypeGenreNiveauCompatibilite niveau, std::string_view titre);
};
