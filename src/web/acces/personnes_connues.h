#pragma once

#include <unordered_map>

#include "publication/vocabulaire/articles.h"

// Who bore which Ident in the base that was published last: in the next one it may be somebody else.
class PersonnesConnues {
 public:
  void Retenir(const TBaseXiCX& base);
  // False too for whom nobody knew.
  bool EstUnAutre(const TBaseXiCX& base, TypeHttpRessourceInternet genre, Cardinal ident) const;

 private:
  std::unordered_map<Cardinal, std::size_t> FRessources, FEleves;  // a digest of the names, by Ident
};
