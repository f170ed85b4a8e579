#include "liaison/client/communication_tcp_client.h"

#include <fmt/format.h>
#include <sys/epoll.h>

#include <system_error>

#include "liaison/lien/exceptions_reseau.h"
#include "plateforme/erreurs_systeme.h"
#include "plateforme/interdit_attente.h"
#include "plateforme/reseau/connexion_tcp.h"
#include "plateforme/reseau/noms.h"
#include "plateforme/reseau/prises.h"
#include "plateforme/valeur_provisoire.h"

namespace {

constexpr Texte RS_ErreurConnexion{"Type_CommIp_RS_ErreurConnexion", "Connexion impossible"};
constexpr Texte RS_VerifierCommunication{"Type_CommIp_RS_VerifierCommunication",
                                         "Vérifier les paramètres de communication et l'état des applications."};
constexpr Texte RS_NomInconnu{"Liaison_RS_NomInconnu", "Ce nom de machine est inconnu."};
constexpr Texte RS_PersonneNEcoute{"Liaison_RS_PersonneNEcoute", "Aucun serveur n'écoute sur ce port."};

}  // namespace

TCommunicationTcpClient::TCommunicationTcpClient(EnvironnementLien& environnement) : TCommunicationTcp(environnement) {
  KeepAlive = std::chrono::seconds(60);
}

void TCommunicationTcpClient::Connecter(const std::string& adresse, const std::string& port) {
  if (!Accordee(SurRequeteActivation) || !Fermer()) return;
  FDistant = adresse + ":" + port;
  std::uint16_t numero;
  try {
    numero = ConvertirPort(port, Protocole::Tcp);
  } catch (const EConversionPortImpossible& erreur) {
    return Echouer(EINVAL, erreur.what());
  }
  if (const auto ip = TIPAddress::TryParse(adresse)) return Appeler({*ip, numero});
  FRecherche = std::make_shared<bool>();
  const auto trouvee = std::make_shared<std::optional<TIPAddress>>();
  Environnement.Travaux.Confier([trouvee, adresse] { *trouvee = ResoudreNom(adresse); },
                                [this, trouvee, numero, recherche = std::weak_ptr(FRecherche)](std::exception_ptr) {
                                  if (recherche.expired()) return;
                                  *trouvee ? Appeler({**trouvee, numero}) : Echouer(EHOSTUNREACH, RS_NomInconnu());
                                });
}

void TCommunicationTcpClient::Appeler(TIPEndPoint serveur) {
  try {
    FTentative = CommencerConnexionTcp(serveur);
  } catch (const std::system_error& erreur) {
    return Echouer(erreur.code().value(), {});
  }
  FSurveillanceTentative = Environnement.LaBoucle.Surveiller(FTentative.Numero(), EPOLLOUT, [=, this](std::uint32_t) {
    const int code = ErreurPrise(FTentative);
    code == 0 ? Conclure(std::move(FTentative), serveur) : Echouer(code, {});
  });
}

std::uint16_t TCommunicationTcpClient::Ecouter(TIPAddress adresse, const std::string& port) {
  if (!Accordee(SurRequeteActivation) || !Fermer()) return 0;
  const std::uint16_t numero = ConvertirPort(port, Protocole::Tcp);
  try {
    FTentative = EcouterTcp(adresse, numero, 1);
  } catch (const std::system_error& erreur) {
    LeverErreurReseau(erreur.code().value(), adresse.EnChaine(), numero);
  }
  FSurveillanceTentative = Environnement.LaBoucle.Surveiller(FTentative.Numero(), EPOLLIN, [this](std::uint32_t) {
    auto serveur = AccepterTcp(FTentative);
    if (!serveur) return;
    SurveillerPair(serveur->prise);
    Conclure(std::move(serveur->prise), {serveur->adresse});
  });
  return PortLocal(FTentative);
}

void TCommunicationTcpClient::Conclure(Descripteur prise, TIPEndPoint serveur) {
  Fermer();
  FCodeErreur = IdentConnexion = 0;
  Adopter(std::move(prise), serveur);
  if (SurConnexion) SurConnexion();
}

void TCommunicationTcpClient::Echouer(int code, std::string_view detail) {
  Fermer();
  FCodeErreur = code;
  const std::string cause = !detail.empty()        ? std::string(detail)
                            : code == ECONNREFUSED ? RS_PersonneNEcoute()
                                                   : RaisonSysteme({code, std::generic_category()}) + ".";
  if (!SurErreurSocket) return;
  SurErreurSocket(fmt::format("{} {} {}", RS_ErreurReseauFormat(RS_ErreurConnexion(), FDistant), cause,
                              RS_VerifierCommunication()));
}

bool TCommunicationTcpClient::Fermer(TypeModeDeconnexionApplicatif cause, std::string_view motif, Desactivation mode) {
  if (Actif() && mode == Desactivation::Demandee && !Accordee(SurRequeteDesactivation)) return false;
  FRecherche.reset();
  FSurveillanceTentative.Annuler();
  FTentative = Descripteur();
  Desactiver(cause, motif);
  return true;
}

bool TCommunicationTcpClient::EnvoyerOrdreSynchrone(const TypeOrdreReseau& ordre, std::string_view charge,
                                                    std::optional<std::chrono::milliseconds> tempsMax) {
  if (!Actif() || FOrdreSynchrone || InterditAttente::EnVigueur()) return false;
  const ValeurProvisoire attendu(FOrdreSynchrone, &ordre);
  FIssueSynchrone.reset();
  Boucle::Abonnement limite;
  if (tempsMax) limite = Environnement.LaBoucle.Minuterie(*tempsMax, false, [this] { FIssueSynchrone = false; });
  EnvoyerOctets(ordre, charge);
  Environnement.LaBoucle.AttendreQue([this, avant = Generation()] { return FIssueSynchrone || Generation() != avant; });
  return FIssueSynchrone.value_or(false);
}

void TCommunicationTcpClient::TerminerOrdreSynchrone(const TypeOrdreReseau& ordre, bool reussi) {
  if (FOrdreSynchrone != &ordre) return;
  FIssueSynchrone = reussi;
  CederLaMain();
}
