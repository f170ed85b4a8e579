/*
 * Accepts connections, keeps one session for each, and sends the logged-in clients what changes in
 * the base. The base's notifier hands its commands to TousLogues, which comes back to
 * EnvoyerOrdreReseauAsynchrone here; that composes the bytes once and gives them to each session
 * concerned. The image of the base is kept until a modification order passes, and is compressed on
 * a helper thread while sessions wait for it. Sessions are closed at once but removed from the
 * list in a later turn, so that loops over it are not disturbed.
 */
#include "liaison/serveur/lien_serveur.h"

#include <sys/epoll.h>

#include <system_error>

#include "liaison/lien/exceptions_reseau.h"
#include "liaison/ordres/notifications.h"
#include "liaison/ordres/transport.h"
#include "moteur/netbase/exceptions_net.h"
#include "plateforme/reseau/connexion_tcp.h"
#include "plateforme/reseau/noms.h"
#include "plateforme/reseau/prises.h"

namespace {

constexpr Texte RS_SansRecherche{"Liaison_RS_SansRecherche", "Ce serveur ne répondra pas aux recherches par UDP"};

// A client applies one batch between two pages, which must not show half a transaction: only what would come near the
// limit of a frame is cut.
constexpr Integer kCommandesParOrdre = 100'000;
constexpr std::size_t kInconnusMax = 256;  // connections that have not logged in
// More would make clients wait. With fewer a login would take so many turns that as many newcomers push it out.
constexpr std::size_t kInconnusParTour = 16;

}  // namespace

// The limits are for each address or account: with 5 in a minute, the sixth is the first that
// Depasse reports.
LienServeur::LienServeur(EnvironnementLien& environnement, TNetBaseProprietaire& base, TComptesServeur& comptes,
                         TGestionUtilisateurConnecte& connecte)
    : Environnement(environnement),
      Base(base),
      Comptes(comptes),
      Echecs(environnement.LaBoucle, std::chrono::minutes(1), 5),
      RefusNotes(environnement.LaBoucle, std::chrono::minutes(1), 5),
      TousLogues(Programme, TComportementAsynchrone, *this, {0, GE_TousLogues}),
      FConnecte(connecte),
      FSocketUdp(environnement),
      FRecherches(environnement.LaBoucle, std::chrono::seconds(1), 20) {
  Programme.Offrir<TNetBase>(Base);
  TousLogues.ContexteSerialisation = &Base.BaseXi().ContexteSerialisation();
  // The batch size is given as one less because the notifier sends up to that number plus one:
  // 99,999 + 1 = 100,000 commands, the whole threshold.
  Base.SetNotifiantReseau(std::make_unique<TNetNotifiantReseau>(TousLogues, kCommandesParOrdre, kCommandesParOrdre - 1,
                                                                kAutorisationBaseProduit));
}

// The notifier holds a reference to TousLogues, a member here, so it must leave the base before
// the members are destroyed.
LienServeur::~LienServeur() { Base.SetNotifiantReseau(nullptr); }

std::uint16_t LienServeur::Ecouter(TIPEndPoint local) {
  try {
    FEcoute = EcouterTcp(local.Address, local.Port, 128);
  } catch (const std::system_error& erreur) {
    LeverErreurReseau(erreur.code().value(), local.Address.EnChaine(), local.Port);
  }
  // Read back from the socket, as asking for port 0 lets the system choose. The host description
  // and the UDP socket below need the real number.
  local.Port = PortLocal(FEcoute);
  FHost = {Base.NomBase().filename().string(), NomHoteLocal(), local.Port, Base.GetVersionEcriture(),
           Comptes.IdentProfil()};
  SurveillerEcoute();
  RepondreAuxRecherches(local);
  return local.Port;
}

void LienServeur::RepondreAuxRecherches(TIPEndPoint local) {
  // Both kinds of question draw on the same count: after 15 of one and 5 of the other within a
  // second, the next from that address gets no answer.
  FSocketUdp.DefinirOrdreReseau(CM_DEMANDER_PRESENCE, [this](const TypeDemandePresence&, const Reception& reception) {
    if (FRecherches.Depasse(reception.Emetteur.Address)) return;
    FSocketUdp.EnvoyerOrdre(reception.Emetteur, {0, GE_Unique}, CM_SIGNALER_PRESENCE);
  });
  // The answer is much longer than the question, and may go to somebody who has asked nothing.
  FSocketUdp.DefinirOrdreReseau(CM_DEMANDER_HOST, [this](SansCharge, const Reception& reception) {
    if (FRecherches.Depasse(reception.Emetteur.Address)) return;
    FSocketUdp.EnvoyerOrdre(reception.Emetteur, {0, GE_Unique}, CM_ENVOYER_HOST, {}, OctetsDe(FHost));
  });
  // Searches are an extra: if UDP fails, a warning is logged and the server goes on with TCP.
  try {
    FSocketUdp.Activer({local.Address.IsLoopback() ? local.Address : TIPAddress(), local.Port});
    FSocketUdp.Desservir(local.Address);
  } catch (const EExceptionReseau& erreur) {
    Environnement.Journaliser(RS_PrioriteWarning, RS_SansRecherche(), erreur.what());
  }
}

