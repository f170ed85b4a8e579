/*
 * Declares an Ident-only table and its file, present from version 4.0.6 on.
 */
#include "domaine/modaliteadmission.h"

TXiModaliteAdmission::TXiModaliteAdmission(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiModaliteAdmission", "MODALITEADMISSION")
                      .champ("Ident", &R::Ident)
                      .fichier(".MAD")
                      .existeDepuis({4, 0, 6})) {}
