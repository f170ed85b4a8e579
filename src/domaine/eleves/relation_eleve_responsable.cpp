/*
 * Describes how the links between students and guardians are stored, since 8.0.0.
 */
#include "domaine/eleves/relation_eleve_responsable.h"

namespace {

// Links that lost one of their ends are still read.
constexpr RegleReference kPersonneLiee = {SiAbsent::Zero, SiAbsent::Zero, SiAbsent::Erreur, SiAbsent::Erreur};

}  // namespace

// Both ends are declared Nul::Interdit, yet kPersonneLiee turns a missing end into 0 in two of its
// four cases, so code that follows a link must expect 0 there. NumeroLienParente may be 0 as well.
TXiRelationEleveResponsable::TXiRelationEleveResponsable(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationEleveResponsable", "REB")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroEleve", &R::NumeroEleve, "TXiEleve", Nul::Interdit, kPersonneLiee)
                      .ref("NumeroResponsable", &R::NumeroResponsable, "TXiResponsable", Nul::Interdit, kPersonneLiee)
                      .champ("Niveau", &R::Niveau)
                      .ref("NumeroLienParente", &R::NumeroLienParente, "TXiLienParente", Nul::Autorise, kMuette)
                      .champ("DestinataireBulletin", &R::DestinataireBulletin)
                      .champ("DestinataireCourrier", &R::DestinataireCourrier)
                      .fichier(".REB")
                      .existeDepuis({8, 0, 0})) {}
