/*
 * Declares the table of course notes and its two older layouts, which bound the text with
 * TexteAnsi(255).
 */
#include "domaine/cours/memo_cours.h"

TXiMemoCours::TXiMemoCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiMemoCours", "MEMOCOURS")
                      .champ("Ident", &R::Ident)
                      .champ("Texte", &R::Texte)
                      .fichier(".MCR")
                      .avant({6, 0, 99}, {4, "Ident", {"Texte", TexteAnsi(255)}})
                      .avant({7, 0, 99}, {"Ident", {"Texte", TexteAnsi(255)}})) {}
