/*
 * Declares the table RELATIONRESSOURCEMATIERE, file .RRM, present since 5.0.0, with Ident as its
 * sole field.
 */
#include "domaine/relationressourcematiere.h"

TXiRelationRessourceMatiere::TXiRelationRessourceMatiere(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationRessourceMatiere", "RELATIONRESSOURCEMATIERE")
                      .champ("Ident", &R::Ident)
                      .fichier(".RRM")
                      .existeDepuis({5, 0, 0})) {}
