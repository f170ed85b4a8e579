/*
 * Applies a checked change of weeks to a course, its family, its roll calls and its resources. A
 * course that is not placed, or that only loses weeks, is changed where it stands. Otherwise it
 * leaves the grid, is changed, returns in the weeks it keeps, and is then placed in the added
 * ones, which can leave it in several parts. ModifierDomainesCours checks before and compacts
 * after, and the table operation runs it for each course and reports those that carry the change.
 */
#include "services/cours/semaines/domaines.h"

#include "domaine/cours/appel.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/parametres/temps.h"
#include "placement/evaluer_cours.h"
#include "regles/droits/protections.h"
#include "regles/numeros.h"
#include "regles/occupation/semaines_libres.h"
#include "services/articles.h"
#include "services/cours/familles/familles.h"
#include "services/cours/familles/relations.h"
#include "services/cours/semaines/semaines.h"

namespace {

// A request that has passed its check, on one course.
class ChangementDeSemaines {
 public:
  // Removal comes before addition, so a week in both lists is held in the end: weeks 1-10 minus
  // 1-2 plus 11-12 give 3-12. The request is held by reference and must outlive this object.
  ChangementDeSemaines(TServiceCX& service, Cardinal cours, const TypeModificationDomaines& demande)
      : c(service),
        FBase(service.Base),
        FDemande(demande),
        FCours(cours),
        FPere(TRequetesCours::NumeroPere(FBase, cours)),
        FAvant(FBase.Cours.Get(cours)),
        FSemaines((FAvant.DomaineCours - demande.ADCAEnlever) | demande.ADCAAjouter) {}

  // Answers the course that carries the change.
  Cardinal Faire() {
    if (!FAvant.EstPlace() || (FDemande.ADCAAjouter.EstVide() && FDemande.ANouvNbSeances < 1)) {
      // Marked while the course still has the weeks it is about to lose.
      MarquerDomaineModifieDesRessourcesDuCoursNumero(c, FCours, FDemande.ADCAEnlever);
      AppliquerModificationDomaines();
      return FCours;
    }
    const TypeResultatPose anciennes = AppliquerHorsDeLaGrille();
    // Zero means that putting the course back left no separate part, so the added weeks go to the
    // course itself.
    const Cardinal porteur = anciennes.NumCoursHorsFraction != 0 ? anciennes.NumCoursHorsFraction : FCours;
    const TypeDomaine ajoutees = SemainesAjouteesAPlacer(porteur);
    // None of the added weeks may be usable; the course then stays as it was put back.
    if (ajoutees.EstVide()) return anciennes.NumCoursPose;
    // Outside the PlacementEnCours, so that the courses that make way are compacted.
    const Cardinal pose = Poser(porteur, FAvant.Etat, NouvellePlace(), ajoutees, EstForce()).NumCoursPose;
    MarquerDomaineModifieDesRessourcesDuCoursNumero(c, pose, ajoutees);
    return pose;
  }

 private:
  Cardinal NouvellePlace() const { return FDemande.APlaceFutur.value_or(FAvant.Place); }
  bool EstForce() const {
    // Forcing needs an explicit new place and never applies to a replacement.
    return FDemande.AOnForcePlacementCours && FDemande.APlaceFutur && !FDemande.ARemplacementPeriode;
  }

  TypeResultatPose Poser(Cardinal cours, TypeEtatCours etat, Cardinal place, TypeDomaine semaines, bool force = false) {
    return PoserCours(c, cours,
                      {.Etat = etat,
                       .Place = place,
                       .DomaineChoisi = semaines,
                       .EtatsVerrouilles = FDemande.AEtatsOuLeVerrouillageEstActifEnMono,
                       .DeposerGenants = force});
  }

  // The course leaves the grid, changes, and comes back in the weeks that it keeps: at least those that are locked.
  TypeResultatPose AppliquerHorsDeLaGrille() {
    const PlacementEnCours placement(c);
    TypeDomaine gardees = FAvant.DomaineCours - FDemande.ADCAEnlever;
    // A replacement gives up every week that is not locked. A course in weeks 1-10 with 1-3 locked
    // returns in 1-3 only, less those removed.
    if (FDemande.ARemplacementPeriode) gardees &= FBase.ParametresTemps->DomaineVerrouillage;
    MarquerDomaineModifieDesRessourcesDuCoursNumero(c, FCours, FAvant.DomaineCours - gardees);
    // Takes it out of all its old weeks, so that the change below meets a course that is not
    // placed.
    Poser(FCours, TypeEtatCours::APoser, FAvant.Place, FAvant.DomaineCours);
    AppliquerModificationDomaines();
    // The old place and state are used here; a new place concerns only the added weeks.
    return Poser(FCours, FAvant.Etat, FAvant.Place, gardees);
  }

