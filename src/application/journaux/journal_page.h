#pragma once

#include <string_view>

// The page that begins an event journal. The lines that follow it call its AjouterEvenement.
extern const std::string_view kPageJournalEvenements;
