#pragma once

#include "liaison/client/communication_tcp_client.h"
#include "liaison/ordres/interlocuteurs.h"
#include "moteur/netbase/liaison_base.h"

// The network orders of a client: those that it sends and waits for, and those that it receives, holds back or
// executes.
class TQoClientServeur : public ICommuniquantReseau, public IVerrouMiseAJour {
 public:
  TQoClientServeur(EnvironnementLien& environnement, const Hote& programme);

  TCommunicationTcpClient SocketTcp;
  TInterlocuteurServeur Interlocuteur;

  // One wait at a time, and none under an InterditAttente. It ends with the answer, the link or the program.
  IResultat EnvoyerOrdreReseauSynchrone(const EnvoiOrdre& envoi) override;
  IResultat EnvoyerOrdreReseauAsynchrone(const EnvoiOrdre& envoi) override;
  bool ActifTcp() const override { return SocketTcp.Actif(); }
  bool DejaOrdreSynchroneEnAttente() const { return FAttente != nullptr; }
  // Asked when a wait has lasted a second and a half; what it answers is kept until the wait ends.
  std::function<std::shared_ptr<void>()> OnRequeteProgressionAttenteReponse;

  // The numbered requests of older programs. The answer's bytes; nothing when the server refuses or does not answer.
  std::optional<Octets> AdresserRequeteAuServeur(Cardinal requete, Cardinal valeur, std::string_view octets);
  void TransmettreRequeteAuServeur(Cardinal requete, Cardinal valeur, std::string_view octets);  // does not wait
  std::function<void(Cardinal requete, Cardinal valeur, std::string_view octets)> ExecuterRequete;
  TMulticastEvent<> TraiterDebutRequete, TraiterFinRequete;

  // Changes of the timetable wait, and are then applied in their order. The end of the link drops them.
  void VerrouillerMAJ() override { FVerrouillageMaJBase = true; }
  void DeverrouillerMAJ() override;
  bool GetMaJBaseVerrouillee() const { return FVerrouillageMaJBase; }

 protected:
  void OublierOrdres();  // the link has ended
  void OublierModificationsRetenues();
  bool AttendDesReponses() const { return FAttente || !FOrdresEnAttente.empty(); }

 private:
  enum TypeModeEnvoiOrdre { MEO_Synchrone, MEO_Asynchrone };
  struct Attente {
    const TypeOrdreReseau& reponseAttendue;
    bool finie = false;
    std::optional<Octets> reponse;
  };
  struct OrdreRecu {
    std::shared_ptr<TOrdreReseau> ordre;
    Integer autorisations;
  };

  IResultat Envoyer(const EnvoiOrdre& envoi, TypeModeEnvoiOrdre mode);
  bool PeutAttendre() const;
  std::optional<Octets> AttendreReponse(const TypeOrdreReseau& reponseAttendue);
  void TerminerAttente(const TypeOrdreReseau& reponseRecue, std::optional<Octets> reponse);
  void TraiterReponse(const TypeEnteteReponseOrdreReseau& entete, const Reception& reception);

  bool EstPourMoi(TypeInfosEchange echange) const;
  void TraiterOrdre(const TypeEnteteOrdreReseau& entete, const Reception& reception);
  void Executer(const OrdreRecu& recu);
  bool BaseOccupee() const;
  void Rejouer();
  void TraiterOrdreModification(std::string_view commande) const;
  void TraiterOrdresModifications(std::string_view commandes) const;

  Attente* FAttente = nullptr;
  std::deque<TypeModeEnvoiOrdre> FOrdresEnAttente;  // answers carry no number: they come in this order

  bool FVerrouillageMaJBase = false;
  std::deque<OrdreRecu> FBufferCommandesModification;
  std::size_t FTailleRetenue = 0;
  Boucle::Abonnement FRejeu;
};
