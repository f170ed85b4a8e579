#include "utilisateurs/profil_serveur.h"

#include <charconv>

#include "plateforme/reseau/noms.h"
#include "plateforme/reseau/ports.h"

namespace {

constexpr Integer kPremierPortLibre = 49152, kDernierPort = 65535;

Integer ValeurDuPort(const std::string& texte) {
  Integer valeur = 0;
  const char* const fin = texte.data() + texte.size();
  if (std::from_chars(texte.data(), fin, valeur).ptr == fin) return valeur;
  const auto duService = PortDuService(texte, Protocole::Tcp);
  return duService ? *duService : valeur;
}

}  // namespace

TXiProfilServeur::TXiProfilServeur()
    : TXiFusionnable(Declare<R>("TXiProfilServeur", "ProfilServeur")
                         .champ("Ident", &R::Ident)
                         .champ("Nom", &R::Nom)
                         .champ("PortTcpEcoute", &R::PortTcpEcoute)
                         .champ("BaseAssociee", &R::BaseAssociee)
                         .champ("PosteHote", &R::PosteHote)
                         .champ("AdresseHote", &R::AdresseHote)
                         .champ("TableauReserve1", &R::TableauReserve1)
                         .champ("TableauReserve2", &R::TableauReserve2)
                         .champ("Iconifier", &R::Iconifier)
                         .champ("DemarrerEnService", &R::DemarrerEnService)
                         .champ("Charge", &R::Charge)
                         .enMemoire()
                         .champ("EnService", &R::EnService)
                         .enMemoire()) {}

std::uint16_t TXiProfilServeur::GetPremierPortTCPLibre(std::uint16_t valeurParDefaut) const {
  if (NombreArticles() == 0) return valeurParDefaut;
  Integer plusHaut = kPremierPortLibre, plusBas = kDernierPort;
  for (const Cardinal numero : Numeros()) {
    const Integer port = ValeurDuPort(Get(numero).PortTcpEcoute);
    plusHaut = std::max(plusHaut, port);
    plusBas = std::min(plusBas, port);
  }
  if (plusHaut < kDernierPort) return static_cast<std::uint16_t>(plusHaut + 1);
  if (plusBas > kPremierPortLibre) return static_cast<std::uint16_t>(plusBas - 1);
  for (Integer port = std::max(plusBas, 1); port <= kDernierPort; ++port) {
    if (FIndexParPortTcp.Trouver(std::to_string(port)) == 0) return static_cast<std::uint16_t>(port);
  }
  return 0;
}

bool TXiProfilServeur::EstAssocieAuPosteLocal(Cardinal numero) const {
  const R& profil = Get(numero);
  const auto [a, b, c, d] = profil.AdresseHote;
  const TIPAddress hote(Cardinal{a} << 24 | Cardinal{b} << 16 | Cardinal{c} << 8 | d);
  return std::ranges::any_of(AdressesLocales(), [&](TIPAddress adresse) {
    return profil.PosteHote.empty() || (adresse == hote && profil.PosteHote == NomHoteLocal());
  });
}
