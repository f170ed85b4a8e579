#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// The calls that led here, for a developer who looks for an error. Nothing takes one by itself: a handler of the loop's
// errors may.
class TPileDAppel {
 public:
  [[gnu::noinline]] explicit TPileDAppel(int nombreAppelsAIgnorer = 0);  // the innermost ones

  // A line each, " 1 : @0001A2B3 Module cours.cpp (120) Routine Poser()". The command `addr2line` finds the names in
  // the program's debug information, which takes a while.
  std::string StrPileDAppel() const;

 private:
  std::vector<std::uintptr_t> FAppels;
};

// Writes the calls, under the time and the message, as the ".LOG" file of the base. Throws EFichier.
[[gnu::noinline]] void TracerPileDAppels(const std::filesystem::path& base, std::string_view message);
