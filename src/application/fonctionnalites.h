#pragma once

#include <array>
#include <string_view>

#include "application/reglages/options_application.h"

enum class TypePaysDistribution { FRANCE, ITALIE, BELGIQUE, SUISSE, PAYSBAS, ALLEMAGNE, ANGLETERRE, MAROC };

// The country that this program is built for.
constexpr TypePaysDistribution GetPaysDistribution() { return TypePaysDistribution::FRANCE; }

// As the update server knows it.
constexpr std::string_view CodePaysDistribution() {
  constexpr std::array<std::string_view, 8> codes{"fr", "it", "be", "ch", "ne", "al", "an", "ar"};
  return codes[static_cast<std::size_t>(GetPaysDistribution())];
}

// What the product does in this edition, whatever its settings say.
class TFonctionnaliteCX {
 public:
  explicit TFonctionnaliteCX(const TOptionsWrapperDebug& options) : FOptions(options) {}

  static constexpr TypePaysDistribution VersionPays = GetPaysDistribution();
  static constexpr bool ObligationSuiviPublicationHTML = true;
  // Booking requests are not part of it yet, except for those who work on them.
  bool GestionDemandeReservation() const { return FOptions.AvecDemandeReservation; }

 private:
  const TOptionsWrapperDebug& FOptions;
};
