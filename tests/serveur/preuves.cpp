// What a stranger sends in place of the proof that he knows a password.
#include <numeric>

#include "plateforme/reseau/prises.h"
#include "tests/serveur/deux_bouts.h"

namespace {

struct Preuves : DeuxBouts {
  Preuves() { serveur->Comptes.DefinirAdministrateur("web", "secret"); }
};

// A link of his own. He chooses the mask: the first places, so that a challenge is the beginning of its answer.
struct Etranger {
  explicit Etranger(Preuves& preuves) : essai(preuves), lien(preuves.client.Liens) {
    std::iota(masque.begin(), masque.end(), std::uint8_t{0});
    lien.DefinirOrdreReseau(CM_REPONDRE_IDENTIFICATION,
                            [this](const auto&, const Reception& reception) { recu = reception.Suite; });
    lien.DefinirOrdreReseau(CM_REPONDRE_AUTHENTIFICATION, [this](const auto& reponse) { issue = reponse.Statut; });
    const TIPEndPoint serveur{TIPAddress::Loopback(), preuves.port};
    lien.Adopter(ConnecterTcp(serveur.Address, serveur.Port), serveur);
  }

  Octets Challenge() {  // enciphered
    lien.EnvoyerOctets(CM_DEMANDER_IDENTIFICATION, CrypteurIdentification("WEB", "").Chiffrer(OctetsDe(masque)));
    return Attendre(recu);
  }
  TypeResultatReponseLogin Repondre(std::string_view enveloppe) {
    lien.EnvoyerOctets(CM_DEMANDER_AUTHENTIFICATION, enveloppe);
    return Attendre(issue);
  }
  template <typename Reponse>
  Reponse Attendre(std::optional<Reponse>& reponse) {
    reponse.reset();
    EXPECT_TRUE(essai.Attendre([&] { return reponse.has_value(); }));
    return reponse.value();
  }

  Preuves& essai;
  TypeMasqueCryptage masque;
  TCommunicationTcp lien;
  std::optional<Octets> recu;
  std::optional<TypeResultatReponseLogin> issue;
};

// What a client answers that has these passwords.
Octets Reponse(const CompteLien& compte, std::string_view challenge) {
  const auto crypteur = CrypteurAuthentification(compte);
  return crypteur.Chiffrer(crypteur.DechiffrerSansControle(challenge).value().append(32, '?'));
}

TEST_F(Preuves, OnlyTheAnswerToItsOwnChallengeLetsAnybodyIn) {
  const CompteLien web{"WEB", "SECRET"};
  Etranger autre(*this);
  const Octets dAutrui = Reponse(web, autre.Challenge());  // seen on another link
  const auto rendu = [](Octets challenge, char octetsClairs) {
    challenge.resize(104);
    challenge[32] = 104;
    challenge[36] = octetsClairs;
    return challenge;
  };
  const std::pair<const char*, std::function<Octets(const Octets&)>> essais[] = {
      {"the challenge as it came", [&](const Octets& challenge) { return rendu(challenge, 16); }},
      {"the challenge, and what follows it", [&](const Octets& challenge) { return rendu(challenge, 48); }},
      {"the answer to another challenge", [&](const Octets&) { return dAutrui; }},
      {"under another password", [](const Octets& challenge) { return Reponse({"WEB"}, challenge); }}};
  for (const auto& [nom, repondre] : essais) {
    Etranger etranger(*this);
    EXPECT_EQ(etranger.Repondre(repondre(etranger.Challenge())), MotDePasseIncorrect) << nom;
  }
  EXPECT_EQ(autre.Repondre(dAutrui), LoginOk);  // where it belongs
}

// He can try passwords on it at home.
TEST_F(Preuves, WhoeverTakesAChallengeAwayIsTold) {
  for (const bool annule : {false, true}) {
    Etranger etranger(*this);
    for (int bruit = 0; bruit < 100; ++bruit) etranger.lien.EnvoyerOctets(CM_ANNULER_LOGIN, "noise");
    journal.Texte.clear();
    etranger.Challenge();
    annule ? etranger.lien.EnvoyerOrdre(CM_ANNULER_LOGIN) : etranger.lien.Desactiver(MDA_Aucun);
    EXPECT_TRUE(Attendre([&] { return journal.Texte.find("Identification abandonnée (WEB)") != std::string::npos; }));
  }
}

}  // namespace
