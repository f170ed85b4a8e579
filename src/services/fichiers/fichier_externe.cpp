/*
 * Keeps external files and the articles that describe them in step. An operation on both opens a
 * transaction, changes the article, then the disk through DisqueTransactionnel, and commits last,
 * so that a refusal or an error leaves before the commit. When the base does not save its
 * modifications as they come, the former content of a file is first copied to a transaction
 * folder. Loading the base puts these copies back, and writing it empties the folder. Loading also
 * resumes interrupted changes, reports missing files and purges files without an article.
 */
#include "services/interfaces/fichiers/fichier_externe.h"

#include <fmt/ranges.h>

#include <set>
#include <span>

#include "domaine/documents/resultat_fichier_externe.h"
#include "moteur/netbase/net_base.h"
#include "plateforme/fichiers/fichiers.h"
#include "plateforme/textes.h"
#include "services/fichiers/disque_transactionnel.h"
#include "services/fichiers/reprise.h"
#include "services/service_cx.h"

namespace fs = std::filesystem;

namespace {

constexpr Texte RS_DossierAbsent{
    "ServiceFichierExterne_RS_DossierAbsent",
    "Un dossier de la base manque, et ses documents ne s'ouvriront pas : remettez-le depuis une sauvegarde, puis "
    "relancez le serveur."};
constexpr Texte RS_FichiersAbsents{
    "ServiceFichierExterne_RS_FichiersAbsents",
    "Il manque des fichiers de la base, et ces documents ne s'ouvriront pas : remettez-les depuis une sauvegarde, puis "
    "relancez le serveur."};
constexpr Texte RS_EtAutres{"ServiceFichierExterne_RS_EtAutres", "%s et %d autre(s)"};

constexpr std::size_t kAbsentsNommes = 100;

// In bytes. Each folder of a path is made by a call of its own, with a copy of the path.
constexpr std::size_t kTailleMaxChemin = 1024;

// Made anew for each use, because it holds a pointer to the transaction current at that moment.
DisqueTransactionnel DisqueDe(const TNetBase& netBase) { return DisqueTransactionnel(netBase.TransactionCourante()); }

// One spelling for each file, so that the table's key keeps two articles from sharing one.
std::string CheminStocke(std::string_view cheminRelatif) {
  std::string chemin(cheminRelatif);
  // For example, "cours/plan.pdf" and "cours\plan.pdf" are both stored as the second.
  std::ranges::replace(chemin, '/', '\\');
  return chemin;
}

// It is that folder, or lies in it. Some volumes ignore letter case.
bool EstDansLeDossier(const fs::path& chemin, const fs::path& dossier) {
  // The empty part adds a final separator, so that the prefix test compares whole names:
  // /base/doc/ does not begin /base/documents/, while a folder does lie in itself. Normalising
  // removes "." and ".." from the text alone, without following links.
  const auto forme = [](const fs::path& p) {
    return MajusculesAscii((fs::absolute(p) / "").lexically_normal().native());
  };
  return forme(chemin).starts_with(forme(dossier));
}

// None when it cannot be read.
std::vector<fs::path> EntreesDuDossier(const fs::path& dossier) {
  std::vector<fs::path> entrees;
  std::error_code erreur;
  // The entries are gathered before the caller erases any, so that erasing does not disturb the
  // walk. An error on the way ends it with those read so far.
  for (fs::directory_iterator entree(dossier, erreur), fin; !erreur && entree != fin; entree.increment(erreur)) {
    entrees.push_back(entree->path());
  }
  return entrees;
}

// Follows no link. The folder itself stays.
void PurgerRepertoire(const fs::path& dossier, const std::set<fs::path>& aGarder) {
  if (EstFichierOuLien(dossier)) return;
  for (const fs::path& entree : EntreesDuDossier(dossier)) {
    PurgerRepertoire(entree, aGarder);
    // What an entry contains has been purged by now, so a folder goes if it is empty and stays if
    // it still holds a kept file. Paths are compared as spelled: those in aGarder must start from
    // the same root as dossier.
    if (!aGarder.contains(entree)) TryEffacer(entree);
  }
}

// Without a folder of its own a kind lies among other things, as the files of the browser client.
bool EstAPurger(const TInfosGenreFichierExterne& infos) {
  // The purge erases whatever no article names, so the kind must ask for it with both options, and
  // its folder must not be the main one or one that contains it.
  const fs::path& principal = infos.FRepertoireRacinePrincipal;
  return infos.FOptions.Contient(OGFEX_ASynchroniser) && infos.FOptions.Contient(OGFEX_SuppressionFichiersObsoletes) &&
         !principal.empty() && !EstDansLeDossier(principal, infos.GetRepertoireRacine());
}

// 0 for a name that is no number.
Cardinal IdentDeLaCopie(const fs::path& copie) { return EnNombre<Cardinal>(copie.filename().native()).value_or(0); }

}  // namespace

