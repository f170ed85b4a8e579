#include "domaine/copiegroupeutilisateur.h"

TXiCopieGroupeUtilisateur::TXiCopieGroupeUtilisateur(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiCopieGroupeUtilisateur", "CopieGroupeUtilisateur")
                      .champ("Ident", &R::Ident)
                      .champ("NoOriginal", &R::NoOriginal)
                      .champ("Nom", &R::Nom)
                      .multiple({"Nom"})
                      .multiple({"NoOriginal"})
                      .fichier(".GRP")
                      .existeDepuis({8, 0, 0})) {}
