#include "domaine/partition.h"

TXiPartition::TXiPartition(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiPartition", "PARTITION").champ("Ident", &R::Ident).fichier(".PRT")) {}
