// The plain fields of a course, which hold for all its weeks.

#include "domaine/cours/regroupement_cours.h"
#include "domaine/cours/relation_parente_cours.h"
#include "services/cours/proprietes/proprietes.h"

namespace {

template <typename V>
void AffecterAuCoursEtASesFils(TServiceCX& c, Cardinal cours, V TypeCours::*champ, V valeur) {
  for (const Cardinal membre : CoursEtSesFils(c.Base, cours)) AffecterAuCours(c, membre, champ, valeur);
}

// Given a father, writes him and all his sons. Given a son, writes him and his father but not his
// brothers: with two sons at 24, setting one to 30 leaves the other at 24 while the father shows
// 30.
void ModifierEffectifElement(TServiceCX& c, Cardinal cours, Cardinal effectif) {
  ExigerSemainesOuvertes(c, cours);
  AffecterAuCoursEtASesFils(c, cours, &TypeCours::EffectifCours, effectif);
  if (const Cardinal pere = c.Base.RelationParenteCours.NumeroDuPere(cours)) {
    AffecterAuCours(c, pere, &TypeCours::EffectifCours, effectif);
  }
}

void ModifierStatusExportElement(TServiceCX& c, Cardinal cours, TypeStatusExportationVespalis status) {
  ExigerCoursNonProtege(c, cours);
  // A son is passed over without an error, but only after the protection check, so a protected son
  // still refuses.
  if (!c.Base.Cours.EstFils(cours)) AffecterAuCoursEtASesFils(c, cours, &TypeCours::StatusExportationVespalis, status);
}

// A grouping goes with its last course.
void ModifierRegroupementElement(TServiceCX& c, Cardinal cours, Cardinal regroupement) {
  TXiRegroupementCours& regroupements = c.Base.RegroupementCours;
  for (const Cardinal membre : CoursEtSesFils(c.Base, cours)) {
    const Cardinal ancien = c.Base.Cours.Get(membre).NumeroRegroupement;
    AffecterAuCours(c, membre, &TypeCours::NumeroRegroupement, regroupement);
    // Tested after the write, since until then the member itself still refers to the old grouping.
    // If old and new are the same, the member keeps it referenced and it survives. In a family
    // alone in grouping 4, it is destroyed when the last member leaves.
    if (ancien != 0 && !regroupements.ArticleEstReference(ancien)) regroupements.DetruireCS(ancien);
  }
}

void ModifierRespecterPausesElement(TServiceCX& c, Cardinal cours, bool respecter) {
  ExigerSemainesOuvertes(c, cours);
  // Here a son is an error, unlike the export status, which skips him.
  VerifierContexte(!c.Base.Cours.EstFils(cours));
  AffecterAuCoursEtASesFils(c, cours, &TypeCours::RespecterPauses, respecter);
}

// The body of an operation (courses, value, option).
template <typename V>
auto PourChaqueCours(TServiceCX& c, TypeOperationUtilisateur operation, void (*element)(TServiceCX&, Cardinal, V)) {
  // The element and the operation are copied into the closure, but the service is held by
  // reference and must outlive it. The value type is deduced from the element's third parameter.
  return [=, &c](const TCardinalDynArray& cours, V valeur, TypeOptionOperationTableau option) {
    return TableauDeCours(c, operation, cours, option, [&](Cardinal numero) { element(c, numero, valeur); });
  };
}

}  // namespace

void DefinirReglagesDesCours(IServiceCours& s, TServiceCX& c) {
  s.ModifierEffectifTableau = PourChaqueCours(c, TO_CoursEffectif, ModifierEffectifElement);
  s.ModifierStatusExportVespalisTableau = PourChaqueCours(c, TO_CoursStatusExportVespalis, ModifierStatusExportElement);
  s.ModifierRegroupementDuTableau = PourChaqueCours(c, TO_CoursNoGroupe, ModifierRegroupementElement);
  s.ModifierRespecterPausesTableau = PourChaqueCours(c, TO_CoursRespecterPauses, ModifierRespecterPausesElement);

  // A father has no session whose roll could be called.
  s.ModifierAppelOblig = [&c](Cardinal cours, bool obligatoire) {
    const auto garde = OperationSurCours(c, TO_CoursAppelOblig);
    ExigerSemainesOuvertes(c, cours);
    AffecterAuCoursEtASesFils(c, cours, &TypeCours::AppelOblig, obligatoire);
  };
  // Built from the single form, which must therefore be assigned first.
  s.ModifierAppelObligTableau = c.EnTableau(s.ModifierAppelOblig);
}
