#pragma once

#include "services/service_cx.h"

// Bodies of operations that do the same to an article of any table, and the steps of a deletion.

// Checks for Champ: the value is an article of that table; or else 0.
inline auto Designe(const TXiClientServeur_& cible) {
  return [&cible](const TXiClientServeur_&, Cardinal, Cardinal valeur) { cible.VerifierReference(valeur, false); };
}
inline auto DesigneOuNul(const TXiClientServeur_& cible) {
  return [&cible](const TXiClientServeur_&, Cardinal, Cardinal valeur) { cible.VerifierReference(valeur, true); };
}
// A field of a field, for Champ.
template <typename R, typename Partie, typename V>
auto SousChamp(Partie R::*partie, V Partie::*champ) {
  return [ partie, champ ](auto& article) -> auto& { return article.*partie.*champ; };
}

// (label, out number)
template <typename Table, typename R>
auto CreationParLibelle(Table& table, std::string R::*champ) {
  return [&table, champ](const std::string& libelle, Cardinal& cree) {
    cree = table.Creer([&](R& article) { article.*champ = libelle; });
  };
}
// (record, out number) and (number, record). The Ident that the record bears counts for nothing; each check takes the
// record.
template <typename Table, typename... Controles>
auto CreationSurModele(Table& table, Controles... controles) {
  return [&table, controles...](const typename Table::R& modele, Cardinal& cree) {
    (controles(modele), ...);
    cree = table.Creer([&](auto& article) { article = modele; });
  };
}
template <typename Table, typename... Controles>
auto RemplacementDArticle(Table& table, Controles... controles) {
  return [&table, controles...](Cardinal numero, typename Table::R article) {
    (controles(article), ...);
    article.Ident = table.Get(numero).Ident;
    table.ModifierCS(numero, std::move(article));
  };
}

// (number). Each step takes the number too, and frees the article of something that names it.
template <typename... Etapes>
auto SuppressionDArticle(TXiClientServeur_& table, Etapes... etapes) {
  return [&table, etapes...](Cardinal numero) {
    VerifierSupprimable(table, numero);
    (etapes(numero), ...);
    table.DetruireCS(numero);
  };
}
inline void DetruireArticles(TXiClientServeur_& table, const TCardinalDynArray& numeros) {
  for (const Cardinal numero : numeros) table.DetruireCS(numero);
}
