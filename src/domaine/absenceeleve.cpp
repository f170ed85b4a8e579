/*
 * Declares the stored form: Ident alone, in bases from 8.0.0.
 */
#include "domaine/absenceeleve.h"

TXiAbsenceEleve::TXiAbsenceEleve(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiAbsenceEleve", ".ABE").champ("Ident", &R::Ident).existeDepuis({8, 0, 0})) {}
