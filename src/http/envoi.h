#pragma once

#include <string>

#include "http/connexion.h"
#include "http/reponse.h"
#include "plateforme/reseau/prises.h"

// An answer from its composition until its last byte has left. It must not move once it is prepared.
class TEnvoiHttp {
 public:
  explicit TEnvoiHttp(bool keepAlive) : Reponse(keepAlive) {}

  TReponseHttp Reponse;

  // Codes the body as the client accepts it and composes the header. False when that takes long: `Reponse.Travail` has
  // to run, then it is called again.
  bool Preparer(const TQoConnexionHttp& connexion, TGestionnaireCompresseursHttp& compresseurs);
  const std::string& Entete() const { return FEntete; }  // empty until it is prepared

  enum class Etat {
    Fini,
    Encore,  // the socket takes more, but it is the turn of the others
    PriseOccupee,
    PriseFermee
  };
  Etat Envoyer(const Descripteur& prise);
  std::uint64_t Reste() const { return FEntete.size() + FTaille - FPasses; }
  std::size_t OctetsRetenus() const;  // for this answer alone

 private:
  void PrendreCorps();
  bool PrendreCorpsDeflate(TZCompresseurHttp& compresseur);
  void PrendreTexte(const Octets& octets);
  void PrendreBloc(const TBloc& bloc);
  std::ptrdiff_t EnvoyerSuite(const Descripteur& prise) const;

  std::string FEntete;
  Octets FDeflate;  // of Reponse.Corps
  // The body as it leaves: `FTaille` bytes, in FOctets or else in FFichier.
  std::string_view FOctets;
  const Descripteur* FFichier = nullptr;
  std::uint64_t FTaille = 0;
  std::uint64_t FPasses = 0;  // bytes that have left, header included
};
