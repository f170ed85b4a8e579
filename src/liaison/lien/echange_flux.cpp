/*
 * Moves a compressed stream over the link in pieces, at the pace of the receiver. The sender
 * announces the compressed size and keeps the bytes; the receiver asks for a position and a
 * length, inflates each piece as it comes, and acknowledges the whole, which lets the sender
 * release its copy. FReception and FEmission hold the two directions independently, and being
 * empty means that no transfer is under way. Oublier must be called when the link ends, or the
 * state of the old connection would meet the orders of the next.
 */
#include "liaison/lien/echange_flux.h"

#include "application/journaux/traces.h"

namespace {

constexpr Texte RS_FluxAbime{"Liaison_RS_FluxAbime", "Flux incorrect ou trop grand : transfert abandonné"};

// A base shrinks to a sixth. Room that is reserved and never written costs nothing.
constexpr std::size_t kTauxPrevu = 8;
// Bounds the copy made for one piece, whatever length the peer asks for.
constexpr std::size_t kTailleMaxMorceau = 16 << 20;

std::string_view NomDuStream(TypeGenreStream genre) {
  return genre == StreamBase ? "Base" : genre == StreamInfosUtilisateur ? "InfosUtilisateurs" : "????";
}

}  // namespace

// The handlers keep a pointer to this object, so it has to live as long as the link can still
// deliver orders to them.
EchangeFlux::EchangeFlux(TCommunicationTcp& lien) : FLien(lien) {
  lien.DefinirOrdreReseau(CM_STREAM_PRET, [this](const TypeInfosStream& infos) { TraiterStreamPret(infos); });
  lien.DefinirOrdreReseau(CM_STREAM_REFUSE, [this](const TypeInfosStream& infos) {
    if (SurStreamRefuse) SurStreamRefuse(infos.StreamDemande);
  });
  lien.DefinirOrdreReseau(CM_ENVOYER_STREAM, [this](const TypeEnvoiStream& envoi, const Reception& reception) {
    TraiterEnvoiStream(envoi, reception.Suite);
  });
  lien.DefinirOrdreReseau(CM_DEMANDER_STREAM, [this](TypeGenreStream genre) {
    SurDemandeStream ? SurDemandeStream(genre) : RefuserStream(genre);
  });
  lien.DefinirOrdreReseau(CM_DEMANDER_STREAM_SUIVANT,
                          [this](const TypeDemandeStreamSuivant& demande) { EnvoyerStreamSuivant(demande); });
  lien.DefinirOrdreReseau(CM_STREAM_BIEN_RECU, [this](TypeGenreStream genre) {
    // An acknowledgement of another genre leaves the current emission in place, though the handler
    // below is told in either case.
    if (FEmission && FEmission->genre == genre) FEmission.reset();
    if (SurStreamBienRecu) SurStreamBienRecu(genre);
  });
}

void EchangeFlux::Oublier() {
  FReception.reset();
  FEmission.reset();
}

void EchangeFlux::DemanderStream(TypeGenreStream genre) {
  Tracer(1, "Demande du flux", genre);
  FLien.EnvoyerOrdre(CM_DEMANDER_STREAM, genre);
}

// Refusing through SurStreamPret sends nothing back. Accepting replaces any reception in progress.
void EchangeFlux::TraiterStreamPret(const TypeInfosStream& infos) {
  const TypeGenreStream genre = infos.StreamDemande;
  if (!SurStreamPret || !SurStreamPret(genre)) return;
  const auto taille = static_cast<std::size_t>(infos.TailleStream);
  // The announced size is that of the compressed bytes. Zero or a negative number is caught here
  // before the converted value is used.
  if (infos.TailleStream <= 0 || taille > FLien.Environnement.TailleMaxFlux) return Abandonner(genre);
  Tracer(1, "Début transfert flux", genre, taille);
  FReception.emplace(FluxRecu{genre, taille});
  // With the default limit of 1 GiB, 10 MiB announced reserve 80 MiB, and 200 MiB reserve only the
  // limit.
  FReception->contenu.reserve(std::min(kTauxPrevu * taille, FLien.Environnement.TailleMaxFlux));
  FDecompresseur.Recommencer();
  DemanderStreamSuivant();
  if (SurProgressionStream) SurProgressionStream(genre, 0, taille);
}

// The bytes received so far are the next position. For 150000 bytes in pieces of 65536, the
// positions are 0, 65536 and 131072, and the last piece brings 18928. A length of 0 would be
// refused by the sender, hence the minimum of 1.
void EchangeFlux::DemanderStreamSuivant() {
  FLien.EnvoyerOrdre(CM_DEMANDER_STREAM_SUIVANT, {.StreamDemande = FReception->genre,
                                                  .PositionStream = static_cast<Cardinal>(FReception->recus),
                                                  .Longueur = std::max(FLien.Environnement.TaillePaquetsFlux, 1u)});
}

