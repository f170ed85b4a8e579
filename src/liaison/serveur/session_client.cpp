#include "liaison/serveur/session_client.h"

#include "liaison/ordres/transport.h"
#include "liaison/serveur/lien_serveur.h"

namespace {

constexpr Texte RS_CompteInconnu{"Liaison_RS_CompteInconnu", "Identification refusée : compte inconnu"};
constexpr Texte RS_MauvaisMotDePasse{"Liaison_RS_MauvaisMotDePasse", "Identification refusée : mot de passe incorrect"};
constexpr Texte RS_SansPreuve{"Liaison_RS_SansPreuve", "Identification abandonnée"};
constexpr Texte RS_AccesRefuse{"Liaison_RS_AccesRefuse", "Accès refusé"};
constexpr Texte RS_ClientLogue{"Liaison_RS_ClientLogue", "Client connecté"};
constexpr Texte RS_ClientParti{"Liaison_RS_ClientParti", "Client déconnecté"};
constexpr Texte RS_OrdreNonPermis{"Liaison_RS_OrdreNonPermis", "L'ordre %s n'est pas permis à ce client"};

// What anybody may make the server hold.
constexpr Cardinal kTrameAvantLogin = 4 << 10;
constexpr std::size_t kFileAvantLogin = 256 << 10;
constexpr Drapeau kRefus = 0;

// Clients pass over a refusal that ends with its record.
constexpr std::string_view kBourrageRefus{"\0\0\0\0", 4};

TClassCryptageClientServeur CrypteurDe(const TypeCandidat& candidat) {
  return CrypteurAuthentification(
      {candidat.Login, candidat.MotDePasse, candidat.LoginEtendu, candidat.MotDePasseEtendu});
}

const std::string& NomDuCompte(const TypeCandidat& candidat) {
  return candidat.IdentEtendu != 0 ? candidat.LoginEtendu : candidat.Login;
}

// Some clients cut the filler off the envelope of their mask.
Octets EnveloppeDuMasque(std::string_view recue) {
  constexpr Cardinal kTaille = TClassCryptageClientServeur::DimensionDuFluxResultat(sizeof(TypeMasqueCryptage));
  Octets enveloppe(recue);
  enveloppe.resize(kTaille);
  return enveloppe.replace(32, sizeof(kTaille), OctetsDe(kTaille));
}

}  // namespace

SessionClient::SessionClient(LienServeur& serveur, Integer ident, Descripteur prise, TIPAddress adresse)
    : Lien(serveur.Environnement), FServeur(serveur), FAppelant{ident, adresse} {
  DefinirOrdres();
  DefinirOrdresRefuses();
  Deloguer();
  Lien.IdentConnexion = ident;
  Lien.EstSonTour = [this] {
    if (EstLogue()) return true;
    Lien.CederLaMain();
    return FServeur.EstLeTourDe(FAppelant.IdentConnexion);
  };
  Lien.Adopter(std::move(prise), {adresse});
  Lien.EnvoyerOrdre(CM_ENVOYER_IDENT_CONNEXION, {0, ident});
}

