#include "domaine/protectionressource.h"

TXiProtectionRessource::TXiProtectionRessource(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiProtectionRessource", "PROTECTIONRESSOURCE").champ("Ident", &R::Ident).fichier(".RRU")) {}
