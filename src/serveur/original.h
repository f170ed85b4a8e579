#pragma once

#include <map>

#include "domaine/net_base.h"

// Where files of a base are kept when it is written anew.
using TypeCopiesGardees = std::map<std::filesystem::path, std::filesystem::path>;

// Writes the base anew and keeps its files of before. Throws, and says what to do, when it cannot: unless the new base
// is there already, no copy stays.
IResultat EnregistrerEnGardant(const TypeCopiesGardees& copies, TNetBaseCX& base, IProgression* progression = nullptr);