void LienServeur::SurveillerEcoute() {
  FSurveillance = Environnement.LaBoucle.Surveiller(FEcoute.Numero(), EPOLLIN, [this](std::uint32_t) { Accepter(); });
}

void LienServeur::Accepter() try {
  auto client = AccepterTcp(FEcoute);
  if (!client) return;
  // Before the newcomer is in the list, so that it cannot be the one chosen to leave.
  FairePlace();
  SurveillerPair(client->prise);
  // Starts again at 1 after the largest value, so 0 is not given to a session.
  FDernierIdent = FDernierIdent == std::numeric_limits<Integer>::max() ? 1 : FDernierIdent + 1;
  SessionClient& session = FSessions.emplace_back(*this, FDernierIdent, std::move(client->prise), client->adresse);
  session.Lien.SurDeconnexion = [this, &session](std::string_view) {
    session.Quitter();
    if (FMenage) return;
    // The session cannot be destroyed inside its own callback. One pending sweep is enough, since
    // it removes all the sessions closed by then.
    FMenage = Environnement.LaBoucle.Minuterie({}, false, [this] {
      // Frees the place first, so that the next disconnection can plan another sweep.
      FMenage.Annuler();
      FSessions.remove_if([](const SessionClient& fermee) { return !fermee.Lien.Actif(); });
    });
  };
} catch (const std::system_error& erreur) {  // out of descriptors: the client would be offered again and again
  Environnement.SignalerAnomalie({}, erreur.what());
  // Replacing the subscription stops the watch on the listening socket for 100 ms;
  // SurveillerEcoute then replaces this timer in turn.
  FSurveillance =
      Environnement.LaBoucle.Minuterie(std::chrono::milliseconds(100), false, [this] { SurveillerEcoute(); });
}

// At the cost of the machine, then of the address, that has most of them; where all have as many, of who has had the
// longest to log in. Each account of this machine has millions of addresses to call from.
void LienServeur::FairePlace() {
  constexpr TIPAddress kCetteMachine;
  std::map<TIPAddress, std::size_t> nombres;
  std::vector<SessionClient*> inconnus;
  for (SessionClient& session : FSessions) {
    if (!session.Lien.Actif() || session.EstLogue()) continue;
    inconnus.push_back(&session);
    const TIPAddress adresse = session.Lien.Pair().Address;
    ++nombres[adresse];
    if (adresse.IsLoopback()) ++nombres[kCetteMachine];
  }
  // The newcomer is counted as well. EstLeTourDe divides by this number, so it must be set even
  // when nobody has to leave.
  FInconnus = inconnus.size() + 1;
  if (inconnus.size() < kInconnusMax) return;
  // Pairs compare by their first number, then the second. Among equals max_element returns the
  // first, which is the oldest as sessions are appended on arrival.
  const auto desSiens = [&](const SessionClient* inconnu) {
    const TIPAddress adresse = inconnu->Lien.Pair().Address;
    return std::pair(nombres[adresse.IsLoopback() ? kCetteMachine : adresse], nombres[adresse]);
  };
  (*std::ranges::max_element(inconnus, {}, desSiens))->Lien.Desactiver(MDA_Aucun);
}

// Calls that see the same loop time count as one turn. With 100 newcomers the divisor is 100 / 16
// + 1 = 7, so number 3 has its go at turns 4, 11, 18; with fewer than 16 it is 1 and nobody waits.
bool LienServeur::EstLeTourDe(Integer inconnu) {
  const auto tour = Environnement.LaBoucle.Maintenant();
  if (std::exchange(FTour, tour) != tour) ++FNombreTours;
  return (FNombreTours + static_cast<std::size_t>(inconnu)) % (FInconnus / kInconnusParTour + 1) == 0;
}

void LienServeur::Arreter() {
  // Also cancels a pending retry of Accepter, which would otherwise watch a closed descriptor.
  FSurveillance.Annuler();
  FEcoute = Descripteur();
  FSocketUdp.Desactiver();
  for (SessionClient& session : FSessions) session.Lien.Desactiver(MDA_ArretFonctionServeur);
}

