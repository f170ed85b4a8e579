#pragma once

#include <optional>

#include "regles/web/xml_donnees_produit.h"

class TBaseXiCX;

// The records of the tables whose articles browsers hear of.
struct TypeAbsenceEleve;
struct TypeCalendrier;
struct TypeCours;
struct TypeDemandeReservation;
struct TypeDocumentJoint;
struct TypeEleve;
struct TypeFamille;
struct TypeMatiere;
struct TypeProgramme;
struct TypeProgrammeContenu;
struct TypeRessource;
struct TypeSite;
struct TypeSousFamille;
struct TypeTypologieCours;

// The number of an article in the table whose records are R. Numbers of two tables do not mix, and the Ident that
// travels is another type.
//
//   for (const Num<TypeSite> site : base.Site.FIndexParNom.NumerosArticles()) {
//     x.CreerCategorie("Site", {.N = site.Ident(base), .L = site.Libelle(base)});
//   }
template <typename R>
class Num {
 public:
  constexpr Num(Cardinal numero = 0) : FNumero(numero) {}
  constexpr operator Cardinal() const { return FNumero; }

  // For N, L and P of an element. Of no article: 0, an empty text, 0.
  TypeIdent Ident(const TBaseXiCX& base) const;
  std::string Libelle(const TBaseXiCX& base) const;
  Cardinal Rang(const TBaseXiCX& base) const;  // in the order in which such articles are shown

  // The article that an element names by its N; 0 when there is none.
  static Num Lire(const TBaseXiCX& base, pugi::xml_node categorie);

 private:
  Cardinal FNumero;
};

// Whose pages a browser shows: a student, by his number in their table, or a resource.
struct RessourceInternet {
  TypeHttpRessourceInternet Genre = RessourceInternetEnseignants;
  Cardinal Numero = 0;

  TypeIdent Ident(const TBaseXiCX& base) const;
  std::string Libelle(const TBaseXiCX& base) const;
  // Nothing unless somebody of that kind bears the ident.
  static std::optional<RessourceInternet> Trouver(const TBaseXiCX& base, Cardinal genre, Cardinal ident);
  // The one that an element names by its G and its N.
  static std::optional<RessourceInternet> Lire(const TBaseXiCX& base, pugi::xml_node categorie);
};
