#pragma once

#include <optional>
#include <span>

#include "application/reglages/registre_application.h"

struct PositionFenetre {
  bool maximisee = false;
  int haut = 0;  // of the window when it is not maximised
  int gauche = 0;
  int bas = 0;
  int droite = 0;
  bool operator==(const PositionFenetre&) const = default;
};

// Where the user left each window, by the name of its class and a suffix for those that exist several times.
void SauverPositionFenetre(TRegistreApplication& registre, std::span<const std::string> sousCles,
                           std::string_view fenetre, const PositionFenetre& position);
// Nothing when no position is known, or when the window would not be wholly on the desktop.
std::optional<PositionFenetre> RestaurerPositionFenetre(TRegistreApplication& registre,
                                                        std::span<const std::string> sousCles, std::string_view fenetre,
                                                        const PositionFenetre& bureau);
