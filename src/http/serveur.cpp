#include "http/serveur.h"

#include <sys/epoll.h>
#include <sys/resource.h>

#include <algorithm>
#include <queue>
#include <span>
#include <system_error>
#include <unordered_map>

using namespace std::chrono_literals;

namespace {

constexpr int kFileDAttente = 4096;  // clients whose connection waits for the loop
constexpr int kClientsParTour = 64;
constexpr std::size_t kEchangesLibresMax = 256;

// Other connections, once closed, leave room for the client.
bool ManqueDePlace(const std::error_code& raison) {
  return raison == std::errc::too_many_files_open || raison == std::errc::too_many_files_open_in_system ||
         raison == std::errc::no_buffer_space || raison == std::errc::not_enough_memory;
}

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
  for (int i = 0; i < auPlus; ++i) {
    try {
      auto client = AccepterTcp(FEcoute->prise);
      if (!client) return;
      FCanaux.push_back(std::make_shared<TCanalHttp>(*this, *std::move(client), ++FDernierIdent));
      FCanaux.back()->Rang = FCanaux.size() - 1;
      FCanaux.back()->Surveiller();
    } catch (const std::system_error& erreur) {
      if (ManqueDePlace(erreur.code()) && LibererDescripteurs()) continue;
      // The clients stay in the queue; asking again at once would keep the processor busy.
      FEcoute->abonnement.ChangerInterets(0);
      FPause = FBoucle.Minuterie(100ms, false, [this] { FEcoute->abonnement.ChangerInterets(EPOLLIN); });
      return;
    }
  }
}

void TQoServeurHttp::ControlerTimeOutConnexions() {
  for (const auto& canal : std::vector(FCanaux)) canal->TimeOut();
  Comptes.Purger();
}

// Not far below the bound: to close many connections in one turn would hold up all others. Strangers, of whom one may
// have many addresses, and those who have signed in do not make room for each other: whoever together hold more do it,
// the heaviest connection of who holds most first.
void TQoServeurHttp::Delester() {
  std::size_t desConnus = 0;
  for (const auto& canal : FCanaux) desConnus += canal->Compte()->EstConnu ? canal->OctetsRetenus() : 0;
  const bool connus = desConnus > FOctetsRetenus / 2;
  std::vector<std::shared_ptr<TCanalHttp>> canaux;
  std::ranges::copy_if(FCanaux, std::back_inserter(canaux), [&](const auto& canal) {
    return canal->OctetsRetenus() > 0 && canal->Compte()->EstConnu == connus;  // thousands may be idle
  });
  std::ranges::sort(canaux, {}, &TCanalHttp::OctetsRetenus);
  std::unordered_map<const TCompteVisiteur*, std::vector<TCanalHttp*>> siens;
  for (const auto& canal : canaux) siens[canal->Compte().get()].push_back(canal.get());
  std::priority_queue<std::pair<std::size_t, const TCompteVisiteur*>> visiteurs;
  for (const auto& visiteur : siens) visiteurs.emplace(visiteur.first->Octets, visiteur.first);
  while (!visiteurs.empty() && FOctetsRetenus > OctetsRetenusMax / 32 * 31) {
    const TCompteVisiteur* visiteur = visiteurs.top().second;
    visiteurs.pop();
    siens[visiteur].back()->Fermer();
    siens[visiteur].pop_back();
    if (!siens[visiteur].empty()) visiteurs.emplace(visiteur->Octets, visiteur);
  }
}

// Whoever has most connections loses half of them, those that have been idle for longest; then who has nearly as many,
// until there is room for the clients of a turn. False when it is not visitors who use the descriptors up.
bool TQoServeurHttp::LibererDescripteurs() {
  rlimit limite{};
  getrlimit(RLIMIT_NOFILE, &limite);
  if (FCanaux.size() < limite.rlim_cur / 4) return false;
  const auto inactivite = [](const auto& canal) {
    return std::pair(canal->OctetsRetenus() > 0, canal->DerniereOperation());
  };
  std::vector<std::shared_ptr<TCanalHttp>> canaux = FCanaux;
  std::ranges::sort(canaux, {}, inactivite);
  std::unordered_map<const TCompteVisiteur*, std::vector<TCanalHttp*>> siens;
  for (const auto& canal : canaux) siens[canal->Compte().get()].push_back(canal.get());
  std::vector<std::vector<TCanalHttp*>> visiteurs;
  for (auto& visiteur : siens) visiteurs.push_back(std::move(visiteur.second));
  std::ranges::sort(visiteurs, {}, [&](const auto& v) { return std::pair(-std::ssize(v), inactivite(v.front())); });
  const std::size_t avant = FCanaux.size();
  for (const auto& visiteur : visiteurs) {
    if (avant - FCanaux.size() >= kClientsParTour || visiteur.size() * 2 < visiteurs.front().size()) break;
    for (const auto& canal : std::span(visiteur).first((visiteur.size() + 1) / 2)) canal->Fermer();
  }
  return true;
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
