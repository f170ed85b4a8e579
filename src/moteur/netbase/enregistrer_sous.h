// Only the product's other programs use it.
#pragma once

#include "application/dialogue.h"

// Asks where the base of that name is to be saved from now on: beside it, unless another folder is given. The user has
// agreed when the file exists. Nothing when he gives up.
std::optional<std::filesystem::path> ChoisirFichierEnregistrerSous(IDialogue& dialogue,
                                                                   const std::filesystem::path& nomBase,
                                                                   const std::filesystem::path& dossierInitial = {});
