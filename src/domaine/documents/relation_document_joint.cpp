/*
 * Declares the stored form of the links between attached documents and programme contents; neither
 * end may be null, since a link needs both to mean anything.
 */
#include "domaine/documents/relation_document_joint.h"

TXiRelationDocumentJoint::TXiRelationDocumentJoint(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationDocumentJoint", "RDJ")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroProgrammeContenu", &R::NumeroProgrammeContenu, "TXiProgrammeContenu", Nul::Interdit)
                      .ref("NumeroDocumentJoint", &R::NumeroDocumentJoint, "TXiDocumentJoint", Nul::Interdit)
                      .fichier(".RDJ")
                      .existeDepuis({7, 0, 0})) {}
