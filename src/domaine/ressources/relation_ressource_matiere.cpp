/*
 * Declares the storage of the subjects of resources, and lists the subjects of one resource from
 * its articles.
 */
#include "domaine/ressources/relation_ressource_matiere.h"

// The layout before 6.0.99 has no NumeroMatierePerso, the only reference here that may be null.
TXiRelationRessourceMatiere::TXiRelationRessourceMatiere(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiRelationRessourceMatiere", "RELATIONRESSOURCEMATIERE")
                .champ("Ident", &R::Ident)
                .champ("GenreRessource", &R::GenreRessource)
                .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
                .ref("NumeroMatiere", &R::NumeroMatiere, "TXiMatiere", Nul::Interdit)
                .ref("NumeroMatierePerso", &R::NumeroMatierePerso, "TXiMatiere", Nul::Autorise)
                .fichier(".RRM")
                .existeDepuis({5, 0, 0})
                .avant({6, 0, 99},
                       {"GenreRessource", 3, {"NumeroRessource", kParPosition}, {"NumeroMatiere", kParPosition}})) {}

TCardinalDynArray TXiRelationRessourceMatiere::NumerosMatieresDeRessourceNumero(Cardinal ressource) const {
  TCardinalDynArray numeros = NumerosArticlesDeRessourceNumero(ressource);
  // Each article number is replaced in place by its subject, without sorting: articles 4 and 7
  // with subjects 12 and 3 give 12, then 3.
  for (Cardinal& numero : numeros) numero = Get(numero).NumeroMatiere;
  return numeros;
}
