#pragma once

#include <set>

#include "domaine/table.h"
#include "types/graphisme/couleurs.h"

enum TypeAppelObligTypologieCours : std::uint8_t { aotcNonRenseignee, aotcOui, aotcNon };

// What a course becomes that gets a typology which says something of roll calls.
constexpr bool AppelObligTypologieCoursEnBooleen(TypeAppelObligTypologieCours valeur) { return valeur != aotcNon; }

// A kind of course: lecture, practical work...
struct TypeTypologieCours {
  Cardinal Ident = 0;
  TColor Couleur = clBtnFace;
  std::string Nom;
  Integer Duree = 0;  // of a new course, in places
  TypeAppelObligTypologieCours AppelObligatoire = aotcNonRenseignee;
};

class TXiTypologieCours : public TXiCX<TypeTypologieCours> {
 public:
  explicit TXiTypologieCours(TBaseXiCX& base);

  Cardinal NumeroArticleDeNom(std::string_view nom) const { return FIndexParNom.Trouver(nom); }
  TCardinalDynArray NumerosArticlesSaufTypologieAucun() const;
  TCardinalDynArray NumerosArticlesSaufTypologieAucunTriesParNom() const;
  Integer DureeTypologieAucun() const { return FNumeroTypologieAucun ? Get(FNumeroTypologieAucun).Duree : 0; }

  Cardinal NumeroParDefaut() const override { return FNumeroTypologieAucun; }
  bool EstSupprimable(Cardinal numero) const override;  // throws for a number without article
  bool EstModifiable(Cardinal numero) const override { return EstSupprimable(numero); }

  void InitialiserArticle(R& typologie) const override;
  void Vider() override;

  NombreSuivi FNumeroTypologieAucun{*this};  // "Aucun", for courses of no kind
  std::set<Cardinal> FTypesDeGenreClasse;    // those that a base below 7.0.99 kept for whole classes

  IndexUnique<&R::Nom> FIndexParNom{*this};

 protected:
  void ApresChargement(Cardinal numero, ContexteLecture& contexte) override;

 private:
  bool FEstDeGenreClasse = false;  // the article being read
};
