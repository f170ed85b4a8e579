#pragma once

#include <array>
#include <string_view>

#include "domaine/web/types_http.h"
#include "plateforme/types.h"

inline constexpr std::uint8_t kNombreEspaces = 8;

// Where their pages stand as long as the settings say nothing else.
inline constexpr std::array<std::string_view, kNombreEspaces> kUrlsEspaces = {
    "enseignant", "etudiant", "invite", "", "krt", "mobile.enseignant", "mobile.etudiant", "administratif"};

// Spaces and their variants for phones.
class THttpEspace {
 public:
  THttpEspace() = delete;

  static constexpr TypeHttpEspace EspaceMobileToEspace(TypeHttpEspace espace) {
    if (!EstUnEspaceMobile(espace)) return espace;
    return espace == HttpMobile_Enseignants ? HttpEspace_Enseignants : HttpEspace_Etudiants;
  }
  static constexpr TypeHttpEspace EspaceToEspaceMobile(TypeHttpEspace espace) {
    if (espace == HttpEspace_Enseignants) return HttpMobile_Enseignants;
    return espace == HttpEspace_Etudiants ? HttpMobile_Etudiants : espace;
  }
  // Numbers that browsers send.
  static constexpr TypeHttpEspace IndiceToEspace(std::uint8_t indice) {
    return indice < kNombreEspaces ? static_cast<TypeHttpEspace>(indice) : HttpEspace_Accueil;
  }
  static constexpr std::uint8_t IndiceMobileToIndice(std::uint8_t indice) {
    return EspaceMobileToEspace(IndiceToEspace(indice));
  }
};
