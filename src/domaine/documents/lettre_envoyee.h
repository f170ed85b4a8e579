/*
 * Holds what is known of a sent letter and the table that finds such letters again. The record
 * keeps names and the template's label beside the numbers, so a letter can be described without
 * looking up the person or the template. Searches go through an index whose leading keys match the
 * question. Kinds and categories stay plain Integers in the record, and the static helpers turn
 * them into enumerations for callers.
 */
#pragma once

#include "domaine/documents/message.h"
#include "domaine/table.h"

// A letter that was sent. Names are those of that day; numbers are of teachers, students or guardians, by the kind.
struct TypeLettreEnvoyee {
  Cardinal Ident = 0;
  Integer GenreDestinataire = 0;
  std::string NomDestinataire;
  Cardinal NumeroDestinataire = 0;
  Integer GenreCible = 0;  // the person concerned
  std::string NomCible, NomClasseCible;
  Cardinal NumeroCible = 0;
  Integer Categorie = 0;
  TDateTime DateEnvoi;
  Cardinal NumeroFichierExterne = 0;
  std::string LibelleLettreType;
  Cardinal NumeroLettreType = 0;
  TypeProduitMessage ProduitEnvoyeur = PQO_CX;
};

class TXiLettreEnvoyeeCX : public TXiCX<TypeLettreEnvoyee> {
 public:
  explicit TXiLettreEnvoyeeCX(TBaseXiCX& base);

  // No index starts with the external file, so this one goes through Filtrer.
  TCardinalDynArray NumerosArticlesDeFichierExterneNumero(Cardinal fichier) const {
    return Filtrer(&R::NumeroFichierExterne, fichier);
  }
  TCardinalDynArray NumerosArticlesDeLettreTypeNumero(Cardinal lettreType) const {
    return FIndexParLettreType.Lister(lettreType);
  }
  // Both dates included; by number, not by date.
  TCardinalDynArray NumerosArticlesGenreDestinataireEntreDeuxDates(TypeGenreIndividuMessage genre, TDateTime debut,
                                                                   TDateTime fin) const;
  TCardinalDynArray NumerosArticlesGenreDestinataire(TypeGenreIndividuMessage genre) const {
    return FIndexParGenreDestinataireEtDateEnvoi.Lister(genre);
  }
  // A number designates a person only together with the kind: teacher 12 and student 12 are two
  // people. The index has the kind first, hence the swapped arguments.
  TCardinalDynArray NumerosArticlesDestinataireNumeroEtGenre(Cardinal numero, TypeGenreIndividuMessage genre) const {
    return FIndexParGenreDestinataireEtDestinataire.Lister(genre, numero);
  }
  TCardinalDynArray NumerosArticlesCibleNumeroEtGenre(Cardinal numero, TypeGenreIndividuMessage genre) const;
  bool AvecArticleNumero(Cardinal numero) const;  // the base knows its document

  // The cast checks no range: a stored 3 comes out as 3, which is no enumerator, so a switch on
  // the result needs a default.
  static TypeCategorieMessage Categorie(const R& lettre) { return static_cast<TypeCategorieMessage>(lettre.Categorie); }
  static TypeGenreIndividuMessage GenreDestinataire(const R& lettre) {
    return static_cast<TypeGenreIndividuMessage>(lettre.GenreDestinataire);
  }
  static TypeGenreIndividuMessage GenreCible(const R& lettre) {
    return static_cast<TypeGenreIndividuMessage>(lettre.GenreCible);
  }

  // These initialisers run after the base class is constructed, so each index receives a table
  // that already exists.
  IndexMultiple<&R::NumeroLettreType> FIndexParLettreType{*this};
  IndexMultiple<&R::GenreDestinataire, &R::DateEnvoi> FIndexParGenreDestinataireEtDateEnvoi{*this};
  IndexMultiple<&R::GenreDestinataire, &R::NumeroDestinataire> FIndexParGenreDestinataireEtDestinataire{*this};
  IndexMultiple<&R::ProduitEnvoyeur, &R::DateEnvoi> FIndexParProduitEnvoyeurEtDateEnvoi{*this};
  IndexMultiple<&R::GenreCible, &R::NumeroCible> FIndexParGenreCibleEtCible{*this};

 protected:
  void ApresLecture(R& lettre, ContexteLecture& contexte) const override;
};
