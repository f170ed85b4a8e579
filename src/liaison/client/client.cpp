// How a client joins its server, and what they tell each other beside orders.
#include "liaison/client/client.h"

#include "plateforme/valeur_provisoire.h"
#include "types/temps/dates.h"

namespace {

constexpr Texte RS_AutreVersion{"Liaison_RS_AutreVersion",
                                "Le serveur est en version %s et ce programme en version %s : installez la même "
                                "version des deux côtés."};
constexpr Texte RS_DialogueRompu{"Liaison_RS_DialogueRompu", "Une réponse du serveur est perdue"};
constexpr Texte RS_FermeeParLeServeur{"Liaison_RS_FermeeParLeServeur", "Le serveur a fermé la connexion"};
constexpr Texte RS_ParAdministrateur{"Liaison_RS_ParAdministrateur", "Un administrateur a fermé la connexion"};
constexpr Texte RS_LocationExpiree{"Liaison_RS_LocationExpiree", "La location du serveur a expiré"};
constexpr Texte RS_ServeurArrete{"Liaison_RS_ServeurArrete", "Le serveur s'arrête"};
constexpr Texte RS_VersionRefusee{"Liaison_RS_VersionRefusee",
                                  "Le serveur refuse cette version : installez la même version des deux côtés."};
constexpr Texte RS_AdresseInterdite{"Liaison_RS_AdresseInterdite", "Le serveur refuse l'adresse de cette machine"};
constexpr Texte RS_AdresseBloquee{"Liaison_RS_AdresseBloquee",
                                  "Le serveur bloque l'adresse de cette machine après trop d'identifications refusées"};

constexpr std::chrono::seconds kAttenteVersion{180};
// What a peer may make this end hold that has not proved that it knows the account: anybody can answer a search.
constexpr Cardinal kTailleAvantPreuve = 1 << 20;

// Gives the text object, not its wording: the caller calls the result to get the string. The two
// causes for a forbidden address share one text, and a cause without a case of its own gets the
// general one.
const Texte& TexteDeconnexion(TypeModeDeconnexionApplicatif cause) {
  switch (cause) {
    case MDA_DeconnexionParAdministrateur:
      return RS_ParAdministrateur;
    case MDA_LocationExpiree:
      return RS_LocationExpiree;
    case MDA_ArretFonctionServeur:
      return RS_ServeurArrete;
    case MDA_VersionsIncompatibles:
      return RS_VersionRefusee;
    case MDA_AdresseIpInterdite:
    case MDA_AdresseIpInterditeACeTypeDeClient:
      return RS_AdresseInterdite;
    case MDA_AdresseIpBlacklistee:
      return RS_AdresseBloquee;
    default:
      return RS_FermeeParLeServeur;
  }
}

}  // namespace

// DecrireHostClient is called twice because members are built in the order of their declaration:
// SocketUdp comes before FHost and so cannot be given it.
TQoClient::TQoClient(EnvironnementLien& environnement, const Hote& programme, TypeGenreProcess genre,
                     const TypeVersion& version)
    : TQoClientServeur(environnement, programme),
      SocketUdp(environnement, DecrireHostClient(genre, version)),
      FHost(DecrireHostClient(genre, version)) {
  // The search is stopped before the connection starts, so that the answer of a second server does
  // not redirect it. SurServeurTrouve runs between the two, while there is no connection to the
  // found server yet.
  SocketUdp.SurReceptionHostServeur = [this](TIPEndPoint serveur, const TypeEnvoiHostServeur& host) {
    if (!ConnexionTcpAutomatique) return;
    SocketUdp.Desactiver();
    if (SurServeurTrouve) SurServeurTrouve();
    SocketTcp.Connecter(serveur.Address.EnChaine(), std::to_string(*host.PortTCP));
  };
  SocketTcp.SurDeconnexion = [this](std::string_view motif) { TraiterDeconnexion(motif); };
  // What was lost may be what is waited for.
  SocketTcp.SurTramePerdue = [this] {
    // When no answer is awaited and no stream is arriving, the loss is passed over and the
    // connection stays open.
    if (AttendDesReponses() || Flux.EnReception()) Desactiver(MDA_Aucun, RS_DialogueRompu(), Desactivation::Forcee);
  };
  // Both limits start at 1 << 20, that is 1,048,576. They rise to kTailleMaxTrame once the session
  // key has been deciphered, and TraiterDeconnexion brings them back down for the next connection.
  SocketTcp.Limiter(kTailleAvantPreuve, kTailleAvantPreuve);
  DefinirOrdresDeConnexion();
  DefinirOrdresDeLogin();
  DefinirOrdresDeFlux();
  DefinirOrdresExclusifs();
}

