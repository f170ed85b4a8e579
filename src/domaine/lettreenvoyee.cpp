/*
 * Declares an Ident-only table from version 7.0.0 on, naming no file.
 */
#include "domaine/lettreenvoyee.h"

TXiLettreEnvoyeeCX::TXiLettreEnvoyeeCX(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiLettreEnvoyeeCX", "LETTREENVOYEE").champ("Ident", &R::Ident).existeDepuis({7, 0, 0})) {
}
