#pragma once

#include <string>

class TBaseXiCX;
class TXiClientServeur_;

// What holds in a base whatever was asked of it. Each answers what is wrong, or nothing.

std::string ReferencesRompues(const TXiClientServeur_& table);  // of its own articles
// The rules of that table, for the few that have some.
std::string ReglesViolees(const TBaseXiCX& base, const TXiClientServeur_& table);
