/*
 * Answers questions about families of courses by going from a course number to its father or sons
 * in base.RelationParenteCours, then reading their articles in base.Cours. The queries at the top
 * share a few local helpers: one compares a field across the family, one finds the brothers of a
 * son, one gathers the weeks of placed courses. The last two functions work the other way: from
 * articles that the caller hands over, they work out what a father or a son should hold. The
 * caller must then supply the right sons, as nothing there looks them up.
 */
#include "regles/cours/parente.h"

#include <algorithm>
#include <optional>

#include "domaine/base_xi.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/parametres/temps.h"
#include "regles/numeros.h"

namespace {

// The sons are compared with the father's own value, not with one another, so a son gets the same
// comparison as his father. `champ` says which field is read. A father without sons gives true.
bool MemeValeurDansLaFamille(const TBaseXiCX& base, Cardinal cours, Cardinal TypeCours::*champ,
                             std::optional<TypeGenreCompactabilite> difference) {
  const TypeCours& article = base.Cours.Get(cours);
  if (article.ParenteCours == TypeParenteCours::CoursSimple) return true;
  // The set read here is that of the course asked about, not its father's. When it holds
  // `difference`, no son is read.
  if (difference && !article.Compactabilite.Contient(*difference)) return true;
  const Cardinal pere = TRequetesCours::NumeroPere(base, cours);
  const Cardinal valeur = base.Cours.Get(pere).*champ;
  return std::ranges::all_of(base.RelationParenteCours.ListeFils(pere),
                             [&](Cardinal fils) { return base.Cours.Get(fils).*champ == valeur; });
}

// The test for a son matters: ListeFreres gives a father its own sons, which would then pass for
// brothers.
TCardinalDynArray FreresDuFils(const TBaseXiCX& base, Cardinal fils) {
  return base.Cours.EstFils(fils) ? TRequetesCours::ListeFreres(base, fils) : TCardinalDynArray();
}

TypeDomaine DomainePlaceDe(const TBaseXiCX& base, const TCardinalDynArray& cours) {
  TypeDomaine domaine;
  for (const Cardinal numero : cours) {
    if (base.Cours.EstPlace(numero)) domaine |= base.Cours.Get(numero).DomaineCours;
  }
  return domaine;
}

}  // namespace

namespace TRequetesCours {

TCardinalDynArray ListeFils(const TBaseXiCX& base, Cardinal pere, const TypeEnsembleEtatCours& etats,
                            const Filtre& filtre) {
  TCardinalDynArray fils = base.RelationParenteCours.ListeFils(pere);
  // A number without article is dropped, as is a son in another state. Without a filter the weeks
  // do not count; with one, the potential weeks must meet it, even for a placed son. With
  // potential weeks 1 to 3, a filter of 3 to 6 keeps him and one of 4 to 6 drops him.
  std::erase_if(fils, [&](Cardinal numero) {
    const TypeCours* cours = base.Cours.TryGet(numero);
    return !cours || !etats.Contient(cours->Etat) || (filtre && (cours->DomainePotentiel & *filtre).EstVide());
  });
  return fils;
}

TCardinalDynArray ListeFreres(const TBaseXiCX& base, Cardinal cours) {
  TCardinalDynArray freres = base.RelationParenteCours.ListeFils(NumeroPere(base, cours));
  // A father is not in the list of his own sons, so nothing is removed for him.
  std::erase(freres, cours);
  return freres;
}

Cardinal PlaceDuPremierFilsDansLaSemaine(const TBaseXiCX& base, Cardinal pere, Cardinal parDefaut) {
  // The default takes part in the minimum, so the result is never above it. Sons at 12 and 7 give
  // 7 with a default of 20, but 5 with a default of 5. Without sons the default comes back.
  Cardinal place = parDefaut;
  for (const Cardinal fils : base.RelationParenteCours.ListeFils(pere)) {
    place = std::min(place, base.Cours.Get(fils).Place);
  }
  return place;
}

bool TousLesFreresOuFilsDuCoursNumeroOntLaMemeDuree(const TBaseXiCX& base, Cardinal cours) {
  return MemeValeurDansLaFamille(base, cours, &TypeCours::Duree, TypeGenreCompactabilite::NonEvaluable);
}

bool TousLesFreresOuFilsDuCoursNumeroOntLaMemeTypologie(const TBaseXiCX& base, Cardinal cours) {
  return MemeValeurDansLaFamille(base, cours, &TypeCours::NumeroTypologie, TypeGenreCompactabilite::NonCompactable);
}

bool TousLesFreresOuFilsDuCoursNumeroOntLeMemeMemo(const TBaseXiCX& base, Cardinal cours) {
  return MemeValeurDansLaFamille(base, cours, &TypeCours::NumeroMemo, TypeGenreCompactabilite::NonCompactable);
}

bool TousLesFreresOuFilsDuCoursNumeroOntLaMemePonderation(const TBaseXiCX& base, Cardinal cours) {
  return MemeValeurDansLaFamille(base, cours, &TypeCours::NumeroPonderation, TypeGenreCompactabilite::NonCompactable);
}

bool TousLesFreresOuFilsDuCoursNumeroOntLaMemePonderationT2(const TBaseXiCX& base, Cardinal cours) {
  return MemeValeurDansLaFamille(base, cours, &TypeCours::NumeroPonderationT2, TypeGenreCompactabilite::NonCompactable);
}

bool TousLesFreresOuFilsDuCoursNumeroOntLeMemeEffectifSaisi(const TBaseXiCX& base, Cardinal cours) {
  // Without a kind to test, Compactabilite plays no part, and the answer comes from the values
  // themselves unless the course is simple.
  return MemeValeurDansLaFamille(base, cours, &TypeCours::EffectifCours, std::nullopt);
}

}  // namespace TRequetesCours

