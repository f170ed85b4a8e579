/*
 * Declares the table SMSTYPE, present from version 7.0.0, with Ident as column.
 */
#include "domaine/smstype.h"

TXiSMSTypeCX::TXiSMSTypeCX(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiSMSTypeCX", "SMSTYPE").champ("Ident", &R::Ident).existeDepuis({7, 0, 0})) {}
