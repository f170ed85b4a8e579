#pragma once

#include "moteur/netbase/net_base.h"

// What a base would store, article by article. Only the tables that were touched are looked at again, so that it can be
// asked after every call.
class Releve {
 public:
  struct Changement {
    std::size_t Table;  // its rank in the base
    Cardinal Ident;
  };
  struct Changements {
    std::vector<Changement> Articles;
    bool Reglages = false, Compteurs = false;
    IResultat Erreurs;  // of writing
    bool Aucun() const { return Articles.empty() && !Reglages && !Compteurs; }
  };

  explicit Releve(const TNetBase& net);

  Changements Actualiser();
  Octets Article(Changement changement) const;  // empty when there is none
  const Octets& Reglages() const { return FReglages; }

 private:
  struct Ligne {
    Cardinal Ident = 0;
    Octets Contenu;
  };
  struct Table {
    std::optional<std::uint64_t> Revision;
    Cardinal Compteur = 0;
    std::vector<Ligne> ParNumero;
  };
  void Actualiser(std::size_t rang, Changements& changements);

  const TNetBase& FNet;
  std::vector<Table> FTables;
  Octets FReglages;
};
