#include "regles/cours/modification.h"

#include <algorithm>

#include "application/fonctionnalites.h"
#include "domaine/base_xi.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/parametres/configuration.h"
#include "domaine/parametres/temps.h"
#include "plateforme/textes.h"
#include "regles/affichage/textes.h"
#include "regles/cours/parente.h"
#include "regles/planning/demandes.h"
#include "regles/ressources/controles.h"

namespace {

bool MemeStadeDePlacement(const TypeCours& a, const TypeCours& b) {
  return a.EstPlace() == b.EstPlace() &&
         (a.Etat == TypeEtatCours::NonPlacable) == (b.Etat == TypeEtatCours::NonPlacable);
}

// Both lists come by kind, resource and rank.
bool MemesRelations(const TBaseXiCX& base, Cardinal cours1, Cardinal cours2) {
  return std::ranges::equal(
      RessourcesDuCours(base, cours1, kToutesRessources, {}, Liens::Separes),
      RessourcesDuCours(base, cours2, kToutesRessources, {}, Liens::Separes),
      [](const Visite& a, const Visite& b) { return a.Ressource == b.Ressource && a.Domaine == b.Domaine; });
}

// A request that waits must keep a course that can be refused without any other session.
bool OntLaMemeDemande(const TBaseXiCX& base, Cardinal cours1, Cardinal cours2) {
  return TDemandeReservation::DemandeDesSeances(base, cours1) == TDemandeReservation::DemandeDesSeances(base, cours2);
}

void CompterUnites(const TBaseXiCX& base, Cardinal numero, TypeBornesModificationCours& bornes) {
  const TypeCours& cours = base.Cours.Get(numero);
  bornes.NombreCours = cours.EstPere() ? base.RelationParenteCours.NombreDeFils(numero) : 1;
  if (cours.CoursMobile) bornes.NombreCoursMobiles = bornes.NombreCours;
  if (!cours.DomaineCours.EstVide()) {
    bornes.NombreCoursPlaces = cours.EstPere() && cours.CoursMobile
                                   ? static_cast<Integer>(TRequetesCours::ListeFils(base, numero, kEtatsPlaces).size())
                                   : bornes.NombreCours;
  }
  bornes.NombreSemaines = bornes.NombreSemainesMin = bornes.NombreSemainesMax =
      static_cast<Integer>(cours.NombreSemaines);
  if (cours.EstPere()) return;
  bornes.NombreSemainesMin = cours.EstPlace() ? static_cast<Integer>(cours.DomaineCours.NombreSemaines()) : 1;
  bornes.NombreSemainesMax = static_cast<Integer>(kSeancesMax - NombreSemainesDesFreres(base, numero));
}

void BornerChangements(const TBaseXiCX& base, Cardinal numero, TypeBornesModificationCours& bornes) {
  const TypeCours& cours = base.Cours.Get(numero);
  const bool fils = base.Cours.EstFils(numero), superposable = base.Cours.EstCumulable(numero);
  const TypeDomaine verrouillees = base.ParametresTemps->DomaineVerrouillage;
  const TypeCours* famille = cours.CoursMobile && !fils ? &cours : CoursPere(base, numero);
  const TypeDomaine prises = famille ? famille->DomaineCours : TypeDomaine();
  const Cardinal seances = superposable ? prises.NombreSemaines() : famille ? famille->NombreSemaines : 0;
  bornes.NombreSemainesReference = std::max(static_cast<Integer>(seances), 1);
  bornes.DomaineLibre = ~verrouillees - prises;
  if (cours.Persistance == epLocale) return;

  bornes.DomainePotentielEffectif = DomainePotentielDeReference(base, numero) - verrouillees;
  if (cours.EstPere() || cours.DomaineCours.EstVide()) return;
  const TypeDomaine permises = cours.CoursMobile ? cours.DomainePotentiel : TypeDomaine::Complet();
  bornes.DomaineDeplacement =
      (fils && !superposable ? (permises - prises) | cours.DomaineCours : permises) - verrouillees;
}

}  // namespace

