#pragma once

#include <memory>

#include "plateforme/fichiers/fichiers.h"

// The timetable at one moment, as clients load it. The helper thread compresses it.
struct ImageBase {
  bool Prete = false;
  std::shared_ptr<const Octets> Compressee;  // null when it could not be made
};
