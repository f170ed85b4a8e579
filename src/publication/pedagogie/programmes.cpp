#include "publication/pedagogie/programmes.h"

#include "domaine/base_xi.h"
#include "domaine/cursus/programme.h"
#include "domaine/cursus/programme_contenu.h"
#include "domaine/cursus/relation_programme_ressource.h"
#include "domaine/documents/document_joint.h"
#include "domaine/documents/relation_document_joint.h"
#include "domaine/ressources/ressource.h"
#include "publication/cours/emploi_du_temps.h"
#include "publication/cours/http_cours.h"

namespace {

enum class EnseignantOuPublic { Enseignant, Public };

void CreerRessourcesService(Appel& a, const TypeRelationProgrammeRessource& service, EnseignantOuPublic choix) {
  const bool enseignant = choix == EnseignantOuPublic::Enseignant;
  for (const Cardinal relation : a.base.RelationProgrammeRessource.FIndexParProgrammeRessourceEtMatiere.Egaux(
           service.NumeroProgramme, service.NumeroMatiere, service.IdentRPR)) {
    const Num<TypeRessource> ressource = a.base.RelationProgrammeRessource.Get(relation).NumeroRessource;
    if (a.base.Ressource.ArticleNumeroEstDeGenre(ressource, {TypeGenreRessource::Professeur}) != enseignant) continue;
    a.x.CreerCategorie(enseignant ? "Professeur" : "Public",
                       {.N = ressource.Ident(a.base), .L = ressource.Libelle(a.base)});
  }
}

// To whom, and in which subject, the programme is taught.
void CreerServices(Appel& a, Cardinal programme) {
  Cardinal precedent = 0;
  for (const Cardinal relation : a.base.RelationProgrammeRessource.NumerosArticlesDeProgrammeNumero(programme)) {
    const TypeRelationProgrammeRessource& service = a.base.RelationProgrammeRessource.Get(relation);
    if (service.IdentRPR == precedent) continue;
    precedent = service.IdentRPR;
    const Xml::Element element(a.x, "Service", {.N = TypeIdent(service.IdentRPR)});
    const Num<TypeMatiere> matiere = service.NumeroMatiere;
    a.x.CreerCategorie("Matiere", {.N = matiere.Ident(a.base), .L = matiere.Libelle(a.base)});
    CreerRessourcesService(a, service, EnseignantOuPublic::Enseignant);
    CreerRessourcesService(a, service, EnseignantOuPublic::Public);
  }
}

Attributs AttributsDocument(const TBaseXiCX& base, Num<TypeDocumentJoint> document, const std::string& nom) {
  return {.N = document.Ident(base), .P = document.Rang(base), .L = nom};
}

void CreerContenusProgramme(Appel& a, Cardinal programme) {
  for (const Num<TypeProgrammeContenu> numero : a.base.ProgrammeContenu.FIndexParNoProgrammeEtNom.Egaux(programme)) {
    const TypeProgrammeContenu& contenu = a.base.ProgrammeContenu.Get(numero);
    const Xml::Element element(a.x, "Contenu", {.N = numero.Ident(a.base), .P = contenu.NoOrdre, .L = contenu.Nom});
    a.x.CreerString("Descriptif", contenu.Description);
    a.x.CreerCardinal("NbrSeances", static_cast<Cardinal>(contenu.NbSeance));
    a.x.CreerCardinal("Ordre", static_cast<Cardinal>(contenu.NoOrdre));
    for (const Num<TypeDocumentJoint> document :
         a.base.RelationDocumentJoint.NumerosDocumentsJointsDeProgrammeContenuNumero(numero)) {
      a.x.CreerCategorie("DocumentJoint", AttributsDocument(a.base, document, document.Libelle(a.base)));
    }
  }
}

void CreerDocumentAvecUrl(Appel& a, Num<TypeDocumentJoint> document) {
  const Xml::Element element(a.x, "DocumentJoint", AttributsDocument(a.base, document, document.Libelle(a.base)));
  const Cardinal fichier = a.base.DocumentJoint.Get(document).NumeroFichierExterne;
  a.x.CreerString("Url", THttpDivers::GetUrlFichierExterne(a, fichier));
}

}  // namespace

void PageProgrammesProfesseur(Appel& a) {
  const Cardinal professeur = a.GetNumero<TypeRessource>("Professeur");
  {
    const Xml::Element liste(a.x, "ListeProgrammes");
    for (const Num<TypeProgramme> programme : a.base.Programme.NumerosArticlesDeRessourceNumero(professeur)) {
      const Xml::Element element(
          a.x, "Programme",
          {.N = programme.Ident(a.base), .P = programme.Rang(a.base), .L = programme.Libelle(a.base)});
      CreerServices(a, programme);
      CreerContenusProgramme(a, programme);
    }
  }
  {
    const Xml::Element liste(a.x, "ListeDocumentJoints");
    for (const Cardinal document : a.base.DocumentJoint.NumerosArticlesDeProfesseurNumero(professeur)) {
      CreerDocumentAvecUrl(a, document);
    }
  }
  THttpDonneesEmploiDuTemps::ListeCours(a);
}

void PageDocumentsJoints(Appel& a) {
  for (const Cardinal document : a.base.DocumentJoint.NumerosArticles()) CreerDocumentAvecUrl(a, document);
}
