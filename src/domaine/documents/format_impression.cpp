/*
 * Declares the print formats, each tied to an external file, and converts between formats and file
 * names. Models are looked up by a plain name, the format of a user by the relative path of his
 * file.
 */
#include "domaine/documents/format_impression.h"

#include "moteur/fichiers/fichiers_base.h"

TXiFormatImpression::TXiFormatImpression(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiFormatImpression", "FIM")
                      .champ("Ident", &R::Ident)
                      .champ("NomDuFormat", &R::NomDuFormat)
                      .champ("GenreFormat", &R::GenreFormat)
                      .ref("NumeroFichierExterne", &R::NumeroFichierExterne, "TXiFichierExterne", Nul::Interdit)
                      .champ("DateModification", &R::DateModification)
                      .fichier(".FIM")
                      .existeDepuis({7, 0, 0})) {}

Cardinal TXiFormatImpression::GetNumeroFormatPerso(Cardinal genreUtilisateur, Cardinal identUtilisateur) const {
  // As every program of the school names it: "UTILISATEURS\01_0000012C.imp".
  std::string nom = NomRelatifFichierImpressionUtilisateur(genreUtilisateur, identUtilisateur).string();
  // A path may come out with "/" depending on the platform, while the index holds names with a
  // backslash; without this step the format would not be found.
  std::ranges::replace(nom, '/', '\\');
  return NumeroArticleDeGenreEtNomDuFormat(GFI_FormatPerso, nom);
}

std::string TXiFormatImpression::ConstruireNomFichier(std::string_view nom, TypeGenreFormatImpression genre) {
  // A model named "Notes" becomes "Notes.mimp". The name of a user's format is already that of a
  // file and stays as it is.
  return std::string(nom) + (genre == GFI_Modele ? ".mimp" : "");
}

std::string TXiFormatImpression::ConstruireNomFichierDeFormatNumero(Cardinal numero) const {
  const R* format = TryGet(numero);
  return format ? ConstruireNomFichier(format->NomDuFormat, format->GenreFormat) : std::string();
}
