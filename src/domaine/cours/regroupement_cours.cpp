/*
 * Declares the table of course groupings and finds one by a name of any length.
 */
#include "domaine/cours/regroupement_cours.h"

#include "fondation/valeurs/chaine_courte.h"

TXiRegroupementCours::TXiRegroupementCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRegroupementCours", "REGROUPEMENTCOURS")
                      .champ("Ident", &R::Ident)
                      .champ("Nom", &R::Nom, TexteCourt(R::kCapaciteNom))
                      .fichier(".RGC")
                      .avant({6, 0, 99}, {{"Nom", TexteAnsi(R::kCapaciteNom)}})
                      .avant({7, 0, 99}, {"Ident", {"Nom", TexteAnsi(R::kCapaciteNom)}})) {}

// The name is cut to its stored capacity of 8 before the search. "GROUPE A1" is looked up as
// "GROUPE A"; uncut, it could match no stored name.
Cardinal TXiRegroupementCours::NumeroRegroupementCoursDeNom(std::string_view nom) const {
  return NumeroArticleDeNom(ChaineCourte<R::kCapaciteNom>(nom).Texte());
}
