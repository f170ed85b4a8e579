#include "domaine/copieutilisateur.h"

TXiCopieUtilisateur::TXiCopieUtilisateur(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiCopieUtilisateur", "COPIEUTILISATEUR")
                      .champ("Ident", &R::Ident)
                      .fichier(".UTL")
                      .existeDepuis({8, 0, 0})) {}
