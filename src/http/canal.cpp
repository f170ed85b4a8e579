#include "http/canal.h"

#include <sys/epoll.h>

#include <algorithm>
#include <array>
#include <limits>

#include "http/serveur.h"
#include "plateforme/interdit_attente.h"
#include "plateforme/textes.h"

namespace {

constexpr std::uint32_t kInterets = EPOLLIN | EPOLLOUT | EPOLLRDHUP | EPOLLET;
constexpr int kPasParTour = 16;                         // requests or readings, before the others have their turn
constexpr std::uint64_t kEnvoisEnAttenteMax = 1 << 20;  // bytes; beyond, the client must first read its answers
constexpr std::size_t kTailleMaxCorpsIgnore = 1 << 20;
constexpr std::uint64_t kToutCeQuiVient = std::numeric_limits<std::uint64_t>::max();  // as a number of bytes to ignore

TReponseHttp& Refuser(TReponseHttp& reponse, TypeRefusRequete refus) {
  switch (refus) {
    case TypeRefusRequete::LengthRequired:
      return reponse.LengthRequired();
    case TypeRefusRequete::RequestEntityTooLarge:
      return reponse.RequestEntityTooLarge();
    case TypeRefusRequete::RequestUriTooLong:
      return reponse.RequestUriTooLong();
    case TypeRefusRequete::BadRequest:
      break;
  }
  return reponse.BadRequest();
}

}  // namespace

std::size_t TEchangeHttp::OctetsRetenus() const {
  std::size_t octets = sizeof(*this) + tampon.Occupation();
  if (connexion) octets += connexion->Requete.Entetes.capacity() * sizeof(std::string_view) + connexion->Chemin.size();
  for (const TEnvoiHttp& envoi : envois) octets += envoi.OctetsRetenus();
  return octets;
}

TCanalHttp::TCanalHttp(TQoServeurHttp& serveur, ClientTcp client, Cardinal ident)
    : FServeur(serveur),
      FPrise(std::move(client.prise)),
      FAdresse(client.adresse),
      FIdent(ident),
      FDerniereOperation(serveur.FBoucle.Maintenant()),
      FCompte(serveur.Comptes.DeLAdresse(FAdresse)) {}

void TCanalHttp::Surveiller() {
  FAbonnement = FServeur.FBoucle.Surveiller(FPrise.Numero(), kInterets,
                                            [this](std::uint32_t evenements) { SurEvenement(evenements); });
}

void TCanalHttp::SurEvenement(std::uint32_t evenements) {
  if (evenements & ~EPOLLOUT) FALire = true;
  if (evenements & ~(EPOLLOUT | EPOLLIN)) FFinRecue = true;
  Avancer();
}

void TCanalHttp::TimeOut() {
  const auto inactivite = FServeur.FBoucle.Maintenant() - FDerniereOperation;
  const auto limite = FUtilise ? FServeur.TempsDeTimeOut : FServeur.TempsDeTimeOutSocketOuvertInutilise;
  if (!FOccupe && (FEnVidange || inactivite > limite)) Fermer();
}

void TCanalHttp::Achever() {
  FALire = true;
  Avancer();
}

void TCanalHttp::Fermer() {
  if (!FPrise) return;
  FAbonnement.Annuler();
  FPrise = {};
  if (FEchange) FEchange->attente.reset();
  Compter(0);
  if (FTour == TypeTour::Attendu) --FCompte->EnAttente;
  FServeur.Oublier(*this);
}

// Does all that can be done now: sends, answers, reads.
void TCanalHttp::Avancer() {
  const auto garde = shared_from_this();
  try {
    Ecrire();
    if (!FOccupe && FEchange && FEchange->suite) (this->*std::exchange(FEchange->suite, nullptr))();
    if (FTour != TypeTour::Attendu) Servir();
    // Who hangs up leaves nothing to do behind.
    if (FFinRecue && FEchange && FEchange->attente) Fermer();
    Compter(FPrise && FEchange ? FEchange->OctetsRetenus() : 0);
    if (FServeur.FOctetsRetenus > FServeur.OctetsRetenusMax) FServeur.Delester();
  } catch (...) {
    Fermer();
    throw;
  }
}

