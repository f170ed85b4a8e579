#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

enum EDiskStatus {
  DS_UnKnown,
  DS_Success,
  DS_FileNotFound,
  DS_PathNotFound,
  DS_DriveIsInvalid,
  DS_DiskHasFiles,
  DS_DiskIsEmpty,
  DS_NoDiskInDrive,
  DS_DiskIsUnAccessible,
  DS_DiskIsFull,
  DS_DiskIsCorrupted,
  DS_DiskIsUnFormatted,
  DS_DiskIsWriteProtected,
  DS_NetworkUnReachable
};

// What may be written there when `laissee` bytes are to stay free; without end where nobody can tell.
std::uint64_t PlaceLibre(const std::filesystem::path& dossier, std::uint64_t laissee);

// Whether files can be written into a folder; a full disk counts as ready. The message says why not.
class TDisqueInfos {
 public:
  explicit TDisqueInfos(const std::filesystem::path& dossier);

  EDiskStatus GetStatutDisque() const { return FStatut; }
  bool LeDisqueEstPret() const;
  const std::string& GetMessage() const { return FMessage; }

 private:
  void Refuser(EDiskStatus statut, int erreur, const std::filesystem::path& dossier);

  EDiskStatus FStatut = DS_DiskHasFiles;
  std::string FMessage;
};
