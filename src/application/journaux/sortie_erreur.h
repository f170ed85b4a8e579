#pragma once

#include <cstdint>
#include <mutex>
#include <string>
#include <string_view>

// The error output of the program. A paused terminal or a forgotten pipe takes nothing more after a while: what does
// not fit is counted in place of waiting for it, and told once somebody reads again.
class SortieErreur {
 public:
  ~SortieErreur();
  void EcrireLigne(std::string_view ligne);

 private:
  bool Ecouler();

  std::mutex FVerrou;
  std::string FReste;  // of a line that has begun
  std::uint64_t FPerdues = 0;
};
