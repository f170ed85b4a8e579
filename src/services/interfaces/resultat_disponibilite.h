#pragma once

#include <cstdint>

// What came of a change to the availabilities of one course or one resource.
enum TypeResultatModificationDisponibilite : std::uint8_t { RMI_OK, RMI_Partielle, RMI_Protege, RMI_Erreur };