IServiceFichierExterne::IServiceFichierExterne(TListeProxiesServicesInvocables& liste, IdentiteService identite,
                                               TNetBase& netBase)
    : TServiceInvocable(liste, identite),
      FNetBase(netBase),
      FTableFichierExterne(dynamic_cast<TBaseXiCX&>(netBase.BaseXi()).FichierExterne),
      FSurEcritureBase(netBase.Evenements().Add([this](TNetBase& ecrite, TypeEvenementNetBase evenement) {
        // Once the base is written, the copies of earlier content no longer belong to its saved
        // state. A base marked as a copy that does not own its files leaves them alone.
        if (evenement == evt_FinEcritureBase && !ecrite.GetEtatsBase()[ebCopieNonProprietaire]) {
          ViderRepertoireTransaction();
        }
      })) {}

const TypeFichierExterne& IServiceFichierExterne::Article(Cardinal numero) const {
  const TypeFichierExterne* fichier = FTableFichierExterne.TryGet(numero);
  if (!fichier) Refuser<TResultatBaseArticleInexistant>(&FTableFichierExterne);
  return *fichier;
}

// The folder of one kind may hold those of others: they are not its own.
fs::path IServiceFichierExterne::Chemin(Cardinal genre, std::string_view cheminRelatif) const {
  // An empty answer means that the path is refused.
  if (cheminRelatif.size() > kTailleMaxChemin) return {};
  const path chemin = FTableFichierExterne.CheminComplet(genre, cheminRelatif);
  if (chemin.empty()) return {};
  const path racine = FTableFichierExterne.GetRepertoireRacinePourGenre(genre);
  // Suppose kind A has /docs and kind B has /docs/photos. For A, photos/x.jpg is refused, since it
  // enters B's folder while A's root lies outside it. For B, the same file is accepted: it lies in
  // A's folder, but so does B's own root.
  const auto empiete = [&](const path& dossier) {
    return !dossier.empty() && EstDansLeDossier(chemin, dossier) && !EstDansLeDossier(racine, dossier);
  };
  for (const auto& [autre, infos] : FTableFichierExterne.GetAssociationGenreInformations()) {
    if (autre != genre && empiete(infos.GetRepertoireRacine())) return {};
  }
  return empiete(RepertoireTransaction()) ? path() : chemin;
}

fs::path IServiceFichierExterne::ControlerAvantEcriture(Cardinal genre, std::string_view cheminRelatif) const {
  path chemin = Chemin(genre, cheminRelatif);
  // Writing refuses an empty path here. Deleting calls Chemin directly, and an empty path then
  // counts as a file that is not there.
  VerifierContexte(!chemin.empty());
  return chemin;
}

// --- Articles and files. The article comes first: it may refuse.

Cardinal IServiceFichierExterne::CreerFichier(std::string_view cheminRelatif, Cardinal genre,
                                              const ContenuFichier& contenu) {
  const auto transaction = FNetBase.CreerTransaction(false);
  const Cardinal numero = CreerArticleFichier(cheminRelatif, genre, std::ssize(contenu.Vue), contenu.Checksum());
  // True, because the article has just received this size and checksum, and a new file has no
  // former content to keep.
  EcrireContenu(numero, contenu, true);
  transaction->Commit();
  return numero;
}

void IServiceFichierExterne::RenommerFichier(Cardinal numero, std::string_view nouveauCheminRelatif) {
  // A copy, not a reference: the article's path is changed below, and the old one is still needed
  // to rename the file.
  const TypeFichierExterne ancien = Article(numero);
  const std::string nouveau = CheminStocke(nouveauCheminRelatif);
  ControlerAvantEcriture(ancien.Genre, nouveau);
  const auto transaction = FNetBase.CreerTransaction(false);
  // Taken before anything changes, while the article still leads to the file under its old name.
  SauverCopieTransaction(numero);
  FTableFichierExterne.Modifier(numero, [&](TypeFichierExterne& fichier) { fichier.CheminRelatif = nouveau; });
  if (!RenommerFichierPhysique(ancien.CheminRelatif, nouveau, ancien.Genre)) {
    TResultatFichierExterne::RaiseException(CRFEX_ErreurRenommageFichierPhysique);
  }
  // Before the base is: documents may have a volume of their own.
  SynchroniserFichier(Chemin(ancien.Genre, nouveau).parent_path());
  transaction->Commit();
}

