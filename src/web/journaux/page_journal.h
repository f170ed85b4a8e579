#pragma once

#include <string>

// The page that begins a journal of the web server: its lines follow, and each calls AjouterEvenement. The criteria, by
// which rows are marked and picked out, may be hidden.
std::string EnteteJournalEvenements(bool afficherCriteres);
