/*
 * Declares the table RELPROFDIPLOME, file .RPD, present since 7.0.0, with Ident as its sole field.
 */
#include "domaine/relationprofesseurdiplome.h"

TXiRelationProfesseurDiplome::TXiRelationProfesseurDiplome(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationProfesseurDiplome", "RELPROFDIPLOME")
                      .champ("Ident", &R::Ident)
                      .fichier(".RPD")
                      .existeDepuis({7, 0, 0})) {}
