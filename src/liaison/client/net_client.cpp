#include "liaison/client/net_client.h"

#include <fmt/ranges.h>

#include "application/information_application.h"
#include "liaison/lien/exceptions_reseau.h"
#include "plateforme/valeur_provisoire.h"

using enum TypeEtatClient;

namespace {

constexpr Texte RS_RechercheEnCours{"NetClient_RS_RechercheEnCours",
                                    "Recherche du serveur sur le réseau, port UDP %s. Pour l'appeler directement : "
                                    "-ST PORT -SA ADRESSE."};
constexpr Texte RS_ConnexionPerdue{"NetClient_RS_ConnexionPerdue", "Connexion fermée avec le serveur %s : %s"};
constexpr Texte RS_ServeurMuet{"NetClient_RS_ServeurMuet",
                               "Il ne répond pas. Vérifiez que ce port est bien celui du serveur principal."};
constexpr Texte RS_PlanningNonTrouve{"EcrClientNouveauPlanningNonTrouve",
                                     "Le profil \"%s\" n'existe pas. Indiquez avec -P l'un de ceux-ci : %s."};
constexpr Texte RS_BaseNonRecue{"NetClient_RS_BaseNonRecue", "La base n'a pas pu être reçue du serveur : %s"};
constexpr Texte RS_TransfertRefuse{"NetClient_RS_TransfertRefuse", "transfert refusé ou interrompu"};
constexpr Texte RS_ServicesIndisponibles{"NetClient_RS_ServicesIndisponibles", "Services du serveur indisponibles"};
constexpr Texte RS_BaseRecue{"NetClient_RS_BaseRecue", "La base %s est reçue."};
constexpr Texte RS_MessageDuServeur{"NetClient_RS_MessageDuServeur", "Message du serveur"};

constexpr Texte RS_LoginRefuse{"NetClient_RS_LoginRefuse", "Le serveur refuse le compte \"%s\" : %s"};
constexpr Texte RS_MotDePasseIncorrect{
    "NetClient_RS_MotDePasseIncorrect",
    "mot de passe incorrect. Donnez le bon (--installer pour le service), ou changez-le sur le serveur (--compte)."};
constexpr Texte RS_LoginInconnu{
    "NetClient_RS_LoginInconnu",
    "il est inconnu. Donnez-en un autre (--installer pour le service), ou créez-le sur le serveur (--compte)."};
constexpr Texte RS_GroupeInconnu{"NetClient_RS_GroupeInconnu",
                                 "il n'est dans aucun groupe de ce profil. Un administrateur doit l'y affecter."};
constexpr Texte RS_ConnexionInterdite{
    "NetClient_RS_ConnexionInterdite",
    "il n'est pas admis depuis cette machine. Donnez-lui un mot de passe (--compte)."};
constexpr Texte RS_DejaConnecte{"NetClient_RS_DejaConnecte", "il est déjà connecté. Fermez son autre connexion."};
constexpr Texte RS_ConnexionRefusee{"NetClient_RS_ConnexionRefusee",
                                    "il faut un compte autorisé à publier (--installer le demande pour le service)."};

const Texte& TexteDuRefus(TypeResultatReponseLogin resultat) {
  switch (resultat) {
    case MotDePasseIncorrect:
      return RS_MotDePasseIncorrect;
    case LoginInconnu:
      return RS_LoginInconnu;
    case GroupeInconnu:
      return RS_GroupeInconnu;
    case ConnexionInternetInterdite:
      return RS_ConnexionInterdite;
    case UtilisateurDejaLogue:
    case LoginDejaConnecte:
      return RS_DejaConnecte;
    default:
      return RS_ConnexionRefusee;
  }
}

TQoClient ClientDe(EnvironnementLien& liens, const Hote& programme) {
  return {liens, programme, GP_ServeurHttp, GetInformationApplicationCX().Version};
}

}  // namespace

TNetClient::TNetClient(EntourageClient entourage)
    : ClientDonnees(ClientDe(entourage.Liens, Interlocuteurs.Programme)),
      ClientLicences(ClientDe(entourage.Liens, FPourLeControleur)),
      Connecte(Utilisateurs.GetBaseXiUTI(), entourage.Base.BaseXi()),
      FEntourage(std::move(entourage)),
      FClientUtilisateurs(Interlocuteurs.Programme, Utilisateurs, FEntourage.Base.BaseXiCX(),
                          FEntourage.Base.Environnement().Journal),
      FBaseCourante(FEntourage.Base, ClientDonnees),
      FFichier(FBaseCourante, FEntourage.Evenements, FEntourage.Dialogue) {
  Interlocuteurs.Programme.Offrir<TNetBase>(FEntourage.Base);
  Interlocuteurs.DefinirInterlocuteurServeur(&ClientDonnees.Interlocuteur);
  ClientDonnees.Interlocuteur.ContexteSerialisation = &FEntourage.Base.BaseXi().ContexteSerialisation();
  ClientLicences.SurServeurTrouve = [this] { FEntourage.Machine.DemanderPassageEtat(EHC_ControleurTrouve); };
  Brancher(Pair::Serveur);
  Brancher(Pair::Controleur);
  BrancherFlux();
}

