/*
 * Carries the queued entries to the main server and gives the queue the outcome of each. Reveiller
 * defers one Execute to the loop; Execute takes the next entry, TraiterSaisie makes the call, and
 * Conclure removes the entry and wakes the chain again. The shared flag FEstReveille stays true
 * from the wake-up until Conclure or until Execute gives up, so two entries never overlap.
 * Deferred tasks hold it weakly, and its expiry tells them that the object is gone.
 */
#include "web/saisies/transmission_saisies.h"

#include "liaison/client/net_client.h"
#include "plateforme/interdit_attente.h"
#include "services/interfaces/administration/saisies_net.h"
#include "web/journaux/copies_requetes.h"

namespace {

constexpr Texte RS_LiaisonRompue{
    "TransmissionSaisies_RS_LiaisonRompue",
    "La liaison avec le serveur s'est rompue pendant l'enregistrement : vérifiez avant de recommencer."};
constexpr Texte RS_ProgrammeArrete{"TransmissionSaisies_RS_ProgrammeArrete",
                                   "Le serveur web s'est arrêté avant de la transmettre."};

constexpr std::chrono::milliseconds kEntreDeuxEssais{50}, kDelaiArret{10'000};

}  // namespace

THttpThreadSaisieClientLeger::THttpThreadSaisieClientLeger(Boucle& boucle, THttpBufferSaisieClientLeger& buffer,
                                                           TNetClient& client, const TBaseXi& base)
    : FBoucle(boucle), FBuffer(buffer), FClient(client), FBase(base) {
  FBuffer.SurEcriture = [this] { Reveiller(); };
}

THttpThreadSaisieClientLeger::~THttpThreadSaisieClientLeger() {
  // Cleared first, because the callback captures this object and the buffer may outlive it.
  FBuffer.SurEcriture = nullptr;
  FBuffer.Arreter();
  FBuffer.Abandonner(RS_ProgrammeArrete());
}

void THttpThreadSaisieClientLeger::Reveiller() {
  // Emptiness is tested before the exchange: the other way round, an empty queue would leave the
  // flag set with no task to clear it, and later wake-ups would do nothing.
  if (FBuffer.EstVide() || std::exchange(*FEstReveille, true)) return;
  FBoucle.Differer([this, vivant = std::weak_ptr(FEstReveille)] {
    if (!vivant.expired()) Execute();
  });
}

bool THttpThreadSaisieClientLeger::Arreter() {
  FBuffer.Arreter();
  // Made once, so that repeated calls do not push the limit back.
  if (!FDelaiArret) FDelaiArret = FBoucle.Minuterie(kDelaiArret, true, [this] { FDelaiArretEcoule = true; });
  return FBuffer.EstVide() || !ServeurDisponible() || FDelaiArretEcoule;
}

bool THttpThreadSaisieClientLeger::ServeurDisponible() const {
  return FClient.EstAJour() && FClient.ClientDonnees.ActifTcp() && !FClient.ClientDonnees.EtatServeur().ModeExclusif;
}

// Whatever would keep the call from leaving is looked at first: from then on nobody can tell that it has not.
void THttpThreadSaisieClientLeger::Execute() {
  const bool peutPartir = ServeurDisponible() && !FClient.ClientDonnees.DejaOrdreSynchroneEnAttente() &&
                          !InterditAttente::EnVigueur() && !FBoucle.EstTerminee();
  if (!peutPartir || FBuffer.EstVide()) {
    *FEstReveille = false;
    // The flag is already cleared here, or the timer's wake-up would return at once. An empty
    // queue needs no timer: the next write wakes it.
    if (!peutPartir) FNouvelEssai = FBoucle.Minuterie(kEntreDeuxEssais, false, [this] { Reveiller(); });
    return;
  }
  const TypeEnregistrementRequeteHttp& saisie = FBuffer.LireRequete();
  const std::shared_ptr<const TDictionnaireFlux> fichiers = saisie.Fichiers;
  std::optional<EchecSaisie> echec = TraiterSaisie(saisie);
  // Otherwise the entry stays queued, and the flag set, until the task below has run.
  if (echec || !fichiers || !SurFichiersEnregistres) return Conclure(std::move(echec));
  // The helper thread reads them: they stay with its task.
  SurFichiersEnregistres(*fichiers, [this, fichiers, vivant = std::weak_ptr(FEstReveille)] {
    if (!vivant.expired()) Conclure({});
  });
}

void THttpThreadSaisieClientLeger::Conclure(std::optional<EchecSaisie> echec) {
  FBuffer.SupprimerRequete(std::move(echec));
  *FEstReveille = false;
  Reveiller();
}

std::optional<EchecSaisie> THttpThreadSaisieClientLeger::TraiterSaisie(const TypeEnregistrementRequeteHttp& saisie) {
  const TCommunicationTcpClient& lien = FClient.ClientDonnees.SocketTcp;
  // A link that broke and came back is active again, but under another number.
  const auto connexion = lien.Generation();
  try {
    const IResultat resultat = Acceder<IServiceRirazOve>(FBase).TraiterSaisiesNet(saisie.Parametres, saisie.Fichiers);
    // No result at all counts as saved.
    if (!resultat || !resultat->GetEstUneErreur()) return {};
    return EchecSaisie{ES_Refusee, TexteComplet(resultat)};
  } catch (const std::exception& erreur) {
    if (FBuffer.Trace.Ecrit(1)) {
      const auto* nommee = dynamic_cast<const EExceptionSerialisable*>(&erreur);
      FBuffer.Trace.FormatterEtTracer(1, "TraiterSaisie> [Erreur] {}; {};\r\n{}\r\n",
                                      nommee ? nommee->NomClasse() : "Exception", erreur.what(),
                                      SansMotsDePasse(saisie.Parametres));
    }
    // With the link lost, the server may have saved the entry before its answer went missing, so
    // the outcome is unknown rather than refused.
    const bool rompue = !lien.Actif() || lien.Generation() != connexion || FBoucle.EstTerminee();
    return rompue ? EchecSaisie{ES_IssueInconnue, RS_LiaisonRompue()} : EchecSaisie{ES_Refusee, TexteComplet(erreur)};
  }
}
