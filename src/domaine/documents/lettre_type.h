#pragma once

#include <filesystem>

#include "domaine/documents/message.h"
#include "domaine/table.h"

// A letter to write to teachers, students or parents: a document with fields to fill in.
struct TypeLettreType {
  Cardinal Ident = 0;
  Integer OrigineCreation = OCLT_Utilisateur;
  std::string Libelle;
  Integer Categorie = 0;
  Cardinal IdentLettreTypeSuivante = 0;  // an Ident: the letter that follows when nobody answers
  Cardinal DelaiLettreTypeSuivante = 0;
  Cardinal NumeroFichierExterne = 0;
  TDateTime DateCreation;
  Integer GenreDestinataire = 0, GenreCible = 0;  // who gets it, whom it is about
  bool ProposeeParDefaut = false;
  TypeProduitsMessage ProduitsUtilisateurs;
  Integer OptionsVisibilite = 0;
  bool FichierPresent = false;
  bool EstExtrait = false;  // not stored
};

class TXiLettreTypeCX : public TXiCX<TypeLettreType> {
 public:
  explicit TXiLettreTypeCX(TBaseXiCX& base);

  Cardinal NumeroArticleDeLibelleEtDestinataire(std::string_view libelle, TypeGenreIndividuMessage genre) const {
    return FIndexParLibelleEtDestinataire.Trouver(libelle, genre);
  }
  TCardinalDynArray NumerosArticlesDeFichierExterneNumero(Cardinal fichier) const {
    return Filtrer(&R::NumeroFichierExterne, fichier);
  }
  TCardinalDynArray NumerosArticlesDIdentLettreTypeSuivanteNumero(Cardinal ident) const {
    return Filtrer(&R::IdentLettreTypeSuivante, ident);
  }

  // By recipient, then category, then label.
  TCardinalDynArray NumerosArticlesGenreDestinataire(TypeGenreIndividuMessage genre) const {
    return FIndexParDestinataireCategorieEtLibelle.Lister(genre);
  }
  TCardinalDynArray NumerosArticlesGenreDestinataireEtCategorie(TypeGenreIndividuMessage genre,
                                                                TypeCategorieMessage categorie) const {
    return FIndexParDestinataireCategorieEtLibelle.Lister(genre, categorie);
  }
  TCardinalDynArray NumerosArticlesGenreDestinataireEtCategories(TypeGenreIndividuMessage genre,
                                                                 const TypeCategoriesMessage& categories) const {
    return NumerosArticlesGenresDestinataireEtCategories({genre}, categories);
  }
  TCardinalDynArray NumerosArticlesGenresDestinataireEtCategories(const TypeGenresIndividuMessage& genres,
                                                                  const TypeCategoriesMessage& categories) const;
  bool AvecUnArticleProposeParDefautGenreDestinataireEtCategorie(TypeGenreIndividuMessage genre,
                                                                 TypeCategorieMessage categorie) const;

  // Whether the base knows the document of a template, or a document of that name.
  bool AvecArticleNumero(Cardinal numero) const;
  bool AvecNomFichier(std::string_view nomFichier) const;
  bool AvecFichierPresentArticleNumero(Cardinal numero) const;

  // Those that this program made stay as they are.
  bool EstModifiable(Cardinal numero) const override;
  bool EstSupprimable(Cardinal numero) const override { return EstModifiable(numero); }

  static TypeCategorieMessage Categorie(const R& lettre) { return static_cast<TypeCategorieMessage>(lettre.Categorie); }
  static TypeGenreIndividuMessage GenreDestinataire(const R& lettre) {
    return static_cast<TypeGenreIndividuMessage>(lettre.GenreDestinataire);
  }
  static TypeOptionsVisibiliteMessage OptionsVisibilite(const R& lettre) {
    return CardinalEnOptionsVisibiliteMessage(lettre.OptionsVisibilite);
  }

  // The program's own letters lie there; a new base gets them through the service of letters, which stores the
  // documents too. It answers the number of the template.
  static std::filesystem::path CheminCourrierApplication();
  std::filesystem::path DossierDuCourrier = CheminCourrierApplication();
  using TCreation = std::function<Cardinal(const R& lettre, const std::string& nomFichier, const Octets& document)>;
  void SetCreation(TCreation creation) { FCreation = std::move(creation); }
  const TCreation& Creation() const { return FCreation; }

  IndexMultiple<&R::Libelle> FIndexParLibelle{*this};
  IndexUnique<&R::Libelle, &R::GenreDestinataire> FIndexParLibelleEtDestinataire{*this};
  IndexMultiple<&R::Categorie, &R::Libelle> FIndexParCategorieEtLibelle{*this};
  IndexMultiple<&R::GenreDestinataire, &R::Categorie, &R::Libelle> FIndexParDestinataireCategorieEtLibelle{*this};
  IndexMultiple<&R::GenreDestinataire, &R::OrigineCreation> FIndexParDestinataireEtOrigineCreation{*this};

 protected:
  void ApresLecture(R& lettre, ContexteLecture& contexte) const override;

 private:
  TCreation FCreation;
};