void TNetClient::Brancher(Pair pair) {
  TQoClient& client = Client(pair);
  const bool serveur = pair == Pair::Serveur;
  client.SocketTcp.SurErreurSocket = [this](const std::string& message) { Echouer(message); };
  client.SocketTcp.SurConnexion = [=, this] {
    FSansDette = Boucle::Horloge::now();
    FVeille = FEntourage.Liens.LaBoucle.Minuterie(Patience / 10, true, [this] { Veiller(); });
    FEntourage.Machine.DemanderPassageEtat(serveur ? EHC_ConnecteAuServeur : EHC_ConnecteAuControleur);
  };
  // A server may describe itself again at any time: only the first description of a connection leads on.
  client.SurReceptionHostServeur = [=, this, &client, decrite = std::optional<std::uint64_t>()](const auto&) mutable {
    if (std::exchange(decrite, client.SocketTcp.Generation()) == client.SocketTcp.Generation()) return;
    FEntourage.Machine.DemanderPassageEtat(serveur ? EHC_ConnexionServeurPrete : EHC_ConnexionControleurPrete);
  };
  client.SurReponseLogin = [=, this](const ReponseLogin& reponse) { TraiterReponseLogin(pair, reponse); };
  // A controller never logs anybody in, and anybody can answer a search in its place: one message of each connection.
  client.SurReceptionMessage = [this, &client, montree = std::optional<std::uint64_t>()](const auto& message) mutable {
    const bool premier = std::exchange(montree, client.SocketTcp.Generation()) != client.SocketTcp.Generation();
    if (premier || client.EstLogue()) FEntourage.Dialogue.Afficher(RS_MessageDuServeur(), message.Msg.Texte());
  };
  client.SurArretServeur = [this] { FRetourPrevu = Boucle::Horloge::now() + DureeRedemarrage; };
  // The controller has done its part once the main server answers.
  client.SurDeconnexionServeur = [=, this, &client](std::string_view motif) {
    if (!serveur && (motif.empty() || ClientDonnees.ActifTcp())) return;
    Echouer(motif.empty() ? "" : RS_ConnexionPerdue(client.SocketTcp.Pair().ToString(), motif));
  };
}

void TNetClient::BrancherFlux() {
  ClientDonnees.Flux.SurLireStream = [this](TypeGenreStream genre, Octets flux) {
    Ensuite(ClientDonnees, [this, genre, flux = std::make_shared<Octets>(std::move(flux))] {
      if (genre == StreamBase) LireBase(*flux);
      if (genre == StreamInfosUtilisateur) LireInfosUtilisateur(*flux);
    });
  };
  ClientDonnees.Flux.SurStreamRefuse = [this](TypeGenreStream genre) {
    if (genre == StreamBase) return Echouer(RS_BaseNonRecue(RS_TransfertRefuse()));
    if (FEntourage.Base.EstChargee()) ClientDonnees.DeverrouillerMAJ();  // the site needs nobody's settings
  };
  ClientDonnees.SurPreparerStream = [this](TypeGenreStream genre) -> std::optional<Octets> {
    if (genre != StreamInfosUtilisateur) return {};
    TBinaryFormatter infos;
    FEntourage.Base.EcrireInfosUtilisateurDansStream(infos);
    return infos.Prendre();
  };
}

// What waits or reads a base does so outside every other wait, unless the connection has ended by then.
void TNetClient::Ensuite(TQoClient& client, Tache tache) {
  FEntourage.Liens.LaBoucle.Differer(
      [&client, tache = std::move(tache), vivant = std::weak_ptr(FVivant), avant = client.SocketTcp.Generation()] {
        if (!vivant.expired() && client.SocketTcp.Generation() == avant) tache();
      });
}

// The end of the link has been told already, and that of the program needs no telling.
bool TNetClient::Reussi(TQoClient& client, const IResultat& erreur) {
  if (erreur && !FEntourage.Liens.LaBoucle.EstTerminee())
    client.Desactiver(MDA_Aucun, TexteComplet(erreur), Desactivation::Forcee);
  return !erreur && client.ActifTcp();
}

