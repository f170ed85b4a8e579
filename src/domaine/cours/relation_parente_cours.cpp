/*
 * Declares the links between courses and their fathers, and works out which weeks a course loses
 * to its brothers.
 */
#include "domaine/cours/relation_parente_cours.h"

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"

TXiRelationParenteCours::TXiRelationParenteCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationParenteCours", "RELATIONPARENTECOURS")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroCoursPere", &R::NumeroCoursPere, "TXiCours", Nul::Interdit)
                      .ref("NumeroCoursFils", &R::NumeroCoursFils, "TXiCours", Nul::Interdit)
                      .fichier(".RPC")
                      .avant({6, 0, 99}, {{"NumeroCoursPere", kParPosition}, {"NumeroCoursFils", kParPosition}})) {}

Cardinal TXiRelationParenteCours::NumeroDuPere(Cardinal fils) const {
  const R* relation = TryGet(NumeroArticleDeCoursFilsNumero(fils));
  return relation ? relation->NumeroCoursPere : 0;
}

TypeDomaine TXiRelationParenteCours::DomaineCoursDesFreres(Cardinal fils) const {
  const TypeCours& cours = FBase.Cours.Get(fils);
  if (cours.EstPere() || cours.Fractionnement == TypeGenreFractionnement::Superposable) return {};
  // A local course is traced through the course it copies. That same number is skipped among the
  // brothers below, or the copy would lose weeks to its own original.
  const Cardinal original = cours.Persistance == epLocale ? cours.NumeroCoursCopie : fils;
  const Cardinal pere = NumeroDuPere(original);
  TypeDomaine pris;
  if (pere == 0) return pris;
  for (const Cardinal numero : FIndexParCoursPereEtCoursFils.Egaux(pere)) {
    const Cardinal frere = Get(numero).NumeroCoursFils;
    if (frere == original) continue;
    const TypeCours& autre = FBase.Cours.Get(frere);
    // A brother that is placed or not mobile takes its weeks; one that is mobile and unplaced
    // takes none. Brothers on weeks 1 to 3 and 3 to 6 together take 1 to 6.
    if (autre.EstPlace() || !autre.CoursMobile) pris |= autre.DomaineCours;
  }
  return pris;
}
