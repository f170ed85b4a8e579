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
#include "services/interfaces/eleves/eleve.h"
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
  const auto programmes = parRessource.Extraire(&TypeRelationProgrammeRessource::NumeroProgramme, ressource);
  for (const Cardinal programme : TriesSansDoublon(programmes)) {
    c.Reussit([&] { return c.Acceder<IServiceProgramme>().EnleverLeServiceAssocie(programme); });
  }
}

void RetirerLesEleves(TServiceCX& c, Cardinal ressource) {
  for (const Cardinal eleve : c.Base.RelationRessourceEleve.NumerosElevesDeRessourceNumero(ressource)) {
    c.Exiger(TypeDroit::ModificationDeEleve);
    c.Acceder<IServiceEleve>().RetirerDeLaRessource(eleve, ressource, true);
  }
}

// Only the headcount of a group follows from what it holds.
void SupprimerRelationsDeRessource(TBaseXiCX& base, Cardinal ressource) {
  for (const Cardinal relation : TRequetesRessources::ListeRelationsRessourcesDeRessourceNumero(base, ressource)) {
    const Cardinal contenant = base.RelationRessources.Get(relation).NumeroRessource1;
    base.RelationRessources.DetruireCS(relation);
    if (contenant != ressource) MettreAJourEffectifCalculeGroupe(base, contenant);
  }
}

void QuitterLesFamilles(TServiceCX& c, Cardinal ressource, TypeGenreRessource genre) {
  if (genre == Groupe) return;
  const TypeGenreFamilles familles = genre == Professeur ? GF_Professeurs : genre == Salle ? GF_Salles : GF_Classes;
  c.Acceder<IServiceFamille>().EnleverSousFamillesAElementDuGenre(familles, ressource, kAnnulerSiErreur);
}

void SupprimerBiensDuProfesseur(TServiceCX& c, Cardinal professeur) {
  TBaseXiCX& base = c.Base;
  if (base.QuotitesProfesseur.NumeroArticleDeProfesseurNumero(professeur) != 0) {
    c.Acceder<IServiceProfesseur>().EnleverQuotites(professeur);
  }
  c.Acceder<IServiceProgramme>().SupprimerTableau(base.Programme.NumerosArticlesDeRessourceNumero(professeur),
                                                  kAnnulerSiErreur);
  c.Acceder<IServiceDocumentJoint>().SupprimerTableau(base.DocumentJoint.NumerosArticlesDeProfesseurNumero(professeur),
                                                      kContinuerSiErreur);
  c.Acceder<IServiceClasse>().SupprimerDiplomePreferentiel(professeur);
}

void SupprimerEnCascade(IServiceRessource& s, TServiceCX& c, Cardinal ressource) {
  TBaseXiCX& base = c.Base;
  VerifierSupprimable(base.Ressource, ressource);
  const TypeGenreRessource genre = base.Ressource.Get(ressource).Genre;
  ExigerDroitDuGenre(c, Geste::Suppression, genre);
  if (!base.RelationCours.ListeRelationsDeRessource(ressource).empty() ||
      base.DemandeReservationRessource.IlExisteAuMoinsUneRelationRessource(ressource)) {
    Refuser<TResultatBaseSuppressionImpossible>(&base.Ressource);
  }
  const Cardinal classeMere = kParties.Contient(genre) ? NumeroClasseDeRessource(base, ressource) : 0;

  if (genre == Classe) {
    c.Acceder<IServicePartition>().SupprimerTableau(base.Partition.NumerosArticlesDeClasseNumero(ressource), true,
                                                    kAnnulerSiErreur);
  }
  if (kClassesEtParties.Contient(genre)) QuitterLesProgrammes(c, ressource);
  if (const Cardinal appartenance = base.RelationRessourcePartition.NumeroArticleDeRessourceNumero(ressource)) {
    base.RelationRessourcePartition.DetruireCS(appartenance);
  }
  RetirerLesEleves(c, ressource);
  c.Acceder<IServiceRessourceCursus>().EnleverTousLesCursusDeLaRessource(ressource, kAnnulerSiErreur);
  s.EnleverToutesLesProtections(ressource, kAnnulerSiErreur);
  SupprimerRelationsDeRessource(base, ressource);  // which sets free the rooms of a group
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
  for (const Cardinal cours : base.Cours.NumerosArticlesDeRessourceEchecNumero(ressource)) {
    Champ(base.Cours, &TypeCours::NumeroRessourceEchec)(cours, 0);
  }
  base.Ressource.DetruireCS(ressource);
  if (classeMere != 0) AttribuerCouleursPartitionsDeClasse(base, classeMere);
}

// Whatever stands in the way is told below "Suppression impossible".
void SupprimerRessource(IServiceRessource& s, TServiceCX& c, Cardinal ressource) {
  if (!c.Base.Ressource.Existe(ressource)) return;
  const auto refus = [&] { return std::make_shared<TResultatBaseSuppressionImpossible>(&c.Base.Ressource); };
  try {
    SupprimerEnCascade(s, c, ressource);
  } catch (EResultat& cause) {
    cause.AjouterResultatParent(refus());
    throw;
  } catch (const EExceptionReferencementArticleSurSuppression& cause) {
    const IResultat resultat = refus();
    resultat->Add(std::make_shared<TErreur>(cause.what()));
    DeclencherException(resultat);
  }
}

}  // namespace

void DefinirSuppressionDesRessources(IServiceRessource& s, TServiceCX& c) {
  s.Supprimer = [&](Cardinal ressource) { SupprimerRessource(s, c, ressource); };
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}
