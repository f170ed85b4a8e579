#include "bancs/journee/relais.h"

#include <poll.h>

#include <system_error>

namespace {

constexpr int kEntreDeuxRegards = 10;  // milliseconds

}  // namespace

void Relais::Tourner() {
  const TypeEtat etat = Etat;
  if (etat == Coupe) {
    Fermer();
    Etat = Ouvert;
  }
  pollfd prets[] = {{FEcoute.Numero(), POLLIN, 0},
                    {etat == Fige ? -1 : FClient.Numero(), POLLIN, 0},
                    {etat == Ouvert ? FServeur.Numero() : -1, POLLIN, 0}};
  poll(prets, std::size(prets), kEntreDeuxRegards);
  if (prets[0].revents) return Accepter();
  if (prets[1].revents) Passer(FClient, FServeur);
  if (prets[2].revents) Passer(FServeur, FClient);
}

void Relais::Accepter() try {
  auto client = AccepterTcp(FEcoute);
  if (!client) return;
  FClient = std::move(client->prise);
  FServeur = ConnecterTcp(TIPAddress::Loopback(), FPortServeur);
} catch (const std::system_error&) {  // the main server is away
  Fermer();
}

void Relais::Passer(const Descripteur& de, const Descripteur& vers) {
  char tampon[1 << 16];
  const std::ptrdiff_t lus = Recevoir(de, tampon, sizeof(tampon));
  if (lus == kPriseFermee) return Fermer();
  for (std::string_view reste(tampon, static_cast<std::size_t>(lus)); !reste.empty();) {
    pollfd pret{vers.Numero(), POLLOUT, 0};
    poll(&pret, 1, kEntreDeuxRegards);
    const std::ptrdiff_t passes = Envoyer(vers, reste);
    if (passes == kPriseFermee) return Fermer();
    reste.remove_prefix(static_cast<std::size_t>(passes));
  }
}

void Relais::Fermer() {
  FClient = Descripteur();
  FServeur = Descripteur();
}
