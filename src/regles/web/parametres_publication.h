#pragma once

#include <functional>
#include <span>
#include <unordered_map>
#include <vector>

#include "domaine/web/publication_sur_internet.h"
#include "regles/web/xml.h"

class ParametresPublication;

// A category of the settings of the published pages, as long as the settings stay as they are.
//
//   parametres.Categorie("Ressource", RessourceInternetSalles).GetBoolean("AvecExportICAL")
//
// One that the base lacks is not published and holds nothing. `indice` tells apart those of the same name.
class CategoriePublication {
 public:
  CategoriePublication Categorie(std::string_view nom, Cardinal indice = 0) const;
  CategoriePublication CategorieParPosition(std::string_view nom, Cardinal position) const;  // by their "Position"
  Cardinal NombreCategories(std::string_view nom) const;

  bool Existe() const { return FNoeud != nullptr; }
  bool EstPubliee() const { return FNoeud && FNoeud->Publie; }
  bool EstPublie(std::string_view nom, Cardinal indice = 0) const;  // a category or a variable in this one

  // Variables: 0, empty or false when there is none of that type.
  bool GetBoolean(std::string_view nom, Cardinal indice = 0) const;
  Cardinal GetCardinal(std::string_view nom, Cardinal indice = 0) const;
  std::string_view GetString(std::string_view nom, Cardinal indice = 0) const;
  TColor GetCouleur(std::string_view nom, Cardinal indice = 0) const;
  TypeDomaine GetDomaine(std::string_view nom, Cardinal indice = 0) const;
  TypeEnsembleHttp GetEnsemble(std::string_view nom, Cardinal indice = 0) const;
  std::string_view GetValeur(TypeHttpVariable type, std::string_view nom, Cardinal indice = 0) const;  // as stored

  // Whatever stands in it, by name and number: for (const TypePublicationSurInternet& noeud : categorie.Contenu()).
  std::span<const TypePublicationSurInternet> Contenu() const;

 private:
  friend ParametresPublication;
  CategoriePublication(const ParametresPublication& parametres, const TypePublicationSurInternet* noeud)
      : FParametres(&parametres), FNoeud(noeud) {}
  const TypePublicationSurInternet* Trouver(std::string_view nom, Cardinal indice) const;

  const ParametresPublication* FParametres;
  const TypePublicationSurInternet* FNoeud;  // null when there is none
};

// The settings of the published pages, read once for each revision of their table.
class ParametresPublication {
 public:
  using Journal = std::function<void(const std::string& ligne)>;
  // A colour that cannot be read becomes black, and a line tells so.
  ParametresPublication(const TXiPublicationSurInternet& table, const Journal& journal);
  ParametresPublication(const ParametresPublication&) = delete;
  ParametresPublication& operator=(const ParametresPublication&) = delete;

  CategoriePublication Racine() const { return {*this, &FRacine}; }
  CategoriePublication Categorie(std::string_view nom, Cardinal indice = 0) const {
    return Racine().Categorie(nom, indice);
  }
  std::uint64_t Revision() const { return FRevision; }

 private:
  friend CategoriePublication;
  struct Cle {
    Cardinal identPere, indice;
    std::string_view nom;
    bool operator==(const Cle&) const = default;
  };
  struct Hachage {
    std::size_t operator()(const Cle& cle) const;
  };

  std::uint64_t FRevision;
  TypePublicationSurInternet FRacine;
  std::vector<TypePublicationSurInternet> FNoeuds;  // by parent, name and number
  std::unordered_map<Cle, const TypePublicationSurInternet*, Hachage> FParCle;
};
