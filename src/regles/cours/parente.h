#pragma once

#include <span>

#include "domaine/cours/cours.h"
#include "regles/cours/cours.h"

// Fathers and sons. A father has no session of its own: it holds sons that are placed one by one. All the sons of a
// father, and how many they are: base.RelationParenteCours.

using TypeEnsembleEtatCours = EnsembleDe<TypeEtatCours>;
inline constexpr TypeEnsembleEtatCours kEtatsPlaces = {TypeEtatCours::Impose, TypeEtatCours::Pose};
inline constexpr TypeEnsembleEtatCours kEtatsNonPlaces = {TypeEtatCours::EnEchec, TypeEtatCours::APoser,
                                                          TypeEtatCours::NonPlacable};

namespace TRequetesCours {

// Those in one of these states that may take place in some of the weeks.
TCardinalDynArray ListeFils(const TBaseXiCX& base, Cardinal pere, const TypeEnsembleEtatCours& etats,
                            const Filtre& filtre = {});
// The other sons of the same father; for a father, its sons.
TCardinalDynArray ListeFreres(const TBaseXiCX& base, Cardinal cours);
Cardinal PlaceDuPremierFilsDansLaSemaine(const TBaseXiCX& base, Cardinal pere, Cardinal parDefaut);

// True for a simple course, and where its Compactabilite tells that the family cannot differ. They throw for a number
// without course and for a son without father.
bool TousLesFreresOuFilsDuCoursNumeroOntLaMemeDuree(const TBaseXiCX& base, Cardinal cours);
bool TousLesFreresOuFilsDuCoursNumeroOntLaMemeTypologie(const TBaseXiCX& base, Cardinal cours);
bool TousLesFreresOuFilsDuCoursNumeroOntLeMemeMemo(const TBaseXiCX& base, Cardinal cours);
bool TousLesFreresOuFilsDuCoursNumeroOntLaMemePonderation(const TBaseXiCX& base, Cardinal cours);
bool TousLesFreresOuFilsDuCoursNumeroOntLaMemePonderationT2(const TBaseXiCX& base, Cardinal cours);
bool TousLesFreresOuFilsDuCoursNumeroOntLeMemeEffectifSaisi(const TBaseXiCX& base, Cardinal cours);

}  // namespace TRequetesCours

namespace TRelationParenteCours {
// The articles in which the course is the father, by son, then those in which it is the son.
TCardinalDynArray Liste(const TBaseXiCX& base, Cardinal cours);
}  // namespace TRelationParenteCours

// The father of a son, a father itself; null for a simple course and for a son that has lost him.
const TypeCours* CoursPere(const TBaseXiCX& base, Cardinal cours);
// What holds the sessions: the sons of a father, any other course itself.
TCardinalDynArray FilsOuCoursSeul(const TBaseXiCX& base, Cardinal cours);
// Order and repeats are kept, unless a set is asked for.
TCardinalDynArray RemplacerFilsParPeres(const TBaseXiCX& base, TCardinalDynArray cours, bool enEnsemble);

// The weeks of those that are placed. Only a son has brothers here, and is not one of them.
TypeDomaine DomainePlaceDesFilsDeCoursNumero(const TBaseXiCX& base, Cardinal pere);
TypeDomaine DomainePlaceDesFreresDeCoursNumero(const TBaseXiCX& base, Cardinal fils);
Cardinal NombreSemainesDesFreres(const TBaseXiCX& base, Cardinal fils);
// `semaines`: DomaineCours or DomainePotentiel.
TypeDomaine DomaineCommunDuCoursEtDeSesFils(const TBaseXiCX& base, Cardinal cours, TypeDomaine TypeCours::*semaines);
// The weeks within which its resources may attend: its potential ones, for a mobile son those of its father.
TypeDomaine DomainePotentielDeReference(const TBaseXiCX& base, Cardinal cours);

// --- A family that agrees with itself. The services keep it so, and the repair of a base restores it.

// His weeks, his sessions and his state are those of his sons. He has no place of his own.
void ReprendreSemainesEtEtatDesFils(const TBaseXiCX& base, TypeCours& pere, std::span<const TypeCours* const> fils);
// The potential weeks of a son. Those of a mobile one are its father's, less those that its placed brothers take unless
// they may share them. `placees`: the weeks of all the placed sons.
TypeDomaine SemainesOuvertesAuFils(const TypeCours& pere, TypeDomaine placees, const TypeCours& fils);
