/*
 * Declares an Ident-only table and its file, from version 5.0.0 on.
 */
#include "domaine/module.h"

TXiModule::TXiModule(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiModule", "MODULE").champ("Ident", &R::Ident).fichier(".MDL").existeDepuis({5, 0, 0})) {
}
