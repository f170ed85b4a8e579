#include "liaison/client/communication_udp_client.h"

#include "liaison/lien/exceptions_reseau.h"

namespace {

constexpr std::size_t kPresentsMax = 256;  // anybody can send a datagram, from any address

}  // namespace

TCommunicationUdpClient::TCommunicationUdpClient(EnvironnementLien& environnement, const TypeEnvoiHostClient& host)
    : FSocket(environnement), FHost(host) {
  FSocket.GetBuffer = [this](TIPEndPoint emetteur) { return NoterActivite(emetteur); };
  FSocket.DefinirOrdreReseau(CM_SIGNALER_PRESENCE, [this](SansCharge, const Reception& reception) {
    FSocket.EnvoyerOrdre(reception.Emetteur, EchangeAvec(reception.Emetteur), CM_DEMANDER_HOST);
  });
  FSocket.DefinirOrdreReseau(CM_DEMANDER_HOST, [this](SansCharge, const Reception& reception) {
    FSocket.EnvoyerOrdre(reception.Emetteur, EchangeAvec(reception.Emetteur), CM_ENVOYER_HOST, {}, OctetsDe(FHost));
  });
  FSocket.DefinirOrdreReseau(CM_ENVOYER_HOST,
                             [this](SansCharge, const Reception& reception) { TraiterEnvoiHost(reception); });
  FSocket.DefinirOrdreReseau(
      CM_DECONNEXION, [this](const TypeDeconnexion&, const Reception& reception) { Supprimer(reception.Emetteur); });
}

void TCommunicationUdpClient::Activer(const std::string& portServeur) {
  if (!Accordee(SurRequeteActivation) || !Desactiver()) return;
  const std::uint16_t port = ConvertirPort(portServeur, Protocole::Udp);
  FSocket.Activer({});
  FTimerDemandeDePresence =
      FSocket.Environnement.LaBoucle.Minuterie(PeriodeRecherche, true, [=, this] { DemanderServeursPresents(port); });
  DemanderServeursPresents(port);
}

bool TCommunicationUdpClient::Desactiver(TypeModeDeconnexionApplicatif cause, Desactivation mode) {
  if (!Actif()) return true;
  if (mode == Desactivation::Demandee && !Accordee(SurRequeteDesactivation)) return false;
  FTimerDemandeDePresence.Annuler();
  for (const auto& [adresse, present] : std::exchange(FPresents, {})) {
    if (cause != MDA_Aucun) FSocket.EnvoyerOrdre(adresse, {}, CM_DECONNEXION, {cause});
    SurSuppressionInfosDistant.Invoke(present.IdentConnexion);
  }
  FSocket.Desactiver();
  SurChangementServeursPresents.Invoke();
  return true;
}

// A network that is not up yet may be so the next time.
void TCommunicationUdpClient::DemanderServeursPresents(std::uint16_t port) {
  const TypeDemandePresence demande{FHost.Genre, (*FHost.Version).NomApplication.Texte()};
  for (const TIPAddress adresse : AdressesRecherche) {
    FSocket.EnvoyerOrdre({adresse, port}, {0, GE_Diffusion}, CM_DEMANDER_PRESENCE, demande);
  }
}

LecteurTrames* TCommunicationUdpClient::NoterActivite(TIPEndPoint emetteur) {
  if (FPresents.size() >= kPresentsMax && !FPresents.contains(emetteur)) return nullptr;
  const auto [place, nouveau] = FPresents.try_emplace(emetteur);
  Present& present = place->second;
  present.TimerInactivite =
      FSocket.Environnement.LaBoucle.Minuterie(DelaiOubli, false, [=, this] { Supprimer(emetteur); });
  if (!nouveau) return &present.Lecteur;
  present.Adresse = emetteur;
  present.IdentConnexion = FIdentConnexion++;
  SurChangementServeursPresents.Invoke();
  return FPresents.contains(emetteur) ? &present.Lecteur : nullptr;  // who was told may have ended the search
}

void TCommunicationUdpClient::TraiterEnvoiHost(const Reception& reception) {
  const auto host = ConvertirHostServeur(reception.Suite);
  const auto connu = FPresents.find(reception.Emetteur);
  if (!host || connu == FPresents.end()) return;
  Present& present = connu->second;
  present.Fichier = host->NomFichier.Texte();
  present.Host = ChaineCourteAnsi<30>(host->Host.Texte()).Texte();
  present.PortTCPEcoute = host->PortTCP;
  present.VersionBase = reception.Suite.size() % 2 == 1 ? *host->VersionBase : TypeVersion();  // of 109 or 361 bytes
  present.Visible = true;
  SurChangementServeursPresents.Invoke();
  if (SurReceptionHostServeur) SurReceptionHostServeur(reception.Emetteur, *host);
}

void TCommunicationUdpClient::Supprimer(TIPEndPoint adresse) {
  const auto parti = FPresents.extract(adresse);
  if (!parti) return;
  SurSuppressionInfosDistant.Invoke(parti.mapped().IdentConnexion);
  SurChangementServeursPresents.Invoke();
}

TypeInfosEchange TCommunicationUdpClient::EchangeAvec(TIPEndPoint adresse) const {
  const auto connu = FPresents.find(adresse);
  return {connu == FPresents.end() ? 0 : connu->second.IdentConnexion, GE_Unique};
}

std::vector<TypeServeur> TCommunicationUdpClient::ServeursPresents() const {
  std::vector<TypeServeur> serveurs;
  for (const auto& [_, present] : FPresents) serveurs.push_back(present);
  std::ranges::stable_sort(serveurs, [](const TypeServeur& a, const TypeServeur& b) {
    return a.Visible != b.Visible ? a.Visible : ComparerTextes(a.Fichier, b.Fichier) < 0;
  });
  return serveurs;
}
