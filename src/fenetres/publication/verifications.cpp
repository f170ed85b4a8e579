#include "fenetres/publication/verifications.h"

#include <algorithm>

namespace {

constexpr Texte RS_PortRefuse{"Verifications_RS_PortRefuse",
                              "\"%s\" n'est pas un port : indiquez un nombre de 1 à 65535."};
constexpr Texte RS_AdresseRefusee{"Verifications_RS_AdresseRefusee",
                                  "\"%s\" n'est pas une adresse IP : écrivez par exemple 10.0.0.1."};
constexpr Texte RS_NomRefuse{"Verifications_RS_NomRefuse",
                             "\"%s\" ne convient pas : un nom de page est fait de lettres sans accent et de chiffres, "
                             "avec au besoin des points et des tirets entre eux."};
constexpr Texte RS_NomPris{"Verifications_RS_NomPris",
                           "Le nom \"%s\" est déjà celui d'une autre page : choisissez-en un autre."};

bool EstLettreOuChiffre(char c) { return std::isalnum(static_cast<unsigned char>(c)) != 0; }

bool EstNomDePage(std::string_view nom) {
  const auto permis = [](char c) { return EstLettreOuChiffre(c) || c == '.' || c == '-' || c == '_'; };
  return !nom.empty() && EstLettreOuChiffre(nom.front()) && EstLettreOuChiffre(nom.back()) &&
         nom.find("..") == nom.npos && std::ranges::all_of(nom, permis);
}

bool EstPrisParUneAutre(const TSiteWeb& site, TypeHttpEspace espace, const std::string& nom) {
  const TAiguilleurHttp& aiguilleur = site.Serveur.Aiguilleur;
  const auto traitement = [&](const std::string& chemin) {
    return aiguilleur.GetTraitementRequeteHttp(TypeGenreRequeteHttp::GRH_Get, chemin);
  };
  const auto occupant = traitement("/" + nom);
  return occupant != traitement(site.UrlEspace(espace)) && !aiguilleur.GetUrlDuTraitement(*occupant).empty();
}

}  // namespace

std::string RefusDuPort(std::string_view port) {
  return EnNombre<std::uint16_t>(port).value_or(0) != 0 ? "" : RS_PortRefuse(port);
}

std::string RefusDeLAdresseIp(std::string_view adresse) {
  return TIPAddress::TryParse(adresse) ? "" : RS_AdresseRefusee(adresse);
}

std::string RefusDuNomDePage(const TSiteWeb& site, TypeHttpEspace espace, const std::string& nom) {
  if (!EstNomDePage(nom) && !(nom.empty() && espace == HttpEspace_Accueil)) return RS_NomRefuse(nom);
  const TypeHttpEspace mobile = THttpEspace::EspaceToEspaceMobile(espace);
  const bool pris =
      EstPrisParUneAutre(site, espace, nom) || (mobile != espace && EstPrisParUneAutre(site, mobile, "mobile." + nom));
  return pris ? RS_NomPris(nom) : "";
}
