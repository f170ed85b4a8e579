#pragma once

#include <unordered_map>

#include "moteur/tables/client_serveur.h"

// The keys of some data under those that they had elsewhere.
class TTranslateurCle {
 public:
  void Ajouter(const std::string& nomDonnee, Cardinal source, Cardinal destination) {
    FCles[nomDonnee][source] = destination;
  }
  std::optional<Cardinal> Translater(const std::string& nomDonnee, Cardinal source) const {
    const auto cles = FCles.find(nomDonnee);
    if (cles == FCles.end()) return {};
    const auto cle = cles->second.find(source);
    return cle == cles->second.end() ? std::nullopt : std::optional(cle->second);
  }

 private:
  std::unordered_map<std::string, std::unordered_map<Cardinal, Cardinal>> FCles;
};

// Bases before 6.0.99 refer to an article by its place in the file of its table. While such a base is read, this finds
// the article that was created from it.
class TGestionnaireCleEtrangereALaPosition : public ITraducteurPositions {
 public:
  void NotifierCreationArticle(const TXiClientServeur_& table, Cardinal numero, Integer position) {
    FTranslateurCle.Ajouter(table.NomClasse(), static_cast<Cardinal>(position), numero);
  }
  Cardinal NumeroDeLaPosition(const TXiClientServeur_& table, Integer position) const override {
    return FTranslateurCle.Translater(table.NomClasse(), static_cast<Cardinal>(position)).value_or(0);
  }

 private:
  TTranslateurCle FTranslateurCle;
};
