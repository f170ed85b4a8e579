/*
 * Declares the schools of a base, found by rank, by register number or by kind. One of them is the
 * main school, whose number the table tracks and which cannot be deleted, though it can be
 * changed.
 */
#pragma once

#include "domaine/table.h"

enum TypeOrigineConstruction : std::uint8_t { OC_NouvelleBase, OC_AUTRE };

// A school of the base.
struct TypeEtablissement {
  Cardinal Ident = 0;
  std::string Nom;
  Cardinal RangEtablissement = 0;  // 0 for the main one, 1 for the others
  std::string Adresse;
  Cardinal NumeroGenreEtablissement = 0;
  std::string NumeroRNE;  // in the national register
  std::string CP, Ville, TelSecretariat, Fax;
  bool Sensible = false;
  TypeOrigineConstruction OrigineConstruction = OC_NouvelleBase;
  std::string CheminExportationVespalis;
};

class TXiEtablissement : public TXiCX<TypeEtablissement> {
 public:
  explicit TXiEtablissement(TBaseXiCX& base);

  // An empty number is a valid search too: it finds the school that has none.
  Cardinal NumeroArticleDeRNENumero(std::string_view numeroRNE) const { return FIndexParRNE.Trouver(numeroRNE); }
  // No index covers the kind, so this filters on the field.
  TCardinalDynArray NumerosArticlesDeGenreEtablissementNumero(Cardinal genre) const {
    return Filtrer(&R::NumeroGenreEtablissement, genre);
  }

  void InitialiserArticle(R& etablissement) const override;
  bool EstSupprimable(Cardinal numero) const override { return numero != FNumeroEtablissementPrincipal; }

  static std::string NomEtablissementParDefaut();

  NombreSuivi FNumeroEtablissementPrincipal{*this};

  IndexMultiple<&R::RangEtablissement> FIndexParRangEtablissement{*this};
  // Unique even for the empty number, so two schools cannot both lack one.
  IndexUnique<&R::NumeroRNE> FIndexParRNE{*this};
};

std::string LibelleRangEtablissement(Cardinal rang);  // empty above 1
