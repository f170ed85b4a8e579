#include "application/systeme/ligne_de_commande.h"

#include <algorithm>

#include "plateforme/textes.h"

namespace {

constexpr std::string_view kCommutateursSuivis[] = {"P", "L", "ST", "SA", "CT", "CA", "CU"};

bool EstCommutateur(std::string_view parametre, std::string_view nom) {
  return (parametre.starts_with('-') || parametre.starts_with('/')) && parametre.substr(1) == nom;
}

}  // namespace

bool EstCommutateurService(std::string_view parametre) { return EstCommutateur(MinusculesAscii(parametre), "svc"); }

TCmdLine::TCmdLine(std::vector<std::string> parametres) : FParametres(std::move(parametres)) {
  const auto fin = std::find(FParametres.begin(), FParametres.end(), "--");
  if (fin != FParametres.end()) FParamsDbg.assign(fin + 1, FParametres.end());
  FParametres.erase(fin, FParametres.end());
  if (FParametres.empty()) FParametres.emplace_back();
}

std::string TCmdLine::ParamStr(int numero) const {
  return numero >= 0 && numero <= ParamCount() ? FParametres[static_cast<std::size_t>(numero)] : "";
}

std::optional<std::string> TCmdLine::ValeurParam(std::string_view commutateur) const {
  for (int i = 0; i <= ParamCount(); ++i) {
    if (EstCommutateur(ParamStr(i), commutateur)) return ParamStr(i + 1);
  }
  return {};
}

bool TCmdLine::EstLanceCommeService() const {
  return std::any_of(FParametres.begin() + 1, FParametres.end(), EstCommutateurService);
}

std::optional<std::string> TCmdLine::ParametreInconnu() const {
  for (int i = 1; i <= ParamCount(); ++i) {
    const std::string& parametre = FParametres[static_cast<std::size_t>(i)];
    const auto est = [&](std::string_view commutateur) { return EstCommutateur(parametre, commutateur); };
    const bool profil = ParamCount() == 1 && !parametre.starts_with('-');
    if (std::ranges::any_of(kCommutateursSuivis, est)) {
      ++i;
    } else if (!profil && !EstCommutateurService(parametre)) {
      return parametre;
    }
  }
  return {};
}