void EchangeFlux::TraiterEnvoiStream(const TypeEnvoiStream& envoi, std::string_view suite) {
  // A piece that was already asked for may still arrive after the transfer was abandoned.
  if (!FReception) return;
  const TypeGenreStream genre = FReception->genre;
  const std::size_t longueur = *envoi.Longueur, taille = FReception->taille, recus = FReception->recus + longueur;
  // An empty piece would make no progress and the same position would be asked for again. The
  // suite may be longer than the piece, as the sender adds a zero byte.
  if (envoi.StreamDemande != genre || longueur == 0 || longueur > suite.size() || recus > taille) {
    return Abandonner(genre);
  }
  Tracer(2, "Morceau du flux", genre, longueur);
  // Updated before the next request, which reads it as its position.
  FReception->recus = recus;
  if (recus < taille) DemanderStreamSuivant();  // the next piece travels while this one is inflated
  using enum DecompresseurZlib::Etat;
  const auto etat =
      FDecompresseur.Ajouter(suite.substr(0, longueur), FReception->contenu, FLien.Environnement.TailleMaxFlux);
  // The compressed data must end by the last announced byte; otherwise the stream was cut short.
  if (etat == Invalide || (recus == taille && etat != Fini)) return Abandonner(genre);
  if (recus < taille) return SurProgressionStream ? SurProgressionStream(genre, recus, taille) : void();

  // The content is taken out and the reception ended before the handlers run, so one of them may
  // start another transfer.
  Octets contenu = std::move(FReception->contenu);
  FReception.reset();
  Tracer(1, "Fin transfert", genre, contenu.size());
  FLien.EnvoyerOrdre(CM_STREAM_BIEN_RECU, genre);
  if (SurProgressionStream) SurProgressionStream(genre, recus, taille);
  if (SurLireStream) SurLireStream(genre, std::move(contenu));
}

// The reception is cleared before SurStreamRefuse, which may therefore ask for the stream again.
// The peer is not told.
void EchangeFlux::Abandonner(TypeGenreStream genre) {
  FReception.reset();
  FLien.Environnement.SignalerAnomalie(FLien.Pair(), RS_FluxAbime());
  if (SurStreamRefuse) SurStreamRefuse(genre);
}

// Touches no member, and the result is shared as constant, so it can be made on another thread and
// then handed to EnvoyerStream.
std::shared_ptr<const Octets> EchangeFlux::Compresser(std::string_view contenu) {
  const auto compresse = std::make_shared<Octets>();
  AjouterFluxZlib(*compresse, contenu, EffortZlib::Rapide);
  return compresse;
}

// Only announces the stream; the bytes leave when the peer asks for them. `compresse` must not be
// null, and an emission in progress is replaced.
void EchangeFlux::EnvoyerStream(TypeGenreStream genre, std::shared_ptr<const Octets> compresse) {
  FLien.EnvoyerOrdre(CM_STREAM_PRET, {.StreamDemande = genre, .TailleStream = static_cast<Integer>(compresse->size())});
  FEmission.emplace(FluxEmis{genre, std::move(compresse)});
}

void EchangeFlux::RefuserStream(TypeGenreStream genre) { FLien.EnvoyerOrdre(CM_STREAM_REFUSE, {genre}); }

// Each request stands alone: the position comes from the peer and no progress is kept here. A
// request past the end, or for a stream that is not being sent, gets a refusal.
void EchangeFlux::EnvoyerStreamSuivant(const TypeDemandeStreamSuivant& demande) {
  if (!FEmission || FEmission->genre != demande.StreamDemande || demande.Longueur == 0 ||
      demande.PositionStream >= FEmission->compresse->size()) {
    return RefuserStream(demande.StreamDemande);
  }
  // The piece may be shorter than asked, at the end or above the cap. The receiver advances by the
  // length it gets, so nothing is skipped.
  Octets morceau =
      FEmission->compresse->substr(demande.PositionStream, std::min<std::size_t>(demande.Longueur, kTailleMaxMorceau));
  // Built before the zero byte is appended, so the length leaves it out.
  const TypeEnvoiStream envoi{demande.StreamDemande, static_cast<Cardinal>(morceau.size())};
  FLien.EnvoyerOrdre(CM_ENVOYER_STREAM, envoi, morceau += '\0');
}

void EchangeFlux::Tracer(int niveau, std::string_view evenement, TypeGenreStream genre, std::size_t taille) const {
  if (TTraceSimple* const trace = FLien.Environnement.TraceTempsTransfertFlux) {
    trace->FormatterEtTracer(niveau, "{} {} (taille = {} Ko)", evenement, NomDuStream(genre), taille >> 10);
  }
}