void TNetClient::Connecter(Pair pair, Protocole protocole) {
  const TParametresReseauClientCx& reseau = FEntourage.Parametres;
  const bool direct = reseau.ModeConnexion == TypeModeConnexion::MC_Serveur;
  const TParametresConnexionClient& cible = pair == Pair::Controleur ? reseau.ParametresConnexionAuControleur
                                            : direct                 ? reseau.ParametresConnexionAuServeur
                                                                     : FServeurDuProfil;
  FPourLeControleur = {};
  if (pair == Pair::Controleur) FPourLeControleur.Offrir(FClientUtilisateurs);
  if (protocole == Protocole::Tcp) {
    return Client(pair).DemarrerConnexionAuServeur(cible.AdresseIpServeur, cible.PortTcpServeur);
  }
  try {
    Client(pair).SocketUdp.Activer(cible.PortUdpServeur);
    if (FDernierEchec.empty()) FEntourage.Liens.Journaliser(RS_PrioriteInfo, RS_RechercheEnCours(cible.PortUdpServeur));
  } catch (const EExceptionReseau& erreur) {
    Echouer(erreur.what());
  }
}

void TNetClient::DemanderInfosProfilsServeurs() {
  TQoClient& client = ClientActif();
  Reussi(client, FClientUtilisateurs.DemanderInfosProfilsServeurs(client.Interlocuteur));
}

void TNetClient::OuvrirProfil(std::string_view nom) {
  const TXiProfilServeur& profils = Utilisateurs.GetBaseXiUTI().ProfilServeur;
  const TypeProfilServeur* const profil = profils.TryGet(profils.FIndexParNom.Trouver(nom));
  if (!profil) {
    std::vector<std::string_view> noms;
    for (const Cardinal numero : profils.Numeros()) noms.push_back(profils.Get(numero).Nom);
    return Echouer(RS_PlanningNonTrouve(nom, fmt::to_string(fmt::join(noms, ", "))));
  }
  // A profile without an address of its own runs beside its controller.
  const auto adresse = TIPAddress::TryParse(fmt::to_string(fmt::join(profil->AdresseHote, ".")));
  const bool propre = *adresse != TIPAddress() && !adresse->IsLoopback();
  FServeurDuProfil.AdresseIpServeur = (propre ? *adresse : ClientLicences.SocketTcp.Pair().Address).EnChaine();
  FServeurDuProfil.PortTcpServeur = profil->PortTcpEcoute;
  FEntourage.Machine.DemanderPassageEtat(EHC_ServeurSelectionne);
}

void TNetClient::NoterProfilEnCours() {
  Connecte.Profil.SetIdentProfilServeurEnCours(ClientDonnees.ActifTcp() ? ClientDonnees.IdentProfilServeur() : 0);
}

const TypeProfilServeur* TNetClient::ProfilEnCours() const {
  return Utilisateurs.GetBaseXiUTI().ProfilServeur.TryGet(Connecte.NumeroProfilServeurEnCours());
}

void TNetClient::NoterUtilisateurConnecte() {
  Connecte.SetLogin(Saisie.Identification().Login);
  SurLoginSaisi.Invoke();
}

bool TNetClient::EnvoyerIdentification(Pair pair) {
  if (Client(pair).EstLogue()) return false;
  const TypeCompteSaisi& compte = Saisie.Identification();
  Client(pair).DemanderIdentification(
      {DecrypterLogin(compte.Login), DecrypterMotDePasse(compte.MotDePasse), DecrypterLogin(compte.LoginEtendu),
       DecrypterMotDePasse(compte.MotDePasseEtendu)},
      compte.StatutDemande);
  return true;
}

void TNetClient::TraiterReponseLogin(Pair pair, const ReponseLogin& reponse) {
  if (reponse.Resultat != LoginOk) {
    const std::string refus =
        RS_LoginRefuse(DecrypterLogin(Saisie.Identification().LoginEtendu), TexteDuRefus(reponse.Resultat)());
    FCompteRefuse = true;
    if (pair == Pair::Serveur) return Echouer(refus);
    SurEchec.Invoke(refus);
    return FEntourage.Machine.DemanderPassageEtat(EHC_ALoguerAuControleur);
  }
  Connecte.SetGenreConnexion(reponse.Statut);
  Ensuite(Client(pair), [this, pair] {
    if (!Reussi(Client(pair), FClientUtilisateurs.DemanderInfosUtilisateurs(Client(pair).Interlocuteur))) return;
    Connecte.SetIdentSiNecessaire();
    FEntourage.Machine.DemanderPassageEtat(pair == Pair::Serveur ? EHC_Logue : EHC_LoginControleurAccepte);
  });
}

bool TNetClient::ModificationsAutorisees() const {
  const TypeStatutConnection acces = Connecte.GetGenreConnexion();
  return ClientDonnees.EstLogue() && (acces == AutoriseModif || acces == AutoriseModifRestreinte) &&
         !ClientDonnees.EtatServeur().ModeExclusif;
}