void TQoClient::DefinirOrdresDeConnexion() {
  SocketTcp.DefinirOrdreReseau(CM_ENVOYER_IDENT_CONNEXION, [this](const auto& idents, const Reception& reception) {
    TraiterIdentConnexion(idents, reception.Echange.IdentConnexion);
  });
  SocketTcp.DefinirOrdreReseau(CM_DEMANDER_HOST, [this] { SocketTcp.EnvoyerOctets(CM_ENVOYER_HOST, OctetsDe(FHost)); });
  SocketTcp.DefinirOrdreReseau(CM_ENVOYER_HOST,
                               [this](SansCharge, const Reception& reception) { TraiterEnvoiHost(reception.Suite); });
  // The version is stored before the wait is ended, since TraiterIdentConnexion reads
  // FVersionServeur as soon as its synchronous request returns.
  SocketTcp.DefinirOrdreReseau(CM_ENVOYER_INFOS_VERSION, [this](const TypeVersion& version) {
    FVersionServeur = version;
    SocketTcp.TerminerOrdreSynchrone(CM_DEMANDER_INFOS_VERSION, true);
  });
  // The cause received only chooses the text and whether SurArretServeur is called. The owner
  // hears of the stop first, while the connection's state is still there, and both sockets are
  // closed afterwards.
  SocketTcp.DefinirOrdreReseau(CM_DECONNEXION, [this](const TypeDeconnexion& avis) {
    if (avis.Cause == MDA_ArretFonctionServeur && SurArretServeur) SurArretServeur();
    Desactiver(MDA_Aucun, TexteDeconnexion(avis.Cause)(), Desactivation::Forcee);
  });
  // Recipient 0 means everybody. A client with ident 7 therefore passes on messages for 0 and for
  // 7, and drops one for 8.
  SocketTcp.DefinirOrdreReseau(CM_ENVOYER_MESSAGE, [this](const TypeMessageStr& message, const Reception& reception) {
    const Integer destinataire = reception.Echange.IdentConnexion;
    if (SurReceptionMessage && (destinataire == 0 || destinataire == IdentClient())) SurReceptionMessage(message);
  });
  SocketTcp.DefinirOrdreReseau(CM_REPONDRE_ORDRE_UTIL, [this](const TypeReponseOrdreUtilisateur& reponse) {
    SurReceptionReponseOrdreUtilisateur.Invoke(reponse.Resultat != 0, reponse.Ident);
  });
  SocketTcp.DefinirOrdreReseau(CM_REPONSE_HTTP_VIDE, [] {});
}

// A search still running is stopped first: a server that it found later would otherwise start a
// connection of its own in place of the one chosen here.
void TQoClient::DemarrerConnexionAuServeur(const std::string& adresse, const std::string& port) {
  SocketUdp.Desactiver(MDA_Silencieux);
  SocketTcp.Connecter(adresse, port);
}

void TQoClient::Desactiver(TypeModeDeconnexionApplicatif cause, std::string_view motif, Desactivation mode) {
  SocketUdp.Desactiver(cause, mode);
  SocketTcp.Fermer(cause, motif, mode);
}

// A non-zero IdentLocal concerns an ident asked for under a local number: it goes to the
// subscribers and leaves this connection's own ident alone. Otherwise the ident is this client's,
// and one that it already has is ignored, so that the host description is not sent again.
void TQoClient::TraiterIdentConnexion(const TypeIdentConnexion& idents, Integer identDeLaTrame) {
  if (idents.IdentLocal != 0) return SurAffectationIdentConnexion.Invoke(idents);
  if (idents.IdentConnexion == IdentClient()) return;
  // The socket and Interlocuteur both take the ident before the subscribers are told, because
  // these may send at once and EstPourMoi compares incoming orders with it.
  SocketTcp.IdentConnexion = identDeLaTrame;
  Interlocuteur.SetIdentConnexion(identDeLaTrame);
  SurAffectationIdentConnexion.Invoke(idents);
  SocketTcp.EnvoyerOctets(CM_ENVOYER_HOST, OctetsDe(FHost));
  if (!OnVerifierVersionServeur) return;
  // The synchronous request lets the event loop run, so this connection may be lost and another
  // begun before it returns. The generation shows that; without the comparison, the version check
  // could close a connection that it was not made for.
  const std::uint64_t generation = SocketTcp.Generation();
  SocketTcp.EnvoyerOrdreSynchrone(CM_DEMANDER_INFOS_VERSION, {}, kAttenteVersion);
  if (generation == SocketTcp.Generation()) ControlerVersion(FVersionServeur);
}

// A description that cannot be converted becomes a default one and goes through the same version
// check. The profile ident is kept only after that check, for TraiterReponseAuthentification to
// send with the login request.
void TQoClient::TraiterEnvoiHost(std::string_view octets) {
  const auto host = ConvertirHostServeur(octets).value_or(TypeEnvoiHostServeur());
  if (!ControlerVersion(host.VersionBase)) return;
  FIdentProfilServeur = host.IdentProfilServeur;
  if (SurReceptionHostServeur) SurReceptionHostServeur(host);
}

