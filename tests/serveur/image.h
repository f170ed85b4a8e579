#pragma once

#include <map>
#include <set>

#include "domaine/net_base.h"

// The articles of every table by their Ident, and the settings, as they are stored. Article numbers may differ.
inline Octets Image(TNetBase& base) {
  std::set<std::string> tables;
  TBinaryFormatter image;
  for (const TNetXi* table : base.NetTables()) {
    tables.insert(table->NomDonnee());
    std::map<Cardinal, Octets> articles;
    for (const Cardinal numero : table->Xi().Numeros()) {
      const auto commande = table->CreerCommande(T_NetCommande::M, numero);
      articles.emplace(commande->Ident(), commande->NetArticle());
    }
    for (const auto& [_, article] : articles) image.WriteFlux(article);
  }
  base.SerialiserBase(image, tables);
  return image.Prendre();
}
