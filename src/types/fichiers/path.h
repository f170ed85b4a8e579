#pragma once

#include <filesystem>
#include <string>
#include <string_view>

enum class TypeDevelopperChemin { Non, Oui };

struct TPath {
  // The name alone when it is an absolute path.
  static std::filesystem::path Make(const std::filesystem::path& directory, const std::filesystem::path& fileName,
                                    TypeDevelopperChemin expand = TypeDevelopperChemin::Non);
  static std::filesystem::path GetFullPath(const std::filesystem::path& path);  // without "." and ".."
  static bool Exists(const std::filesystem::path& path);
  // Each %NAME% becomes the value of that environment variable; unknown ones stay.
  static std::string SubstituerVariablesDEnvironnement(std::string_view path);
};

std::filesystem::path CheminTemporaire();

// As in "*.txt": "*" is any text, "?" any character, letter case does not count. "*.*" takes every name.
bool CorrespondAuMasque(std::string_view nom, std::string_view masque);
