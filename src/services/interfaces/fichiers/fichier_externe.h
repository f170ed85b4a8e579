#pragma once

#include <filesystem>

#include "domaine/documents/fichier_externe.h"
#include "fondation/objets/multicast_event.h"
#include "liaison/services/service.h"
#include "services/interfaces/fichiers/contenu_fichier.h"

class TNetBase;

// The files that belong to a base: nothing else creates, rewrites, renames or deletes them. Each program has it for its
// own folders, and nobody can call it over the link.
//
// What it does to the disk follows the transaction around it, a trial too. It throws: "Article Inexistant", "Contexte
// d'appel incorrect" for a path that leaves the folder of its kind, a TResultatFichierExterne or an EFichier.
class IServiceFichierExterne : public TServiceInvocable {
 public:
  static constexpr IdentiteService kIdentite{"IServiceFichierExterne", "{44463C4F-FEC3-44CD-BB37-4CEAABCFACB1}"_guid,
                                             kServiceLocal};
  IServiceFichierExterne(TListeProxiesServicesInvocables& liste, IdentiteService identite, TNetBase& netBase);

  // The article and its file. Creations answer the number of the article.
  Cardinal CreerFichier(std::string_view cheminRelatif, Cardinal genre, const ContenuFichier& contenu);
  void RenommerFichier(Cardinal numero, std::string_view nouveauCheminRelatif);
  void EcrireContenu(Cardinal numero, const ContenuFichier& contenu, bool sansMiseAJourArticle);
  void SupprimerFichier(Cardinal numero, bool fichierAbsentAccepte);

  // The article alone.
  Cardinal CreerArticleFichier(std::string_view cheminRelatif, Cardinal genre, std::int64_t taille,
                               std::string_view checksum);
  void MettreAJourTailleEtChecksum(Cardinal numero, const ContenuFichier& contenu);
  void EffacerTailleEtChecksum(Cardinal numero);  // nothing for no article

  // The file alone; false when it cannot be done. A rename replaces nothing and creates no folder.
  bool RenommerFichierPhysique(std::string_view ancienCheminRelatif, std::string_view nouveauCheminRelatif,
                               Cardinal genre);
  bool SupprimerFichierPhysique(Cardinal numero);
  // What no article names, for the kinds that are synchronised and purged and have a folder of their own.
  void SupprimerFichiersObsoletes();

  // While the base does not save its changes, "_SysTransaction" keeps what each file held before its first one. Writing
  // the base empties it.
  void ViderRepertoireTransaction();
  void RestaurerRepertoireTransaction();  // a copy that cannot be written back stays

  // Brings the folders in line with a base that was just loaded. For the owner of the base this finishes or undoes what
  // the end of the program had cut.
  void ApresChargement();

 private:
  using path = std::filesystem::path;

  const TypeFichierExterne& Article(Cardinal numero) const;
  path Chemin(Cardinal genre, std::string_view cheminRelatif) const;  // empty when that is no place for a file
  path ControlerAvantEcriture(Cardinal genre, std::string_view cheminRelatif) const;
  path RepertoireTransaction() const;
  void SauverCopieTransaction(Cardinal numero);
  void SignalerAbsents() const;

  TNetBase& FNetBase;
  TXiFichierExterne& FTableFichierExterne;
  AbonnementEvenement FSurEcritureBase;
};
