#pragma once

#include <stdexcept>
#include <string>
#include <utility>

// An error that the application shows under a title of its own, not under the program's name.
struct EErreurTitree : std::runtime_error {
  EErreurTitree(std::string titre, const std::string& message) : std::runtime_error(message), Titre(std::move(titre)) {}
  std::string Titre;
};
