#pragma once

#include "http/navigateur.h"
#include "web/site.h"

// What search engines and title bars show of the site, fit for HTML.
struct TypeEnteteSite {
  std::string Titre;
  std::string Description;
  std::string MotsCles;
};
TypeEnteteSite EnteteSite(const ParametresPublication& reglages);
inline constexpr std::string_view kMetaViewport =  // of the spaces for phones
    " <meta name=\"viewport\" content=\"initial-scale=1.0, maximum-scale=1.0, width=device-width\" />\r\n";

bool EstNavigateurAccepte(const TypeUserAgent& agent, TypeHttpEspace espace);

// Tells which browsers the pages were made for, and how to open the space all the same.
std::string ComposerPageNavigateurNonCompatible(const TSiteWeb& site, const TypeUserAgent& agent,
                                                TypeHttpEspace espace);
