/*
 * Gives the tables of wishes and refusals their common storage and their treatment after reading.
 * A derived table supplies its class, its names and the table that NumeroArticle refers to, and
 * the fields are the same for all of them.
 */
#include "domaine/ressources/disponibilite.h"

#include "domaine/base_xi.h"

// Before 6.0.99 the articles had no Ident, and the course or resource was given by position.
TXiDisponibilite::TXiDisponibilite(TBaseXiCX& base, std::string_view classe, std::string_view nom,
                                   std::string_view reference, std::string_view suffixe)
    : TXiCX(base, Declare<R>(classe, nom)
                      .champ("Ident", &R::Ident)
                      .ref("NumeroArticle", &R::NumeroArticle, reference, Nul::Interdit)
                      .champ("Genre", &R::Genre)
                      .champ("PlaceDebut", &R::PlaceDebut)
                      .champ("PlaceFin", &R::PlaceFin)
                      .champ("DomaineDisponibilite", &R::DomaineDisponibilite)
                      .fichier(suffixe)
                      .avant({6, 0, 99}, {{"NumeroArticle", kParPosition},
                                          "Genre",
                                          3,
                                          "PlaceDebut",
                                          "PlaceFin",
                                          {"DomaineDisponibilite", kSurSeptOctets},
                                          1})) {}

void TXiDisponibilite::ApresLecture(R& d, ContexteLecture&) const {
  // Without a grid conversion in the base, the test stops at once and the places stay as read.
  // With one, an interval that can't be converted keeps its article but loses its owner.
  if (FBase.ConversionGrille && !FBase.ConversionGrille->ConvertirIntervalleAncienneGrille(d.PlaceDebut, d.PlaceFin)) {
    d.NumeroArticle = 0;  // of no use in the new grid, yet the main server still has it
  }
}
