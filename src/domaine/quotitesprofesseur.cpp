#include "domaine/quotitesprofesseur.h"

TXiQuotitesProfesseur::TXiQuotitesProfesseur(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiQuotitesProfesseur", "QUOTITEPROF").champ("Ident", &R::Ident).fichier(".APP")) {}