void SessionClient::DefinirOrdres() {
  Lien.DefinirOrdreReseau(CM_ENVOYER_HOST, [this](SansCharge, const Reception& reception) {
    FAppelant.Genre = ChargeDe<TypeEnvoiHostClient>(reception.Suite).Genre;
    EnvoyerHost();
  });
  Lien.DefinirOrdreReseau(CM_DEMANDER_HOST, [this] { EnvoyerHost(); });
  Lien.DefinirOrdreReseau(CM_DEMANDER_INFOS_VERSION,
                          [this] { Lien.EnvoyerOrdre(CM_ENVOYER_INFOS_VERSION, FServeur.Host().VersionBase); });
  Lien.DefinirOrdreReseau(CM_DEMANDER_IDENT_CONNEXION, [this](Integer local) {
    Lien.EnvoyerOrdre(CM_ENVOYER_IDENT_CONNEXION, {local, FAppelant.IdentConnexion});
  });
  Lien.DefinirOrdreReseau(CM_DECONNEXION, [this] { Lien.Desactiver(MDA_Aucun); });

  Lien.DefinirOrdreReseau(CM_DEMANDER_IDENTIFICATION,
                          [this](SansCharge, const Reception& reception) { Identifier(reception.Suite); });
  Lien.DefinirOrdreReseau(CM_DEMANDER_AUTHENTIFICATION,
                          [this](SansCharge, const Reception& reception) { Authentifier(reception.Suite); });
  Lien.DefinirOrdreReseau(CM_DEMANDER_LOGIN, [this](const TypeDemandeLogin& demande, const Reception& reception) {
    Loguer(demande, reception.Chiffree);
  });
  Lien.DefinirOrdreReseau(CM_ANNULER_LOGIN, [this] {
    Deloguer();
    Lien.InitialiserInfosFlux();
  });

  Lien.DefinirOrdreReseau(CM_ENVOYER_OrdreReseau,
                          [this](const auto& entete, const Reception& reception) { ExecuterOrdre(entete, reception); });
  Lien.DefinirOrdreReseau(CM_DEMANDER_STREAM, [this](TypeGenreStream genre, const Reception& reception) {
    EstLogue(reception) ? ServirStream(genre) : FFlux.RefuserStream(genre);
  });
  Lien.DefinirOrdreReseau(CM_SAUVER_STREAM, [this](TypeGenreStream genre, const Reception& reception) {
    EstLogue(reception) ? SauverStream(genre) : FFlux.RefuserStream(genre);
  });
}

void SessionClient::DefinirOrdresRefuses() {
  Lien.DefinirOrdreReseau(CM_DEMANDER_MODE_EXCLUSIF,
                          [this] { Lien.EnvoyerOrdre(CM_REPONDRE_DEM_MODE_EXCLUSIF, kRefus); });
  Lien.DefinirOrdreReseau(CM_LIBERER_MODE_EXCLUSIF,
                          [this] { Lien.EnvoyerOrdre(CM_REPONDRE_LIB_MODE_EXCLUSIF, kRefus); });
  Lien.DefinirOrdreReseau(CM_DEMANDER_TRAITEMENT_LONG,
                          [this] { Lien.EnvoyerOrdre(CM_REPONDRE_TRAITEMENT_LONG, kRefus); });
  Lien.DefinirOrdreReseau(CM_ENVOYER_REQUETE, [this] { Lien.EnvoyerOctets(CM_REPONDRE_REQUETE, OctetsDe(kRefus)); });
}

void SessionClient::EnvoyerHost() { Lien.EnvoyerOctets(CM_ENVOYER_HOST, OctetsDe(FServeur.Host())); }

void SessionClient::Identifier(std::string_view recue) {
  if (FRefus) return;
  Deloguer();
  const Octets enveloppe = EnveloppeDuMasque(recue);
  std::optional<Octets> masque;
  auto candidat = FServeur.Comptes.Identifier([&](std::string_view login, std::string_view loginEtendu) {
    masque = CrypteurIdentification(login, loginEtendu).Dechiffrer(enveloppe);
    return masque && masque->size() == sizeof(TypeMasqueCryptage);
  });
  if (!candidat) {
    return Refuser(RS_CompteInconnu, "",
                   [this] { Lien.EnvoyerOrdre(CM_REPONDRE_IDENTIFICATION, {.Statut = LoginInconnu}, kBourrageRefus); });
  }
  FEpreuve = {*candidat, ChargeDe<TypeMasqueCryptage>(*masque), TirerChallenge()};
  const TypeReponseIdentification reponse{.GenreUtilisateur = static_cast<std::uint8_t>(candidat->Genre),
                                          .IdentUtilisateur = candidat->Ident,
                                          .Login = CrypterLogin(candidat->Login),
                                          .IdentEtendu = candidat->IdentEtendu,
                                          .Statut = LoginOk};
  Lien.EnvoyerOrdre(CM_REPONDRE_IDENTIFICATION, reponse, CrypteurDe(*candidat).Chiffrer(OctetsDe(FEpreuve->challenge)));
}

