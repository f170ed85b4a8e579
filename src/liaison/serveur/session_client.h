#pragma once

#include "liaison/lien/echange_flux.h"
#include "liaison/lien/identification.h"
#include "liaison/ordres/contexte_ordre.h"
#include "liaison/serveur/image_base.h"
#include "utilisateurs/comptes_serveur.h"

class LienServeur;

// The main server's end of one client's link. It answers at once, and never waits.
class SessionClient {
 public:
  SessionClient(LienServeur& serveur, Integer ident, Descripteur prise, TIPAddress adresse);

  TCommunicationTcp Lien;
  bool EstLogue() const { return FAppelant.Logue; }
  Cardinal IdentCompte() const { return FAppelant.IdentCompte; }
  bool SuitLaBase() const { return FSuitLaBase; }  // it has asked for the timetable: its changes concern it
  void LivrerBase(const std::shared_ptr<const ImageBase>& image);  // if it waits for this one
  void Quitter();                                                  // the link has ended

 private:
  // Between the identification and its proof.
  struct Epreuve {
    TypeCandidat candidat;
    TypeMasqueCryptage masque;
    TypeChallenge challenge;
  };

  void DefinirOrdres();
  void DefinirOrdresRefuses();
  void EnvoyerHost();
  bool EstLogue(const Reception& reception) const { return EstLogue() && reception.Chiffree; }

  void Identifier(std::string_view enveloppe);
  void Authentifier(std::string_view enveloppe);
  void Loguer(const TypeDemandeLogin& demande, bool chiffree);
  void Deloguer();
  bool NoterRefus(const Texte& motif, const std::string& login);  // whether his address has had too many
  void Refuser(const Texte& motif, const std::string& login, const Tache& repondre);

  void ExecuterOrdre(const TypeEnteteOrdreReseau& entete, const Reception& reception);
  void ServirStream(TypeGenreStream genre);
  void ServirBase();
  void SauverStream(TypeGenreStream genre);

  LienServeur& FServeur;
  EchangeFlux FFlux{Lien};
  Appelant FAppelant;
  std::optional<Epreuve> FEpreuve;
  std::optional<TypeCandidat> FAuthentifie;
  Boucle::Abonnement FRefus;  // an answer that waits; meanwhile nothing else is tried on this link
  bool FSuitLaBase = false;
  std::shared_ptr<const ImageBase> FImageAttendue;
};