TypeEnsembleCompactabilite ComparerCours(const TBaseXiCX& base, Cardinal cours1, Cardinal cours2, unsigned criteres) {
  using enum TypeGenreCompactabilite;
  const TypeCours *a = base.Cours.TryGet(cours1), *b = base.Cours.TryGet(cours2);
  if (!a || !b) return {};
  const auto selon = [&](CritereComparaison critere) { return (criteres & critere) != 0; };
  const auto differe = [&](CritereComparaison critere, auto champ) { return selon(critere) && a->*champ != b->*champ; };
  using R = TypeCours;
  if (differe(CC_Duree, &R::Duree) || differe(CC_Matiere, &R::NumeroMatiere)) return {NonCompactable, NonEvaluable};

  TypeEnsembleCompactabilite differences;
  if (differe(CC_Typologie, &R::NumeroTypologie) || differe(CC_Ponderation, &R::NumeroPonderation) ||
      differe(CC_PonderationT2, &R::NumeroPonderationT2) || differe(CC_Protection, &R::Protection) ||
      differe(CC_Proprietaire, &R::Proprietaire) || differe(CC_Site, &R::NumeroSite) ||
      differe(CC_Mobilite, &R::CoursMobile) || differe(CC_Fractionnement, &R::Fractionnement) ||
      (differe(CC_Memo, &R::NumeroMemo) &&
       ComparerTextes(StrMemoCoursNumero(base, cours1), StrMemoCoursNumero(base, cours2)) != 0)) {
    differences = {NonCompactable};
  } else if ((selon(CC_Etat) && !MemeStadeDePlacement(*a, *b)) || (b->EstPlace() && differe(CC_Place, &R::Place)) ||
             (b->EstPlace() && selon(CC_SemainesCommunes) && !(a->DomaineCours & b->DomaineCours).EstVide())) {
    differences = {NonIdentique};
  } else if (selon(CC_Reunion) && cours1 != cours2 &&
             (!OntLaMemeDemande(base, cours1, cours2) || !PublicsReunissables(base, {cours1, cours2}))) {
    differences = {NonIdentique};
  }
  if (selon(CC_Relations) && b->CoursMobile && !MemesRelations(base, cours1, cours2)) {
    differences |= {NonCompactable, NonEvaluable};
  }
  return differences;
}

TypeEnsembleCompactabilite DifferencesEntreFils(const TBaseXiCX& base, Cardinal pere) {
  const TCardinalDynArray fils = base.RelationParenteCours.ListeFils(pere);
  TypeEnsembleCompactabilite differences;
  for (auto premier = fils.begin(); premier != fils.end(); ++premier) {
    for (auto second = premier + 1; second != fils.end(); ++second) {
      differences |= ComparerCours(base, *premier, *second);
      if (differences.Contient(TypeGenreCompactabilite::NonEvaluable)) return differences;
    }
  }
  return differences;
}

TypeBornesModificationCours CalculerBornesModificationCours(const TBaseXiCX& base, Cardinal numero,
                                                            ModeAutorisation mode) {
  TypeBornesModificationCours bornes;
  const TypeCours* cours = base.Cours.TryGet(numero);
  if (!cours) return bornes;
  CompterUnites(base, numero, bornes);
  if (mode == ModeAutorisation::Modification) BornerChangements(base, numero, bornes);
  const auto propres = [&](TypeDomaine TypeCours::*semaines) {
    return cours->*semaines - DomaineCommunDuCoursEtDeSesFils(base, numero, semaines);
  };
  bornes.DomaineCours = cours->DomaineCours;
  bornes.DomaineCoursPropre = propres(&TypeCours::DomaineCours);
  if (cours->CoursMobile) {
    bornes.DomainePotentiel = cours->DomainePotentiel;
    bornes.DomainePotentielPropre = propres(&TypeCours::DomainePotentiel);
  }
  return bornes;
}

bool SuiviModificationPageHTMLActif(const TBaseXiCX& base) {
  return TFonctionnaliteCX::ObligationSuiviPublicationHTML || base.ParametresConfiguration->SuiviModificationPageHTML;
}
