/*
 * Declares the travel time between two sites, both of which are required.
 */
#include "domaine/trajetsite.h"

// The pair is unique in its order, so A to B and B to A may be separate records. The second index
// starts with NumeroSiteB, to search from that end.
TXiTrajetSite::TXiTrajetSite(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiTrajetSite", "TRAJETSITE")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroSiteA", &R::NumeroSiteA, "TXiSite", Nul::Interdit)
                      .ref("NumeroSiteB", &R::NumeroSiteB, "TXiSite", Nul::Interdit)
                      .champ("DureeTrajet", &R::DureeTrajet)
                      .unique({"NumeroSiteA", "NumeroSiteB"})
                      .multiple({"NumeroSiteB", "NumeroSiteA"})
                      .fichier(".TSI")
                      .existeDepuis({5, 0, 0})) {}
