/*
 * Deletes a resource together with what hangs on it, and installs that deletion on the resource
 * service. SupprimerEnCascade makes its checks first, then undoes the links one kind after another
 * and destroys the record last. The helpers before it treat programmes, students, groups, families
 * and a teacher's own records. SupprimerRessource wraps the cascade so that a refusal comes out
 * under one heading, and DefinirSuppressionDesRessources adds a new colouring of the partitions of
 * the class concerned.
 */
#include "domaine/cours/cours.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/cursus/programme.h"
#include "domaine/cursus/relation_programme_ressource.h"
#include "domaine/documents/document_joint.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/reservations/demande_reservation_ressource.h"
#include "domaine/ressources/partition.h"
#include "domaine/ressources/quotites_professeur.h"
#include "domaine/ressources/relation_ressource_partition.h"
#include "domaine/ressources/relation_ressources.h"
#include "regles/numeros.h"
#include "regles/ressources/ressources.h"
#include "services/disponibilites/disponibilites.h"
#include "services/interfaces/fichiers/document_joint.h"
#include "services/interfaces/pedagogie/cursus.h"
#include "services/interfaces/pedagogie/famille.h"
#include "services/interfaces/pedagogie/programme.h"
#include "services/interfaces/ressources/professeur.h"
#include "services/interfaces/ressources/publics.h"
#include "services/interfaces/ressources/salle.h"
#include "services/messages/envois.h"
#include "services/ressources/ressources.h"

using enum TypeGenreRessource;

namespace {

// A programme that names it loses all its associations. One that cannot leaves a reference, which refuses the deletion.
void QuitterLesProgrammes(TServiceCX& c, Cardinal ressource) {
  const auto& parRessource = c.Base.RelationProgrammeRessource.FIndexParRessourceEtProgramme;
  // Several relations may lead to one programme, so the numbers are sorted and made unique: 7, 3,
  // 7 becomes 3, 7, and programme 7 is asked once.
  const auto programmes = parRessource.Extraire(&TypeRelationProgrammeRessource::NumeroProgramme, ressource);
  for (const Cardinal programme : TriesSansDoublon(programmes)) {
    c.Reussit([&] { return c.Acceder<IServiceProgramme>().EnleverLeServiceAssocie(programme); });
  }
}

// Nothing is counted and no link is weighed: the resource goes, with all its links.
void RetirerLesEleves(TServiceCX& c, Cardinal ressource, TypeGenreRessource genre) {
  const TCardinalDynArray relations =
      c.Base.RelationRessourceEleve.FIndexParGenreRessourceEtEleve.Lister(genre, ressource);
  // The right over students is demanded only when there is a link to cut, so a resource without
  // students can go without it.
  if (!relations.empty()) c.Exiger(TypeDroit::ModificationDeEleve);
  DetruireArticles(c.Base.RelationRessourceEleve, relations);
}

// Only the headcount of a group follows from what it holds.
void SupprimerRelationsDeRessource(TBaseXiCX& base, Cardinal ressource, TypeGenreRessource genre) {
  TXiRelationRessources& relations = base.RelationRessources;
  // Here the resource is the container, and its own headcount needs no update since its record
  // goes too. Below it is the content: the container stays and must be counted again.
  DetruireArticles(relations, relations.FIndexParGenre1Ressource1Genre2EtRessource2.Lister(genre, ressource));
  for (const Cardinal relation : relations.FIndexParGenre2Ressource2Genre1EtRessource1.Lister(genre, ressource)) {
    // Read before the relation is destroyed, while its record is still there. The headcount comes
    // after, so that it no longer includes this resource.
    const Cardinal contenant = relations.Get(relation).NumeroRessource1;
    relations.DetruireCS(relation);
    MettreAJourEffectifCalculeGroupe(base, contenant);
  }
}

// A group has families only in an old base.
void QuitterLesFamilles(TServiceCX& c, Cardinal ressource, TypeGenreRessource genre) {
  // A kind that is neither teacher nor room falls to GF_Classes, groups among them.
  const TypeGenreFamilles familles = genre == Professeur ? GF_Professeurs : genre == Salle ? GF_Salles : GF_Classes;
  c.Acceder<IServiceFamille>().EnleverSousFamillesAElementDuGenre(familles, ressource, kAnnulerSiErreur);
}

void SupprimerBiensDuProfesseur(TServiceCX& c, Cardinal professeur) {
  TBaseXiCX& base = c.Base;
  if (base.QuotitesProfesseur.NumeroArticleDeProfesseurNumero(professeur) != 0) {
    c.Acceder<IServiceProfesseur>().EnleverQuotites(professeur);
  }
  // With kAnnulerSiErreur a programme that cannot go stops the whole deletion, unlike the
  // documents below, which are tried to the end.
  c.Acceder<IServiceProgramme>().SupprimerTableau(base.Programme.NumerosArticlesDeRessourceNumero(professeur),
                                                  kAnnulerSiErreur);
  // One that cannot go still names him: then he stays, too.
  std::ignore = c.Acceder<IServiceDocumentJoint>().SupprimerTableau(
      base.DocumentJoint.NumerosArticlesDeProfesseurNumero(professeur), kContinuerSiErreur);
  c.Acceder<IServiceClasse>().SupprimerDiplomePreferentiel(professeur);
}

// Expects a resource that exists, which SupprimerRessource has tested. The checks on state,
// rights, courses and reservation requests stand before the first change, so a refusal by one of
// them leaves the links as they were.
void SupprimerEnCascade(TServiceCX& c, Cardinal ressource) {
  TBaseXiCX& base = c.Base;
  const IServiceRessource& s = c.Acceder<IServiceRessource>();
  VerifierSupprimable(base.Ressource, ressource);
  const TypeGenreRessource genre = base.Ressource.Get(ressource).Genre;
  ExigerDroitDuGenre(c, Geste::Suppression, genre);
  if (!base.RelationCours.ListeRelationsDeRessource(ressource).empty() ||
      base.DemandeReservationRessource.IlExisteAuMoinsUneRelationRessource(ressource)) {
    Refuser<TResultatBaseSuppressionImpossible>(&base.Ressource);
  }

  if (genre == Classe) {
    // The partitions name their class, so they must be gone before its record is destroyed.
    c.Tableau<TResultatBaseSuppressionTableauPartielle>(
        base.Partition, base.Partition.NumerosArticlesDeClasseNumero(ressource), kAnnulerSiErreur,
        [&](Cardinal partition) { SupprimerPartition(c, partition, true); });
  }
  if (kClassesEtParties.Contient(genre)) QuitterLesProgrammes(c, ressource);
  // 0 means that the resource belongs to no partition, and then there is nothing to destroy.
  if (const Cardinal appartenance = base.RelationRessourcePartition.NumeroArticleDeRessourceNumero(ressource)) {
    base.RelationRessourcePartition.DetruireCS(appartenance);
  }
  RetirerLesEleves(c, ressource, genre);
  c.Acceder<IServiceRessourceCursus>().EnleverTousLesCursusDeLaRessource(ressource, kAnnulerSiErreur);
  s.EnleverToutesLesProtections(ressource, kAnnulerSiErreur);
  SupprimerRelationsDeRessource(base, ressource, genre);  // which sets free the rooms of a group
  s.SupprimerTousLesLiens(ressource, true, kAnnulerSiErreur);
  if (kClassesEtParties.Contient(genre)) {
    s.EffacerLibelleClasse(ressource);
    c.Acceder<IServiceProfesseur>().SupprimerDiplomePreferentiel(ressource);
  }
  if (genre == Salle) c.Acceder<IServiceSalle>().EffacerLibelleSalle(ressource);
  SupprimerDisponibilitesRessource(c, ressource);
  s.EnleverToutesLesMatieres(ressource, kAnnulerSiErreur);
  QuitterLesFamilles(c, ressource, genre);
  if (genre == Professeur) SupprimerBiensDuProfesseur(c, ressource);
  OublierDansLesMessages(c, GIM_Enseignant, ressource);  // a message may name any resource as a teacher
  // A course that names the resource in NumeroRessourceEchec is no obstacle: the field goes back
  // to 0 and the course stays.
  for (const Cardinal cours : base.Cours.NumerosArticlesDeRessourceEchecNumero(ressource)) {
    Champ(base.Cours, &TypeCours::NumeroRessourceEchec)(cours, 0);
  }
  // Last, because the steps above still find the links by this number. A reference that is left
  // makes the base throw, and SupprimerRessource turns that into a result.
  base.Ressource.DetruireCS(ressource);
}

}  // namespace

