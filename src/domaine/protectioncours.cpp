#include "domaine/protectioncours.h"

TXiProtectionCours::TXiProtectionCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiProtectionCours", "PROTECTIONCOURS").champ("Ident", &R::Ident).fichier(".PRC")) {}
