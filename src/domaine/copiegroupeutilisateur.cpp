#include "domaine/copiegroupeutilisateur.h"

TXiCopieGroupeUtilisateur::TXiCopieGroupeUtilisateur(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiCopieGroupeUtilisateur", "CopieGroupeUtilisateur")
                      .champ("Ident", &R::Ident)
                      .fichier(".GRP")
                      .existeDepuis({8, 0, 0})) {}