TCardinalDynArray TRelationParenteCours::Liste(const TBaseXiCX& base, Cardinal cours) {
  TCardinalDynArray relations = base.RelationParenteCours.NumerosArticlesDeCoursPereNumero(cours);
  // A relation number of 0 means that the course is nobody's son.
  if (const Cardinal relation = base.RelationParenteCours.NumeroArticleDeCoursFilsNumero(cours)) {
    relations.push_back(relation);
  }
  return relations;
}

const TypeCours* CoursPere(const TBaseXiCX& base, Cardinal cours) {
  if (base.Cours.EstPere(cours)) return &base.Cours.Get(cours);
  // TryGet gives null when the relation still names a father whose article is gone. The article
  // stays in the base; the caller only looks at it.
  return base.Cours.EstFils(cours) ? base.Cours.TryGet(base.RelationParenteCours.NumeroDuPere(cours)) : nullptr;
}

TCardinalDynArray FilsOuCoursSeul(const TBaseXiCX& base, Cardinal cours) {
  TCardinalDynArray liste =
      base.Cours.EstPere(cours) ? base.RelationParenteCours.ListeFils(cours) : TCardinalDynArray{cours};
  // This covers both cases, a lost son and a lone number without course, so callers may use Get on
  // what remains.
  std::erase_if(liste, [&](Cardinal numero) { return !base.Cours.Existe(numero); });
  return liste;
}

TCardinalDynArray RemplacerFilsParPeres(const TBaseXiCX& base, TCardinalDynArray cours, bool enEnsemble) {
  // With sons 11 and 12 of father 10 and son 21 of father 20, the list 11, 21, 12 becomes 10, 20,
  // 10, or 10, 20 as a set.
  for (Cardinal& numero : cours) numero = TRequetesCours::NumeroPere(base, numero);
  return enEnsemble ? TriesSansDoublon(std::move(cours)) : cours;
}

TypeDomaine DomainePlaceDesFilsDeCoursNumero(const TBaseXiCX& base, Cardinal pere) {
  return DomainePlaceDe(base, base.RelationParenteCours.ListeFils(pere));
}

TypeDomaine DomainePlaceDesFreresDeCoursNumero(const TBaseXiCX& base, Cardinal fils) {
  return DomainePlaceDe(base, FreresDuFils(base, fils));
}

Cardinal NombreSemainesDesFreres(const TBaseXiCX& base, Cardinal fils) {
  Cardinal nombre = 0;
  // Brothers count whether placed or not, by their NombreSemaines and not by their DomaineCours.
  for (const Cardinal frere : FreresDuFils(base, fils)) nombre += base.Cours.Get(frere).NombreSemaines;
  return nombre;
}

TypeDomaine DomaineCommunDuCoursEtDeSesFils(const TBaseXiCX& base, Cardinal cours, TypeDomaine TypeCours::*semaines) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return {};
  TypeDomaine commun = article->*semaines;
  // A father at 1 to 10 with sons at 1 to 6 and 4 to 10 gives 4 to 6. For any other course the
  // loop meets the course itself and changes nothing.
  for (const Cardinal fils : FilsOuCoursSeul(base, cours)) commun &= base.Cours.Get(fils).*semaines;
  return commun;
}

TypeDomaine DomainePotentielDeReference(const TBaseXiCX& base, Cardinal cours) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return {};
  // A mobile course without a father to be found falls back on its own potential weeks.
  const TypeCours* pere = article->CoursMobile ? CoursPere(base, cours) : nullptr;
  return (pere ? pere : article)->DomainePotentiel;
}

void ReprendreSemainesEtEtatDesFils(const TBaseXiCX& base, TypeCours& pere, std::span<const TypeCours* const> tous) {
  // The old values must go first, since the loop only adds to them. Without sons, the father stays
  // NonPlacable with no week.
  pere.Etat = TypeEtatCours::NonPlacable;
  pere.Place = base.ParametresTemps->NONPLACE;
  pere.DomaineCours = pere.DomainePotentiel = {};
  pere.NombreSemaines = 0;
  for (const TypeCours* fils : tous) {
    pere.Etat = EtatCoursLePlusFort(pere.Etat, fils->Etat);
    pere.DomaineCours |= fils->DomaineCours;
    pere.DomainePotentiel |= fils->DomainePotentiel;
    // Weeks are joined but sessions are added up: two sons at 1 to 3 and 3 to 5, with 3 sessions
    // each, give weeks 1 to 5 and 6 sessions.
    pere.NombreSemaines += fils->NombreSemaines;
  }
}

TypeDomaine SemainesOuvertesAuFils(const TypeCours& pere, TypeDomaine placees, const TypeCours& fils) {
  if (!pere.CoursMobile) return fils.DomaineCours;
  const bool partagees = pere.Fractionnement == TypeGenreFractionnement::Superposable;
  // `placees` includes this son's own weeks, so they are given back at the end. With a father at 1
  // to 10, this son at 1 to 3 and a brother at 4 to 6, he gets 1 to 3 and 7 to 10; if
  // superposable, 1 to 10.
  return (partagees ? pere.DomainePotentiel : pere.DomainePotentiel - placees) | fils.DomaineCours;
}
