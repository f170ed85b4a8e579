/*
 * Declares the table STATUTPROFESSEUR with its Ident column and file extension.
 */
#include "domaine/statutprofesseur.h"

TXiStatutProfesseur::TXiStatutProfesseur(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiStatutProfesseur", "STATUTPROFESSEUR").champ("Ident", &R::Ident).fichier(".STP")) {}
