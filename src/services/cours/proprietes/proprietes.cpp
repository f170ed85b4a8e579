/*
 * Assembles the course property operations: one entry calls a definer for each subject, and the
 * rest is what those definers share. Protection is offered in two forms, a check that refuses at
 * once and a predicate that others can carry along. PartDansLeDomaine finds or splits off the part
 * of a course to change, and TableauVersCours runs such a change over a table while tracking which
 * course now stands for each one given.
 */
#include "services/cours/proprietes/proprietes.h"

#include "domaine/cours/relation_parente_cours.h"
#include "regles/droits/protections.h"
#include "regles/numeros.h"

void DefinirProprietesDesCours(IServiceCours& s, TServiceCX& c) {
  DefinirCreationDesCours(s, c);
  DefinirProprietesSurDomaine(s, c);
  DefinirDureeDesCours(s, c);
  DefinirPlacementDesCours(s, c);
  DefinirReglagesDesCours(s, c);
  DefinirProtectionsDesCours(s, c);
  DefinirDisponibilitesDesCours(s, c);
  DefinirCursusEtModelesDesCours(s, c);
}

TCardinalDynArray CoursEtSesFils(const TBaseXiCX& base, Cardinal cours) {
  TCardinalDynArray famille = {cours};
  Prolonger(famille, base.RelationParenteCours.ListeFils(cours));
  return famille;
}

void ExigerCoursNonProtege(const TServiceCX& c, Cardinal cours) {
  if (CoursEstProtegePourUtilisateurConnecte(c.Base, c.Utilisateur, cours)) Refuser<TResultatBaseDroitsInsuffisants>();
}

CoursEstProtege ProtegesPourUtilisateurConnecte(const TServiceCX& c) {
  return [&c](Cardinal cours) { return CoursEstProtegePourUtilisateurConnecte(c.Base, c.Utilisateur, cours); };
}

IResultat TableauVersCours(TServiceCX& c, TypeOperationUtilisateur operation, const TCardinalDynArray& cours,
                           TCardinalDynArray& destinations, TypeOptionOperationTableau option,
                           const std::function<Cardinal(Cardinal)>& element) {
  std::vector<CoursSuivi> suivis;
  // One tracker for each rank, first set on the course itself, so an element that throws leaves
  // its own course in place.
  for (const Cardinal numero : cours) suivis.emplace_back(c.Base, numero);
  // Elements come in order, but the loop does not hand out one whose number has gone to a new course.
  auto suivant = cours.begin();
  const IResultat resultat = TableauDeCours(c, operation, cours, option, [&](Cardinal numero) {
    // The search resumes after the last rank served, so duplicates and skipped courses keep their
    // own slots. With {5, 7, 5}, the second 5 is sought from rank 1 or later and lands on rank 2,
    // not 0.
    suivant = std::find(suivant, cours.end(), numero);
    const auto rang = static_cast<std::size_t>(suivant++ - cours.begin());
    suivis[rang] = CoursSuivi(c.Base, element(numero));
  });
  // Numbers are read only after the whole run, because a later element may still change what an
  // earlier tracker follows.
  destinations = NumerosDesCours(c.Base, suivis);
  return resultat;
}

Cardinal PartDansLeDomaine(TServiceCX& c, Cardinal cours, TypeDomaine domaine) {
  const TypeCours& article = c.Base.Cours.Get(cours);
  VerifierContexte(!article.EstPere());
  if (article.CoursMobile && !article.EstPlace()) return cours;
  const std::optional<Fraction> fraction = FractionnerCours(c, cours, domaine, domaine.NombreSemaines());
  // Without a split the course is answered whole, so the caller then writes on all of it.
  return fraction ? fraction->Dans : cours;
}
