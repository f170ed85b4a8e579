/*
 * Declares the holiday table by its start and end dates; the older layout holds the two dates
 * alone, without an Ident.
 */
#include "domaine/temps/jour_ferie.h"

TXiJourFerie::TXiJourFerie(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiJourFerie", "JOURFERIE")
                      .champ("Ident", &R::Ident)
                      .champ("DateDebut", &R::DateDebut)
                      .champ("DateFin", &R::DateFin)
                      .fichier(".JRF")
                      .avant({6, 0, 99}, {"DateDebut", "DateFin"})) {}
