/*
 * Declares the table TXiDisponibiliteRessource to the base, with its Ident and file suffix.
 */
#include "domaine/disponibiliteressource.h"

TXiDisponibiliteRessource::TXiDisponibiliteRessource(TBaseXiCX& base)
    : TXiCX(
          base,
          Declare<R>("TXiDisponibiliteRessource", "DISPONIBILITERESSOURCE").champ("Ident", &R::Ident).fichier(".IRS")) {
}
