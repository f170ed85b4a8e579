#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "moteur/index/index.h"

// Which of these articles bears this login. Indexes ignore letter case, logins don't; an empty one is nobody's.
template <typename Table>
Cardinal AvecCetIdentifiant(const Table& table, const PlageArticles& candidats, std::string Table::R::*champ,
                            std::string_view identifiant) {
  if (identifiant.empty()) return 0;
  const auto trouve = std::find_if(candidats.begin(), candidats.end(),
                                   [&](Cardinal numero) { return table.Get(numero).*champ == identifiant; });
  return trouve == candidats.end() ? 0 : *trouve;
}
