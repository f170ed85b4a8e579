#pragma once

#include <string_view>

#include "application/langues/traductions.h"
#include "plateforme/types.h"

class TBaseXiCX;

inline constexpr Texte LibelleMatiereAPreciser{"SupMatiereMatiereAPreciser", "Matière à preciser"};
inline constexpr Texte LibelleMatiereReservationSalles{"SupMatiereRéservationSalles", "Réservation de salles"};

// The subject of that label without a code; `defaut` when there is none, and for an empty label.
Cardinal NumeroMatiereDeLibelle(const TBaseXiCX& base, std::string_view libelle, Cardinal defaut);
// By a course or a booking request. Also the one that stands for none, and what is no subject: they cannot be deleted.
bool MatiereEstUtilisee(const TBaseXiCX& base, Cardinal matiere);
bool MatiereEstPubliee(const TBaseXiCX& base, Cardinal matiere);
