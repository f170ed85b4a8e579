#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "plateforme/types.h"

// Files. What fails answers false, 0 or an empty text.
struct TFile {
  static bool Delete(const std::filesystem::path& path);                                         // never a folder
  static bool Exists(const std::filesystem::path& path);                                         // a folder is no file
  static bool SameFile(const std::filesystem::path& path1, const std::filesystem::path& path2);  // the same bytes

  static TDateTime CreationTime(const std::filesystem::path& path);   // local time
  static TDateTime LastWriteTime(const std::filesystem::path& path);  // local time
  static std::int64_t GetSize(const std::filesystem::path& path);

  // Each of \ / : * ? " < > | and of `extraIllegal` becomes `replaceTo`.
  static std::string ReplaceIllegalChars(std::string_view path, std::string_view replaceTo,
                                         std::string_view extraIllegal = {});
  // The path with the letter case that its file name has on the disk.
  static std::filesystem::path ExactFileCase(const std::filesystem::path& path);
  static std::filesystem::path ExpandName(const std::filesystem::path& path);  // makes a bare name absolute
};

struct TQoPartition {
  static Cardinal GetVolumeInformation(const std::filesystem::path& chemin);  // identifies a local disk; 0 otherwise
  static bool EstDisqueDistant(const std::filesystem::path& chemin);
};