// Whatever stands in the way is told below "Suppression impossible".
void SupprimerRessource(TServiceCX& c, Cardinal ressource) {
  // A number that no longer exists is not an error, so a second request for the same resource does
  // nothing.
  if (!c.Base.Ressource.Existe(ressource)) return;
  const auto refus = [&] { return std::make_shared<TResultatBaseSuppressionImpossible>(&c.Base.Ressource); };
  try {
    SupprimerEnCascade(c, ressource);
  } catch (EResultat& cause) {
    // The exception is caught by reference and rethrown with a bare throw, so the caller receives
    // the same object, with its type and details, under the added parent.
    cause.AjouterResultatParent(refus());
    throw;
  } catch (const EExceptionReferencementArticleSurSuppression& cause) {
    // Only the text of this exception is kept: it becomes an error inside a new result, so callers
    // meet one form of refusal.
    const IResultat resultat = refus();
    resultat->Add(std::make_shared<TErreur>(cause.what()));
    DeclencherException(resultat);
  }
}

void DefinirSuppressionDesRessources(IServiceRessource& s, TServiceCX& c) {
  // The closure keeps a reference to the context, which must live as long as the closure can be
  // called.
  s.Supprimer = [&c](Cardinal ressource) {
    // Asked before the deletion, while the way from a part to its class can still be followed.
    const Cardinal classe = NumeroClasseDeRessource(c.Base, ressource);
    SupprimerRessource(c, ressource);
    // Skipped without a class, or when the class itself has gone. If part 12 of class 5 is
    // deleted, the partitions of 5 are coloured again.
    if (classe != 0 && classe != ressource) AttribuerCouleursPartitionsDeClasse(c.Base, classe);
  };
  // Takes s.Supprimer as it stands, so it must follow the assignment above.
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}
