/*
 * Describes a course template and the table that holds them, with names as unique keys. The lists
 * by owner, weighting, site and typology tell which templates refer to a given article; they go
 * through Filtrer on the reference field, while the name has an index declared here.
 */
#pragma once

#include "domaine/cours/cours.h"

// What new courses made from it get.
struct TypeModeleCours {
  Cardinal Ident = 0;
  std::string Nom;
  Cardinal ProprietaireModele = 0;
  bool CoursMobile = false;
  TypeGenreFractionnement Fractionnement = TypeGenreFractionnement::NonFractionnable;
  // These stay 0 until InitialiserArticle fills them. The declaration accepts 0 for the site but
  // not for the other two.
  Cardinal NumeroTypologie = 0, NumeroPonderation = 0, NumeroSite = 0;
  Cardinal Effectif = 0;
  std::string Memo;
  TypeProtectionAcces ProtectionCours = TypeProtectionAcces::AccesLibre;
  bool AccesLimiteUtilProfil = false;
};

class TXiModeleCours : public TXiCX<TypeModeleCours> {
 public:
  explicit TXiModeleCours(TBaseXiCX& base);

  Cardinal NumeroArticleDeNom(std::string_view nom) const { return FIndexParNom.Trouver(nom); }
  void InitialiserArticle(R& modele) const override;

  // By the index of the reference; 0 goes through the whole table.
  TCardinalDynArray NumerosArticlesDeProprietaireModeleNumero(Cardinal copieUtilisateur) const {
    return Filtrer(&R::ProprietaireModele, copieUtilisateur);
  }
  TCardinalDynArray NumerosArticlesDePonderationNumero(Cardinal ponderation) const {
    return Filtrer(&R::NumeroPonderation, ponderation);
  }
  TCardinalDynArray NumerosArticlesDeSiteNumero(Cardinal site) const { return Filtrer(&R::NumeroSite, site); }
  TCardinalDynArray NumerosArticlesDeTypologieNumero(Cardinal typologie) const {
    return Filtrer(&R::NumeroTypologie, typologie);
  }

  IndexUnique<&R::Nom> FIndexParNom{*this};
};
