#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <stdexcept>

#include "application/systeme/ligne_de_commande.h"

struct EParametreInconnu : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// What stands after "--" on the command line.
struct ParametresDeveloppeur {
  // EParametreInconnu, whichever side of "--" it stands on: the text says what to do.
  explicit ParametresDeveloppeur(const TCmdLine& ligne);

  std::optional<std::uint16_t> Port;  // --port N: listen there, whatever the settings say
  std::filesystem::path Base;         // --base FILE: publish this base, without a main server
  bool Options = false;               // --options: read the option files without asking
  bool Installer = false;             // --installer: make the program a service of the system, and end
  bool Desinstaller = false;          // --desinstaller
};
