#include "regles/cours/mobilite.h"

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/relation_parente_cours.h"

namespace {

bool DesFilsPlacesSeSuperposent(const TBaseXiCX& base, Cardinal pere) {
  TypeDomaine prises;
  for (const Cardinal numero : base.RelationParenteCours.ListeFils(pere)) {
    const TypeCours& fils = base.Cours.Get(numero);
    if (fils.EstPlace() && !(fils.DomaineCours & prises).EstVide()) return true;
    prises |= fils.DomaineCours;
  }
  return false;
}

// It has more sessions than one a week could hold.
bool DoitResterCumulable(const TBaseXiCX& base, Cardinal numero) {
  const TypeCours& cours = base.Cours.Get(numero);
  return base.Cours.EstCumulable(numero) &&
         (cours.DomainePotentiel.NombreSemaines() < cours.NombreSemaines || DesFilsPlacesSeSuperposent(base, numero));
}

// Nobody could tell which of its potential weeks its sessions should take.
bool DoitResterMobile(const TBaseXiCX& base, Cardinal numero) {
  const TypeCours& cours = base.Cours.Get(numero);
  if (!cours.CoursMobile) return false;
  return cours.DomainePotentiel.NombreSemaines() != cours.NombreSemaines ||
         (cours.EstPere() && !cours.EstPlace() &&
          (base.Cours.EstCumulable(numero) || base.RelationParenteCours.NombreDeFils(numero) > 1));
}

}  // namespace

bool CoursEstFractionnable(const TBaseXiCX& base, Cardinal cours) {
  return base.Cours.Get(cours).Fractionnement != TypeGenreFractionnement::NonFractionnable;
}

// One whose weeks are fixed, and whose sons may share them, counts as mobile.
TypeMobiliteCours MobiliteCours(const TBaseXiCX& base, Cardinal cours) {
  return static_cast<TypeMobiliteCours>(base.Cours.Get(cours).CoursMobile + base.Cours.EstCumulable(cours));
}

bool ChangementProprietesPlacementPossible(const TBaseXiCX& base, Cardinal cours, bool fractionnable,
                                           TypeMobiliteCours mobilite) {
  const bool deja = CoursEstFractionnable(base, cours);
  if (deja == fractionnable && MobiliteCours(base, cours) == mobilite) return false;
  if (mobilite == TypeMobiliteCours::Cumulable) return fractionnable;
  if (deja && !fractionnable && base.Cours.Get(cours).ParenteCours != TypeParenteCours::CoursSimple) return false;
  return !DoitResterCumulable(base, cours);
}

EnsembleDe<TypeMobiliteCours> MobilitesPossiblesCours(const TBaseXiCX& base, Cardinal cours) {
  using enum TypeMobiliteCours;
  if (DoitResterCumulable(base, cours)) return {};
  EnsembleDe<TypeMobiliteCours> possibles = {Mobile};
  if (!DoitResterMobile(base, cours)) possibles.Ajouter(Determine);
  if (CoursEstFractionnable(base, cours)) possibles.Ajouter(Cumulable);
  possibles.Enlever(MobiliteCours(base, cours));
  return possibles;
}
