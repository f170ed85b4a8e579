/*
 * Declares the table RDJ, file .RDJ, present since 7.0.0, with Ident as its sole field.
 */
#include "domaine/relationdocumentjoint.h"

TXiRelationDocumentJoint::TXiRelationDocumentJoint(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationDocumentJoint", "RDJ")
                      .champ("Ident", &R::Ident)
                      .fichier(".RDJ")
                      .existeDepuis({7, 0, 0})) {}
