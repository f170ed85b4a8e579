#include "liaison/lien/communication_tcp.h"

#include <sys/epoll.h>

#include "plateforme/reseau/connexion_tcp.h"
#include "plateforme/reseau/prises.h"

using namespace std::chrono_literals;

namespace {

constexpr Texte RS_ErreurEnvoi{"Type_CommIp_RS_ErreurEnvoi", "Erreur d'envoi"};
constexpr Texte RS_ErreurLecture{"Type_CommIp_RS_ErreurLecture", "Erreur de lecture"};
constexpr Texte RS_PairTropLent{"Liaison_RS_PairTropLent", "Le correspondant ne lit plus ce qui lui est envoyé"};
constexpr Texte RS_TramePerdue{"Liaison_RS_TramePerdue", "Trame illisible ignorée"};
constexpr Texte RS_TrameEnClair{"Liaison_RS_TrameEnClair", "Trame en clair ignorée"};

// However many frames wait, the other sockets have their turn after this.
constexpr auto kTourDeLecture = 500us;
// Below this a local network carries the bytes sooner than they are compressed.
constexpr std::size_t kTailleCompressee = 128 << 10;
// Above this the loop would stand still too long, mostly for documents, which are compressed already.
constexpr std::size_t kTailleMaxCompressee = 1 << 20;
constexpr std::size_t kFileGardee = 1 << 20;
constexpr std::size_t kMorceauEnvoye = 1 << 20;  // in one turn of the loop

}  // namespace

EffortZlib EffortPour(const TypeOrdreReseau& ordre, std::size_t taille) {
  const bool rentable = taille >= kTailleCompressee && taille <= kTailleMaxCompressee;
  return rentable && ordre.OrdreID != CM_ENVOYER_STREAM.OrdreID ? EffortZlib::Rapide : EffortZlib::Aucun;
}

void TCommunicationTcp::Adopter(Descripteur prise, TIPEndPoint pair) {
  FPrise = std::move(prise);
  FPair = pair;
  Limiter(FLecteur.TailleMax, FTailleMaxFile);
  FSurveillance = Environnement.LaBoucle.Surveiller(
      FPrise.Numero(), EPOLLIN, [this](std::uint32_t evenements) { TraiterEvenements(evenements); });
  FDerniereReception = FDerniereEmission = Boucle::Horloge::now();
  if (KeepAlive > 0ms) Veiller();
  Tracer(1, "Activer", FPair);
}

void TCommunicationTcp::Desactiver(TypeModeDeconnexionApplicatif cause, std::string_view motif) {
  if (!Actif()) return;
  if (cause != MDA_Aucun) EnvoyerOrdre(CM_DECONNEXION, {cause});
  Tracer(1, "Desactiver", FPair, motif);
  for (Boucle::Abonnement* abonnement : {&FSurveillance, &FReprise, &FRupture, &FTimerKeepAlive}) abonnement->Annuler();
  // Closed over unread bytes, the socket would drop what it has not sent yet.
  std::array<char, 1 << 16> nonLus;
  FinirEnvoi(FPrise);
  Recevoir(FPrise, nonLus.data(), nonLus.size());
  FPrise = Descripteur();
  ++FGeneration;
  InitialiserInfosFlux();
  FLecteur.Vider();
  Octets().swap(FFile);
  Octets().swap(FDerriere);
  FPreparation.reset();
  FOuverture.reset();
  FEnvoyes = 0;
  FAttendEcriture = false;
  if (SurDeconnexion) SurDeconnexion(motif);
}

void TCommunicationTcp::Limiter(Cardinal tailleTrame, std::size_t tailleFile) {
  FLecteur.TailleMax = tailleTrame;
  FTailleMaxFile = tailleFile;
  if (FPrise) ReglerTampons(FPrise, tailleFile < kTailleMaxTrame ? Tampons::Petits : Tampons::Libres);
}

void TCommunicationTcp::EnvoyerOctets(const TypeOrdreReseau& ordre, std::string_view tete, std::string_view suite) {
  Tracer(9, "EnvoyerOrdre", FPair, ordre.Nom);
  EmettreEnveloppe(
      ComposerEnveloppe(ordre.OrdreID, {IdentConnexion, GE_Unique}, tete, suite, EffortPour(ordre, suite.size())));
}