void TCanalHttp::Servir() {
  const bool rappele = std::exchange(FTour, TypeTour::Libre) == TypeTour::Venu;
  auto depuis = Boucle::Horloge::now();
  for (int pas = 0; PeutServir(); ++pas) {
    const bool complete = RequeteEstComplete();
    if (!complete && !FALire) break;
    // The connection of a proxy may have served somebody else before: its header tells who asks now.
    const bool connu = FEchange && FEchange->connexion;
    TToursHttp& tours = FServeur.FTours;
    const bool cede = tours.AEuLeSien(*FCompte) || (!rappele && tours.DoitAttendre(*FCompte, depuis));
    if (pas == kPasParTour || (connu && cede)) return AttendreSonTour();
    if (complete) ServirRequete();
    if (!complete && !Recevoir()) break;
    const auto fin = Boucle::Horloge::now();
    tours.Compter(*FCompte, fin - std::exchange(depuis, fin));
  }
  Reposer();
}

void TCanalHttp::AttendreSonTour() {
  FTour = TypeTour::Attendu;
  ++FCompte->EnAttente;
  FServeur.FTours.Attendre(shared_from_this());
}

void TCanalHttp::Rappeler() {
  if (!FPrise) return;
  FTour = TypeTour::Venu;
  --FCompte->EnAttente;
  Avancer();
}

void TCanalHttp::Compter(std::size_t octets) {
  const std::size_t deplus = octets - std::exchange(FOctetsRetenus, octets);
  FServeur.FOctetsRetenus += deplus;
  FCompte->Octets += deplus;
}

void TCanalHttp::Imputer(TComptesVisiteurs::Compte compte) {
  FCompte->Octets -= FOctetsRetenus;
  compte->Octets += FOctetsRetenus;
  FCompte = std::move(compte);
}

bool TCanalHttp::PeutServir() const {
  if (!FPrise || FOccupe || (FDerniere && !FEnVidange)) return false;
  std::uint64_t enAttente = 0;
  if (FEchange) {
    for (const TEnvoiHttp& envoi : FEchange->envois) enAttente += envoi.Reste();
  }
  return enAttente <= kEnvoisEnAttenteMax;
}

// False when nothing has come.
bool TCanalHttp::Recevoir() {
  if (!FEchange) FEchange = FServeur.PrendreEchange();
  Tampon& tampon = FEchange->tampon;
  if (tampon.Place() == 0) tampon.Reserver(std::max(tampon.Capacite(), 2 * tampon.Contenu().size()));
  // Never straight into the room of an upload: one reading could take megabytes, and pages that the system has written
  // first are slow to read.
  std::array<char, 64 << 10> lot;
  const std::size_t place = std::min(tampon.Place(), lot.size());
  const std::ptrdiff_t lus = ::Recevoir(FPrise, lot.data(), place);
  if (lus == kPriseFermee) {
    FDerniere = true;
    if (FEnVidange || FEchange->envois.empty()) Fermer();
    return false;
  }
  // Fewer bytes than asked for: the socket is dry, but for the end of the stream.
  FALire = static_cast<std::size_t>(lus) == place || (FFinRecue && lus > 0);
  std::copy_n(lot.data(), lus, tampon.Fin());
  tampon.Ajouter(static_cast<std::size_t>(lus));
  if (lus > 0) FUtilise = true;
  if (lus > 0) FDerniereOperation = FServeur.FBoucle.Maintenant();
  return lus > 0;
}

void TCanalHttp::Ecrire() {
  if (!FEchange) return;
  std::list<TEnvoiHttp>& envois = FEchange->envois;
  while (!envois.empty() && !envois.front().Entete().empty()) {
    FDerniereOperation = FServeur.FBoucle.Maintenant();
    switch (envois.front().Envoyer(FPrise)) {
      case TEnvoiHttp::Etat::Fini:
        envois.pop_front();
        break;
      case TEnvoiHttp::Etat::Encore:
        return FAbonnement.ChangerInterets(kInterets);
      case TEnvoiHttp::Etat::PriseOccupee:
        return;
      case TEnvoiHttp::Etat::PriseFermee:
        return Fermer();
    }
  }
  if (!FDerniere || FEnVidange || !envois.empty()) return;
  if (FEchange->aIgnorer == 0) return Fermer();
  // To close with bytes unread would take the answer away from the client.
  FinirEnvoi(FPrise);
  FEnVidange = true;
  FEchange->aIgnorer = kToutCeQuiVient;
}

