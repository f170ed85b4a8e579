/*
 * Keeps track of files that lie beside the base: a row holds kind, relative path, size and
 * checksum, and the content stays on the disk. The folder of a kind comes from a configuration
 * that is built on first use and kept until the base name or the function that builds it is set
 * again. Stored paths pass through CheminSur before they are joined to a folder, and an empty path
 * stands for a refusal. Size and checksum then tell whether the disk still agrees with the row.
 */
#include "domaine/documents/fichier_externe.h"

#include "domaine/documents/fichiers_physiques.h"
#include "domaine/documents/resultat_fichier_externe.h"
#include "plateforme/chiffres.h"
#include "plateforme/fichiers/fichiers.h"
#include "types/cryptage/hachage_md5.h"

namespace fs = std::filesystem;

TXiFichierExterne::TXiFichierExterne(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiFichierExterne", "FICHIEREXTERNE")
                .champ("Ident", &R::Ident)
                .champ("Genre", &R::Genre)
                .champ("CheminRelatif", &R::CheminRelatif)
                .champ("Taille", &R::Taille)
                .champ("Checksum", &R::Checksum)
                .fichier(".SFX")
                .existeDepuis({7, 0, 0})
                .avant({7, 0, 99},
                       {"Ident", "Genre", {"CheminRelatif", TexteAnsi(255)}, "Taille", {"Checksum", TexteAnsi(65)}})) {}

// Gathers the paths of the kind, keeps those found on the disk, and returns the rows whose path is
// not among them: with rows 4 and 9 and only the file of 9 present, the result is {4}. A path that
// CheminSur refuses counts as missing. So do all paths of a kind without a folder, as its root is
// empty.
TCardinalDynArray TXiFichierExterne::GetListeFichiersExternesObsoletesDuGenre(Cardinal genre) const {
  TCardinalDynArray obsoletes = GetListeFichiersExternesDuGenre(genre);
  std::set<std::string> chemins;
  for (const Cardinal numero : obsoletes) chemins.insert(Get(numero).CheminRelatif);
  chemins = GetListeFichiersPhysiquesExistantsEnBase(std::move(chemins), GetRepertoireRacinePourGenre(genre));
  std::erase_if(obsoletes, [&](Cardinal numero) { return chemins.contains(Get(numero).CheminRelatif); });
  // The index lists the rows by path; callers get them by ascending number.
  std::ranges::sort(obsoletes);
  return obsoletes;
}

// --- Folders

void TXiFichierExterne::SetInstanciateurConfiguration(TInstanciateurConfigurationFichierExterne instanciateur) {
  FInstanciateurConfiguration = std::move(instanciateur);
  // Folders worked out by the previous function must not outlive it; the next question calls the
  // new one.
  FConfiguration.reset();
}

void TXiFichierExterne::ResetConfiguration(const path& nomBase) {
  FNomBase = nomBase;
  FConfiguration.reset();
}

// Fills the cache on demand, which is why FConfiguration is mutable. Without a function the
// configuration is empty, so no kind has a folder. The reference, like the pointers that
// InfosGenre draws from it, holds only until the cache is reset.
const TConfigurationFichierExterne& TXiFichierExterne::Configuration() const {
  if (!FConfiguration) {
    FConfiguration =
        FInstanciateurConfiguration ? FInstanciateurConfiguration(FNomBase) : TConfigurationFichierExterne();
  }
  return *FConfiguration;
}

const std::map<Cardinal, TInfosGenreFichierExterne>& TXiFichierExterne::GetAssociationGenreInformations() const {
  return Configuration().Genres;
}

const TInfosGenreFichierExterne* TXiFichierExterne::InfosGenre(Cardinal genre) const {
  const auto trouve = Configuration().Genres.find(genre);
  return trouve == Configuration().Genres.end() ? nullptr : &trouve->second;
}

fs::path TXiFichierExterne::GetRepertoireRacinePourGenre(Cardinal genre) const {
  const TInfosGenreFichierExterne* infos = InfosGenre(genre);
  return infos ? infos->GetRepertoireRacine() : path();
}

fs::path TXiFichierExterne::GetSousRepertoireGenrePourGenre(Cardinal genre) const {
  const TInfosGenreFichierExterne* infos = InfosGenre(genre);
  return infos ? infos->FSousRepertoireGenre : path();
}

fs::path TXiFichierExterne::GetRepertoireRacinePrincipalPourGenre(Cardinal genre) const {
  const TInfosGenreFichierExterne* infos = InfosGenre(genre);
  return infos ? infos->FRepertoireRacinePrincipal : path();
}

// Goes through a map, so the kinds come in ascending order.
std::vector<Cardinal> TXiFichierExterne::GetListeGenreFichiersExternes(TypeOptionGenreFichierExterne option) const {
  std::vector<Cardinal> genres;
  for (const auto& [genre, infos] : GetAssociationGenreInformations()) {
    if (infos.FOptions.Contient(option)) genres.push_back(genre);
  }
  return genres;
}

