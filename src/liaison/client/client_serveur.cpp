/*
 * Sends orders and requests to the other end, matches the answers, and executes what comes in.
 * Orders that expect an answer leave their mode in FOrdresEnAttente, and answers are matched to
 * them by sequence alone. A synchronous caller runs the event loop in AttendreReponse until the
 * handler of its answer ends the wait recorded in FAttente. Received orders that change the base
 * are retained while it is locked or busy, and replayed in their order of arrival.
 */
#include "liaison/client/client_serveur.h"

#include "liaison/ordres/notifications.h"
#include "liaison/ordres/transport.h"
#include "moteur/netbase/exceptions_net.h"
#include "moteur/netbase/net_base.h"
#include "plateforme/interdit_attente.h"
#include "plateforme/valeur_provisoire.h"

namespace {

constexpr Texte RS_TropDeModifications{"Liaison_RS_TropDeModifications", "Trop de modifications en attente"};
constexpr std::chrono::milliseconds kAvantProgression{1500}, kAvantRejeu{10};

}  // namespace

TQoClientServeur::TQoClientServeur(EnvironnementLien& environnement, const Hote& programme)
    : SocketTcp(environnement), Interlocuteur(programme, *this) {
  SocketTcp.DefinirOrdreReseau(CM_ENVOYER_OrdreReseau, [this](const auto& entete, const Reception& reception) {
    if (EstPourMoi(reception.Echange)) TraiterOrdre(entete, reception);
  });
  SocketTcp.DefinirOrdreReseau(CM_REPONDRE_OrdreReseau, [this](const auto& entete, const Reception& reception) {
    TraiterReponse(entete, reception);
  });
  SocketTcp.DefinirOrdreReseau(CM_ENVOYER_REQUETE, [this](const auto& entete, const Reception& reception) {
    if (ExecuterRequete) ExecuterRequete(entete.Requete, entete.Valeur, reception.Donnees(entete.Taille));
  });
  // The leading flag is cut off before the answer is handed over. A refusal gives no value, which
  // the caller can tell from an accepted request with an empty answer.
  SocketTcp.DefinirOrdreReseau(CM_REPONDRE_REQUETE, [this](SansCharge, const Reception& reception) {
    const bool acceptee = ChargeDe<Drapeau>(reception.Suite) != 0;
    TerminerAttente(CM_REPONDRE_REQUETE, acceptee ? std::optional<Octets>(reception.Suite.substr(1)) : std::nullopt);
  });
  SocketTcp.DefinirOrdreReseau(CM_DEBUT_REQUETE, [this] { TraiterDebutRequete.Invoke(); });
  SocketTcp.DefinirOrdreReseau(CM_FIN_REQUETE, [this] { TraiterFinRequete.Invoke(); });
  SocketTcp.DefinirOrdreReseau(CM_ENVOYER_ORDRE_MODIF, [this](SansCharge, const Reception& reception) {
    TraiterOrdreModification(reception.Suite);
  });
  SocketTcp.DefinirOrdreReseau(CM_ENVOYER_ORDRES_MODIFS, [this](SansCharge, const Reception& reception) {
    TraiterOrdresModifications(reception.Suite);
  });
}

// A running wait is ended without an answer, so its caller returns an error instead of waiting for
// a connection that is gone. The Attente itself belongs to the waiting call and is not freed here.
void TQoClientServeur::OublierOrdres() {
  if (FAttente) FAttente->finie = true;
  FOrdresEnAttente.clear();
  FVerrouillageMaJBase = false;
  OublierModificationsRetenues();
}

void TQoClientServeur::OublierModificationsRetenues() {
  FBufferCommandesModification.clear();
  FTailleRetenue = 0;
}

// Returns null on success and turns an exception into a TErreur. The request is written before the
// mode is queued, so a failure to write it leaves no entry that would shift the matching of later
// answers.
IResultat TQoClientServeur::Envoyer(const EnvoiOrdre& envoi, TypeModeEnvoiOrdre mode) try {
  auto requete = EcrireRequete(envoi);
  if (envoi.Ordre.ReponseAttendue()) FOrdresEnAttente.push_back(mode);
  SocketTcp.EnvoyerGrandOrdre(CM_ENVOYER_OrdreReseau, requete.Donnees.insert(0, OctetsDe(requete.Tete)),
                              std::move(requete.Suite));
  return nullptr;
} catch (const std::exception& erreur) {
  return std::make_shared<TErreur>(erreur.what());
}

IResultat TQoClientServeur::EnvoyerOrdreReseauAsynchrone(const EnvoiOrdre& envoi) {
  return Envoyer(envoi, MEO_Asynchrone);
}

