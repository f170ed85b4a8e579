#pragma once

#include <optional>
#include <string>
#include <string_view>

// Questions to whoever started the program, or to the script that feeds it.

bool EntreeEstUnTerminal();

enum class Echo { Avec, Sans };
// One line of the standard input; nothing at its end. The question shows on a terminal only.
std::optional<std::string> DemanderLigne(std::string_view question, Echo echo);
