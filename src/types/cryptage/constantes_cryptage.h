#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

// What all programs that exchange scrambled texts must agree on. The user base, the profile files and the main server
// hold such texts: another value here makes them unreadable.
namespace ConstantesCryptage {

inline constexpr std::uint16_t kP1 = 0x6A09;
inline constexpr std::uint16_t kP2 = 0xE667;
inline constexpr std::uint16_t kQ1 = 0xBB67;
inline constexpr std::uint16_t kQ2 = 0xAE85;
inline constexpr std::uint16_t kK = 0;
inline constexpr std::uint16_t kM = 0;
inline constexpr std::size_t kTailleTable = 256;
inline constexpr int kRotation = 5;  // to the left
inline constexpr std::uint16_t kLimiteCompteur = 0xFFF1;

// Stands for "no password" in the oldest user bases.
inline constexpr std::string_view kAncienMotDePasseVide = "Vide-2004:é!";

}  // namespace ConstantesCryptage
