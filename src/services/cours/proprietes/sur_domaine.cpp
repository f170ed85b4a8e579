// The properties that may change for some weeks only: the course is split, the part in these weeks takes the value, and
// the parts that have become alike are merged.

#include "domaine/cours/matiere.h"
#include "domaine/cours/ponderation.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/referentiel/site.h"
#include "regles/affichage/textes.h"
#include "regles/numeros.h"
#include "services/cours/proprietes/proprietes.h"

namespace {

// Of a father, the sons that have nothing in these weeks stay as they are. Answers the course that stands for this one.
template <typename HorsDomaine>
Cardinal ModifierProprieteCoursSurDomaine(TServiceCX& c, Cardinal cours, TypeDomaine domaine, auto aDejaLaValeur,
                                          auto ecrire) {
  // Keeps the sons, or the lone course, that touch the weeks, splits each where needed, writes the
  // part inside, and finally compacts the family. A father in weeks 1-10 and 11-20 changed for
  // weeks 5-8 has only his first son split.
  c.Base.Cours.VerifierReference(cours, false);
  const TCardinalDynArray concernes =
      Retenus(FilsOuCoursSeul(c.Base, cours), [&](Cardinal n) { return c.Base.Cours.EstDansLeDomaine(n, domaine); });
  // The caller chooses the error type, because having no weeks left means something different for
  // the subject than for the other properties.
  if (concernes.empty()) Refuser<HorsDomaine>();
  for (const Cardinal concerne : concernes) {
    // The test comes before the split, so a course that already has the value is not cut for
    // nothing.
    if (!aDejaLaValeur(concerne)) ecrire(PartDansLeDomaine(c, concerne, domaine));
  }
  return CompacterCours(c, cours);
}

// A weighting, the typology or the site. A father keeps the site of his last changed son; the others follow from all
// his sons when the family agrees again.
struct ReferenceDeCours {
  Cardinal TypeCours::*Champ;
  const TXi& Table;
  // Handed to VerifierReference as is; only the site sets it.
  bool Facultative = false;
  std::optional<bool> AppelOblig = {};  // comes with it

  bool Porte(const TypeCours& cours, Cardinal valeur) const {
    // Without an AppelOblig to impose, the course's own value is compared with itself, so that
    // half of the test holds.
    return cours.*Champ == valeur && cours.AppelOblig == AppelOblig.value_or(cours.AppelOblig);
  }
  Cardinal Modifier(TServiceCX& c, Cardinal cours, Cardinal valeur, TypeDomaine domaine) const {
    Table.VerifierReference(valeur, Facultative);
    const auto aDejaLaValeur = [&](Cardinal n) { return Porte(c.Base.Cours.Get(n), valeur); };
    const TypeCours& article = c.Base.Cours.Get(cours);
    // Comes before any test of the weeks: a lone course that already has the value is answered
    // unchanged even when it lies outside them.
    if (!article.EstPere() && aDejaLaValeur(cours)) return cours;
    // Nothing is written on such a father; his family is only compacted.
    if (article.EstPere() && article.Compactabilite.Contient(TypeGenreCompactabilite::NonEvaluable)) {
      return CompacterCours(c, cours);
    }
    return ModifierProprieteCoursSurDomaine<TResultatBaseModificationImpossible>(
        c, cours, domaine, aDejaLaValeur, [&](Cardinal part) {
          AffecterAuCours(c, part, Champ, valeur);
          if (AppelOblig) AffecterAuCours(c, part, &TypeCours::AppelOblig, *AppelOblig);
          // Asked for the part and not for the course given, since the split may have changed who
          // the father is.
          if (const Cardinal pere = c.Base.RelationParenteCours.NumeroDuPere(part)) {
            AffecterAuCours(c, pere, Champ, valeur);
          }
        });
  }
};

// A typology may also settle the roll call. When it does, the weeks must be open, and Porte
// compares both fields: a course that has the typology but the other AppelOblig is still
// rewritten.
Cardinal ModifierTypologieElement(TServiceCX& c, Cardinal cours, Cardinal typologie, TypeDomaine domaine) {
  ReferenceDeCours reference{&TypeCours::NumeroTypologie, c.Base.TypologieCours};
  if (const auto appel = c.Base.TypologieCours.Get(typologie).AppelObligatoire; appel != aotcNonRenseignee) {
    ExigerSemainesOuvertes(c, cours);
    reference.AppelOblig = AppelObligTypologieCoursEnBooleen(appel);
  }
  return reference.Modifier(c, cours, typologie, domaine);
}

Cardinal ModifierMemoElement(TServiceCX& c, Cardinal cours, const std::string& memo, TypeDomaine domaine) {
  // Memos are compared by their text, so two courses with equal text count as alike.
  const auto aDejaLeMemo = [&](Cardinal n) { return StrMemoCoursNumero(c.Base, n) == memo; };
  if (!c.Base.Cours.Get(cours).EstPere() && aDejaLeMemo(cours)) return cours;
  return ModifierProprieteCoursSurDomaine<TResultatBaseModificationImpossible>(
      c, cours, domaine, aDejaLeMemo, [&](Cardinal part) { ModifierMemoCours(c, part, memo); });
}

// The body of an operation (courses, value, weeks, out courses, option).
auto SurDomaine(TServiceCX& c, TypeOperationUtilisateur operation, auto element) {
  // The value is generic so that one body serves both numbers and the memo's string. What the
  // element answers goes to TableauVersCours, which fills the destinations.
  return [&c, operation, element](const TCardinalDynArray& cours, const auto& valeur, TypeDomaine domaine,
                                  TCardinalDynArray& destinations, TypeOptionOperationTableau option) {
    return TableauVersCours(c, operation, cours, destinations, option,
                            [&](Cardinal numero) { return element(c, numero, valeur, domaine); });
  };
}
auto ReferenceSurDomaine(TServiceCX& c, TypeOperationUtilisateur operation, const ReferenceDeCours& reference) {
  // bind_front stores a copy of the reference, so the temporary built by the caller may end. Its
  // Table member still points into the base, which must outlive the operation.
  return SurDomaine(c, operation, std::bind_front(&ReferenceDeCours::Modifier, reference));
}

}  // namespace

