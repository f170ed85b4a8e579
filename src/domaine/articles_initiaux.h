#pragma once

#include "moteur/base_xi.h"

class TBaseXiCX;

// Finds or creates the articles that a table of the school's base cannot do without. The table gives its own to the
// base, in its constructor:
//
//   base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxMatiere>(base));
//
// A copy of the main server's base only looks for them: what it created would take the Ident of the next article there.
class TGestionnaireArticlesInitiauxCX : public TGestionnaireArticlesInitiaux {
 public:
  explicit TGestionnaireArticlesInitiauxCX(TBaseXiCX& baseXiCX) : FBaseXiCX(baseXiCX) {}

 protected:
  // The number that was found; 0 when there is none and none may be created.
  template <typename Table, typename Remplir>
  static Cardinal TrouverOuCreer(Table& table, Cardinal trouve, Remplir remplir, bool chercherSeulement) {
    return trouve != 0 || chercherSeulement ? trouve : table.Creer(remplir);
  }

  TBaseXiCX& FBaseXiCX;
};
