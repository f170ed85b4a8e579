#include "domaine/protectionmodelecours.h"

TXiProtectionModeleCours::TXiProtectionModeleCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiProtectionModeleCours", "PROTECTIONMODELECOURS").champ("Ident", &R::Ident)) {}
