#pragma once

#include <string>
#include <string_view>

// Texts of the school stand between separators, and must not look like one: "Reports ?!" is sent as "Reports ? !".
inline void EcarterSeparateur(std::string& texte, std::size_t debut, std::string_view separateur) {
  while ((debut = texte.find(separateur, debut)) != std::string::npos) texte.insert(++debut, 1, ' ');
}
