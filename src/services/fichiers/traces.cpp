#include "services/fichiers/traces.h"

#include "fondation/valeurs/guid.h"
#include "plateforme/chiffres.h"
#include "plateforme/fichiers/copies_partielles.h"

namespace {

constexpr std::string_view kMiseDeCote = ".ancien", kAnnonce = ".nouveau";
constexpr std::size_t kTailleMd5 = 32;

bool EstUnGuid(std::string_view texte) { return ChaineEnGuid(texte).has_value(); }

}  // namespace

traces::Genre traces::GenreDe(const std::filesystem::path& fichier) {
  const std::string nomEntier = fichier.filename();
  if (!nomEntier.starts_with('.')) return Genre::Aucun;
  const std::string_view nom = std::string_view(nomEntier).substr(1);
  if (EstUnGuid(nom)) return Genre::MiseDeCoteAncienne;
  if (nom.ends_with(kMiseDeCote) && EstUnGuid(nom.substr(0, nom.size() - kMiseDeCote.size()))) return Genre::MiseDeCote;
  Octets empreinte;
  if (nom.ends_with(kAnnonce) && nom.size() == kTailleMd5 + kAnnonce.size() &&
      DepuisHexa(nom.substr(0, kTailleMd5), empreinte)) {
    return Genre::Annonce;
  }
  return EstCopiePartielle(fichier) ? Genre::CopiePartielle : Genre::Aucun;
}

std::filesystem::path traces::MiseDeCote(const std::filesystem::path& dossier) {
  return dossier / ('.' + TQoFactoryGUID::CreateGUID() + std::string(kMiseDeCote));
}

std::filesystem::path traces::Annonce(const std::filesystem::path& fichier) {
  return fichier.parent_path() / ('.' + Md5().Ajouter(fichier.filename().native()).EnHexa() + std::string(kAnnonce));
}