  TypeDomaine SemainesAjouteesAPlacer(Cardinal porteur) const {
    // A forced placement takes all the weeks, since the courses in the way are set down instead of
    // avoided.
    if (EstForce() || FDemande.ADCAAjouter.EstVide()) return FDemande.ADCAAjouter;
    TDiagnostics diagnostics(FBase);
    EvaluerCours(FBase, porteur, FDemande.ADCAAjouter,
                 {.Diagnostics = &diagnostics, .PlacementSurJourFerie = FDemande.APlacementSurJourFerie});
    // Adding 11-14 with 12 blocked and 14 a holiday leaves 11 and 13, or 11, 13 and 14 when
    // holidays are allowed.
    const TypeDomaine libres =
        FDemande.ADCAAjouter - diagnostics.DomaineBloquantCours(NouvellePlace(), DDomainePotentiel);
    if (FDemande.APlacementSurJourFerie) return libres;
    return libres - diagnostics.DomaineFerieCours(NouvellePlace(), DDomainePotentiel);
  }

  void AppliquerModificationDomaines() {
    if (!FAvant.EstPere()) ChangerCours(c, FCours, [&](TypeCours& cours) { AffecterDomaines(cours); });
    // Roll calls go only for weeks that the course had and no longer has.
    SupprimerAppels(c, FCours, FAvant.DomaineCours - FSemaines);
    if (FAvant.CoursMobile) {
      ChangerSemainesPotentielles();
    } else {
      // Lost weeks are all those outside the new domain, so no relation reaches beyond the course.
      ChangerRelations(FCours, FSemaines - FAvant.DomaineCours, ~FSemaines);
    }
    AccorderLaFamille(c, FPere);
  }

  void AffecterDomaines(TypeCours& cours) const {
    // Without weeks the old count is kept, because a course that is not placed still has sessions
    // to give. An explicit count, written next, wins over the one derived here.
    if (!FSemaines.EstVide()) cours.NombreSemaines = FSemaines.NombreSemaines();
    if (FDemande.ANouvNbSeances > 0) cours.NombreSemaines = static_cast<Cardinal>(FDemande.ANouvNbSeances);
    // A mobile course off the grid gets its weeks from being placed, not here. A fixed course
    // always takes them, and its potential weeks are the same ones.
    if (cours.EstPlace() || !cours.CoursMobile) cours.DomaineCours = FSemaines;
    if (!cours.CoursMobile) cours.DomainePotentiel = FSemaines;
  }

  // Of the whole family, whose sons must keep the same relations to be merged one day.
  void ChangerSemainesPotentielles() {
    ChangerCours(c, FPere, [&](TypeCours& cours) {
      // Unlike the weeks of the course, a potential week both added and removed ends up removed.
      cours.DomainePotentiel = (cours.DomainePotentiel | FDemande.ADPAAjouter) - FDemande.ADPAEnlever;
    });
    AccorderLaFamille(c, FPere);
    // For a lone course the relations lose weeks only when the request is forced; in a family they
    // always do.
    const TypeDomaine perdues = FDemande.AOnForce || FBase.Cours.EstPere(FPere) ? FDemande.ADPAEnlever : TypeDomaine();
    for (const Cardinal cours : FilsOuCoursSeul(FBase, FPere)) {
      ChangerRelations(cours, FDemande.ADPAAjouter - FDemande.ADPAEnlever, perdues);
    }
  }

