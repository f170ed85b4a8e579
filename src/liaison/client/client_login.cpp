// How a client logs in. An answer that comes out of its turn is ignored.
#include "liaison/client/client.h"

void TQoClient::DefinirOrdresDeLogin() {
  // Starts the login again from its first step with the account kept in FCompte. A client that has
  // not asked for a login, or whose last one was refused, does not react.
  SocketTcp.DefinirOrdreReseau(CM_RECONNEXION, [this] {
    if (FEtapeLogin != EtapeLogin::Aucune) Identifier();
  });
  SocketTcp.DefinirOrdreReseau(CM_REPONDRE_IDENTIFICATION, [this](const auto& reponse, const Reception& reception) {
    if (FEtapeLogin == EtapeLogin::Identification) TraiterReponseIdentification(reponse, reception.Suite);
  });
  SocketTcp.DefinirOrdreReseau(CM_REPONDRE_AUTHENTIFICATION, [this](const auto& reponse, const Reception& reception) {
    if (FEtapeLogin == EtapeLogin::Authentification) TraiterReponseAuthentification(reponse, reception);
  });
  SocketTcp.DefinirOrdreReseau(CM_REPONDRE_LOGIN, [this](TypeReponseLogin reponse) {
    if (FEtapeLogin == EtapeLogin::Login) TerminerLogin(reponse);
  });
}

// Without a TCP connection the account and the wanted status are only stored, and nothing is sent.
void TQoClient::DemanderIdentification(CompteLien compte, TypeStatutConnection statutDemande) {
  FCompte = std::move(compte);
  FStatutDemande = statutDemande;
  if (ActifTcp()) Identifier();
}

// Each change of step goes through here, so that the refusal of clear frames cannot drift from it:
// on at Logue, off in the other steps.
void TQoClient::Passer(EtapeLogin etape) {
  FEtapeLogin = etape;
  // Somebody who stands between could otherwise write into the timetable, though he has no key.
  SocketTcp.RefuseEnClair = etape == EtapeLogin::Logue;
}

// Leaving Logue first lets the answers of a repeated login arrive in clear. The mask is drawn anew
// for each attempt and kept, as the reply to the server's challenge is built with it.
void TQoClient::Identifier() {
  Passer(EtapeLogin::Identification);
  FLogin = {};
  FMasqueCryptage = TirerMasque();
  const auto crypteur = CrypteurIdentification(FCompte.Login, FCompte.LoginEtendu);
  SocketTcp.EnvoyerOctets(CM_DEMANDER_IDENTIFICATION, crypteur.Chiffrer(OctetsDe(FMasqueCryptage)));
}

void TQoClient::TraiterReponseIdentification(const TypeReponseIdentification& reponse, std::string_view enveloppe) {
  if (reponse.Statut != LoginOk) return TerminerLogin({NonAutorise, reponse.Statut});
  FLogin = {reponse.GenreUtilisateur, reponse.IdentUtilisateur, reponse.IdentEtendu};
  // A wrong password gives a wrong challenge, and the server says so.
  const auto crypteur = CrypteurAuthentification(FCompte);
  // Only the leading bytes that an enciphered TypeChallenge takes up are deciphered; what follows
  // them is left out. A shorter envelope is passed on as it is, since substr stops at its end.
  const auto challenge =
      crypteur.DechiffrerSansControle(enveloppe.substr(0, crypteur.DimensionDuFluxResultat(sizeof(TypeChallenge))));
  if (!challenge || challenge->size() != sizeof(TypeChallenge)) throw EReadError("Challenge incorrect");
  Passer(EtapeLogin::Authentification);
  const TypeDemandeAuthentification demande{AppliquerMasque(FMasqueCryptage, ChargeDe<TypeChallenge>(*challenge)),
                                            TirerChallenge()};
  SocketTcp.EnvoyerOctets(CM_DEMANDER_AUTHENTIFICATION, crypteur.Chiffrer(OctetsDe(demande)));
}

void TQoClient::TraiterReponseAuthentification(const TypeReponseAuthentification& reponse, const Reception& reception) {
  if (reponse.Statut != LoginOk) return TerminerLogin({NonAutorise, reponse.Statut});
  // Here deciphering is the checking kind, unlike for the challenge. The key is installed and the
  // limits raised before CM_DEMANDER_LOGIN is sent, so only a peer whose answer deciphers under
  // this account gets the larger frames.
  const auto clef =
      CrypteurAuthentification(FCompte).Dechiffrer(reception.Donnees(static_cast<Cardinal>(reponse.TailleClef)));
  if (!clef || clef->size() != sizeof(TypeClefSession)) throw EReadError("Clef de session incorrecte");
  SocketTcp.SetInfosFlux(ChargeDe<TypeClefSession>(*clef).Texte());
  SocketTcp.Limiter(kTailleMaxTrame, kTailleMaxTrame);
  Passer(EtapeLogin::Login);
  SocketTcp.EnvoyerOrdre(CM_DEMANDER_LOGIN, {FIdentProfilServeur, FStatutDemande});
}

// Also the end of a login refused at an earlier step. The step changes before the callback, so
// EstLogue is already right inside SurReponseLogin.
void TQoClient::TerminerLogin(TypeReponseLogin reponse) {
  Passer(reponse.Resultat == LoginOk ? EtapeLogin::Logue : EtapeLogin::Aucune);
  FLogin.Statut = reponse.Statut;
  FLogin.Resultat = reponse.Resultat;
  if (SurReponseLogin) SurReponseLogin(FLogin);
}

// The cancellation is sent before the session's cipher data are reset, so it still goes out under
// them. The exclusive flags are cleared without notifying their subscribers.
void TQoClient::AnnulerLogin() {
  SocketTcp.EnvoyerOrdre(CM_ANNULER_LOGIN);
  SocketTcp.InitialiserInfosFlux();
  Passer(EtapeLogin::Aucune);
  FEtatClient.ModeExclusif = FEtatServeur.ModeExclusif = false;
}