// Without OnVerifierVersionServeur the first three numbers must agree: 5.2.1 and 5.2.4 do not
// match, whatever follows the third. A mismatch starts the disconnection here, so a caller that
// gets false has only to stop.
bool TQoClient::ControlerVersion(const TypeVersion& version) {
  FVersionServeur = version;
  const TypeVersion mienne = FHost.Version;
  if (OnVerifierVersionServeur ? OnVerifierVersionServeur(version) : VersionsEgales(version, mienne, 3)) return true;
  Desactiver(MDA_VersionsIncompatibles,
             RS_AutreVersion(VersionEnChaine(version, false, 3), VersionEnChaine(mienne, false, 3)));
  return false;
}

// Everything tied to the lost connection is reset before the owner is told, so
// SurDeconnexionServeur finds a clean state and may connect again. OublierOrdres also releases a
// caller still waiting for an answer. Passing to Aucune accepts clear frames again, which the
// exchange before the login needs. The account in FCompte is kept.
void TQoClient::TraiterDeconnexion(std::string_view motif) {
  OublierOrdres();
  Flux.Oublier();
  FVersionServeur = {};
  SocketTcp.Limiter(kTailleAvantPreuve, kTailleAvantPreuve);
  Passer(EtapeLogin::Aucune);
  FEtatClient = FEtatServeur = {};
  if (SurDeconnexionServeur) SurDeconnexionServeur(motif);
}

void TQoClient::DefinirOrdresDeFlux() {
  // The server may send the base unasked: changes wait from then on, too.
  Flux.SurStreamPret = [this](TypeGenreStream genre) {
    // Before the login the answer is false and nothing is locked. Without the lock, changes
    // arriving behind the base would be applied to the old copy and lost when the new one is
    // loaded.
    if (EstLogue() && genre == StreamBase) VerrouillerMAJ();
    return EstLogue();
  };
  Flux.SurDemandeStream = [this](TypeGenreStream genre) {
    // User information may be fetched by the server from any client that is logged in. Other
    // streams also need the exclusive mode that the server has announced for itself through
    // CM_MODE_EXCLUSIF_MODIFIE.
    const bool permis = EstLogue() && (genre == StreamInfosUtilisateur || FEtatServeur.ModeExclusif);
    const auto contenu = permis && SurPreparerStream ? SurPreparerStream(genre) : std::nullopt;
    // Lack of permission, no SurPreparerStream and a callback that returns nothing all end in the
    // same refusal, so the server gets a reaction in each case.
    contenu ? Flux.EnvoyerStream(genre, EchangeFlux::Compresser(*contenu)) : Flux.RefuserStream(genre);
  };
  // This is the successful end of the wait in SauverStream, which sets the handler for the other
  // outcome itself.
  Flux.SurStreamBienRecu = [this](TypeGenreStream) { SocketTcp.TerminerOrdreSynchrone(CM_SAUVER_STREAM, true); };
}

// The lock comes before the request, so that no change slips in between. What arrives from then on
// is retained and replayed on the new copy by DeverrouillerMAJ. Without a TCP connection nothing
// is locked, as no base would come to have it unlocked.
void TQoClient::DemanderStream(TypeGenreStream genre) {
  if (!ActifTcp()) return;
  if (genre == StreamBase) {
    OublierModificationsRetenues();  // the base that comes holds them
    VerrouillerMAJ();
  }
  Flux.DemanderStream(genre);
}

bool TQoClient::SauverStream(TypeGenreStream genre) {
  // The refusal handler is in place only during the wait, and the previous one returns when this
  // method is left. A refused stream thus ends the wait with false instead of leaving the caller
  // to wait for an acknowledgement that does not come.
  const ValeurProvisoire refus(
      Flux.SurStreamRefuse, {[this](TypeGenreStream) { SocketTcp.TerminerOrdreSynchrone(CM_SAUVER_STREAM, false); }});
  return SocketTcp.EnvoyerOrdreSynchrone(CM_SAUVER_STREAM, OctetsDe(genre));
}

void TQoClient::EnvoyerMessage(Integer destinataire, std::string_view texte, TypeGenreMessage genre,
                               Cardinal parametre) {
  SocketTcp.EnvoyerOrdre(
      CM_ENVOYER_MESSAGE,
      {.Genre = genre, .Destinataire = destinataire, .Heure = Maintenant(), .Msg = texte, .PrmCard1 = parametre});
}

