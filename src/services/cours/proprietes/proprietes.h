#pragma once

#include "placement/evaluer_cours.h"
#include "services/cours/cours.h"

// The operations that create courses, place them and change what they are. One file a subject.

void DefinirCreationDesCours(IServiceCours& s, TServiceCX& c);
void DefinirProprietesSurDomaine(IServiceCours& s, TServiceCX& c);
void DefinirDureeDesCours(IServiceCours& s, TServiceCX& c);
void DefinirPlacementDesCours(IServiceCours& s, TServiceCX& c);
void DefinirReglagesDesCours(IServiceCours& s, TServiceCX& c);
void DefinirProtectionsDesCours(IServiceCours& s, TServiceCX& c);
void DefinirDisponibilitesDesCours(IServiceCours& s, TServiceCX& c);
void DefinirCursusEtModelesDesCours(IServiceCours& s, TServiceCX& c);

// One field of one course, written when it differs.
template <typename V>
void AffecterAuCours(TServiceCX& c, Cardinal cours, V TypeCours::*champ, const std::type_identity_t<V>& valeur) {
  Champ(c.Base.Cours, champ)(cours, valeur);
}
// The course, then its sons if it has some.
TCardinalDynArray CoursEtSesFils(const TBaseXiCX& base, Cardinal cours);

// "Droits insuffisants" for a course that is protected against the user.
void ExigerCoursNonProtege(const TServiceCX& c, Cardinal cours);
CoursEstProtege ProtegesPourUtilisateurConnecte(const TServiceCX& c);

// TableauDeCours, where `element` answers the course that now stands for the one it was given. One that failed stands
// for itself.
IResultat TableauVersCours(TServiceCX& c, TypeOperationUtilisateur operation, const TCardinalDynArray& cours,
                           TCardinalDynArray& destinations, TypeOptionOperationTableau option,
                           const std::function<Cardinal(Cardinal)>& element);

// The part of a son or a simple course that lies in these weeks, split off where that can be done. A mobile course that
// is not placed has no weeks yet, and stays whole.
Cardinal PartDansLeDomaine(TServiceCX& c, Cardinal cours, TypeDomaine domaine);

// How long a course, or each son of a father, could be in these weeks, growing at its start or at its end.
Cardinal DureeMaximaleCours(const TBaseXiCX& base, Cardinal cours, bool parLeHaut, bool respecterIndisponibilites,
                            TypeDomaine domaine);
