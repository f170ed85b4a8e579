#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The program's parameters, as the system has split them. "--" ends them; what follows is for developers.
class TCmdLine {
 public:
  TCmdLine(int nombre, const char* const* parametres) : TCmdLine({parametres, parametres + nombre}) {}
  explicit TCmdLine(std::vector<std::string> parametres);  // the first one names the executable

  int ParamCount() const { return static_cast<int>(FParametres.size()) - 1; }
  std::string ParamStr(int numero) const;  // empty beyond the last
  // The parameter after "-X" or "/X" (exact letters, first match), even when it looks like a switch; empty when nothing
  // follows. Nothing when the switch is absent.
  std::optional<std::string> ValeurParam(std::string_view commutateur) const;
  const std::vector<std::string>& ParamsDbg() const { return FParamsDbg; }

  bool EstLanceCommeService() const;  // "-svc" or "/svc", any letter case
  // The first one that is neither a switch of the program, nor its value, nor the name of a profile that stands alone.
  std::optional<std::string> ParametreInconnu() const;

 private:
  std::vector<std::string> FParametres;
  std::vector<std::string> FParamsDbg;
};

// The switch that makes the program run as a service; never a profile's name.
bool EstCommutateurService(std::string_view parametre);