void TCommunicationTcp::EnvoyerGrandOrdre(const TypeOrdreReseau& ordre, Octets tete, OctetsPartages suite) {
  if (suite.Taille() <= kTailleMaxCompressee || FPreparation || !Actif() || FRupture) {
    return EnvoyerOctets(ordre, tete, suite.Reunir());
  }
  Tracer(9, "EnvoyerGrandOrdre", FPair, ordre.Nom);
  FPreparation = std::make_shared<bool>();
  const auto octets = std::make_shared<Octets>();
  const auto partages = std::make_shared<OctetsPartages>(std::move(suite));
  Environnement.Travaux.Confier(
      [octets, partages, tete = std::move(tete), id = ordre.OrdreID, ident = IdentConnexion, crypteur = FCrypteur] {
        const Octets enveloppe = ComposerEnveloppe(id, {ident, GE_Unique}, tete, partages->Reunir(), EffortZlib::Aucun);
        Octets().swap(partages->Ecrits);
        octets->reserve(enveloppe.size() + kFileGardee);  // with room for what leaves behind it
        AppliquerModeFlux(enveloppe, crypteur ? &*crypteur : nullptr, *octets);
      },
      [this, octets, partages, preparation = std::weak_ptr(FPreparation)](const std::exception_ptr& erreur) {
        if (preparation.expired()) return;
        FPreparation.reset();
        if (erreur) return Rompre(RS_ErreurEnvoi());
        const std::string_view devant = std::string_view(FFile).substr(std::exchange(FEnvoyes, 0));
        FFile = std::move(octets->insert(0, devant).append(std::exchange(FDerriere, {})));
        Ecouler();
      });
}

void TCommunicationTcp::EmettreEnveloppe(std::string_view enveloppe) {
  if (!Actif() || FRupture) return;
  AppliquerModeFlux(enveloppe, FCrypteur ? &*FCrypteur : nullptr, FPreparation ? FDerriere : FFile);
  Ecouler();
  if (FFile.size() - FEnvoyes + FDerriere.size() > FTailleMaxFile) Rompre(RS_PairTropLent());
}

void TCommunicationTcp::Ecouler() {
  const std::ptrdiff_t envoyes = Envoyer(FPrise, std::string_view(FFile).substr(FEnvoyes, kMorceauEnvoye));
  if (envoyes == kPriseFermee) return Rompre(RS_ErreurEnvoi());
  FDerniereEmission = Environnement.LaBoucle.Maintenant();
  FEnvoyes += static_cast<std::size_t>(envoyes);
  if (FEnvoyes >= FFile.size() - FEnvoyes) FFile.erase(0, std::exchange(FEnvoyes, 0));
  if (FFile.empty() && FFile.capacity() > kFileGardee) FFile.shrink_to_fit();
  if (FAttendEcriture == !FFile.empty()) return;
  FAttendEcriture = !FFile.empty();
  Surveiller();
}

void TCommunicationTcp::Surveiller() {
  FSurveillance.ChangerInterets((FOuverture ? 0u : EPOLLIN) | (FAttendEcriture ? EPOLLOUT : 0u));
}

// Nothing follows half a frame. The sender may be walking a table or a list of links: the closing waits.
void TCommunicationTcp::Rompre(std::string motif) {
  if (FRupture) return;
  FRupture = Environnement.LaBoucle.Minuterie(0ms, false, [this, motif] { Desactiver(MDA_Aucun, motif); });
}

void TCommunicationTcp::Veiller() {
  const auto silence = Boucle::Horloge::now() - std::max(FDerniereReception, FDerniereEmission);
  const auto reste = std::chrono::ceil<std::chrono::milliseconds>(KeepAlive - silence);
  if (reste <= 0ms) EnvoyerOrdre(CM_NUL);
  FTimerKeepAlive = Environnement.LaBoucle.Minuterie(reste > 0ms ? reste : KeepAlive, false, [this] { Veiller(); });
}