void IServiceFichierExterne::EcrireContenu(Cardinal numero, const ContenuFichier& contenu, bool sansMiseAJourArticle) {
  const TypeFichierExterne& fichier = Article(numero);
  const path chemin = ControlerAvantEcriture(fichier.Genre, fichier.CheminRelatif);
  // The caller vouches for the article here: neither its size and checksum nor the copy for the
  // transaction folder is dealt with.
  if (sansMiseAJourArticle) return DisqueDe(FNetBase).Ecrire(chemin, contenu);
  const auto transaction = FNetBase.CreerTransaction(false);
  SauverCopieTransaction(numero);
  MettreAJourTailleEtChecksum(numero, contenu);
  DisqueDe(FNetBase).Ecrire(chemin, contenu);
  transaction->Commit();
}

void IServiceFichierExterne::SupprimerFichier(Cardinal numero, bool fichierAbsentAccepte) {
  const TypeFichierExterne& fichier = Article(numero);
  // Worked out now, since the article that gives it is destroyed before the file is removed.
  const path chemin = Chemin(fichier.Genre, fichier.CheminRelatif);
  const auto transaction = FNetBase.CreerTransaction(false);
  SauverCopieTransaction(numero);
  FTableFichierExterne.DetruireCS(numero);
  // An accepted absence must be a real one: a file that still stands there could not be moved
  // aside, and that remains an error.
  if (!DisqueDe(FNetBase).Supprimer(chemin) && (!fichierAbsentAccepte || EstFichierOuLien(chemin))) {
    TResultatFichierExterne::RaiseException(CRFEX_ErreurSuppressionFichierPhysique);
  }
  transaction->Commit();
}

// --- Articles alone

Cardinal IServiceFichierExterne::CreerArticleFichier(std::string_view cheminRelatif, Cardinal genre,
                                                     std::int64_t taille, std::string_view checksum) {
  ControlerAvantEcriture(genre, cheminRelatif);
  return FTableFichierExterne.Creer([&](TypeFichierExterne& fichier) {
    fichier.Genre = genre;
    fichier.CheminRelatif = CheminStocke(cheminRelatif);
    fichier.Taille = taille;
    fichier.Checksum = checksum;
  });
}

void IServiceFichierExterne::MettreAJourTailleEtChecksum(Cardinal numero, const ContenuFichier& contenu) {
  TypeFichierExterne fichier = Article(numero);
  fichier.Taille = std::ssize(contenu.Vue);
  fichier.Checksum = contenu.Checksum();
  FTableFichierExterne.ModifierCS(numero, std::move(fichier));
}

void IServiceFichierExterne::EffacerTailleEtChecksum(Cardinal numero) {
  if (!FTableFichierExterne.Existe(numero)) return;
  FTableFichierExterne.Modifier(numero, [](TypeFichierExterne& fichier) {
    fichier.Taille = 0;
    fichier.Checksum = "";
  });
}

// --- Files alone

bool IServiceFichierExterne::RenommerFichierPhysique(std::string_view ancienCheminRelatif,
                                                     std::string_view nouveauCheminRelatif, Cardinal genre) {
  // A path refused by Chemin arrives empty, and Renommer answers false to it before touching the
  // disk.
  return DisqueDe(FNetBase).Renommer(Chemin(genre, ancienCheminRelatif), Chemin(genre, nouveauCheminRelatif));
}

bool IServiceFichierExterne::SupprimerFichierPhysique(Cardinal numero) {
  const TypeFichierExterne* fichier = FTableFichierExterne.TryGet(numero);
  return fichier && DisqueDe(FNetBase).Supprimer(Chemin(fichier->Genre, fichier->CheminRelatif));
}

void IServiceFichierExterne::SupprimerFichiersObsoletes() {
  for (const auto& [genre, infos] : FTableFichierExterne.GetAssociationGenreInformations()) {
    if (!EstAPurger(infos)) continue;
    std::set<path> connus;
    // Articles of every kind are gathered, not only of this one, because the folder of one kind
    // may hold those of others, whose files must survive.
    for (const Cardinal numero : FTableFichierExterne.Numeros())
      connus.insert(FTableFichierExterne.CheminComplet(numero));
    PurgerRepertoire(infos.GetRepertoireRacine(), connus);
  }
}

