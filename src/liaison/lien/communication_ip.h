#pragma once

#include <unordered_map>

#include "liaison/lien/environnement.h"

// An order that came, beside its record.
struct Reception {
  TIPEndPoint Emetteur;
  TypeInfosEchange Echange;
  bool Chiffree;
  std::string_view Suite;  // the bytes behind the record; they last as long as the handler
  std::shared_ptr<TOrdreReseau> Ordre;

  std::string_view Donnees(std::size_t taille) const;  // the first of them; more than there are throws EReadError
};

// What both transports share: the orders that this end handles.
class TCommunicationIp {
 public:
  TCommunicationIp(const TCommunicationIp&) = delete;
  TCommunicationIp& operator=(const TCommunicationIp&) = delete;

  // `traitement` takes the record and the Reception, the record alone, or nothing. It may wait, and close the link.
  // What it throws goes to the journal. Registering an order again replaces its handler.
  template <typename Charge, typename Traitement>
  void DefinirOrdreReseau(const OrdreLien<Charge>& ordre, Traitement traitement) {
    FOrdres[ordre.OrdreID] = {&ordre, [traitement](Reception& reception) {
                                const auto charge = ChargeDe<Charge>(reception.Suite);
                                reception.Suite.remove_prefix(kTailleCharge<Charge>);
                                if constexpr (std::invocable<Traitement, const Charge&, const Reception&>) {
                                  traitement(charge, reception);
                                } else if constexpr (std::invocable<Traitement, const Charge&>) {
                                  traitement(charge);
                                } else {
                                  traitement();
                                }
                              }};
  }
  std::string StrOrdreReseau(Cardinal ordreId) const;  // its name; its number when this end does not handle it

  EnvironnementLien& Environnement;

 protected:
  explicit TCommunicationIp(EnvironnementLien& environnement) : Environnement(environnement) {}
  ~TCommunicationIp() = default;

  // An unknown order, and a payload out of its bounds, are ignored. False for the second.
  bool TraiterOrdreReseau(const Trame& trame, TIPEndPoint emetteur);
  void Tracer(int niveau, std::string_view evenement, TIPEndPoint pair, std::string_view ordre = {}) const;

 private:
  struct Inscription {
    const TypeOrdreReseau* ordre;
    std::function<void(Reception&)> traiter;
  };
  std::unordered_map<Cardinal, Inscription> FOrdres;
};

// How this program describes itself to a server.
TypeEnvoiHostClient DecrireHostClient(TypeGenreProcess genre, const TypeVersion& version);
