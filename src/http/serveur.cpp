#include "http/serveur.h"

#include <sys/epoll.h>

#include <algorithm>
#include <system_error>

using namespace std::chrono_literals;

namespace {

constexpr int kFileDAttente = 4096;  // clients whose connection waits for the loop
constexpr int kClientsParTour = 64;
constexpr std::size_t kEchangesLibresMax = 256;
constexpr std::size_t kOctetsCanalLeger = 16 << 10;

}  // namespace

TQoServeurHttp::TQoServeurHttp(Boucle& boucle) : FBoucle(boucle), FAtelier(boucle) {}

TQoServeurHttp::~TQoServeurHttp() {
  FEcoute.reset();
  while (!FCanaux.empty()) FCanaux.back()->Fermer();
}

void TQoServeurHttp::Start(TIPAddress adresse, std::uint16_t port) {
  try {
    AutoriserDescripteurs();
    FEcoute.emplace(EcouterTcp(adresse, port, kFileDAttente));
    FEcoute->abonnement =
        FBoucle.Surveiller(FEcoute->prise.Numero(), EPOLLIN, [this](std::uint32_t) { Accepter(kClientsParTour); });
  } catch (const std::exception& erreur) {
    FEcoute.reset();
    if (Journaux) Journaux->SurErreurActivation(erreur);
    throw;
  }
  FPurge = FBoucle.Minuterie(IntervalleDePurgeDesConnexions, true, [this] { ControlerTimeOutConnexions(); });
  if (Journaux) Journaux->SurActivation();
}

void TQoServeurHttp::Stop() {
  if (!FEcoute) return;
  Accepter(kFileDAttente);  // who has connected already is served
  FPause.Annuler();
  FEcoute.reset();
  for (const auto& canal : std::vector(FCanaux)) canal->Achever();
  if (Journaux) Journaux->SurDesactivation();
}

void TQoServeurHttp::Accepter(int auPlus) {
  try {
    for (int i = 0; i < auPlus; ++i) {
      auto client = AccepterTcp(FEcoute->prise);
      if (!client) return;
      FCanaux.push_back(std::make_shared<TCanalHttp>(*this, *std::move(client), ++FDernierIdent));
      FCanaux.back()->Rang = FCanaux.size() - 1;
      FCanaux.back()->Surveiller();
    }
  } catch (const std::system_error&) {
    // No descriptor left. The client stays in the queue; asking again at once would keep the processor busy.
    FEcoute->abonnement.ChangerInterets(0);
    FPause = FBoucle.Minuterie(100ms, false, [this] { FEcoute->abonnement.ChangerInterets(EPOLLIN); });
  }
}

void TQoServeurHttp::ControlerTimeOutConnexions() {
  for (const auto& canal : std::vector(FCanaux)) canal->TimeOut();
}

// Well below the bound, so that it is seldom needed. Who behaves never holds anything for long.
void TQoServeurHttp::Delester() {
  std::vector<std::shared_ptr<TCanalHttp>> canaux;
  std::ranges::copy_if(FCanaux, std::back_inserter(canaux),
                       [](const auto& canal) { return canal->OctetsRetenus() > 0; });
  // A slow download is old but holds next to nothing: such connections go only when their number is the trouble.
  const auto est_leger = [](const auto& canal) { return canal->OctetsRetenus() <= kOctetsCanalLeger; };
  std::size_t legers = 0;
  for (const auto& canal : canaux) legers += est_leger(canal) ? canal->OctetsRetenus() : 0;
  if (legers <= OctetsRetenusMax / 2) std::erase_if(canaux, est_leger);
  std::ranges::sort(canaux, {}, &TCanalHttp::RetientDepuis);
  for (const auto& canal : canaux) {
    if (FOctetsRetenus <= OctetsRetenusMax / 4 * 3) break;
    canal->Fermer();
  }
}

void TQoServeurHttp::Oublier(TCanalHttp& canal) {
  std::swap(FCanaux[canal.Rang], FCanaux.back());
  FCanaux[canal.Rang]->Rang = canal.Rang;
  FCanaux.pop_back();
}

bool TQoServeurHttp::ResteOuverte(const TQoConnexionHttp& connexion) const {
  if (!Started() || GestionKeepAlive == TypeGestionKeepAlive::MKA_ForcerDeconnexion) return false;
  return connexion.Requete.KeepAlive || GestionKeepAlive == TypeGestionKeepAlive::MKA_ForcerKeepAlive;
}

std::unique_ptr<TEchangeHttp> TQoServeurHttp::PrendreEchange() {
  if (FEchangesLibres.empty()) return std::make_unique<TEchangeHttp>();
  auto echange = std::move(FEchangesLibres.back());
  FEchangesLibres.pop_back();
  return echange;
}

void TQoServeurHttp::RendreEchange(std::unique_ptr<TEchangeHttp> echange) {
  const bool ordinaire = echange->tampon.Capacite() == TEchangeHttp::kCapaciteTampon;
  if (ordinaire && FEchangesLibres.size() < kEchangesLibresMax) FEchangesLibres.push_back(std::move(echange));
}
