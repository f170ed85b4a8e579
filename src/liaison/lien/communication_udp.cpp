/*
 * Receives datagrams on one socket and passes their frames to the order handlers. Activer has the
 * loop call Recevoir when there is something to read; Recevoir filters by sender and destination,
 * has a reader cut the bytes into frames, then dispatches them with the sender's address.
 */
#include "liaison/lien/communication_udp.h"

#include <sys/epoll.h>

#include <system_error>

#include "liaison/lien/exceptions_reseau.h"
#include "plateforme/reseau/noms.h"
#include "plateforme/reseau/prises.h"

void TCommunicationUdp::Activer(TIPEndPoint local) {
  Desactiver();
  try {
    FPrise = OuvrirUdp(local);
  } catch (const std::system_error& erreur) {
    LeverErreurReseau(erreur.code().value(), local.Address.EnChaine(), local.Port);
  }
  FPortLocal = ::PortLocal(FPrise);
  FSurveillance = Environnement.LaBoucle.Surveiller(FPrise.Numero(), EPOLLIN, [this](std::uint32_t) { Recevoir(); });
  Tracer(1, "Activer", local, "UDP");
}

void TCommunicationUdp::Desservir(TIPAddress adresse) {
  FAdresse = adresse;
  FInterface = InterfaceDe(adresse);
}

void TCommunicationUdp::Desactiver() {
  // The watch ends before the descriptor closes, since the system may give the same number to
  // another socket.
  FSurveillance.Annuler();
  FPrise = Descripteur();
}

bool TCommunicationUdp::EstMoi(TIPEndPoint emetteur) const {
  // A broadcast can come back to its own sender. Both port and address must match, so another
  // program on this machine is still heard through its different port.
  return emetteur.Port == FPortLocal && std::ranges::count(AdressesLocales(), emetteur.Address) > 0;
}

bool TCommunicationUdp::EstDesservi(const Datagramme& recu) const {
  return FAdresse == TIPAddress() || recu.destinataire == FAdresse || recu.interface == FInterface;
}

void TCommunicationUdp::Recevoir() {
  const auto recu = RecevoirDatagramme(FPrise, kTailleMaxDatagramme);
  if (!recu || recu->contenu.empty() || EstMoi(recu->emetteur) || !EstDesservi(*recu)) return;
  // Without GetBuffer each datagram starts from an empty reader, so an incomplete frame never
  // joins the next datagram.
  FLecteur.Vider();
  LecteurTrames* const lecteur = GetBuffer ? GetBuffer(recu->emetteur) : &FLecteur;
  if (!lecteur) return;
  lecteur->TailleMax = kTailleMaxDatagramme;
  lecteur->Ajouter(recu->contenu);
  // All are read first: a handler may forget the sender, and its reader with it.
  std::vector<Trame> trames;
  for (Trame trame; lecteur->LireTrame(trame, nullptr) == LecteurTrames::Lecture::Lue;) trames.push_back(trame);
  // One answer a datagram at the most, or whoever forges a sender's address would have a flood sent there.
  if (!GetBuffer && trames.size() > 1) trames.resize(1);
  for (const Trame& trame : trames) {
    // A handler may have called Desactiver; the remaining frames are then dropped.
    if (Actif()) TraiterOrdreReseau(trame, recu->emetteur);
  }
}
