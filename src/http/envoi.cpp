/*
 * Prepares one HTTP answer and sends it through a socket that may take only a part at a time.
 * Preparer settles the coding, points to the body and composes the header; Envoyer is then called
 * until it answers Fini or PriseFermee. FPasses counts header and body as one run of bytes, and
 * each step derives its place from it. The body is not copied on the way out, so what it points to
 * must stay unchanged until the end.
 */
#include "http/envoi.h"

#include <algorithm>

namespace {

constexpr std::uint64_t kPartDeFichier = 256 << 10;  // for one client before the others have their turn

}  // namespace

bool TEnvoiHttp::Preparer(const TQoConnexionHttp& connexion, TGestionnaireCompresseursHttp& compresseurs) {
  // The assignment is meant: a body that still has to be made leaves its work in `Travail`, and
  // the next call starts over.
  if (Reponse.CorpsStream && (Reponse.Travail = Reponse.CorpsStream->Fabriquer())) return false;
  if (!Reponse.CorpsStream) Reponse.Charset = "UTF-8";
  const bool vide = Reponse.CorpsStream ? Reponse.CorpsStream->Brut().taille == 0 : Reponse.Corps.empty();
  const auto [codage, nom] =
      vide ? TypeCodageChoisi()
           : compresseurs.ChoisirCodage(connexion.Entete("Accept-Encoding"), connexion.Entete("User-Agent"));
  Reponse.FormatCompression = nom;
  if (codage == TypeCodage::Identite) PrendreCorps();
  if (codage == TypeCodage::Deflate && !PrendreCorpsDeflate(compresseurs.Compresseur())) return false;
  if (codage == TypeCodage::AucunAcceptable) Reponse.NotAcceptable().NonCachable();  // its page is not sent
  // Comes after the body was taken, which sets the size and may still clear the name of the
  // coding.
  FEntete = ComposerEntete(connexion.Requete.Version, Reponse, FTaille);
  // The header already announces the full length; from here on only the header itself is left to
  // send.
  if (connexion.Requete.Methode == "HEAD") FTaille = 0;
  return true;
}

std::size_t TEnvoiHttp::OctetsRetenus() const {
  // A body that others hold too is not charged to this answer. A null pointer counts 0 and is not
  // followed.
  const bool propre = Reponse.CorpsStream.use_count() == 1;
  return sizeof(*this) + FEntete.capacity() + FDeflate.capacity() + Reponse.Corps.capacity() +
         (propre ? Reponse.CorpsStream->OctetsRetenus() : 0);
}

void TEnvoiHttp::PrendreCorps() {
  if (Reponse.CorpsStream) {
    PrendreBloc(Reponse.CorpsStream->Brut());
  } else {
    PrendreTexte(Reponse.Corps);
  }
}

bool TEnvoiHttp::PrendreCorpsDeflate(TZCompresseurHttp& compresseur) {
  if (!Reponse.CorpsStream) {
    FDeflate = compresseur.CompresserBytes(Reponse.Corps);
    PrendreTexte(FDeflate);
  } else if (const TBloc* forme = Reponse.CorpsStream->Deflate(compresseur)) {
    // The form handed back may be the plain one, and then no coding may be announced.
    if (forme == &Reponse.CorpsStream->Brut()) Reponse.FormatCompression.clear();
    PrendreBloc(*forme);
  } else {
    Reponse.Travail = Reponse.CorpsStream->PreparerDeflate();
    return false;
  }
  return true;
}

void TEnvoiHttp::PrendreTexte(const Octets& octets) {
  FOctets = octets;
  FTaille = octets.size();
}

void TEnvoiHttp::PrendreBloc(const TBloc& bloc) {
  FOctets = bloc.octets;
  FFichier = bloc.fichier ? &bloc.fichier : nullptr;
  FTaille = bloc.taille;
}

TEnvoiHttp::Etat TEnvoiHttp::Envoyer(const Descripteur& prise) {
  for (std::uint64_t part = 0; part < kPartDeFichier;) {
    const std::ptrdiff_t passes = EnvoyerSuite(prise);
    if (passes == kPriseFermee) return Etat::PriseFermee;
    // FPasses has not moved, so the next call resumes at the same byte.
    if (passes == 0) return Etat::PriseOccupee;
    FPasses += static_cast<std::uint64_t>(passes);
    part += static_cast<std::uint64_t>(passes);
    if (Reste() == 0) return Etat::Fini;
  }
  return Etat::Encore;
}

std::ptrdiff_t TEnvoiHttp::EnvoyerSuite(const Descripteur& prise) const {
  const std::string_view entete = std::string_view(FEntete).substr(std::min<std::uint64_t>(FPasses, FEntete.size()));
  // With a header of 300 bytes and 500 sent, nothing of it is left and the body goes on at 200;
  // with 100 sent, `position` is 0.
  const std::uint64_t position = FPasses - (FEntete.size() - entete.size());
  if (!FFichier || FTaille == 0) return ::Envoyer(prise, entete, FOctets.substr(position, FTaille - position));
  // The header goes alone, marked as having more to follow; the file starts with the next step.
  if (!entete.empty()) return ::Envoyer(prise, entete, {}, SuiteEnvoi::Proche);
  return EnvoyerFichier(prise, *FFichier, position, std::min(FTaille - position, kPartDeFichier));
}
