/*
 * Declares the table TXiAppel, named APPEL, with Ident as its one field.
 */
#include "domaine/appel.h"

TXiAppel::TXiAppel(TBaseXiCX& base) : TXiCX(base, Declare<R>("TXiAppel", "APPEL").champ("Ident", &R::Ident)) {}
