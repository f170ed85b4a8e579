/*
 * Binds the operations on joined documents and on their links to programme contents. A document's
 * article holds the number of an external file, so creation, new content and renaming go through
 * FichiersDe(c) for the file, and through the documents table for what the article itself keeps.
 * Links are articles of their own, which a deletion takes along. A second service hands the file
 * of a document back as a stream.
 */
#include "services/interfaces/fichiers/document_joint.h"

#include "domaine/cursus/programme_contenu.h"
#include "domaine/documents/document_joint.h"
#include "domaine/documents/relation_document_joint.h"
#include "services/articles.h"
#include "services/fichiers/proprietaires.h"

namespace {

// Checks both ends before looking for the link. 0 means that the pair has none, which is what
// adding needs and what removing refuses.
Cardinal LienDuDocument(const TBaseXiCX& base, Cardinal document, Cardinal contenu) {
  base.DocumentJoint.VerifierReference(document, false);
  base.ProgrammeContenu.VerifierReference(contenu, false);
  return base.RelationDocumentJoint.NumeroArticleDeDocumentJointEtProgrammeContenu(document, contenu);
}

}  // namespace

void Definir(IServiceDocumentJoint& s, TServiceCX& c) {
  using Flux = std::shared_ptr<TFluxSerialisable>;
  TXiDocumentJoint& documents = c.Base.DocumentJoint;
  TXiRelationDocumentJoint& liens = c.Base.RelationDocumentJoint;

  s.Creer = [&](Cardinal professeur, const std::string& nom, const std::string& origine, const Flux& flux,
                Cardinal contenu, Cardinal& cree) {
    // The file comes first because the document's article needs its number.
    const Cardinal fichier = FichiersDe(c).CreerFichier(documents.MakePathRelatifFichier(professeur, nom),
                                                        GenreDocumentJoint, ContenuDuFlux(flux));
    cree = documents.Creer([&](TypeDocumentJoint& document) {
      document.NumeroProfesseur = professeur;
      document.NumeroFichierExterne = fichier;
      document.PathOriginalSurClient = origine;
    });
    // A contenu of 0 asks for no link. The member called here is assigned further down, which
    // works because s is captured by reference and read only when Creer is called; s must stay in
    // place for as long.
    if (contenu != 0) s.AjouterAuProgrammeContenu(cree, contenu);
  };
  s.ModifierDocumentJoint = [&](Cardinal numero, const std::string& origine, const Flux& flux) {
    // With false, EcrireContenu also brings the size and checksum of the file's article up to
    // date.
    FichiersDe(c).EcrireContenu(documents.Get(numero).NumeroFichierExterne, ContenuDuFlux(flux), false);
    Champ(documents, &TypeDocumentJoint::PathOriginalSurClient)(numero, origine);
  };
  s.ModifierNom = [&](Cardinal numero, const std::string& nom) {
    const TypeDocumentJoint& document = documents.Get(numero);
    FichiersDe(c).RenommerFichier(document.NumeroFichierExterne,
                                  documents.MakePathRelatifFichier(document.NumeroProfesseur, nom));
  };
  s.SupprimerTableau = [&](const TCardinalDynArray& numeros, TypeOptionOperationTableau option) {
    return c.Tableau<TResultatBaseSuppressionTableauPartielle>(documents, numeros, option, [&](Cardinal document) {
      // Links go before the document, or they would name an article that is gone.
      DetruireArticles(liens, liens.NumerosArticlesDeDocumentJointNumero(document));
      DetruireAvecSonFichier(c, documents, document);
    });
  };

  s.AjouterAuProgrammeContenu = [&](Cardinal document, Cardinal contenu) {
    if (LienDuDocument(c.Base, document, contenu) != 0) Refuser<TResultatBaseCreationImpossible>(&liens);
    liens.Creer([&](auto& lien) {
      lien.NumeroDocumentJoint = document;
      lien.NumeroProgrammeContenu = contenu;
    });
  };
  s.EnleverAuProgrammeContenu = [&](Cardinal document, Cardinal contenu) {
    const Cardinal lien = LienDuDocument(c.Base, document, contenu);
    if (lien == 0) Refuser<TResultatBaseArticleInexistant>(&liens);
    liens.DetruireCS(lien);
  };
}

void Definir(IServiceDocumentJointServeur& s, TServiceCX& c) {
  s.RecupererDocumentJointClient = [&c](Cardinal document, std::shared_ptr<TFluxSerialisable>& flux) {
    RecuperationDuFichier(c, c.Base.DocumentJoint)(document, flux);
    return true;
  };
}