void DefinirProprietesSurDomaine(IServiceCours& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;

  s.ModifierPonderationTableau =
      ReferenceSurDomaine(c, TO_CoursPonderation, {&TypeCours::NumeroPonderation, base.Ponderation});
  // Both weightings draw on the same table and differ only in the field they write.
  s.ModifierPonderationT2Tableau =
      ReferenceSurDomaine(c, TO_CoursPonderationT2, {&TypeCours::NumeroPonderationT2, base.Ponderation});
  s.ModifierSiteTableau =
      ReferenceSurDomaine(c, TO_CoursSite, {.Champ = &TypeCours::NumeroSite, .Table = base.Site, .Facultative = true});
  s.ModifierTypologieTableau = SurDomaine(c, TO_CoursTypologie, ModifierTypologieElement);
  s.ModifierMemoTableau = SurDomaine(c, TO_CoursMemo, ModifierMemoElement);

  s.ModifierMatiere = [&c, &base](Cardinal cours, Cardinal matiere, TypeDomaine domaine, Cardinal& destination) {
    const auto garde = OperationSurCours(c, TO_CoursMatiere);
    // Set before the checks, so that a refusal leaves the caller with the course it gave.
    destination = cours;
    ExigerCoursNonProtege(c, cours);
    base.Matiere.VerifierReference(matiere, false);
    // Locked weeks are taken out first. For weeks 1-10 with 1-4 locked, only 5-10 change; if
    // nothing is left, the result is the out-of-domain refusal.
    destination = ModifierProprieteCoursSurDomaine<TResultatBaseModificationHorsDomaine>(
        c, cours, domaine - base.ParametresTemps->DomaineVerrouillage,
        [&](Cardinal n) { return base.Cours.Get(n).NumeroMatiere == matiere; },
        [&](Cardinal part) { AffecterAuCours(c, part, &TypeCours::NumeroMatiere, matiere); });
  };
  // Writes the subject on the father's own record and leaves the sons as they are. Courses that
  // are not fathers are passed over, but an unknown subject fails even for them.
  s.ModifierMatiereTableauPere = [&c, &base](const TCardinalDynArray& cours, Cardinal matiere,
                                             TypeOptionOperationTableau option) {
    return TableauDeCours(c, TO_CoursMatiere, cours, option, [&](Cardinal pere) {
      base.Matiere.VerifierReference(matiere, false);
      if (!base.Cours.Get(pere).EstPere()) return;
      ExigerSemainesOuvertes(c, pere);
      AffecterAuCours(c, pere, &TypeCours::NumeroMatiere, matiere);
    });
  };
}
