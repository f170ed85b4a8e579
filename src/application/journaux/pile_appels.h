#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// The calls that led here, for a developer who looks for an error.
class TPileDAppel {
 public:
  // The innermost calls may be left out, and those beyond a depth; -1: none of these.
  [[gnu::noinline]] explicit TPileDAppel(int nombreAppelsAIgnorer = 0, int profondeur = -1);

  // A line each, " 1 : @0001A2B3 Module cours.cpp (120) Routine Poser()". The command `addr2line` finds the names in
  // the program's debug information, which takes a while.
  std::string StrPileDAppel() const;

 private:
  std::vector<std::uintptr_t> FAppels;
};

// Writes the calls, under the time and the message, as the ".LOG" file of the base. Throws EFichier.
[[gnu::noinline]] void TracerPileDAppels(const std::filesystem::path& base, std::string_view message);
