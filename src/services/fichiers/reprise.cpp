#include "services/fichiers/reprise.h"

#include <map>
#include <set>

#include "domaine/documents/fichier_externe.h"
#include "moteur/netbase/net_base.h"
#include "plateforme/fichiers/fichiers.h"
#include "services/fichiers/disque_transactionnel.h"
#include "services/fichiers/traces.h"
#include "types/cryptage/hachage_md5.h"

namespace fs = std::filesystem;

namespace {

using traces::Genre;

constexpr Texte RS_FichierNonRemis{"Reprise_RS_FichierNonRemis",
                                   "Un document n'a pas pu être remis à sa place : le prochain démarrage réessaiera."};
constexpr Texte RS_FichiersSansDocument{
    "Reprise_RS_FichiersSansDocument",
    "Des fichiers mis de côté par une version précédente ne sont ceux d'aucun document : gardez-les tant que quelqu'un "
    "cherche un document perdu, puis supprimez-les."};

// Below the folders of all kinds. No folder is listed twice. The "lost+found" of a volume is closed to us.
template <typename F>
void PourChaqueFichier(const TXiFichierExterne& fichiers, F fonction) {
  std::set<fs::path> racines;
  for (const auto& [_, infos] : fichiers.GetAssociationGenreInformations()) racines.insert(infos.GetRepertoireRacine());
  constexpr auto kOptions = fs::directory_options::skip_permission_denied;
  std::error_code erreur;
  for (const fs::path& racine : racines) {
    for (fs::recursive_directory_iterator i(racine, kOptions, erreur), fin; i != fin; i.increment(erreur)) {
      std::error_code disparu;
      if (!i->is_directory(disparu)) {
        fonction(i->path());
      } else if (racines.contains(i->path())) {
        i.disable_recursion_pending();
      }
    }
  }
}

class Reprise {
 public:
  Reprise(const TNetBase& netBase, const TXiFichierExterne& fichiers) : FNetBase(netBase), FFichiers(fichiers) {}

  void Faire() {
    PourChaqueFichier(FFichiers, [&](const fs::path& fichier) {
      if (const Genre genre = traces::GenreDe(fichier); genre != Genre::Aucun) FTraces.emplace(fichier, genre);
    });
    if (FTraces.empty()) return;
    for (const Cardinal numero : FFichiers.Numeros()) {
      const auto article = FArticles.emplace(FFichiers.CheminComplet(numero), numero).first;
      FTraces.erase(article->first);  // a document may have such a name
    }
    MettreDeCoteCeQuiEstAnnonce();
    RendreAuxArticles();
    EffacerLesTraces();
  }

 private:
  bool EstEnOrdre(Cardinal numero) const { return FFichiers.FichierSynchroneBase(numero).value_or(true); }

  bool Deplacer(const fs::path& ancien, const fs::path& nouveau) const try {
    fs::rename(ancien, nouveau);
    return true;
  } catch (const fs::filesystem_error& erreur) {
    FNetBase.Journaliser(RS_FichierNonRemis(), erreur.what());
    return false;
  }

  // A new content that was never confirmed, or a file that must have its old name again.
  void MettreDeCoteCeQuiEstAnnonce() {
    if (std::ranges::none_of(FTraces, [](const auto& trace) { return trace.second == Genre::Annonce; })) return;
    std::vector<fs::path> annonces;
    PourChaqueFichier(FFichiers, [&](const fs::path& fichier) {
      if (FTraces.contains(traces::Annonce(fichier))) annonces.push_back(fichier);
    });
    for (const fs::path& fichier : annonces) {
      const auto article = FArticles.find(fichier);
      if (article != FArticles.end() && EstEnOrdre(article->second)) continue;
      const fs::path deCote = traces::MiseDeCote(fichier.parent_path());
      if (Deplacer(fichier, deCote)) {
        FTraces.emplace(deCote, Genre::MiseDeCote);
      } else {
        FTraces.erase(traces::Annonce(fichier));
      }
    }
  }

  // Many teachers may have the same document: it is read only where a file was set aside, and these are served first.
  void RendreAuxArticles() {
    std::multimap<std::string, fs::path> parChecksum = MisesDeCoteParChecksum();
    RendreAuxArticles(parChecksum, [](const fs::path& chemin, const fs::path& miseDeCote) {
      return miseDeCote.parent_path() == chemin.parent_path();
    });
    RendreAuxArticles(parChecksum, [](const fs::path& chemin, const fs::path&) { return !EstFichierOuLien(chemin); });
  }

  template <typename Convient>
  void RendreAuxArticles(std::multimap<std::string, fs::path>& parChecksum, Convient convient) {
    for (const Cardinal numero : FFichiers.Numeros()) {
      const auto [debut, fin] = parChecksum.equal_range(FFichiers.Get(numero).Checksum);
      if (debut == fin) continue;
      const fs::path chemin = FFichiers.CheminComplet(numero);
      const auto sienne =
          std::find_if(debut, fin, [&](const auto& miseDeCote) { return convient(chemin, miseDeCote.second); });
      if (sienne == fin || EstEnOrdre(numero)) continue;
      Deplacer(sienne->second, chemin);
      FTraces.erase(sienne->second);
      parChecksum.erase(sienne);
    }
  }

  // Only those that an article may describe are read. What the disk refuses to read is kept.
  std::multimap<std::string, fs::path> MisesDeCoteParChecksum() {
    std::set<std::int64_t> tailles;
    for (const Cardinal numero : FFichiers.Numeros()) tailles.insert(FFichiers.Get(numero).Taille);
    std::multimap<std::string, fs::path> parChecksum;
    std::erase_if(FTraces, [&](const auto& trace) {
      const auto& [fichier, genre] = trace;
      if (genre != Genre::MiseDeCote && genre != Genre::MiseDeCoteAncienne) return false;
      try {
        const auto taille = static_cast<std::int64_t>(fs::file_size(fichier));
        if (tailles.contains(taille)) parChecksum.emplace(MD5Fichier(fichier), fichier);
        return false;
      } catch (const std::system_error& erreur) {
        FNetBase.Journaliser(RS_FichierNonRemis(), erreur.what());
        return true;
      }
    });
    return parChecksum;
  }

  void EffacerLesTraces() const {
    std::string sansDocument;
    for (const auto& [fichier, genre] : FTraces) {
      if (genre != Genre::MiseDeCoteAncienne) {
        TryEffacer(fichier);
      } else {
        sansDocument += (sansDocument.empty() ? "" : ", ") + fichier.native();
      }
    }
    if (!sansDocument.empty()) FNetBase.Journaliser(RS_FichiersSansDocument(), sansDocument);
  }

  const TNetBase& FNetBase;
  const TXiFichierExterne& FFichiers;
  std::map<fs::path, Genre> FTraces;       // what stays in it is deleted in the end
  std::map<fs::path, Cardinal> FArticles;  // by their file
};

}  // namespace

void ReprendreChangementsCoupes(const TNetBase& netBase, const TXiFichierExterne& fichiers) {
  Reprise(netBase, fichiers).Faire();
}