// Addresses a user by login instead of a connection number. The fields not named here keep the
// defaults of the message type.
void TQoClient::EnvoyerMessage(const TypeLoginCrypte& destinataire, std::string_view texte) {
  SocketTcp.EnvoyerOrdre(CM_ENVOYER_MESSAGE, {.UtilisateurDest = destinataire, .Heure = Maintenant(), .Msg = texte});
}

void TQoClient::DefinirOrdresExclusifs() {
  SocketTcp.DefinirOrdreReseau(CM_REPONDRE_DEM_MODE_EXCLUSIF,
                               [this](Drapeau accord) { SurReponseDemandeModeExclusif.Invoke(accord != 0); });
  // Listeners are told whether or not anybody waits. They run before the synchronous wait is
  // ended, so a waiting LibererModeExclusif returns after they have handled the answer.
  SocketTcp.DefinirOrdreReseau(CM_REPONDRE_LIB_MODE_EXCLUSIF, [this](Drapeau accord) {
    SurReponseLiberationModeExclusif.Invoke(accord != 0);
    SocketTcp.TerminerOrdreSynchrone(CM_LIBERER_MODE_EXCLUSIF, accord != 0);
  });
  // A notice that repeats the known state, or concerns another kind of process, stops at
  // ChangerEtat and does not reach the subscribers.
  SocketTcp.DefinirOrdreReseau(CM_MODE_EXCLUSIF_MODIFIE, [this](const TypeChangementModeExclusif& avis) {
    if (ChangerEtat(avis.Genre, &EtatExclusif::ModeExclusif, avis.ModeExclusif)) SurChangementModeExclusif.Invoke(avis);
  });
  SocketTcp.DefinirOrdreReseau(CM_VERROU_MODE_EXCLUSIF_MODIFIE, [this](const TypeChangementVerrouModeExclusif& avis) {
    if (!ChangerEtat(avis.Genre, &EtatExclusif::ModeExclusifVerrouille, avis.Verrou)) return;
    SurChangementVerrouModeExclusif.Invoke(avis);
  });
  SocketTcp.DefinirOrdreReseau(CM_REPONDRE_TRAITEMENT_LONG, [this](Drapeau accord) {
    SocketTcp.TerminerOrdreSynchrone(CM_DEMANDER_TRAITEMENT_LONG, accord != 0);
  });
  // Records the server's side only. This client's own flag is set by DemanderTraitementLong when
  // its request is accepted.
  SocketTcp.DefinirOrdreReseau(CM_TRAITEMENT_LONG_MODIFIE, [this](const TypeEtatTraitementLong& etat) {
    FEtatServeur.TraitementLongEnCours = etat.Active != 0;
    SurChangementTraitementLongEnCours.Invoke(etat.Active != 0);
  });
}

// The server's exclusive mode does not count here: only this client's own does, or work on an
// auxiliary base. An unset callback counts as no such work.
TypeModeFonctionnement TQoClient::ModeFonctionnement() const {
  const bool seul = ModeExclusif() || (EstTraitementPourBaseAuxiliaire && EstTraitementPourBaseAuxiliaire());
  return seul ? ModeSPR : ModeNormal;
}

// Tells whether the state really changed. Any non-zero value counts as true: from false, a value
// of 1 stores true and returns true, and a second 1 returns false. Process kinds other than server
// and client change nothing.
bool TQoClient::ChangerEtat(TypeGenreProcess genre, bool EtatExclusif::*etat, Drapeau valeur) {
  if (genre != GP_Serveur && genre != GP_Client) return false;
  EtatExclusif& concerne = genre == GP_Serveur ? FEtatServeur : FEtatClient;
  return std::exchange(concerne.*etat, valeur != 0) != (valeur != 0);
}

// Without synchrone, true only means that the order was handed over; the server's decision comes
// through SurReponseLiberationModeExclusif. With it, the result is the server's own answer.
bool TQoClient::LibererModeExclusif(bool valider, TypeActionExclusive action, bool synchrone) {
  const TypeLiberationModeExclusif liberation{valider, action};
  if (synchrone) return SocketTcp.EnvoyerOrdreSynchrone(CM_LIBERER_MODE_EXCLUSIF, OctetsDe(liberation));
  SocketTcp.EnvoyerOrdre(CM_LIBERER_MODE_EXCLUSIF, liberation);
  return true;
}

// The local flag follows the server's consent: a refused request, to start or to stop, leaves it
// as it was.
bool TQoClient::DemanderTraitementLong(bool activer, std::string_view infosDemandeur) {
  const TypeEtatTraitementLong demande{activer, ChaineCourte<200>(infosDemandeur)};
  const bool accepte = SocketTcp.EnvoyerOrdreSynchrone(CM_DEMANDER_TRAITEMENT_LONG, OctetsDe(demande));
  if (accepte) FEtatClient.TraitementLongEnCours = activer;
  return accepte;
}
