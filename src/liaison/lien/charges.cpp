#include "liaison/lien/charges.h"

static_assert(sizeof(TypeDeconnexion) == 16 && sizeof(TypeDemandePresence) == 12);
static_assert(sizeof(TypeEnvoiHostClient) == 305 && sizeof(TypeEnvoiHostServeur) == 361);
static_assert(sizeof(TypeReponseIdentification) == 82 && sizeof(TypeReponseAuthentification) == 160);
static_assert(sizeof(TypeDemandeLogin) == 8 && sizeof(TypeInfosStream) == 8 && sizeof(TypeDemandeStreamSuivant) == 12);
static_assert(sizeof(TypeChangementModeExclusif) == 8 && sizeof(TypeEtatTraitementLong) == 403);
static_assert(sizeof(TypeEnteteRequete) == 19 && sizeof(TypeEnteteOrdreReseau) == 273);
static_assert(sizeof(TypeEnteteReponseOrdreReseau) == 262 && sizeof(TypeMessageStr) == 424);

std::optional<TypeEnvoiHostServeur> ConvertirHostServeur(std::string_view octets) {
  const std::size_t taille = octets.size();
  if (taille == sizeof(TypeEnvoiHostServeur)) return ChargeDe<TypeEnvoiHostServeur>(octets);
  if (taille != 108 && taille != 109 && taille != 360) return {};
  auto host = ChargeDe<TypeEnvoiHostServeur>(octets.substr(0, 83));
  host.PortTCP = ChargeDe<std::uint16_t>(octets.substr(taille == 109 ? 83 : 84));
  if (taille == 360) {
    host.VersionBase = ChargeDe<TypeVersion>(octets.substr(88));
    return host;
  }
  const auto numeros = ChargeDe<std::array<Cardinal, 5>>(octets.substr(taille == 109 ? 89 : 92));
  host.VersionBase = TypeVersion{{}, numeros[0], numeros[1], numeros[2], numeros[3]};
  host.IdentProfilServeur = numeros[4];
  return host;
}
