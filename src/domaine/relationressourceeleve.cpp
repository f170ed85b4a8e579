/*
 * Declares the table RelationRessourceEleve, file .RRE, with Ident as its sole field.
 */
#include "domaine/relationressourceeleve.h"

TXiRelationRessourceEleve::TXiRelationRessourceEleve(TBaseXiCX& base)
    : TXiCX(
          base,
          Declare<R>("TXiRelationRessourceEleve", "RelationRessourceEleve").champ("Ident", &R::Ident).fichier(".RRE")) {
}
