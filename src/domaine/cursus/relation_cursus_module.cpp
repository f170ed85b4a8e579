/*
 * Declares the table that links curricula to modules.
 */
#include "domaine/cursus/relation_cursus_module.h"

// Below 6.0.99 an article is just the two references, given by position and without an Ident of
// its own.
TXiRelationCursusModule::TXiRelationCursusModule(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationCursusModule", "RELATIONCURSUSMODULE")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroCursus", &R::NumeroCursus, "TXiCursus", Nul::Interdit)
                      .ref("NumeroModule", &R::NumeroModule, "TXiModule", Nul::Interdit)
                      .fichier(".RCM")
                      .existeDepuis({5, 0, 0})
                      .avant({6, 0, 99}, {{"NumeroCursus", kParPosition}, {"NumeroModule", kParPosition}})) {}
