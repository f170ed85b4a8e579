/*
 * Holds what the links of a program share: the recent orders received and the journal of
 * anomalies, both bounded so that a busy peer cannot make them grow without limit.
 */
#include "liaison/lien/environnement.h"

#include "types/temps/dates.h"

namespace {

constexpr std::string_view kCategorieLiaison = "Liaison";
constexpr Texte RS_CategorieLiaison{"Liaison_RS_Categorie", "Liaison"};
constexpr int kAnomaliesParMinute = 20;

}  // namespace

// Goes back from the current date by the elapsed time in fractional days: an order received six
// hours ago gives the present minus 0.25.
TDateTime TypeTraceProtocole::LaDate() const {
  using Jours = std::chrono::duration<double, std::chrono::days::period>;
  return Maintenant() - Jours(std::chrono::system_clock::now() - Instant).count();
}

void TXiTraceProtocole::EnregistrerTraceProtocole(const TypeOrdreReseau& ordre, TIPEndPoint adresse,
                                                  Integer identConnexion) {
  // The oldest entry leaves before the new one enters, so there are never more than kNombreMax.
  if (FTraces.size() == kNombreMax) FTraces.pop_front();
  FTraces.push_back({std::chrono::system_clock::now(), ordre.OrdreID, ordre.Nom, adresse, identConnexion});
  SurChangement.Invoke();
}

EnvironnementLien::EnvironnementLien(Boucle& boucle, IJournalEvenements& journal)
    : LaBoucle(boucle), Travaux(boucle), FJournal(journal) {
  FJournal.AjoutCategorie(kCategorieLiaison, {.nom = RS_CategorieLiaison()});
}

void EnvironnementLien::Journaliser(const Texte& priorite, std::string_view description, std::string_view details) {
  FJournal.AjoutEvenement(kCategorieLiaison, priorite(), description, details);
}

// The count is common to all peers. A period opens with the first anomaly at least a minute after
// the previous opening: if 20 come in its first five seconds, later ones are dropped until the
// minute has passed.
void EnvironnementLien::SignalerAnomalie(TIPEndPoint pair, std::string_view description) {
  if (LaBoucle.Maintenant() - FDebutMinute >= std::chrono::minutes(1)) {
    FDebutMinute = LaBoucle.Maintenant();
    FAnomalies = 0;
  }
  if (FAnomalies == kAnomaliesParMinute) return;
  ++FAnomalies;
  std::string ligne(description.substr(0, PositionCaractere(description, 300)));  // it may quote the peer
  // Line breaks become spaces, which keeps the entry on one line. The unsigned type matters: bytes
  // of accented letters would otherwise be negative and be replaced too.
  std::ranges::replace_if(
      ligne, [](unsigned char c) { return c < ' '; }, ' ');
  Journaliser(RS_PrioriteWarning, ligne, pair.Port != 0 ? pair.ToString() : pair.Address.EnChaine());
}