// --- What the files held when the base was last saved

fs::path IServiceFichierExterne::RepertoireTransaction() const {
  const path racine = FTableFichierExterne.GetRacineRepertoireTransaction();
  return racine.empty() ? path() : racine / "_SysTransaction";
}

void IServiceFichierExterne::SauverCopieTransaction(Cardinal numero) {
  if (FNetBase.ControleBase().SauverModifications() || RepertoireTransaction().empty()) return;
  // Named after the article's Ident, which RestaurerRepertoireTransaction turns back into a
  // number.
  const path copie = RepertoireTransaction() / std::to_string(Article(numero).Ident);
  if (EstFichierOuLien(copie)) return;  // the oldest one is that of the saved base
  Octets contenu;
  try {
    contenu = FTableFichierExterne.GetStream(numero);
  } catch (const EResultat&) {
    return;  // missing or altered: nothing worth keeping
  }
  // Written under the current transaction, so that a rollback takes the copy away along with the
  // change that called for it.
  DisqueDe(FNetBase).Ecrire(copie, contenu);
}

// Without a transaction folder the path is empty, no entry is found and nothing is erased.
void IServiceFichierExterne::ViderRepertoireTransaction() { PurgerRepertoire(RepertoireTransaction(), {}); }

void IServiceFichierExterne::RestaurerRepertoireTransaction() {
  std::set<path> enSouffrance;
  for (const path& copie : EntreesDuDossier(RepertoireTransaction())) {
    const Cardinal numero = FTableFichierExterne.IdentEnNumero(IdentDeLaCopie(copie));
    // An entry that leads to no article, or that is a folder, is passed over here and goes with
    // the purge below.
    if (numero == 0 || !EstFichierOuLien(copie)) continue;
    try {
      // True, because the loaded article already describes this content, and a new copy of what is
      // being replaced must not be made.
      EcrireContenu(numero, LireFichier(copie), true);
    } catch (const std::exception& erreur) {
      FNetBase.Journaliser(copie.native(), TexteComplet(erreur));
      // One failure does not stop the others: the copy is logged and kept out of the purge, since
      // it may be the only one with that content.
      enSouffrance.insert(copie);
    }
  }
  PurgerRepertoire(RepertoireTransaction(), enSouffrance);
}

void IServiceFichierExterne::SignalerAbsents() const {
  std::vector<std::string> absents;
  for (const auto& [genre, infos] : FTableFichierExterne.GetAssociationGenreInformations()) {
    const TCardinalDynArray numeros = FTableFichierExterne.GetListeFichiersExternesDuGenre(genre);
    std::error_code erreur;
    // A missing folder is logged once in place of each file in it, and not at all when no article
    // needs it.
    if (!numeros.empty() && !fs::is_directory(infos.GetRepertoireRacine(), erreur)) {
      FNetBase.Journaliser(RS_DossierAbsent(), infos.GetRepertoireRacine().native());
      continue;
    }
    for (const Cardinal numero : numeros) {
      const path chemin = FTableFichierExterne.CheminComplet(numero);
      if (!EstFichierOuLien(chemin)) absents.push_back(chemin);
    }
  }
  if (absents.empty()) return;
  // With 130 files missing, the entry names the first 100 and counts 30 others; with 100 or fewer
  // it names them all.
  const std::size_t nommes = std::min(absents.size(), kAbsentsNommes);
  const std::string noms = fmt::format("{}", fmt::join(std::span(absents).first(nommes), ", "));
  FNetBase.Journaliser(RS_FichiersAbsents(),
                       nommes == absents.size() ? noms : RS_EtAutres(noms, absents.size() - nommes));
}

void IServiceFichierExterne::ApresChargement() {
  const TNetControleBase& controle = FNetBase.ControleBase();
  if (controle.EstOuvert() && controle.SauverModifications()) {  // nobody else owns the files
    // Resumed before the report, which would otherwise list files that this step may still bring
    // back.
    ReprendreChangementsCoupes(FNetBase, FTableFichierExterne);
    SignalerAbsents();
  }
  // When the version read and the one written do not match, the copies are not restored and
  // nothing is purged, so no file is erased on the word of articles from another version.
  if (!VersionsEgales(FNetBase.GetVersionLue(), FNetBase.GetVersionEcriture(), 3)) return;
  if (FNetBase.ControleBase().EstOuvert()) RestaurerRepertoireTransaction();  // else it came as a stream
  SupprimerFichiersObsoletes();
}
