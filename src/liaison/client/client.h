#pragma once

#include "liaison/client/client_serveur.h"
#include "liaison/client/communication_udp_client.h"
#include "liaison/lien/echange_flux.h"
#include "liaison/lien/identification.h"

struct ReponseLogin {
  std::uint8_t GenreUtilisateur = 0;
  Cardinal IdentUtilisateur = 0, IdentEtendu = 0;
  TypeStatutConnection Statut = NonAutorise;
  TypeResultatReponseLogin Resultat = LoginInconnu;
};

// What the server has announced, of itself or of this client.
struct EtatExclusif {
  bool ModeExclusif = false, ModeExclusifVerrouille = false, TraitementLongEnCours = false;
};
enum TypeModeFonctionnement { ModeNormal, ModeSPR };

// A client of the main server, or of its controller. Its owner takes each step, and hears of the outcome.
class TQoClient : public TQoClientServeur {
 public:
  TQoClient(EnvironnementLien& environnement, const Hote& programme, TypeGenreProcess genre,
            const TypeVersion& version);

  // Finding the server and joining it.
  TCommunicationUdpClient SocketUdp;
  bool ConnexionTcpAutomatique = true;  // to the first one that the search finds
  void DemarrerConnexionAuServeur(const std::string& adresse, const std::string& port);
  void Desactiver(TypeModeDeconnexionApplicatif cause = MDA_Aucun, std::string_view motif = {},
                  Desactivation mode = Desactivation::Demandee);  // both sockets
  std::function<void()> SurServeurTrouve;
  std::function<void(const TypeEnvoiHostServeur&)> SurReceptionHostServeur;  // over TCP, of a version that will do
  // Decides instead of the rule of equal first three numbers; the server is then asked for its version at once.
  std::function<bool(const TypeVersion&)> OnVerifierVersionServeur;
  std::function<void(std::string_view motif)> SurDeconnexionServeur;  // the reason is empty when this end chose it
  std::function<void()> SurArretServeur;                              // before that: it stops, perhaps to start again
  Integer IdentClient() const { return SocketTcp.IdentConnexion; }
  Cardinal IdentProfilServeur() const { return FIdentProfilServeur; }
  const TypeVersion& VersionServeur() const { return FVersionServeur; }
  void DemanderIdentConnexion(Integer identLocal) { SocketTcp.EnvoyerOrdre(CM_DEMANDER_IDENT_CONNEXION, identLocal); }
  TMulticastEvent<TypeIdentConnexion> SurAffectationIdentConnexion;
  void SetInfoClient(std::string_view info) { SocketTcp.EnvoyerOrdre(CM_ENVOYER_INFO_CLIENT, info); }

  // The login: one call, and SurReponseLogin at its end.
  void DemanderIdentification(CompteLien compte, TypeStatutConnection statutDemande);
  void AnnulerLogin();
  bool EstLogue() const { return FEtapeLogin == EtapeLogin::Logue; }
  std::function<void(const ReponseLogin&)> SurReponseLogin;

  // Streams. Updates are locked from the request of the base on: whoever reads it unlocks them.
  EchangeFlux Flux{SocketTcp};
  void DemanderStream(TypeGenreStream genre);
  bool SauverStream(TypeGenreStream genre);                                 // waits until the server has
  std::function<std::optional<Octets>(TypeGenreStream)> SurPreparerStream;  // the server asks; nothing refuses

  void EnvoyerMessage(Integer destinataire, std::string_view texte, TypeGenreMessage genre = GM_Libre,
                      Cardinal parametre = 0);
  void EnvoyerMessage(const TypeLoginCrypte& destinataire, std::string_view texte);
  std::function<void(const TypeMessageStr&)> SurReceptionMessage;
  TMulticastEvent<bool, Cardinal> SurReceptionReponseOrdreUtilisateur;

  // Working alone on the base, keeping the server busy.
  void DemanderModeExclusif(TypeActionExclusive action) { SocketTcp.EnvoyerOrdre(CM_DEMANDER_MODE_EXCLUSIF, action); }
  bool LibererModeExclusif(bool valider, TypeActionExclusive action, bool synchrone);
  bool ActiverTraitementLong(std::string_view infosDemandeur) { return DemanderTraitementLong(true, infosDemandeur); }
  bool DesactiverTraitementLong() { return DemanderTraitementLong(false, ""); }
  bool ModeExclusif() const override { return FEtatClient.ModeExclusif; }
  TypeModeFonctionnement ModeFonctionnement() const;
  std::function<bool()> EstTraitementPourBaseAuxiliaire;  // which is worked on alone, too
  const EtatExclusif& EtatClient() const { return FEtatClient; }
  const EtatExclusif& EtatServeur() const { return FEtatServeur; }
  TMulticastEvent<bool> SurReponseDemandeModeExclusif, SurReponseLiberationModeExclusif;
  TMulticastEvent<TypeChangementModeExclusif> SurChangementModeExclusif;
  TMulticastEvent<TypeChangementVerrouModeExclusif> SurChangementVerrouModeExclusif;
  TMulticastEvent<bool> SurChangementTraitementLongEnCours;

 private:
  enum class EtapeLogin { Aucune, Identification, Authentification, Login, Logue };

  void DefinirOrdresDeConnexion();
  void TraiterIdentConnexion(const TypeIdentConnexion& idents, Integer identDeLaTrame);
  void TraiterEnvoiHost(std::string_view octets);
  bool ControlerVersion(const TypeVersion& version);
  void TraiterDeconnexion(std::string_view motif);

  void DefinirOrdresDeLogin();
  void Passer(EtapeLogin etape);
  void Identifier();
  void TraiterReponseIdentification(const TypeReponseIdentification& reponse, std::string_view enveloppe);
  void TraiterReponseAuthentification(const TypeReponseAuthentification& reponse, const Reception& reception);
  void TerminerLogin(TypeReponseLogin reponse);

  void DefinirOrdresDeFlux();
  void DefinirOrdresExclusifs();
  bool DemanderTraitementLong(bool activer, std::string_view infosDemandeur);
  bool ChangerEtat(TypeGenreProcess genre, bool EtatExclusif::*etat, Drapeau valeur);

  const TypeEnvoiHostClient FHost;
  TypeVersion FVersionServeur;
  Cardinal FIdentProfilServeur = 0;

  CompteLien FCompte;
  TypeStatutConnection FStatutDemande = DemandeInvite;
  EtapeLogin FEtapeLogin = EtapeLogin::Aucune;
  TypeMasqueCryptage FMasqueCryptage{};
  ReponseLogin FLogin;

  EtatExclusif FEtatClient, FEtatServeur;
};
