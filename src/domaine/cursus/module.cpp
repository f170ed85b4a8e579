/*
 * Declares the module table, whose old articles end with one spare byte.
 */
#include "domaine/cursus/module.h"

TXiModule::TXiModule(TBaseXiCX& base)
    : TXiCursusOuModule(base, Declare<R>("TXiModule", "MODULE").fichier(".MDL").existeDepuis({5, 0, 0}), 1) {}
