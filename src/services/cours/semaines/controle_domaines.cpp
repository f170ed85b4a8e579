/*
 * Decides whether a change of weeks, potential weeks and sessions can be made on one course,
 * without writing to the base. The request is played on local copies in a fixed order, each step
 * seeing the weeks and sessions left by the ones before. Along the way the request is narrowed to
 * what would really change, so the caller must go on with the narrowed one. The first step that
 * does not answer Possible settles the outcome.
 */
#include "regles/cours/modification.h"
#include "regles/droits/protections.h"
#include "services/cours/semaines/domaines.h"

namespace {

// Tries a request on the weeks and sessions of a course, step by step.
class EssaiDeDomaines {
 public:
  using enum ControleDomaines;

  EssaiDeDomaines(const TBaseXiCX& base, Cardinal cours, TypeModificationDomaines& demande)
      : FDemande(demande),
        FCours(base.Cours.Get(cours)),
        FBornes(CalculerBornesModificationCours(base, cours, ModeAutorisation::Modification)),
        FSeancesDesFreres(NombreSemainesDesFreres(base, cours)),
        FPotentielles(DomainePotentielDeReference(base, cours)),
        FSemaines(FCours.DomaineCours),
        FSeances(FCours.NombreSemaines) {
    // Parts that cannot apply are dropped, not refused: potential weeks where no course is mobile,
    // and weeks of a father or of a course that has none.
    if (FBornes.NombreCoursMobiles == 0) demande.ADPAAjouter = demande.ADPAEnlever = {};
    if (FCours.EstPere() || FSemaines.EstVide()) demande.ADCAAjouter = demande.ADCAEnlever = {};
  }

  ControleDomaines AjouterPotentielles() {
    FDemande.ADPAAjouter -= FPotentielles;
    FPotentielles |= FDemande.ADPAAjouter;
    // An empty addition is contained in any domain, so it passes.
    return FBornes.DomaineLibre.Contient(FDemande.ADPAAjouter) ? Possible : Refusee;
  }

  ControleDomaines EnleverSemaines() {
    FDemande.ADCAEnlever &= FSemaines;
    if (FDemande.ADCAEnlever.EstVide()) return Possible;
    if (!FBornes.DomaineDeplacement.Contient(FDemande.ADCAEnlever)) return Refusee;
    Prendre(FSemaines - FDemande.ADCAEnlever);
    // Losing every week is acceptable only if the request also adds some, which the next step then
    // handles.
    return FSemaines.EstVide() && FDemande.ADCAAjouter.EstVide() ? RienNeResterait : Possible;
  }

  ControleDomaines AjouterSemaines() {
    // In a replacement, weeks already held stay in the request, since the course may have to be
    // placed in them anew.
    if (!FDemande.ARemplacementPeriode) FDemande.ADCAAjouter -= FSemaines;
    if (FDemande.ADCAAjouter.EstVide()) return Possible;
    // Weeks that this same request makes potential count as reachable.
    if (!(FBornes.DomaineDeplacement | FDemande.ADPAAjouter).Contient(FDemande.ADCAAjouter)) return Refusee;
    Prendre(FSemaines | FDemande.ADCAAjouter);
    if (std::cmp_greater(FSeances, FBornes.NombreSemainesMax)) return Refusee;
    return FCours.CoursMobile ? AssezDeSemaines() : Possible;
  }

  ControleDomaines ChangerSeances() {
    Integer& demandees = FDemande.ANouvNbSeances;
    // Compared with the count after the week changes: a course of 4 weeks that loses 1 already has
    // 3 sessions, so asking for 3 becomes no change.
    if (std::cmp_equal(demandees, FSeances)) demandees = 0;
    if (demandees < 1) return Possible;
    if (demandees < FBornes.NombreSemainesMin || demandees > FBornes.NombreSemainesMax) return Refusee;
    FSeances = static_cast<Cardinal>(demandees);
    if (FSeances < FSemaines.NombreSemaines()) return TropPeuDeSeances;
    // A fixed course has its sessions in its own weeks, so more sessions than weeks cannot be met
    // by potential ones.
    return FCours.CoursMobile ? AssezDeSemaines() : TropPeuDeSemaines;
  }

  // Never a week in which the course or a brother will take place.
  ControleDomaines EnleverPotentielles() {
    FDemande.ADPAEnlever &= FPotentielles;
    if (FDemande.ADPAEnlever.EstVide()) return Possible;
    const TypeDomaine sansSeance = (FBornes.DomaineLibre | FDemande.ADCAEnlever) - FSemaines;
    if (!sansSeance.Contient(FDemande.ADPAEnlever)) return Refusee;
    FPotentielles -= FDemande.ADPAEnlever;
    return FPotentielles.EstVide() ? RienNeResterait : AssezDeSemaines();
  }

 private:
  void Prendre(TypeDomaine semaines) {
    FSemaines = semaines;
    FSeances = semaines.NombreSemaines();
  }

  ControleDomaines AssezDeSemaines() const {
    // Sessions of brothers use up potential weeks too: 3 here and 4 among the brothers need 7,
    // unless they may overlap.
    const bool assez = FCours.Fractionnement == TypeGenreFractionnement::Superposable ||
                       FPotentielles.NombreSemaines() >= FSeances + FSeancesDesFreres;
    return assez ? Possible : TropPeuDeSemaines;
  }

  // The caller's own request, narrowed in place.
  TypeModificationDomaines& FDemande;
  const TypeCours& FCours;
  const TypeBornesModificationCours FBornes;
  const Cardinal FSeancesDesFreres;
  TypeDomaine FPotentielles, FSemaines;
  Cardinal FSeances;
};

}  // namespace

ControleDomaines VerifierModificationDomaines(const TServiceCX& c, Cardinal cours, TypeModificationDomaines& demande) {
  using enum ControleDomaines;
  if (CoursEstProtegePourUtilisateurConnecte(c.Base, c.Utilisateur, cours)) return Refusee;
  if (c.Base.Cours.EstVerrouille(cours) &&
      demande.AEtatsOuLeVerrouillageEstActifEnMono.Contient(TypeEtatCours::Impose)) {
    return Refusee;
  }
  using E = EssaiDeDomaines;
  E essai(c.Base, cours, demande);
  // The order matters: added potential weeks open room for added weeks, and removed weeks may then
  // be dropped from the potential ones.
  for (const auto etape : {&E::AjouterPotentielles, &E::EnleverSemaines, &E::AjouterSemaines, &E::ChangerSeances,
                           &E::EnleverPotentielles}) {
    if (const ControleDomaines controle = (essai.*etape)(); controle != Possible) return controle;
  }
  // A request that has been narrowed to nothing is told apart from one that can be done.
  return demande.EstVide() ? RienAFaire : Possible;
}
