/*
 * Starts a TCP connection without blocking, reads how it ended, and sets when a silent peer is
 * given up and how much the kernel buffers. The caller waits until the socket is writable, then
 * asks ErreurPrise whether the connection stands.
 */
#include "plateforme/reseau/connexion_tcp.h"

#include <netinet/tcp.h>

#include "plateforme/reseau/prises_systeme.h"

Descripteur CommencerConnexionTcp(TIPEndPoint pair) {
  Descripteur prise = OuvrirPrise(SOCK_STREAM | SOCK_NONBLOCK);
  ReglerPrise(prise, IPPROTO_TCP, TCP_NODELAY);
  SurveillerPair(prise);
  const sockaddr_in distante = EnSockaddr(pair.Address, pair.Port);
  // A non-blocking connect normally answers EINPROGRESS: the attempt goes on in the background.
  if (connect(prise.Numero(), reinterpret_cast<const sockaddr*>(&distante), sizeof(distante)) < 0 &&
      errno != EINPROGRESS) {
    EchouerPrise("connect");
  }
  return prise;
}

int ErreurPrise(const Descripteur& prise) {
  int erreur = 0;
  socklen_t taille = sizeof(erreur);
  // Reading SO_ERROR also clears it, so the reason can be fetched only once.
  return getsockopt(prise.Numero(), SOL_SOCKET, SO_ERROR, &erreur, &taille) < 0 ? errno : erreur;
}

void SurveillerPair(const Descripteur& prise) {
  ReglerPrise(prise, SOL_SOCKET, SO_KEEPALIVE);
  ReglerPrise(prise, IPPROTO_TCP, TCP_KEEPIDLE, 20);
  ReglerPrise(prise, IPPROTO_TCP, TCP_KEEPINTVL, 10);
  // In milliseconds. It also covers sent data that stays unacknowledged, when no keepalive probe
  // runs.
  ReglerPrise(prise, IPPROTO_TCP, TCP_USER_TIMEOUT, 60'000);
}

void ReglerTampons(const Descripteur& prise, Tampons tampons) {
  if (tampons == Tampons::Libres) return ReglerPrise(prise, SOL_SOCKET, SO_BUF_LOCK, 0);  // forgets that they were set
  ReglerPrise(prise, SOL_SOCKET, SO_SNDBUF, 32 << 10);
  ReglerPrise(prise, SOL_SOCKET, SO_RCVBUF, 64 << 10);  // as large as it begins: only its growth ends
}
