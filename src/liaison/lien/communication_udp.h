#pragma once

#include "liaison/lien/communication_ip.h"
#include "plateforme/reseau/datagrammes.h"

// The same frames in datagrams, by which clients and servers find each other.
class TCommunicationUdp : public TCommunicationIp {
 public:
  explicit TCommunicationUdp(EnvironnementLien& environnement) : TCommunicationIp(environnement) {}

  void Activer(TIPEndPoint local);  // throws an EExceptionReseau
  // A socket that is bound to one address hears no broadcast. This one hears all, answers from this address, and only
  // to what came to it or by its interface.
  void Desservir(TIPAddress adresse);
  void Desactiver();
  bool Actif() const { return static_cast<bool>(FPrise); }
  std::uint16_t PortLocal() const { return FPortLocal; }

  // 0, or errno when the system did not take it.
  template <typename Charge>
  int EnvoyerOrdre(TIPEndPoint pair, TypeInfosEchange echange, const OrdreLien<Charge>& ordre,
                   const std::type_identity_t<Charge>& charge = {}, std::string_view suite = {}) {
    Tracer(9, "EnvoyerOrdre", pair, ordre.Nom);
    return EnvoyerDatagramme(
        FPrise, pair, ComposerEnveloppe(ordre.OrdreID, echange, OctetsDe(charge), suite, EffortZlib::Aucun), FAdresse);
  }

  // Where a sender's bytes are collected; null ignores them. Without it a frame must fit into one datagram.
  std::function<LecteurTrames*(TIPEndPoint emetteur)> GetBuffer;

  static constexpr Cardinal kTailleMaxDatagramme = 20482;

 private:
  void Recevoir();
  bool EstMoi(TIPEndPoint emetteur) const;
  bool EstDesservi(const Datagramme& recu) const;

  Descripteur FPrise;
  Boucle::Abonnement FSurveillance;
  std::uint16_t FPortLocal = 0;
  TIPAddress FAdresse;  // 0.0.0.0: every one
  unsigned FInterface = 0;
  LecteurTrames FLecteur;
};
