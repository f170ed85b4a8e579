#pragma once

#include <string>
#include <string_view>

#include "plateforme/types.h"

// One field of an article, empty without article. It lasts as long as the article stays as it is.
template <typename Table>
std::string_view ChampDe(const Table& table, Cardinal numero, std::string Table::R::*champ) {
  const auto* article = table.TryGet(numero);
  return article ? std::string_view(article->*champ) : std::string_view();
}
