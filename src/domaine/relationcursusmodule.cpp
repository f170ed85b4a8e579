/*
 * Declares the table RELATIONCURSUSMODULE, file .RCM, present since 5.0.0, with Ident as its sole
 * field.
 */
#include "domaine/relationcursusmodule.h"

TXiRelationCursusModule::TXiRelationCursusModule(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationCursusModule", "RELATIONCURSUSMODULE")
                      .champ("Ident", &R::Ident)
                      .fichier(".RCM")
                      .existeDepuis({5, 0, 0})) {}