void SessionClient::Authentifier(std::string_view enveloppe) {
  const auto epreuve = std::exchange(FEpreuve, {});
  if (!epreuve) return;
  const auto crypteur = CrypteurDe(epreuve->candidat);
  const auto demande = crypteur.Dechiffrer(enveloppe);
  // Whoever has no key can still send the challenge back as it came: it is shorter.
  if (!demande || demande->size() != sizeof(TypeDemandeAuthentification) ||
      !RepondAuChallenge(ChargeDe<TypeReponseChallenge>(*demande), epreuve->masque, epreuve->challenge)) {
    return Refuser(RS_MauvaisMotDePasse, NomDuCompte(epreuve->candidat),
                   [this] { Lien.EnvoyerOrdre(CM_REPONDRE_AUTHENTIFICATION, {MotDePasseIncorrect}, kBourrageRefus); });
  }
  FAuthentifie = epreuve->candidat;
  const TypeClefSession clef = TirerClefSession();
  const Octets chiffree = crypteur.Chiffrer(OctetsDe(clef));
  Lien.InitialiserInfosFlux();
  Lien.EnvoyerOrdre(CM_REPONDRE_AUTHENTIFICATION, {LoginOk, {}, static_cast<Integer>(chiffree.size())}, chiffree);
  Lien.SetInfosFlux(clef.Texte());
}

void SessionClient::Loguer(const TypeDemandeLogin& demande, bool chiffree) {
  if (!FAuthentifie || !chiffree) return Lien.EnvoyerOrdre(CM_REPONDRE_LOGIN, {NonAutorise, ConnexionRefusee});
  const TypeCandidat candidat = *FAuthentifie;
  const TypeAcces acces = FServeur.Comptes.Accorder(candidat, demande.IdentProfilServeur, FAppelant.Adresse);
  Lien.EnvoyerOrdre(CM_REPONDRE_LOGIN, {acces.Statut, acces.Resultat});
  if (acces.Resultat != LoginOk) {
    Deloguer();
    NoterRefus(RS_AccesRefuse, NomDuCompte(candidat));
    return;
  }
  FAppelant.Logue = true;
  FAppelant.IdentCompte = candidat.IdentCompte();
  Lien.Limiter(kTailleMaxTrame, kTailleMaxTrame);
  Lien.LireAilleurs = [lire = FServeur.LireAilleurs](Trame& trame) {
    if (!lire || !trame.Chiffree || trame.OrdreID != CM_ENVOYER_OrdreReseau.OrdreID) return;
    const auto entete = ChargeDe<TypeEnteteOrdreReseau>(trame.Charge);
    trame.Ordre = lire(std::string_view(trame.Charge).substr(sizeof(entete), entete.Taille));
  };
  Lien.Environnement.Journaliser(RS_PrioriteSuccesSecurite, RS_ClientLogue(),
                                 NomDuCompte(candidat) + " " + FAppelant.Adresse.EnChaine());
}

void SessionClient::Deloguer() {
  // Whoever takes a challenge away can try passwords on it at home.
  if (const auto epreuve = std::exchange(FEpreuve, {})) NoterRefus(RS_SansPreuve, NomDuCompte(epreuve->candidat));
  FAuthentifie.reset();
  FAppelant.Logue = FSuitLaBase = false;
  FAppelant.IdentCompte = 0;
  FImageAttendue.reset();
  FFlux.Oublier();
  Lien.Limiter(kTrameAvantLogin, kFileAvantLogin);
  Lien.LireAilleurs = nullptr;
}

void SessionClient::Quitter() {
  if (EstLogue()) {
    Lien.Environnement.Journaliser(RS_PrioriteInfo, RS_ClientParti(), FAppelant.Adresse.EnChaine());
  }
  Deloguer();
}

