/*
 * Declares the table SMSENVOYE, present from version 7.0.0, with Ident as column.
 */
#include "domaine/smsenvoye.h"

TXiSMSEnvoyeCX::TXiSMSEnvoyeCX(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiSMSEnvoyeCX", "SMSENVOYE").champ("Ident", &R::Ident).existeDepuis({7, 0, 0})) {}
