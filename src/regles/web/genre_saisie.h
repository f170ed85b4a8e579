#pragma once

#include <cstdint>

// What an entry is about: see documents/saisies.md. The main server reads these numbers.
enum TypeGenreSaisie : std::uint8_t {
  GS_MotDePasse,
  GS_Indisponibilites,
  GS_ReservationDeSalle,
  GS_Programme,
  GS_IdentiteCAS,
  GS_Absences
};

// The variable of an entry that holds it.
inline constexpr const char* kVariableGenreSaisie = "EcritureSurServeur";
