/*
 * Declares the storage of links between two parts, and finds the parts linked to a given one
 * whichever side of the link it stands on.
 */
#include "domaine/ressources/liens_partie.h"

#include "types/collections/ensemble.h"

TXiLiensPartie::TXiLiensPartie(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiLiensPartie", "LIENSPARTIE")
                .champ("Ident", &R::Ident)
                .ref("NumeroRessource1", &R::NumeroRessource1, "TXiRessource", Nul::Interdit)
                .ref("NumeroRessource2", &R::NumeroRessource2, "TXiRessource", Nul::Interdit)
                .champ("Obligatoire", &R::Obligatoire)
                .fichier(".LPP")
                .existeDepuis({5, 0, 0})
                .avant({6, 0, 99},
                       {{"NumeroRessource1", kParPosition}, {"NumeroRessource2", kParPosition}, "Obligatoire", 3})) {}

TCardinalDynArray TXiLiensPartie::NumerosRessourcesLiees1ou2(Cardinal ressource) const {
  // A link is stored in one direction, so both sides have to be searched. With the links (3, 5),
  // (5, 3) and (8, 3), part 3 gives 5 and 8, and the union keeps 5 only once.
  const EnsembleCardinal suivantes(NumerosRessource2sDeRessource1Numero(ressource));
  return suivantes.Union(EnsembleCardinal(NumerosRessource1sDeRessource2Numero(ressource))).ToArray();
}
