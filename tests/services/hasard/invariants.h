#pragma once

#include <array>
#include <map>
#include <string>

#include "types/semaines/domaine.h"

class TBaseXiCX;
class TXiClientServeur_;

// What holds in a base whatever was asked of it. Each answers what is wrong, or nothing.

std::string ReferencesRompues(const TXiClientServeur_& table);  // of its own articles
// The rules of that table, for the few that have some.
std::string ReglesViolees(const TBaseXiCX& base, const TXiClientServeur_& table);

// The weeks in which a resource has two courses at one place, or one there while another that has the same students,
// or is the same room, has one: by both resources and the place.
using DoublesReservations = std::map<std::array<Cardinal, 3>, TypeDomaine>;
DoublesReservations ChercherDoublesReservations(const TBaseXiCX& base);