// The check comes before the sending: a call refused for reentrance has neither sent anything nor
// queued a mode.
IResultat TQoClientServeur::EnvoyerOrdreReseauSynchrone(const EnvoiOrdre& envoi) {
  if (!PeutAttendre()) return std::make_shared<TErreur>("EnvoyerOrdreReseauSynchrone : réentrance");
  if (IResultat erreur = Envoyer(envoi, MEO_Synchrone)) return erreur;
  const auto reponse = AttendreReponse(CM_REPONDRE_OrdreReseau);
  if (!reponse) return std::make_shared<TErreur>("TQoClientServeur.EnvoyerOrdreReseauSynchrone : BufferReponse = NIL");
  return LireReponse(envoi.Ordre, *reponse, envoi.Contexte);
}

void TQoClientServeur::TransmettreRequeteAuServeur(Cardinal requete, Cardinal valeur, std::string_view octets) {
  const TypeEnteteRequete entete{.Requete = requete,
                                 .Echange = {SocketTcp.IdentConnexion, GE_Unique},
                                 .Valeur = valeur,
                                 .Taille = static_cast<Cardinal>(octets.size())};
  SocketTcp.EnvoyerOrdre(CM_ENVOYER_REQUETE, entete, octets);
}

// An empty result covers a missing connection, a wait that is not allowed, a refusal by the server
// and a connection lost during the wait.
std::optional<Octets> TQoClientServeur::AdresserRequeteAuServeur(Cardinal requete, Cardinal valeur,
                                                                 std::string_view octets) {
  if (!ActifTcp() || !PeutAttendre()) return {};
  TransmettreRequeteAuServeur(requete, valeur, octets);
  return AttendreReponse(CM_REPONDRE_REQUETE);
}

// A second wait within the first would hide it in FAttente, and the answer to the outer one would
// be dropped. A busy base forbids waiting too, because the loop goes on handling other events
// meanwhile.
bool TQoClientServeur::PeutAttendre() const { return !FAttente && !BaseOccupee(); }

std::optional<Octets> TQoClientServeur::AttendreReponse(const TypeOrdreReseau& reponseAttendue) {
  Boucle& boucle = SocketTcp.Environnement.LaBoucle;
  Attente attente{reponseAttendue};
  // The wait lives on this call's stack; FAttente points to it only until the method is left.
  const ValeurProvisoire enCours(FAttente, &attente);
  // The progress display is requested only after 1.5 seconds, so quick answers show none, and it
  // is released on return. It is declared before the timer, which is destroyed first and so cannot
  // write into it afterwards.
  std::shared_ptr<void> progression;
  Boucle::Abonnement patience;
  if (OnRequeteProgressionAttenteReponse) {
    patience = boucle.Minuterie(kAvantProgression, false, [&] { progression = OnRequeteProgressionAttenteReponse(); });
  }
  boucle.AttendreQue([&] { return attente.finie; });
  return std::move(attente.reponse);
}

// What the server sent after its answer is newer than that: it must not be handled before.
void TQoClientServeur::TerminerAttente(const TypeOrdreReseau& reponseRecue, std::optional<Octets> reponse) {
  // Orders are compared by address, so the waiting side and the handler must name the same order
  // object. An answer nobody waits for, or a second one, is ignored.
  if (!FAttente || FAttente->finie || &FAttente->reponseAttendue != &reponseRecue) return;
  FAttente->finie = true;
  FAttente->reponse = std::move(reponse);
  SocketTcp.CederLaMain();
}

void TQoClientServeur::TraiterReponse(const TypeEnteteReponseOrdreReseau& entete, const Reception& reception) {
  if (FOrdresEnAttente.empty()) return;
  const TypeModeEnvoiOrdre mode = FOrdresEnAttente.front();
  FOrdresEnAttente.pop_front();
  if (mode == MEO_Synchrone) {
    // An answer that announces more than has arrived, say 500 bytes with 300 present, is replaced
    // by an empty one, so the waiting caller is still released.
    const bool entiere = *entete.Taille <= reception.Suite.size();
    return TerminerAttente(CM_REPONDRE_OrdreReseau, Octets(entiere ? reception.Donnees(entete.Taille) : ""));
  }
  LireReponse(reception.Donnees(entete.Taille), Interlocuteur.ContexteSerialisation)
      ->TraiterReponseAsynchrone({Interlocuteur.Programme});
}

// For the two "Sauf" kinds the ident names the one left out: client 7 ignores such an order marked
// 7 and takes one marked 8. GE_Unique is the reverse. Kinds before GE_Unique in the enumeration
// reach everybody, and the remaining ones nobody.
bool TQoClientServeur::EstPourMoi(TypeInfosEchange echange) const {
  const bool moi = echange.IdentConnexion == SocketTcp.IdentConnexion;
  if (echange.Genre == GE_TousConnectesSauf || echange.Genre == GE_TousLoguesSauf) return !moi;
  return echange.Genre == GE_Unique ? moi : echange.Genre < GE_Unique;
}

