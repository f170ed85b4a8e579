/*
 * Declares the table RELATIONCOURSCURSUS, present since 8.0.4, with Ident alone and no file
 * extension.
 */
#include "domaine/relationcourscursus.h"

TXiRelationCoursCursus::TXiRelationCoursCursus(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationCoursCursus", "RELATIONCOURSCURSUS")
                      .champ("Ident", &R::Ident)
                      .existeDepuis({8, 0, 4})) {}
