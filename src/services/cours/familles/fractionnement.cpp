#include "domaine/cours/appel.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/cursus/relation_cours_cursus.h"
#include "domaine/parametres/temps.h"
#include "domaine/reservations/demande_reservation.h"
#include "regles/affichage/textes.h"
#include "regles/numeros.h"
#include "services/articles.h"
#include "services/cours/familles/familles.h"
#include "services/cours/familles/relations.h"
#include "services/disponibilites/disponibilites.h"

namespace {

// What one of the two parts keeps of the course.
struct Part {
  TypeDomaine Semaines;
  Cardinal Seances;
  TypeDomaine Appels;  // a mobile course that waits has no weeks, but may have been called in some
};

Cardinal SeancesDansLaFraction(const TypeCours& cours, TypeDomaine domaine, Cardinal demandees) {
  if (cours.CoursMobile && !cours.EstPlace()) return std::min(demandees, domaine.NombreSemaines());
  return (domaine & cours.DomaineCours).NombreSemaines();
}

// Each part must be left with a session.
bool VerifierFractionnement(const TypeCours& cours, TypeDomaine domaine, Cardinal seances) {
  return seances > 0 && seances < cours.NombreSemaines && (cours.CoursMobile || !domaine.Contient(cours.DomaineCours));
}

// The potential weeks of mobile sons are shared out once all of them are there.
void ReduireALaPart(TypeCours& cours, const Part& part) {
  cours.ParenteCours = TypeParenteCours::CoursFils;
  cours.NombreSemaines = part.Seances;
  cours.DomaineCours = part.Semaines;
  if (!cours.CoursMobile) cours.DomainePotentiel = part.Semaines;
}

Cardinal CreerFilsDeFraction(TServiceCX& c, Cardinal source, Cardinal pere, const Part& part) {
  TBaseXiCX& base = c.Base;
  const Cardinal fils = base.Cours.Creer([&](TypeCours& copie) {
    copie = base.Cours.Get(source);
    copie.Ident = copie.NumeroMemo = 0;
    ReduireALaPart(copie, part);
  });
  ModifierMemoCours(c, fils, std::string(StrMemoCoursNumero(base, source)));
  CreerRelationParenteCours(c, pere, fils);
  EcrirePresences(c, fils, PresencesDans(LirePresences(base, source), DomaineDesPresences(base, fils)));
  CopierDisponibilitesCours(c, source, fils);
  CopierCursusDuCours(c, source, fils);
  TransfererAppels(c, source, fils, part.Appels);
  return fils;
}

void ReduireFilsAFraction(TServiceCX& c, Cardinal cours, const Part& part) {
  ChangerCours(c, cours, [&](TypeCours& fils) { ReduireALaPart(fils, part); });
  if (!c.Base.Cours.Get(cours).CoursMobile) AjusterRelationsAuDomaineDuCours(c, cours);
}

Fraction FractionnerCoursSimple(TServiceCX& c, Cardinal cours, const Part& dans, const Part& hors) {
  Fraction fraction;
  fraction.Hors = CreerFilsDeFraction(c, cours, cours, hors);
  fraction.Dans = CreerFilsDeFraction(c, cours, cours, dans);
  ChangerCours(c, cours, [&](TypeCours& pere) {
    pere.ParenteCours = TypeParenteCours::CoursPere;
    pere.Place = c.Base.ParametresTemps->NONPLACE;
  });
  SupprimerCursusDuCours(c, cours);
  return fraction;
}

Fraction FractionnerFils(TServiceCX& c, Cardinal cours, const Part& dans, const Part& hors) {
  const Cardinal frere = CreerFilsDeFraction(c, cours, TRequetesCours::NumeroPere(c.Base, cours), hors);
  ReduireFilsAFraction(c, cours, dans);
  return {.Dans = cours, .Hors = frere};
}

}  // namespace

std::optional<Fraction> FractionnerCours(TServiceCX& c, Cardinal numero, TypeDomaine domaine, Cardinal demandees) {
  const TypeCours& cours = c.Base.Cours.Get(numero);
  VerifierContexte(!cours.EstPere());
  domaine &= cours.DomainePotentiel;
  if (domaine.EstVide()) Refuser<TResultatBaseModificationHorsDomaine>();
  const Cardinal seances = SeancesDansLaFraction(cours, domaine, demandees);
  if (!VerifierFractionnement(cours, domaine, seances)) return {};

  const Part dans{cours.DomaineCours & domaine, seances, domaine};
  const Part hors{cours.DomaineCours - domaine, cours.NombreSemaines - seances, ~domaine};
  const Fraction fraction = c.Base.Cours.EstFils(numero) ? FractionnerFils(c, numero, dans, hors)
                                                         : FractionnerCoursSimple(c, numero, dans, hors);
  AccorderLaFamille(c, fraction.Dans);
  return fraction;
}

void CopierCursusDuCours(TServiceCX& c, Cardinal source, Cardinal cible) {
  TXiRelationCoursCursus& liens = c.Base.RelationCoursCursus;
  for (const Cardinal cursus : liens.NumerosCursusDuCours(source)) {
    if (liens.NumeroArticleDeCoursEtCursus(cible, cursus) != 0) continue;
    liens.Creer([&](TypeRelationCoursCursus& lien) {
      lien.NumeroCours = cible;
      lien.NumeroCursus = cursus;
    });
  }
}

void SupprimerCursusDuCours(TServiceCX& c, Cardinal cours) {
  TXiRelationCoursCursus& liens = c.Base.RelationCoursCursus;
  for (const Cardinal lien : liens.NumerosArticlesDeCoursNumero(cours)) liens.DetruireCS(lien);
}

void TransfererAppels(TServiceCX& c, Cardinal source, Cardinal cible, TypeDomaine semaines) {
  TXiAppel& appels = c.Base.Appel;
  for (const Cardinal appel : appels.NumerosArticlesDeCoursNumero(source)) {
    const Cardinal semaine = appels.Get(appel).Semaine;
    if (!semaines.Contient(semaine) || appels.NumeroArticleDeCoursEtSemaine(cible, semaine) != 0) continue;
    appels.Modifier(appel, [&](TypeAppel& r) { r.NumeroCours = cible; });
  }
}

void SupprimerAppels(TServiceCX& c, Cardinal cours, TypeDomaine semaines) {
  TXiAppel& appels = c.Base.Appel;
  const auto estPerdu = [&](Cardinal appel) { return semaines.Contient(appels.Get(appel).Semaine); };
  DetruireArticles(appels, Retenus(appels.NumerosArticlesDeCoursNumero(cours), estPerdu));
}

void TransfererDemande(TServiceCX& c, Cardinal source, Cardinal cible) {
  TXiDemandeReservation& demandes = c.Base.DemandeReservation;
  for (const Cardinal demande : demandes.NumerosArticlesDeCoursNumero(source)) {
    Champ(demandes, &TypeDemandeReservation::NumeroCours)(demande, cible);
  }
}