  // One after the other: of two resources that exclude each other, the first takes the new weeks.
  void ChangerRelations(Cardinal cours, TypeDomaine gagnees, TypeDomaine perdues) {
    for (const Cardinal numero : FBase.RelationCours.NumerosArticlesDeCoursNumero(cours)) {
      const TypeRelationCours& relation = FBase.RelationCours.Get(numero);
      TypeDomaine semaines = relation.DomaineRelation - perdues;
      if (!gagnees.EstVide() && RecoitLesSemaines(relation)) {
        // The relation being extended is ignored, or the resource would count as taken by its own
        // link to this course.
        semaines |= DomaineLibreRessourcesDuCours(FBase, relation.NumeroRessource, cours, gagnees,
                                                  {.RelationsIgnorees = {numero}});
      }
      EcrireRelationCours(c, numero, semaines);
    }
  }

  // A resource gains weeks only if it is already attached in the displayed period and is not
  // protected against the user. When weeks of a fixed course are moved, it must also be attached
  // in the removed ones, so one present only elsewhere does not follow. Losing weeks does not pass
  // through this test.
  bool RecoitLesSemaines(const TypeRelationCours& relation) const {
    const auto rencontre = [&](TypeDomaine semaines) { return !(relation.DomaineRelation & semaines).EstVide(); };
    const bool deplacement = FDemande.ADeplacementDomaineAEnleverVersDomaineAJouter && !FAvant.CoursMobile;
    return rencontre(FDemande.APeriodeAffichage) && (!deplacement || rencontre(FDemande.ADCAEnlever)) &&
           !RessourceEstProtegeePourUtilisateurConnecte(FBase, c.Utilisateur, relation.NumeroRessource);
  }

  TServiceCX& c;
  const TBaseXiCX& FBase;
  const TypeModificationDomaines& FDemande;
  const Cardinal FCours, FPere;
  // A copy, so the tests and differences still see the state before the change once the course has
  // been written.
  const TypeCours FAvant;
  const TypeDomaine FSemaines;  // its new DomaineCours
};

}  // namespace

// The request is taken by value because the check narrows it for this course; in a table the next
// course starts again from the full one.
Cardinal ModifierDomainesCours(TServiceCX& c, Cardinal cours, TypeModificationDomaines demande) {
  c.Base.Cours.VerifierReference(cours, false);
  // A request that would change nothing is refused as well.
  if (VerifierModificationDomaines(c, cours, demande) != ControleDomaines::Possible) {
    Refuser<TResultatBaseModificationImpossible>();
  }
  // A son that has taken in his likes differs from all the others: compacting the father leaves him there.
  const Cardinal porteur = CompacterCours(c, ChangementDeSemaines(c, cours, demande).Faire());
  if (c.Base.Cours.EstFils(porteur)) CompacterCours(c, TRequetesCours::NumeroPere(c.Base, porteur));
  return porteur;
}

void DefinirDomainesDesCours(IServiceCours& s, TServiceCX& c) {
  s.ModifierDomainesTableau = [&c](const TCardinalDynArray& cours, TypeDomaine dpAAjouter, TypeDomaine dpAEnlever,
                                   TypeDomaine dcAAjouter, TypeDomaine dcAEnlever, bool remplacement, Integer seances,
                                   bool force, const TypeEnsembleEtatCours& etatsVerrouilles, bool surJourFerie,
                                   Cardinal place, bool forcePlacement, bool deplacement, TypeDomaine affichage,
                                   TCardinalDynArray& porteurs, TypeOptionOperationTableau option) {
    // This place number stands for no choice and becomes an empty optional, so each course keeps
    // its own place.
    const Cardinal aucune = c.Base.ParametresTemps->NONPLACE;
    VerifierContexte(place <= aucune);
    // The values are matched by position, so their order must follow the fields of the type.
    const TypeModificationDomaines demande{dpAAjouter,     dpAEnlever,
                                           dcAAjouter,     dcAEnlever,
                                           remplacement,   seances,
                                           force,          etatsVerrouilles,
                                           surJourFerie,   place == aucune ? std::nullopt : std::optional(place),
                                           forcePlacement, deplacement,
                                           affichage};
    std::vector<CoursSuivi> suivis;
    const IResultat resultat = TableauDeCours(c, TO_CoursPeriode, cours, option, [&](Cardinal numero) {
      // A tracker is added only once the change has succeeded, so refused courses are absent from
      // the result and its ranks need not match those of the input.
      suivis.emplace_back(c.Base, ModifierDomainesCours(c, numero, demande));
    });
    // Read at the end, since changing a later course may merge an earlier one.
    porteurs = NumerosDesCours(c.Base, suivis);
    return resultat;
  };
}
