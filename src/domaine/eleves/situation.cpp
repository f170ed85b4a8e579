/*
 * Declares the two stored fields of a situation and its file.
 */
#include "domaine/eleves/situation.h"

TXiSituation::TXiSituation(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiSituation", "SIT").champ("Ident", &R::Ident).champ("Libelle", &R::Libelle).fichier(".SIT")) {
}
