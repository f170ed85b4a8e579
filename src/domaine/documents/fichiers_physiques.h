#pragma once

#include <filesystem>
#include <optional>
#include <set>
#include <string>
#include <string_view>

// Clients and other servers choose the relative paths that a base holds, with "\" or "/". Nothing unless each part is
// the name of a file or folder.
std::optional<std::filesystem::path> CheminSur(std::string_view cheminRelatif);

// Those of these relative paths at which a file lies below `racine`; only within `recherche`, when it is given.
std::set<std::string> GetListeFichiersPhysiquesExistantsEnBase(std::set<std::string> fichiersBase,
                                                               const std::filesystem::path& racine,
                                                               const std::filesystem::path& recherche = {});
