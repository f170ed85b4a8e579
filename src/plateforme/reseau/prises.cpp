/*
 * Listens, accepts, connects and moves bytes over TCP. Setting up a socket throws on failure,
 * whereas transfers answer a count, 0 or kPriseFermee, which Bilan derives from errno. The sockets
 * handed out do not block, so a transfer may pass fewer bytes than asked and the caller must carry
 * on from there.
 */
#include "plateforme/reseau/prises.h"

#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/resource.h>
#include <sys/sendfile.h>
#include <sys/socket.h>
#include <sys/uio.h>

#include <array>
#include <cerrno>
#include <csignal>

#include "plateforme/reseau/prises_systeme.h"

namespace {

// Must directly follow the system call, while errno is still its own. EAGAIN and EINTR mean try
// again later, hence 0; any other error counts as the end of the connection.
std::ptrdiff_t Bilan(ssize_t nombre) {
  if (nombre >= 0) return nombre;
  return errno == EAGAIN || errno == EINTR ? 0 : kPriseFermee;
}

}  // namespace

Descripteur EcouterTcp(TIPAddress adresse, std::uint16_t port, int file) {
  // A peer that went away is an error of the call, not the end of the program; sendfile has no flag to say so.
  std::signal(SIGPIPE, SIG_IGN);
  Descripteur prise = OuvrirPrise(SOCK_STREAM | SOCK_NONBLOCK);
  // Must precede bind: it lets a restarted server take its port while old connections linger in
  // TIME_WAIT.
  ReglerPrise(prise, SOL_SOCKET, SO_REUSEADDR);
  ReglerPrise(prise, IPPROTO_TCP, TCP_NODELAY);  // the accepted sockets take it over
  AttacherPrise(prise, adresse, port);
  if (listen(prise.Numero(), file) < 0) EchouerPrise("listen");
  return prise;
}

std::uint16_t PortLocal(const Descripteur& prise) {
  sockaddr_in locale{};
  socklen_t taille = sizeof(locale);
  if (getsockname(prise.Numero(), reinterpret_cast<sockaddr*>(&locale), &taille) < 0) EchouerPrise("getsockname");
  return ntohs(locale.sin_port);
}

std::optional<ClientTcp> AccepterTcp(const Descripteur& ecoute) {
  sockaddr_in distante{};
  while (true) {
    // accept4 overwrites the size, so each attempt sets it afresh.
    socklen_t taille = sizeof(distante);
    Descripteur prise(
        accept4(ecoute.Numero(), reinterpret_cast<sockaddr*>(&distante), &taille, SOCK_NONBLOCK | SOCK_CLOEXEC));
    if (prise) return ClientTcp{std::move(prise), AdresseDe(distante)};
    if (errno == EAGAIN) return {};
    // A client that gave up while queued, or a signal, costs only another turn of the loop.
    if (errno != ECONNABORTED && errno != EINTR) EchouerPrise("accept");
  }
}

Descripteur ConnecterTcp(TIPAddress adresse, std::uint16_t port) {
  Descripteur prise = OuvrirPrise(SOCK_STREAM);
  const sockaddr_in distante = EnSockaddr(adresse, port);
  if (connect(prise.Numero(), reinterpret_cast<const sockaddr*>(&distante), sizeof(distante)) < 0) {
    EchouerPrise("connect");
  }
  ReglerPrise(prise, IPPROTO_TCP, TCP_NODELAY);
  // Only after connect, which has to wait for its result and would otherwise return EINPROGRESS.
  fcntl(prise.Numero(), F_SETFL, O_NONBLOCK);
  return prise;
}

std::ptrdiff_t Recevoir(const Descripteur& prise, char* tampon, std::size_t taille) {
  const ssize_t lus = recv(prise.Numero(), tampon, taille, 0);
  // recv gives 0 at the peer's end of stream, but also for an empty buffer: taille must not be 0.
  return lus == 0 ? kPriseFermee : Bilan(lus);
}

std::ptrdiff_t Envoyer(const Descripteur& prise, std::string_view debut, std::string_view fin, SuiteEnvoi suite) {
  // iovec has no const form; sendmsg only reads these bytes.
  std::array<iovec, 2> morceaux{
      {{const_cast<char*>(debut.data()), debut.size()}, {const_cast<char*>(fin.data()), fin.size()}}};
  const msghdr message{.msg_iov = morceaux.data(), .msg_iovlen = fin.empty() ? 1u : 2u};
  return Bilan(sendmsg(prise.Numero(), &message, MSG_NOSIGNAL | (suite == SuiteEnvoi::Proche ? MSG_MORE : 0)));
}

std::ptrdiff_t EnvoyerFichier(const Descripteur& prise, const Descripteur& fichier, std::uint64_t position,
                              std::size_t taille) {
  auto depuis = static_cast<off_t>(position);
  // Reads from depuis and leaves the file's own offset alone, so several transfers can share one
  // descriptor.
  const ssize_t envoyes = sendfile(prise.Numero(), fichier.Numero(), &depuis, taille);
  return envoyes == 0 ? kPriseFermee : Bilan(envoyes);  // 0: the file has been cut short
}

void FinirEnvoi(const Descripteur& prise) { shutdown(prise.Numero(), SHUT_WR); }

void AutoriserDescripteurs() {
  rlimit limite;
  if (getrlimit(RLIMIT_NOFILE, &limite) < 0) return;
  // Raising the soft limit up to the hard one needs no privilege.
  limite.rlim_cur = limite.rlim_max;
  setrlimit(RLIMIT_NOFILE, &limite);
}
