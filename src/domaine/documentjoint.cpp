/*
 * Declares a table of attached documents with Ident as its field.
 */
#include "domaine/documentjoint.h"

TXiDocumentJoint::TXiDocumentJoint(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiDocumentJoint", "DOJ").champ("Ident", &R::Ident).fichier(".DOJ").existeDepuis({7, 0, 0})) {}
