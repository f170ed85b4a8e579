/*
 * Declares the documents that teachers attach, each tied to a teacher and to an external file, and
 * builds the relative path under which such a file is stored.
 */
#include "domaine/documents/document_joint.h"

#include "domaine/base_xi.h"
#include "domaine/ressources/ressource.h"

TXiDocumentJoint::TXiDocumentJoint(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiDocumentJoint", "DOJ")
                .champ("Ident", &R::Ident)
                .ref("NumeroProfesseur", &R::NumeroProfesseur, "TXiRessource", Nul::Interdit)
                .ref("NumeroFichierExterne", &R::NumeroFichierExterne, "TXiFichierExterne", Nul::Interdit)
                .champ("PathOriginalSurClient", &R::PathOriginalSurClient)
                .fichier(".DOJ")
                .existeDepuis({7, 0, 0})
                .avant(
                    {7, 0, 99},
                    {"Ident", "NumeroProfesseur", "NumeroFichierExterne", {"PathOriginalSurClient", TexteAnsi(255)}})) {
}

// The folder is named after the Ident of the teacher, not his article number: Ident 57 and
// "plan.pdf" give "57\plan.pdf". The backslash is the same on each platform, and CheminSur splits
// at it.
std::string TXiDocumentJoint::MakePathRelatifFichier(Cardinal professeur, std::string_view nomFichier) const {
  return std::to_string(FBase.Ressource.Get(professeur).Ident) + '\\' + std::string(nomFichier);
}
