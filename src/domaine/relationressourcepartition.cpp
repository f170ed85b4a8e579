/*
 * Declares the table RELATIONRESSOURCEPARTITION, file .RRP, present since 8.0.0, with Ident as its
 * sole field.
 */
#include "domaine/relationressourcepartition.h"

TXiRelationRessourcePartition::TXiRelationRessourcePartition(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationRessourcePartition", "RELATIONRESSOURCEPARTITION")
                      .champ("Ident", &R::Ident)
                      .fichier(".RRP")
                      .existeDepuis({8, 0, 0})) {}