void TNetClient::LireBase(std::string_view flux) {
  TNetBaseCX& base = FEntourage.Base;
  try {
    Suspendre();
    FFichier.FermerBaseDansInterface();
    Lecteur lecteur(flux);
    if (!base.SetNomBaseRecu(lecteur.Read<std::string>(), FEntourage.DossierBases)) throw EReadError("Base sans nom");
    if (Lecteur(lecteur).ReadFlux().empty()) throw EReadError("Base vide");
    if (const IResultat erreurs = base.LireBaseDepuisStream(lecteur, FEntourage.Dialogue.CreerProgression().get())) {
      base.Journaliser(base.NomBase().filename().native(), TexteComplet(erreurs));
    }
  } catch (const std::exception& erreur) {
    return Echouer(RS_BaseNonRecue(TexteComplet(erreur)));
  }
  FSansDette = Boucle::Horloge::now();
  try {
    SurBaseLue.Invoke();
  } catch (const std::exception& erreur) {  // pages need no service: a missing one fails when it is called
    if (ClientDonnees.ActifTcp()) {
      FEntourage.Liens.Journaliser(RS_PrioriteWarning, RS_ServicesIndisponibles(), TexteComplet(erreur));
    }
  }
  if (!ClientDonnees.ActifTcp()) return;
  ClientDonnees.DemanderStream(StreamInfosUtilisateur);
  FEntourage.Machine.DemanderPassageEtat(EHC_BaseChargee);
}

void TNetClient::LireInfosUtilisateur(std::string_view flux) {
  if (!FEntourage.Base.EstChargee()) return;
  ClientDonnees.DeverrouillerMAJ();
  try {
    Lecteur lecteur(flux);
    FEntourage.Base.LireInfosUtilisateurDansStream(lecteur);
  } catch (const EReadError& erreur) {
    FEntourage.Liens.SignalerAnomalie(ClientDonnees.SocketTcp.Pair(), erreur.what());
  }
}

void TNetClient::Publier() {
  FPubliee = true;
  FDernierEchec.clear();
  FEntourage.Liens.Journaliser(RS_PrioriteInfo, RS_BaseRecue(FEntourage.Base.NomBase().filename().native()));
  SurPublication.Invoke();
}

void TNetClient::Veiller() {
  const TQoClient& client = ClientActif();
  const TypeEtatClient etat = FEntourage.Machine.GetEtatCourant();
  const bool doitLaBase = etat == EHC_EnCoursDeChargementBase && !FEntourage.Base.EstChargee();
  const bool doit = etat == EHC_ConnecteAuControleur || etat == EHC_EnCoursDeLoginAuControleur ||
                    etat == EHC_ConnecteAuServeur || etat == EHC_EnCoursDeLogin || client.GetMaJBaseVerrouillee() ||
                    (!FPubliee && client.DejaOrdreSynchroneEnAttente());
  const auto maintenant = Boucle::Horloge::now();
  if (!doit) FSansDette = maintenant;
  const auto silence = maintenant - std::max(FSansDette, client.SocketTcp.DerniereReception());
  if (silence > (doitLaBase ? 6 : 1) * Patience)
    ClientActif().Desactiver(MDA_Aucun, RS_ServeurMuet(), Desactivation::Forcee);
}

void TNetClient::Suspendre() {
  if (std::exchange(FPubliee, false)) SurSuspension.Invoke();
}

void TNetClient::Arreter() {
  const ValeurProvisoire voulu(FEnEchec, true);
  FVeille.Annuler();
  Suspendre();
  for (TQoClient* client : {&ClientDonnees, &ClientLicences}) client->Desactiver(MDA_Aucun, {}, Desactivation::Forcee);
}

void TNetClient::Abandonner() {
  Echouer("");
  FEntourage.Machine.Interrompre(EHC_SuspendreRechercheControleur);
}

void TNetClient::Echouer(const std::string& message) {
  if (FEnEchec) return;
  FEnErreur = !FPubliee;  // who was just served may be searched again at once
  Arreter();
  Connecte.Profil.SetIdentProfilServeurEnCours(0);
  // This may be a turn inside a wait, whose caller still reads the timetable.
  Ensuite(ClientDonnees, [this] { FFichier.FermerBaseDansInterface(); });
  const TParametresReseauClientCx& reseau = FEntourage.Parametres;
  const bool recherche = reseau.ModeConnexion == TypeModeConnexion::MC_Controleur &&
                         reseau.ParametresConnexionAuControleur.RechercheUdpActivee;
  FEntourage.Machine.Interrompre(recherche ? EHC_DeconnecteDuControleur : EHC_SuspendreRechercheControleur);
  if (message.empty()) return;
  const Texte& priorite = Boucle::Horloge::now() < FRetourPrevu ? RS_PrioriteRemarque : RS_PrioriteErreur;
  const std::string echec = priorite() + message;
  if (std::exchange(FDernierEchec, echec) != echec) FEntourage.Liens.Journaliser(priorite, message);
  SurEchec.Invoke(message);
}
