#include "domaine/cours/appel.h"

TXiAppel::TXiAppel(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiAppel", "APPEL")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroCours", &R::NumeroCours, "TXiCours", Nul::Interdit)
                      .champ("Semaine", &R::Semaine)) {}
