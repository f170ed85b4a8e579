#pragma once

#include <filesystem>

#include "liaison/services/invocation.h"

// Reads a request on a helper thread. When it brings an entry, the large files of that entry are made ready in the
// folder of the documents; null for every other one.
std::shared_ptr<TOrdreReseau> PreparerSaisie(std::string_view requete, Integer traiterSaisiesNet,
                                             const std::filesystem::path& documents);