// An unknown article or a kind that is not configured gives false.
bool TXiFichierExterne::EstUnFichierExterneASynchroniser(Cardinal numero) const {
  const R* fichier = TryGet(numero);
  const TInfosGenreFichierExterne* infos = fichier ? InfosGenre(fichier->Genre) : nullptr;
  return infos && infos->FOptions.Contient(OGFEX_ASynchroniser);
}

// --- Paths

fs::path TXiFichierExterne::CheminComplet(Cardinal genre, std::string_view cheminRelatif) const {
  const TInfosGenreFichierExterne* infos = InfosGenre(genre);
  const std::optional<path> chemin = CheminSur(cheminRelatif);
  // For a kind rooted at "/b/DocumentsJoints", the stored "57\plan.pdf" gives
  // "/b/DocumentsJoints/57/plan.pdf".
  return infos && chemin ? infos->GetRepertoireRacine() / *chemin : path();
}

fs::path TXiFichierExterne::CheminComplet(Cardinal numero) const {
  const R* fichier = TryGet(numero);
  return fichier ? CheminComplet(fichier->Genre, fichier->CheminRelatif) : path();
}

fs::path TXiFichierExterne::CheminRelatif(Cardinal numero, TypeRepertoireGenre repertoireGenre) const {
  const R* fichier = TryGet(numero);
  const std::optional<path> chemin = fichier ? CheminSur(fichier->CheminRelatif) : std::nullopt;
  // Also covers an unknown article, so fichier can be read without a test below.
  if (!chemin) return {};
  if (repertoireGenre == TypeRepertoireGenre::Sans) return *chemin;
  // A kind without a subfolder adds nothing, and the result is then the same as with Sans.
  return GetSousRepertoireGenrePourGenre(fichier->Genre) / *chemin;
}

std::string TXiFichierExterne::NomFichier(Cardinal numero) const {
  return CheminRelatif(numero, TypeRepertoireGenre::Sans).filename().string();
}

// --- Contents

std::int64_t TXiFichierExterne::TailleFichier(Cardinal numero) const {
  const R* fichier = TryGet(numero);
  return fichier ? fichier->Taille : 0;
}

// A missing file and an empty one both give 0.
std::int64_t TXiFichierExterne::TailleFichierSurDisque(Cardinal numero) const {
  const std::optional<EtatFichier> etat = TryEtat(CheminComplet(numero).string());
  return etat ? static_cast<std::int64_t>(etat->taille) : 0;
}

// Relies on RaiseException not returning, since the row and the content are used right after each
// check. Each failure has its own code: no article, a file that cannot be read, no file, or a
// content that is not the one recorded.
Octets TXiFichierExterne::GetStream(Cardinal numero) const {
  const R* fichier = TryGet(numero);
  if (!fichier) TResultatFichierExterne::RaiseException(CRFEX_ArticleInexistant);
  std::optional<Octets> contenu;
  try {
    contenu = TryLireFichier(CheminComplet(numero));
  } catch (const EFichier&) {
    TResultatFichierExterne::RaiseException(CRFEX_FichierVerrouille);
  }
  if (!contenu) TResultatFichierExterne::RaiseException(CRFEX_FichierInexistant);
  // The size is compared first, so the MD5 is computed only when it agrees. Checksums are compared
  // as text, where upper and lower case differ.
  if (static_cast<std::int64_t>(contenu->size()) != fichier->Taille ||
      Md5().Ajouter(*contenu).EnHexa() != fichier->Checksum) {
    TResultatFichierExterne::RaiseException(CRFEX_FichierDesynchroniseBase);
  }
  return *std::move(contenu);
}

// The try block spans the whole function, so a system error from the file state or from the MD5
// ends in the same answer.
std::optional<bool> TXiFichierExterne::FichierSynchroneBase(Cardinal numero) const try {
  const R* fichier = TryGet(numero);
  const path chemin = CheminComplet(numero);
  const std::optional<EtatFichier> etat = TryEtat(chemin.string());
  // The order matters: no state means false before the row is read, and the file is read for its
  // MD5 only if the sizes agree.
  return etat && static_cast<std::int64_t>(etat->taille) == fichier->Taille && MD5Fichier(chemin) == fichier->Checksum;
} catch (const std::system_error&) {
  return std::nullopt;
}

// A new row without size or checksum describes no content, so it does not count as a change. Going
// from 1200 to 1300 bytes with a checksum does, and so does another checksum at the same size. An
// unknown article counts as changed, as there is nothing to compare with.
bool TXiFichierExterne::LeFichierPhysiqueExterneAEteModifie(Cardinal numero, const R& nouveau) const {
  const R* fichier = TryGet(numero);
  if (!fichier) return true;
  const bool identique = fichier->Taille == nouveau.Taille && fichier->Checksum == nouveau.Checksum;
  return !identique && nouveau.Taille > 0 && !nouveau.Checksum.empty();
}

bool TXiFichierExterne::LeFichierPhysiqueExterneAEteRenomme(Cardinal numero, const R& nouveau) const {
  const R* fichier = TryGet(numero);
  // Compares the text as stored: "a/b" and "a\b" count as a renaming although CheminSur reads them
  // as the same path.
  return fichier && fichier->CheminRelatif != nouveau.CheminRelatif;
}