void LienServeur::DeconnecterLesComptesRetires() {
  // A second call replaces the pending timer and loses nothing, as accounts are checked only when
  // it fires.
  FRetraits = Environnement.LaBoucle.Minuterie({}, false, [this] {
    for (SessionClient& session : FSessions) {
      if (!session.EstLogue() || Comptes.EstAdmis(session.IdentCompte())) continue;
      session.Lien.Desactiver(MDA_DeconnexionParAdministrateur);
    }
  });
}

// Closed sessions stay in the list for a while, so its size would be too high. Those not yet
// logged in are counted.
std::size_t LienServeur::NombreClients() const {
  return static_cast<std::size_t>(std::ranges::count_if(FSessions, [](const auto& s) { return s.Lien.Actif(); }));
}

void LienServeur::Traiter(const std::function<void()>& traitement, Cardinal identCompte) try {
  // Lasts until the processing has been ended, so that the closing work is also done in that
  // user's name.
  const AuNomDe compte(FConnecte, identCompte);
  // On false this call has opened nothing, and so must not end anything either.
  if (!Base.CommencerTraitementServeur()) return traitement();
  try {
    traitement();
  } catch (...) {
    // What was changed before the throw must be finished too. Should ending it throw a demand to
    // stop, the handler below still catches that.
    Base.TerminerTraitementServeur();
    throw;
  }
  Base.TerminerTraitementServeur();
} catch (const EExceptionArretServeurNecessaire& erreur) {
  Arreter();
  if (SurArretNecessaire) SurArretNecessaire(erreur);
  throw;
}

std::shared_ptr<const ImageBase> LienServeur::ImageActuelle() {
  if (FImage) return FImage;
  const auto image = std::make_shared<ImageBase>();
  const auto contenu = std::make_shared<Octets>();
  if (const IResultat erreurs = Base.ControleBase().EcrireImage(*contenu)) {
    Base.Journaliser("Erreur écriture base", TexteComplet(erreurs));
  }
  TBinaryFormatter debut;  // goes before the image where that lies: a copy of it would double the memory
  debut.Write(Base.NomBase().filename().string());
  // Taken before the helper inserts this prefix, so it is the size of the image alone.
  debut.Write(static_cast<Integer>(contenu->size()));
  // The helper writes its result here and leaves the ImageBase alone; that one changes only in the
  // completion, which then serves the sessions.
  const auto compressee = std::make_shared<std::shared_ptr<const Octets>>();
  Environnement.Travaux.Confier(
      [=, debut = debut.Prendre()] {
        *compressee = EchangeFlux::Compresser(contenu->insert(0, debut));
        // Unlike clear(), the swap gives the memory back at once.
        Octets().swap(*contenu);
      },
      [this, compressee, image, vivant = std::weak_ptr(FVivant)](const std::exception_ptr&) {
        // Must come before any use of a member: the server may have been destroyed while the
        // helper worked.
        if (vivant.expired()) return;
        *image = {true, *compressee};
        // A failed image is forgotten so that the next request makes another, unless a change has
        // already dropped or replaced it. Waiting sessions still receive it, with its null
        // pointer.
        if (!image->Compressee && FImage == image) FImage.reset();
        for (SessionClient& session : FSessions) session.LivrerBase(image);
      });
  return FImage = image;
}

IResultat LienServeur::EnvoyerOrdreReseauSynchrone(const EnvoiOrdre&) {
  return std::make_shared<TErreur>(
      "Le comportement client serveur TComportementSynchrone n'est pas implémenté par la classe LienServeur");
}

IResultat LienServeur::EnvoyerOrdreReseauAsynchrone(const EnvoiOrdre& envoi) {
  // Done even when no client follows the base, as the next one to load it must see the change.
  if (envoi.Ordre.EstOrdreModificationBase()) FImage.reset();
  Octets enveloppe;  // the same for all, made for the first
  for (SessionClient& session : FSessions) {
    if (!(envoi.Ordre.EstOrdreModificationBase() ? session.SuitLaBase() : session.EstLogue())) continue;
    if (enveloppe.empty()) {
      // Must happen once only: it takes the order's Suite, which later clients would otherwise
      // miss. With no recipient nothing is written at all.
      auto requete = EcrireRequete(envoi);
      // The header's size already includes the Suite, which is joined here because the envelope
      // takes one block of data.
      requete.Donnees += requete.Suite.Reunir();
      enveloppe = ComposerEnveloppe(CM_ENVOYER_OrdreReseau.OrdreID, envoi.Echange, OctetsDe(requete.Tete),
                                    requete.Donnees, EffortPour(CM_ENVOYER_OrdreReseau, requete.Donnees.size()));
    }
    session.Lien.EmettreEnveloppe(enveloppe);
  }
  return nullptr;
}