// Each account has lines of its own: noise must not hide that somebody is after its password.
bool SessionClient::NoterRefus(const Texte& motif, const std::string& login) {
  if (login.empty()) {
    Lien.Environnement.SignalerAnomalie(Lien.Pair(), motif());
  } else if (!FServeur.RefusNotes.Depasse(login)) {
    Lien.Environnement.Journaliser(RS_PrioriteWarning, motif() + " (" + login + ")", FAppelant.Adresse.EnChaine());
  }
  return FServeur.Echecs.Depasse(FAppelant.Adresse);
}

// Only who is wrong waits for his answer. A web server may share its address with whoever makes noise there, and must
// get in with its password all the same.
void SessionClient::Refuser(const Texte& motif, const std::string& login, const Tache& repondre) {
  if (!NoterRefus(motif, login)) return repondre();
  FRefus = Lien.Environnement.LaBoucle.Minuterie(FServeur.AttenteRefus, false, [this, repondre] {
    FRefus.Annuler();
    repondre();
  });
}

// Whatever becomes of it, an order that expects an answer gets exactly one, after its changes are on disk and sent.
void SessionClient::ExecuterOrdre(const TypeEnteteOrdreReseau& entete, const Reception& reception) {
  TContexteSerialisation* const contexte = FServeur.TousLogues.ContexteSerialisation;
  Appelant appelant = FAppelant;
  if (!EstLogue(reception)) appelant = {appelant.IdentConnexion, appelant.Adresse, appelant.Genre};
  const auto repondre = [&](const auto& issue) {
    if (!AttendUneReponse(reception.Suite)) return;
    const ReponseOrdre reponse = EcrireReponse(issue, contexte);
    Lien.EnvoyerOrdre(CM_REPONDRE_OrdreReseau, reponse.Tete, reponse.Donnees);
  };
  std::shared_ptr<TOrdreReseau> ordre;
  try {
    ordre = reception.Ordre ? reception.Ordre : LireRequete(reception.Donnees(entete.Taille), contexte);
    if (!ordre->EstPermis(appelant)) throw std::runtime_error(RS_OrdreNonPermis(ordre->NomClasse()));
  } catch (const std::exception& erreur) {
    Lien.Environnement.SignalerAnomalie(Lien.Pair(), erreur.what());
    return repondre(erreur);
  }
  try {
    FServeur.Traiter(
        [&] {
          ordre->TraiterLocalement({FServeur.Programme, entete.Autorisations, &appelant});
        },
        appelant.IdentCompte);
  } catch (const std::exception& erreur) {
    return repondre(erreur);
  }
  repondre(*ordre);
}

void SessionClient::ServirStream(TypeGenreStream genre) {
  if (genre == StreamBase) return ServirBase();
  if (genre != StreamInfosUtilisateur) return FFlux.RefuserStream(genre);
  TBinaryFormatter infos;
  infos.WriteFlux("");  // nobody's settings are kept here
  FFlux.EnvoyerStream(genre, EchangeFlux::Compresser(infos.Contenu()));
}

// What changes from now on follows as orders, which the client holds back.
void SessionClient::ServirBase() {
  if (FImageAttendue || !FServeur.Base.EstChargee()) return FFlux.RefuserStream(StreamBase);
  FSuitLaBase = true;
  FImageAttendue = FServeur.ImageActuelle();
  if (FImageAttendue->Prete) LivrerBase(FImageAttendue);
}

void SessionClient::LivrerBase(const std::shared_ptr<const ImageBase>& image) {
  if (FImageAttendue != image) return;
  image->Compressee ? FFlux.EnvoyerStream(StreamBase, image->Compressee) : FFlux.RefuserStream(StreamBase);
  FImageAttendue.reset();
}

void SessionClient::SauverStream(TypeGenreStream genre) {
  try {
    if (const IResultat erreurs = genre == StreamBase ? FServeur.Base.EnregistrerBase() : nullptr) {
      FServeur.Base.Journaliser("Erreur écriture base", TexteComplet(erreurs));
    }
    Lien.EnvoyerOrdre(CM_STREAM_BIEN_RECU, genre);
  } catch (const std::exception& erreur) {
    FServeur.Base.Journaliser("Erreur écriture base", TexteComplet(erreur));
    FFlux.RefuserStream(genre);
  }
}
