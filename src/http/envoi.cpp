#include "http/envoi.h"

#include <algorithm>

namespace {

constexpr std::uint64_t kPartDeFichier = 256 << 10;  // for one client before the others have their turn

}  // namespace

bool TEnvoiHttp::Preparer(const TQoConnexionHttp& connexion, TGestionnaireCompresseursHttp& compresseurs) {
  const std::shared_ptr<TContenuHttp>& partage = Reponse.CorpsStream;
  if (!partage) Reponse.Charset = "UTF-8";
  const bool vide = partage ? partage->Brut().taille == 0 : Reponse.Corps.empty();
  const TypeCodage codage =
      vide ? TypeCodage::Identite
           : compresseurs.ChoisirCodage(connexion.Entete("Accept-Encoding"), connexion.Entete("User-Agent"));
  if (codage == TypeCodage::AucunAcceptable) {
    Reponse.NotAcceptable();
  } else if (codage == TypeCodage::Identite) {
    partage ? PrendreBloc(partage->Brut()) : PrendreTexte(Reponse.Corps);
  } else {
    Reponse.FormatCompression = "deflate";
    if (partage) {
      const TBloc* deflate = partage->Deflate(compresseurs.Compresseur());
      if (!deflate) Reponse.Travail = partage->PreparerDeflate();
      if (!deflate) return false;
      PrendreBloc(*deflate);
    } else {
      FDeflate = compresseurs.Compresseur().CompresserBytes(Reponse.Corps);
      PrendreTexte(FDeflate);
    }
  }
  FEntete = ComposerEntete(connexion.Requete.Version, Reponse, FTaille);
  if (connexion.Requete.Methode == "HEAD") FTaille = 0;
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
    if (passes == 0) return Etat::PriseOccupee;
    FPasses += static_cast<std::uint64_t>(passes);
    part += static_cast<std::uint64_t>(passes);
    if (Reste() == 0) return Etat::Fini;
  }
  return Etat::Encore;
}

std::ptrdiff_t TEnvoiHttp::EnvoyerSuite(const Descripteur& prise) const {
  const std::string_view entete = std::string_view(FEntete).substr(std::min<std::uint64_t>(FPasses, FEntete.size()));
  const std::uint64_t position = FPasses - (FEntete.size() - entete.size());
  if (!FFichier || FTaille == 0) return ::Envoyer(prise, entete, FOctets.substr(position, FTaille - position));
  if (!entete.empty()) return ::Envoyer(prise, entete, {}, SuiteEnvoi::Proche);
  return EnvoyerFichier(prise, *FFichier, position, std::min(FTaille - position, kPartDeFichier));
}
