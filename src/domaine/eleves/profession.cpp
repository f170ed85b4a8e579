/*
 * Describes how professions are stored: an identifier and a label.
 */
#include "domaine/eleves/profession.h"

TXiProfession::TXiProfession(TBaseXiCX& base)
    : TXiCX(
          base,
          Declare<R>("TXiProfession", "PON").champ("Ident", &R::Ident).champ("Libelle", &R::Libelle).fichier(".PON")) {}
