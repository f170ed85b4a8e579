/*
 * Declares the storage of the links between teachers and diplomas. Both ends are mandatory
 * references to the resource table, the file exists since 7.0.0, and data before 7.0.99 has its
 * own field list.
 */
#include "domaine/ressources/relation_professeur_diplome.h"

TXiRelationProfesseurDiplome::TXiRelationProfesseurDiplome(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationProfesseurDiplome", "RELPROFDIPLOME")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroProfesseur", &R::NumeroProfesseur, "TXiRessource", Nul::Interdit)
                      .ref("NumeroDiplome", &R::NumeroDiplome, "TXiRessource", Nul::Interdit)
                      .fichier(".RPD")
                      .existeDepuis({7, 0, 0})
                      .avant({7, 0, 99}, {4, "Ident", "NumeroProfesseur", "NumeroDiplome"})) {}