void TQoClientServeur::TraiterOrdre(const TypeEnteteOrdreReseau& entete, const Reception& reception) {
  const OrdreRecu recu{LireRequete(reception.Donnees(entete.Taille), Interlocuteur.ContexteSerialisation),
                       entete.Autorisations};
  // The buffer must be empty as well: a new change would otherwise overtake older ones still
  // retained. Orders that do not modify the base are executed at once in any case.
  const bool libre = !FVerrouillageMaJBase && FBufferCommandesModification.empty() && !BaseOccupee();
  if (libre || !recu.ordre->EstOrdreModificationBase()) return Executer(recu);
  FBufferCommandesModification.push_back(recu);
  FTailleRetenue += reception.Suite.size();
  if (FTailleRetenue > kTailleMaxTrame) return SocketTcp.Desactiver(MDA_Aucun, RS_TropDeModifications());
  // Does nothing while updates are locked; if the base is only busy, it sets the timer for another
  // try.
  Rejouer();
}

void TQoClientServeur::Executer(const OrdreRecu& recu) {
  // The generation is taken before the order is carried out. If the connection has been replaced
  // by the time it ends, no reply is sent, since the new peer would match it to an order of its
  // own.
  const auto repondre = [&, generation = SocketTcp.Generation()](const auto& issue) {
    if (!recu.ordre->ReponseAttendue() || generation != SocketTcp.Generation()) return;
    const ReponseOrdre reponse = EcrireReponse(issue, Interlocuteur.ContexteSerialisation);
    SocketTcp.EnvoyerOrdre(CM_REPONDRE_OrdreReseau, reponse.Tete, reponse.Donnees);
  };
  try {
    recu.ordre->TraiterLocalement({Interlocuteur.Programme, recu.autorisations});
    repondre(*recu.ordre);
  } catch (const std::exception& erreur) {
    repondre(erreur);
    SocketTcp.Environnement.SignalerAnomalie(SocketTcp.Pair(), erreur.what());
    // The copy cannot be trusted any more: the next connection brings another.
    if (dynamic_cast<const EExceptionArretServeurNecessaire*>(&erreur)) SocketTcp.Desactiver(MDA_Aucun, erreur.what());
  }
}

// The rollback of a trial would take a change back with it.
bool TQoClientServeur::BaseOccupee() const {
  // A program without a TNetBase has no transaction to respect, and then only InterditAttente
  // counts.
  const TNetBase* netBase = Interlocuteur.Programme.Chercher<TNetBase>();
  return InterditAttente::EnVigueur() || (netBase && netBase->EnTransaction());
}

void TQoClientServeur::DeverrouillerMAJ() {
  FVerrouillageMaJBase = false;
  Rejouer();
}

void TQoClientServeur::Rejouer() {
  // The lock and the base are checked again in each round, because the order just executed may
  // have changed either. While the base is busy, the queue stays as it is and is tried again 10 ms
  // later.
  while (!FVerrouillageMaJBase && !FBufferCommandesModification.empty()) {
    if (BaseOccupee()) {
      FRejeu = SocketTcp.Environnement.LaBoucle.Minuterie(kAvantRejeu, false, [this] { Rejouer(); });
      return;
    }
    // The order leaves the queue before it runs: executing it may close the connection, which
    // clears the queue, or lead back into this method, which would run it twice.
    const OrdreRecu recu = std::move(FBufferCommandesModification.front());
    FBufferCommandesModification.pop_front();
    // The size falls only when the queue is empty. With two orders of 1000 bytes it stays at 2000
    // after the first and returns to 0 when the second is taken out.
    if (FBufferCommandesModification.empty()) FTailleRetenue = 0;
    Executer(recu);
  }
}

// Without a TNetBase the command is passed over in silence; with one, a command that cannot be
// applied throws.
void TQoClientServeur::TraiterOrdreModification(std::string_view commande) const {
  const TNetBase* netBase = Interlocuteur.Programme.Chercher<TNetBase>();
  if (netBase && !TraiterCommandeModificationRecue(*netBase, commande)) throw EReadError("Commande incorrecte");
}

// Each flux in the batch is one command. The first incorrect one throws and the rest are not read,
// while nothing here takes back those before it.
void TQoClientServeur::TraiterOrdresModifications(std::string_view commandes) const {
  for (Lecteur lecteur(commandes); !lecteur.Fini();) TraiterOrdreModification(lecteur.ReadFlux());
}
