#include "plateforme/fichiers/archive.h"

#include <zip.h>

namespace fs = std::filesystem;

namespace {

constexpr std::uint64_t kTailleMaximaleEntree = 64 << 20;

struct FermerEntree {
  void operator()(zip_file_t* entree) const { zip_fclose(entree); }
};

struct LibererSource {
  void operator()(zip_source_t* source) const { zip_source_free(source); }
};

[[noreturn]] void EchouerLecture(const fs::path& chemin) {
  throw EFichier("reading archive", chemin, std::make_error_code(std::errc::bad_message));
}

[[noreturn]] void EchouerEcriture(const fs::path& chemin) {
  throw EFichier("writing archive", chemin, std::make_error_code(std::errc::io_error));
}

}  // namespace

void Archive::Fermer::operator()(zip* archive) const { zip_discard(archive); }

Archive::Archive(const fs::path& chemin) : FChemin(chemin), FOctets(LireFichier(chemin)) {
  zip_source_t* const source = zip_source_buffer_create(FOctets.data(), FOctets.size(), 0, nullptr);
  FArchive.reset(zip_open_from_source(source, ZIP_RDONLY, nullptr));
  if (FArchive) return;
  zip_source_free(source);
  EchouerLecture(chemin);
}

std::optional<Octets> Archive::Lire(const std::string& entree) const {
  zip_stat_t infos;
  if (zip_stat(FArchive.get(), entree.c_str(), 0, &infos) < 0) return {};
  if (!(infos.valid & ZIP_STAT_SIZE) || infos.size > kTailleMaximaleEntree) EchouerLecture(FChemin);
  const std::unique_ptr<zip_file_t, FermerEntree> fichier(zip_fopen_index(FArchive.get(), infos.index, 0));
  Octets contenu(infos.size, '\0');
  char suite;  // the checksum is compared at the end, which only a reading beyond it meets
  if (!fichier || zip_fread(fichier.get(), contenu.data(), infos.size) != static_cast<zip_int64_t>(infos.size) ||
      zip_fread(fichier.get(), &suite, 1) != 0) {
    EchouerLecture(FChemin);
  }
  return contenu;
}

void EcrireArchive(const fs::path& chemin, const std::map<std::string, Octets>& entrees, Lecteurs lecteurs) {
  const std::unique_ptr<zip_source_t, LibererSource> sortie(zip_source_buffer_create(nullptr, 0, 0, nullptr));
  zip* archive = zip_open_from_source(sortie.get(), ZIP_TRUNCATE, nullptr);
  if (archive == nullptr) EchouerEcriture(chemin);
  zip_source_keep(sortie.get());
  bool reussi = true;
  for (const auto& [nom, contenu] : entrees) {
    zip_source_t* source = zip_source_buffer(archive, contenu.data(), contenu.size(), 0);
    reussi = reussi && zip_file_add(archive, nom.c_str(), source, ZIP_FL_ENC_UTF_8) >= 0;
  }
  if (!reussi || zip_close(archive) != 0) {
    zip_discard(archive);
    EchouerEcriture(chemin);
  }
  zip_stat_t infos;
  if (zip_source_stat(sortie.get(), &infos) < 0 || zip_source_open(sortie.get()) < 0) {
    EchouerEcriture(chemin);
  }
  Octets octets(infos.size, '\0');
  const zip_int64_t lus = zip_source_read(sortie.get(), octets.data(), infos.size);
  zip_source_close(sortie.get());
  if (lus != static_cast<zip_int64_t>(infos.size)) EchouerEcriture(chemin);
  RemplacerFichier(chemin, octets, lecteurs);
}