void TCommunicationTcp::TraiterEvenements(std::uint32_t evenements) {
  if (evenements & EPOLLOUT && !FRupture) Ecouler();
  // A broken link is reported again and again, and as long as a large frame is being opened nobody reads its end.
  if (FOuverture && evenements & (EPOLLERR | EPOLLHUP)) return Desactiver(MDA_Aucun, RS_ErreurLecture());
  // While frames wait nothing more is read: the peer is held back by its own socket.
  if (evenements != EPOLLOUT && !FOuverture && (FReprise || LireSocket())) TraiterFluxRecu();
}

bool TCommunicationTcp::LireSocket() {
  std::array<char, 1 << 17> tampon;
  const std::ptrdiff_t lus = Recevoir(FPrise, tampon.data(), tampon.size());
  if (lus == kPriseFermee) Desactiver(MDA_Aucun, RS_ErreurLecture());
  if (lus <= 0) return false;
  FDerniereReception = Environnement.LaBoucle.Maintenant();
  FLecteur.Ajouter({tampon.data(), static_cast<std::size_t>(lus)});
  return true;
}

// A handler that waits is entered by this function again, for the frames that follow.
void TCommunicationTcp::TraiterFluxRecu() {
  if (EstSonTour && !EstSonTour()) return PrevoirReprise(true);
  const std::uint64_t generation = FGeneration;
  const auto fin = Boucle::Horloge::now() + kTourDeLecture;
  Trame trame;
  do {
    if (auto grande = FLecteur.DetacherGrande()) return Ouvrir(std::move(grande));
    const auto lecture = FLecteur.LireTrame(trame, FCrypteur ? &*FCrypteur : nullptr);
    PrevoirReprise(lecture != LecteurTrames::Lecture::Incomplete && !FLecteur.EstVide());
    if (lecture == LecteurTrames::Lecture::Incomplete) return;
    Livrer(lecture, trame);
  } while (!std::exchange(FCede, false) && generation == FGeneration && FReprise && Boucle::Horloge::now() < fin);
}

void TCommunicationTcp::PrevoirReprise(bool resteDesTrames) {
  if (!resteDesTrames) return FReprise.Annuler();
  if (FReprise) return;
  FReprise = Environnement.LaBoucle.Minuterie(0ms, false, [this] {
    FReprise.Annuler();
    TraiterFluxRecu();
  });
}

void TCommunicationTcp::Livrer(LecteurTrames::Lecture lecture, const Trame& trame) {
  const bool lue = lecture == LecteurTrames::Lecture::Lue;
  if (lue && RefuseEnClair && !trame.Chiffree) return Environnement.SignalerAnomalie(FPair, RS_TrameEnClair());
  if (!lue) Environnement.SignalerAnomalie(FPair, RS_TramePerdue());
  if ((!lue || !TraiterOrdreReseau(trame, FPair)) && SurTramePerdue) SurTramePerdue();
}

// Until the helper thread has done so, nothing more is read.
void TCommunicationTcp::Ouvrir(std::shared_ptr<LecteurTrames> grande) {
  struct Ouverte {
    LecteurTrames::Lecture lecture = LecteurTrames::Lecture::Rejetee;
    Trame trame;
  };
  const auto ouverte = std::make_shared<Ouverte>();
  FReprise.Annuler();
  FOuverture = std::make_shared<bool>();
  Surveiller();
  Environnement.Travaux.Confier(
      [ouverte, grande = std::move(grande), crypteur = FCrypteur, lire = LireAilleurs] {
        ouverte->lecture = grande->LireTrame(ouverte->trame, crypteur ? &*crypteur : nullptr);
        grande->Vider();
        if (lire && ouverte->lecture == LecteurTrames::Lecture::Lue) lire(ouverte->trame);
      },
      [this, ouverte, ouverture = std::weak_ptr(FOuverture)](const std::exception_ptr&) {
        if (ouverture.expired()) return;
        FOuverture.reset();
        Surveiller();
        PrevoirReprise(!FLecteur.EstVide());
        Livrer(ouverte->lecture, ouverte->trame);
        FCede = false;
      });
}
