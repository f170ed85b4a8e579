/*
 * Declares the columns, keys and file extension of the site table, and answers a site's name or
 * colour from its number. Both getters go through TryGet and give a neutral value when no record
 * is found.
 */
#include "domaine/site.h"

TXiSite::TXiSite(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiSite", "SITE")
                      .champ("Ident", &R::Ident)
                      .champ("Nom", &R::Nom, TexteCourt(30))
                      .champ("Couleur", &R::Couleur)
                      .champ("EstParDefaut", &R::EstParDefaut)
                      .unique({"Nom"})
                      .multiple({"EstParDefaut"})
                      .fichier(".SIT")
                      .existeDepuis({5, 0, 0})) {}

std::string TXiSite::GetNom(Cardinal site) const {
  const R* article = TryGet(site);
  // An unknown site gives the same empty text as a site without a name.
  return article ? article->Nom : std::string();
}

TColor TXiSite::GetColCouleur(Cardinal site) const {
  const R* article = TryGet(site);
  return article ? article->Couleur : clBtnFace;
}
