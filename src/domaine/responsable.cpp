/*
 * Declares a table whose only field is Ident, stored since 8.0.0.
 */
#include "domaine/responsable.h"

TXiResponsable::TXiResponsable(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiResponsable", "RSP").champ("Ident", &R::Ident).fichier(".RSP").existeDepuis({8, 0, 0})) {}
