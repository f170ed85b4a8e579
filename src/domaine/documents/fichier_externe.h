#pragma once

#include "domaine/documents/configuration_fichier_externe.h"
#include "domaine/table.h"

// A file that belongs to the base but lies beside it.
struct TypeFichierExterne {
  Cardinal Ident = 0;
  Cardinal Genre = 0;         // a TypeGenreFichierExterne, or one that this program does not know
  std::string CheminRelatif;  // in the folder of its kind, as others wrote it: go through CheminComplet
  std::int64_t Taille = 0;
  std::string Checksum;  // MD5 in upper-case hexadecimal
};

class TXiFichierExterne : public TXiCX<TypeFichierExterne> {
 public:
  using path = std::filesystem::path;

  explicit TXiFichierExterne(TBaseXiCX& base);

  Cardinal NumeroArticleDeGenreEtCheminRelatif(Cardinal genre, std::string_view cheminRelatif) const {
    return FIndexParGenreEtCheminRelatif.Trouver(genre, cheminRelatif);
  }
  bool FichierExisteDejaEnBase(Cardinal genre, std::string_view cheminRelatif) const {
    return NumeroArticleDeGenreEtCheminRelatif(genre, cheminRelatif) != 0;
  }
  TCardinalDynArray GetListeFichiersExternesDuGenre(Cardinal genre) const {
    return FIndexParGenreEtCheminRelatif.Lister(genre);
  }
  TCardinalDynArray GetListeFichiersExternesObsoletesDuGenre(Cardinal genre) const;  // those missing on the disk
  Cardinal Rang(Cardinal numero) const { return FIndexParGenreEtCheminRelatif.RangDuNumero(numero); }

  // Folders. They are asked for when they are first needed, and again once the base has another name.
  void SetInstanciateurConfiguration(TInstanciateurConfigurationFichierExterne instanciateur);
  void ResetConfiguration(const path& nomBase);
  const std::map<Cardinal, TInfosGenreFichierExterne>& GetAssociationGenreInformations() const;
  path GetRacineRepertoireTransaction() const { return Configuration().RacineRepertoireTransaction; }
  // Empty for a kind without a folder.
  path GetRepertoireRacinePourGenre(Cardinal genre) const;
  path GetSousRepertoireGenrePourGenre(Cardinal genre) const;
  path GetRepertoireRacinePrincipalPourGenre(Cardinal genre) const;
  std::vector<Cardinal> GetListeGenreFichiersExternes(TypeOptionGenreFichierExterne option) const;
  bool EstUnFichierExterneASynchroniser(Cardinal numero) const;
  bool ExisteFichiersExternesASynchroniser() const {
    return !GetListeGenreFichiersExternes(OGFEX_ASynchroniser).empty();
  }

  // Where a file lies. Empty for an unknown article or kind, and for a relative path, with "\" or "/", that leads out
  // of its folder.
  path CheminComplet(Cardinal numero) const;
  path CheminComplet(Cardinal genre, std::string_view cheminRelatif) const;
  enum class TypeRepertoireGenre { Sans, Avec };
  path CheminRelatif(Cardinal numero, TypeRepertoireGenre repertoireGenre) const;
  static path MakeCheminRelatif(const path& cheminComplet, const path& racine) {
    return cheminComplet.lexically_relative(racine);
  }
  std::string NomFichier(Cardinal numero) const;

  std::int64_t TailleFichier(Cardinal numero) const;
  std::int64_t TailleFichierSurDisque(Cardinal numero) const;
  // The content, when it is what the base knows; otherwise throws a TResultatFichierExterne.
  Octets GetStream(Cardinal numero) const;
  // Whether the disk holds what the base knows; nothing when the file cannot be read.
  std::optional<bool> FichierSynchroneBase(Cardinal numero) const;

  // What an article about to replace this one means for the file.
  bool LeFichierPhysiqueExterneAEteModifie(Cardinal numero, const R& nouveau) const;
  bool LeFichierPhysiqueExterneAEteRenomme(Cardinal numero, const R& nouveau) const;

  IndexUnique<&R::Genre, &R::CheminRelatif> FIndexParGenreEtCheminRelatif{*this};

 private:
  const TConfigurationFichierExterne& Configuration() const;
  const TInfosGenreFichierExterne* InfosGenre(Cardinal genre) const;

  path FNomBase;
  TInstanciateurConfigurationFichierExterne FInstanciateurConfiguration;
  mutable std::optional<TConfigurationFichierExterne> FConfiguration;
};
