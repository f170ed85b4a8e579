/*
 * Defines the record of a short message model and the table that finds it by recipient, category
 * and label. The searches hand over to three indexes that are members of the table: two are unique
 * and find one record, the third lists a whole group.
 */
#pragma once

#include "domaine/documents/message.h"
#include "domaine/table.h"

// A short message to send to teachers, students or parents.
struct TypeSMSType {
  Cardinal Ident = 0;
  Integer OrigineCreation = OCSMST_Utilisateur;
  Integer GenreDestinataire = 0, Categorie = 0;
  std::string Libelle, Texte;
  bool ProposeParDefaut = false;
  TypeProduitsMessage ProduitsUtilisateurs;
  Integer OptionsVisibilite = 0;
};

// A label serves once for each kind of recipient, and once in each category.
class TXiSMSTypeCX : public TXiCX<TypeSMSType> {
 public:
  explicit TXiSMSTypeCX(TBaseXiCX& base);

  // Both keys must match; the category plays no part.
  Cardinal NumeroArticleDeDestinataireEtLibelle(TypeGenreIndividuMessage genre, std::string_view libelle) const {
    return FIndexParDestinataireEtLibelle.Trouver(genre, libelle);
  }
  Cardinal NumeroArticleDeCategorieEtLibelle(TypeCategorieMessage categorie, std::string_view libelle) const {
    return FIndexParCategorieEtLibelle.Trouver(categorie, libelle);
  }
  TCardinalDynArray NumerosArticlesGenreDestinataireEtCategorie(TypeGenreIndividuMessage genre,
                                                                TypeCategorieMessage categorie) const {
    // Libelle is the third key of this index, so the numbers come in label order.
    return FIndexParDestinataireCategorieEtLibelle.Lister(genre, categorie);
  }
  bool AvecUnArticleProposeParDefautGenreDestinataireEtCategorie(TypeGenreIndividuMessage genre,
                                                                 TypeCategorieMessage categorie) const;

  // The record holds a plain Integer; the cast gives the enum type that the searches take.
  static TypeCategorieMessage Categorie(const R& sms) { return static_cast<TypeCategorieMessage>(sms.Categorie); }
  static TypeGenreIndividuMessage GenreDestinataire(const R& sms) {
    return static_cast<TypeGenreIndividuMessage>(sms.GenreDestinataire);
  }

  IndexUnique<&R::GenreDestinataire, &R::Libelle> FIndexParDestinataireEtLibelle{*this};
  // The recipient is not in this key: a label used in a category for teachers cannot be used there
  // again for students.
  IndexUnique<&R::Categorie, &R::Libelle> FIndexParCategorieEtLibelle{*this};
  IndexMultiple<&R::GenreDestinataire, &R::Categorie, &R::Libelle> FIndexParDestinataireCategorieEtLibelle{*this};

 protected:
  void ApresLecture(R& sms, ContexteLecture& contexte) const override;
};
