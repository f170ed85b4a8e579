#include "domaine/trajetsite.h"

TXiTrajetSite::TXiTrajetSite(TBaseXiCX& base)
    : TXiCX(
          base,
          Declare<R>("TXiTrajetSite", "TRAJETSITE").champ("Ident", &R::Ident).fichier(".TSI").existeDepuis({5, 0, 0})) {
}
