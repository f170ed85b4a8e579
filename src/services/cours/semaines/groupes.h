#pragma once

#include <map>

#include "services/cours/cours.h"

// A group stands in a course for its classes and parts. Only a change of who attends can make it leave: in the weeks
// that changed, where somebody else attends or one of them does not. Closed weeks keep it.

// The weeks in which each class, part and group attends a course.
using Publics = std::map<Cardinal, TypeDomaine>;
Publics PublicsDuCours(const TBaseXiCX& base, Cardinal cours);
// Of each course, or of the sons of a father. Nothing when none of the resources, which are about to come or go, is a
// class, a part or a group.
using PublicsParCours = std::map<Cardinal, Publics>;
PublicsParCours PublicsAvant(const TBaseXiCX& base, const TCardinalDynArray& cours,
                             const TCardinalDynArray& ressources);

// Of a son or a simple course, since it had these. Weeks that the rest of the course would cost their group go into a
// course of their own; a mobile course, whose weeks cannot be told apart, refuses.
void SeparerGroupesDuCours(TServiceCX& c, Cardinal cours, const Publics& avant);