// An idle connection keeps no buffer, and ends with the server.
void TCanalHttp::Reposer() {
  if (!FPrise || (FEchange && !FEchange->EstVide())) return;
  if (FEchange) FServeur.RendreEchange(std::move(FEchange));
  if (!FServeur.Started()) Fermer();
}

bool TCanalHttp::RequeteEstComplete() {
  return FEchange && CommencerRequete() &&
         FEchange->tampon.Contenu().size() >= FEchange->connexion->Requete.Taille + FEchange->tailleCorps;
}

void TCanalHttp::ServirRequete() {
  TQoConnexionHttp& connexion = *FEchange->connexion;
  connexion.Corps = FEchange->tampon.Contenu().substr(connexion.Requete.Taille, FEchange->tailleCorps);
  if (FEchange->tailleCorps > 0 && FServeur.Journaux) FServeur.Journaux->SurDonneesRequete(connexion);
  Repondre();
}

// Reads the header, unless that is done; false when it has not arrived whole.
bool TCanalHttp::CommencerRequete() {
  TEchangeHttp& echange = *FEchange;
  if (echange.connexion) return true;

  const std::size_t ignores = std::min<std::uint64_t>(echange.aIgnorer, echange.tampon.Contenu().size());
  echange.tampon.Retirer(ignores);
  echange.aIgnorer -= ignores;

  TLectureRequete lecture = LireRequete(echange.tampon.Contenu(), echange.reprise);
  if (const auto* incomplet = std::get_if<TEnteteIncomplet>(&lecture)) {
    echange.reprise = incomplet->reprise;
    return false;
  }
  echange.reprise = 0;
  if (const auto* refus = std::get_if<TypeRefusRequete>(&lecture)) {
    echange.refus = *refus;
    echange.connexion.emplace(TRequeteHttp{.Version = "HTTP/1.1"}, FAdresse, FIdent, FServeur.FBoucle.Maintenant());
  } else {
    echange.connexion.emplace(std::get<TRequeteHttp>(std::move(lecture)), FAdresse, FIdent,
                              FServeur.FBoucle.Maintenant());
    Accueillir();
  }
  return true;
}

// Finds out who answers the request, and whether its body may come.
void TCanalHttp::Accueillir() {
  TEchangeHttp& echange = *FEchange;
  TQoConnexionHttp& connexion = *echange.connexion;
  connexion.EstUnProxy = FServeur.EstUnProxy(FAdresse);
  connexion.Compte = FServeur.Comptes.DeLAdresse(connexion.AdresseClient());
  const bool post = connexion.Requete.Methode == "POST";
  const bool get = connexion.Requete.Methode == "GET";
  // A proxy sees the address to which such a path leads: what it closes must not be answered under another one.
  const bool detournee = RemonteDansLesDossiers(NormaliserChemin(connexion.Chemin));
  if (post && !detournee && FServeur.SurEvenementPostSurCommunicationAvecServeur) {
    FServeur.SurEvenementPostSurCommunicationAvecServeur(connexion);
  }
  Imputer(connexion.Compte);
  if ((get || post) && FServeur.Journaux) FServeur.Journaux->SurEnteteRequete(connexion);
  if (!detournee && (get || post || connexion.Requete.Methode == "HEAD")) {
    const auto genre = post ? TypeGenreRequeteHttp::GRH_Post : TypeGenreRequeteHttp::GRH_Get;
    echange.traitement = FServeur.Aiguilleur.GetTraitementRequeteHttp(genre, connexion.Chemin);
  }
  const bool corpsLu = post && echange.traitement;
  if (connexion.Requete.LongueurCorps >
      (corpsLu ? echange.traitement->TailleMaximaleCorps(connexion) : kTailleMaxCorpsIgnore)) {
    echange.refus = TypeRefusRequete::RequestEntityTooLarge;
  } else if (corpsLu) {
    ReserverCorps();
  } else if (post) {
    connexion.Chemin = "/";  // an invented path leaves no mark in the journals
  }
}

