#pragma once

#include "application/langues/traductions.h"

// How the window and the command line tell of the removal of the service.
inline constexpr Texte RS_ServiceSupprime{"FicheServeurHttp_RS_ServiceSupprime", "Le service est supprimé."};
inline constexpr Texte RS_ServiceNonSupprime{
    "FicheServeurHttp_RS_ServiceNonSupprime",
    "Le service n'a pas été supprimé : il n'est pas installé, ou il faut les droits "
    "de l'administrateur du système (root)."};
