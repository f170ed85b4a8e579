#pragma once

#include <filesystem>
#include <string>
#include <vector>

enum class TypeRetourCreationRaccourci { ECR_OK, ECR_ErreurSysteme, ECR_RaccourciDejaExistant, ECR_EchecCreation };

// Only the desktop and the menu have a folder here.
enum class TypeEmplacementRaccourci { ER_Bureau, ER_LancementRapide, ER_EnvoyerVers, ER_MenuDemarrer };

struct TypeRaccourci {
  std::string nom;
  std::filesystem::path cible;
  std::vector<std::string> arguments;
  std::string icone;
  std::string description;
  std::string repertoireTravail;
};

// Hands a file or a web address to the user's browser, and does not wait for it. Throws when the desktop cannot.
void OuvrirSurLeBureau(const std::string& adresse);

// Puts a shortcut to a program where the user finds it. One of the same name is never replaced.
TypeRetourCreationRaccourci CreerRaccourci(const TypeRaccourci& raccourci, TypeEmplacementRaccourci emplacement,
                                           const std::filesystem::path& sousDossier = {});