void TCanalHttp::ReserverCorps() {
  TRequeteHttp& requete = FEchange->connexion->Requete;
  Tampon& tampon = FEchange->tampon;
  FEchange->tailleCorps = requete.LongueurCorps;
  const std::size_t total = requete.Taille + requete.LongueurCorps;
  if (tampon.Contenu().size() >= total) return;
  tampon.Reserver(total);
  requete = std::get<TRequeteHttp>(LireRequete(tampon.Contenu()));  // the bytes may have moved
  if (FEchange->envois.empty() && EgauxSansCasseAscii(requete.Entete("Expect"), "100-continue")) {
    ::Envoyer(FPrise, "HTTP/1.1 100 Continue\r\n\r\n");
  }
}

void TCanalHttp::Repondre() {
  std::list<TEnvoiHttp>& envois = FEchange->envois;
  if (!envois.empty() && envois.back().Entete().empty()) envois.pop_back();  // a first try that asked for long work
  envois.emplace_back(FServeur.ResteOuverte(*FEchange->connexion));
  FOccupe = true;
  Composer();
  FOccupe = false;
  if (!FPrise) return;  // closed while the handler waited
  envois.back().Reponse.Travail ? Attendre(&TCanalHttp::Repondre) : Envoyer();
}

void TCanalHttp::Composer() {
  TQoConnexionHttp& connexion = *FEchange->connexion;
  TReponseHttp& reponse = FEchange->envois.back().Reponse;
  const std::string_view methode = connexion.Requete.Methode;
  if (FEchange->refus) {
    Refuser(reponse, *FEchange->refus).Connexion = "Close";
  } else if (methode != "GET" && methode != "HEAD" && methode != "POST") {
    reponse.NotImplemented().Description = "Unimplemented";
  } else if (!FEchange->traitement) {
    reponse.NotFound();
  } else {
    try {
      const InterditAttente interdit;
      FEchange->traitement->VerifierEtComposerReponse(connexion, reponse);
    } catch (const std::exception& erreur) {
      EchouerReponse(erreur.what());
    }
  }
}

void TCanalHttp::EchouerReponse(std::string_view message) {
  TReponseHttp& reponse = FEchange->envois.back().Reponse;
  FEchange->connexion->AjouterErreurAuSuivi(message);
  // Anew: the type and the lifetime were those of what could not be sent.
  reponse = TReponseHttp(!EgauxSansCasseAscii(reponse.Connexion, "close"));
  reponse.InternalServerError(message);
}

// Sends the answer that was composed last.
void TCanalHttp::Envoyer() {
  TEnvoiHttp& envoi = FEchange->envois.back();
  const TQoConnexionHttp& connexion = *FEchange->connexion;
  if (!envoi.Preparer(connexion, FServeur.GestionnaireCompresseurs)) return Attendre(&TCanalHttp::Envoyer);
  if (FServeur.Journaux) FServeur.Journaux->SurReponse(connexion, envoi.Reponse, envoi.Entete());
  FDerniere = EgauxSansCasseAscii(envoi.Reponse.Connexion, "close");
  FinirRequete();
  Ecrire();
}

void TCanalHttp::FinirRequete() {
  TEchangeHttp& echange = *FEchange;
  const TRequeteHttp& requete = echange.connexion->Requete;
  // After a refusal nobody knows where the next request begins.
  echange.aIgnorer = echange.refus ? kToutCeQuiVient : requete.LongueurCorps - echange.tailleCorps;
  echange.tampon.Retirer(requete.Taille + echange.tailleCorps);
  echange.connexion.reset();
  echange.refus.reset();
  echange.traitement.reset();
  echange.tailleCorps = 0;
}

// For the helper thread to do what the answer asks for; `suite` follows. Nothing is read meanwhile.
void TCanalHttp::Attendre(void (TCanalHttp::*suite)()) {
  FOccupe = true;
  FEchange->suite = suite;
  FEchange->attente =
      FServeur.FAtelier.Demander(FCompte, *std::exchange(FEchange->envois.back().Reponse.Travail, std::nullopt),
                                 [this](const std::exception_ptr& erreur) { Reprendre(erreur); });
}

void TCanalHttp::Reprendre(const std::exception_ptr& erreur) {
  FOccupe = false;
  FEchange->attente.reset();
  if (erreur) AbandonnerTravail(erreur);
  Avancer();
}

void TCanalHttp::AbandonnerTravail(const std::exception_ptr& erreur) {
  try {
    std::rethrow_exception(erreur);
  } catch (const std::exception& echec) {
    EchouerReponse(echec.what());
    FEchange->suite = &TCanalHttp::Envoyer;
  }
}
