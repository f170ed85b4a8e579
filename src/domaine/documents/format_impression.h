#pragma once

#include "domaine/table.h"

enum TypeGenreFormatImpression : std::uint8_t { GFI_Modele, GFI_FormatPerso };

// The layout of a printed document: a model for everybody, or what one user prefers.
struct TypeFormatImpression {
  Cardinal Ident = 0;
  std::string NomDuFormat;  // of a user: that of his file
  TypeGenreFormatImpression GenreFormat = GFI_Modele;
  Cardinal NumeroFichierExterne = 0;
  TDateTime DateModification;
};

class TXiFormatImpression : public TXiCX<TypeFormatImpression> {
 public:
  explicit TXiFormatImpression(TBaseXiCX& base);

  Cardinal NumeroArticleDeGenreEtNomDuFormat(TypeGenreFormatImpression genre, std::string_view nom) const {
    return FIndexParGenreEtNomDuFormat.Trouver(genre, nom);
  }
  Cardinal NumeroArticleDeGenreEtDateModificationEtNomDuFormat(TypeGenreFormatImpression genre, std::string_view nom,
                                                               TDateTime date) const {
    return FIndexParGenreEtDateModificationEtNomDuFormat.Trouver(genre, date, nom);
  }
  TCardinalDynArray NumerosArticlesDeFichierExterneNumero(Cardinal fichier) const {
    return Filtrer(&R::NumeroFichierExterne, fichier);
  }

  // The format of a user of the user base, by his kind and Ident there; 0 when he has none.
  Cardinal GetNumeroFormatPerso(Cardinal genreUtilisateur, Cardinal identUtilisateur) const;
  Cardinal GetNumeroModeleDeNom(std::string_view nom) const {
    return NumeroArticleDeGenreEtNomDuFormat(GFI_Modele, nom);
  }
  TCardinalDynArray GetListeModeles() const {
    return FIndexParGenreEtDateModificationEtNomDuFormat.Lister(GFI_Modele);
  }  // the latest first

  static std::string ConstruireNomFichier(std::string_view nom, TypeGenreFormatImpression genre);
  std::string ConstruireNomFichierDeFormatNumero(Cardinal numero) const;  // empty when there is none

  IndexUnique<&R::GenreFormat, &R::NomDuFormat> FIndexParGenreEtNomDuFormat{*this};
  IndexUnique<&R::GenreFormat, Decroissant<&R::DateModification>, &R::NomDuFormat>
      FIndexParGenreEtDateModificationEtNomDuFormat{*this};
};
