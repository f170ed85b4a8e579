#pragma once

#include "liaison/lien/communication_tcp.h"

// Streams over a link, in both directions: the base, and a user's settings. The receiver asks for one piece after the
// other. One stream comes and one leaves at a time.
class EchangeFlux {
 public:
  explicit EchangeFlux(TCommunicationTcp& lien);
  void Oublier();  // the link has ended

  // Receiving. A stream that cannot be had, or is damaged, ends in SurStreamRefuse.
  void DemanderStream(TypeGenreStream genre);
  std::function<bool(TypeGenreStream)> SurStreamPret;  // whether to take it; without a handler none is taken
  std::function<void(TypeGenreStream, std::size_t recus, std::size_t taille)> SurProgressionStream;
  std::function<void(TypeGenreStream, Octets contenu)> SurLireStream;
  std::function<void(TypeGenreStream)> SurStreamRefuse;
  bool EnReception() const { return FReception.has_value(); }

  // Sending. SurDemandeStream answers, at once or later, with one of the two functions; without it all is refused.
  std::function<void(TypeGenreStream)> SurDemandeStream;
  static std::shared_ptr<const Octets> Compresser(std::string_view contenu);  // any thread
  void EnvoyerStream(TypeGenreStream genre, std::shared_ptr<const Octets> compresse);
  void RefuserStream(TypeGenreStream genre);
  std::function<void(TypeGenreStream)> SurStreamBienRecu;
  bool EnEmission() const { return FEmission.has_value(); }

 private:
  struct FluxRecu {
    TypeGenreStream genre;
    std::size_t taille, recus = 0;
    Octets contenu;
  };
  struct FluxEmis {
    TypeGenreStream genre;
    std::shared_ptr<const Octets> compresse;
  };

  void TraiterStreamPret(const TypeInfosStream& infos);
  void TraiterEnvoiStream(const TypeEnvoiStream& envoi, std::string_view suite);
  void DemanderStreamSuivant();
  void Abandonner(TypeGenreStream genre);
  void EnvoyerStreamSuivant(const TypeDemandeStreamSuivant& demande);
  void Tracer(int niveau, std::string_view evenement, TypeGenreStream genre, std::size_t taille = 0) const;

  TCommunicationTcp& FLien;
  std::optional<FluxRecu> FReception;
  DecompresseurZlib FDecompresseur;
  std::optional<FluxEmis> FEmission;
};
