#pragma once

#include <string_view>

#include "application/client/etat_client.h"
#include "application/client/parametres_reseau_client.h"
#include "plateforme/boucle.h"

enum class Pair { Controleur, Serveur };  // whom the program talks to

// The two tabs of the connection window that follow the state.
class IOngletsClient {
 public:
  virtual ~IOngletsClient() = default;
  virtual bool EstActif(std::string_view onglet) const = 0;
  virtual void Activer(std::string_view onglet, bool actif) = 0;
  virtual void PermuterSurAffichage(std::string_view onglet, std::string_view affichage) = 0;
  virtual bool PermuterSur1erAffichageAccessible() = 0;  // true when the display shown had to be left
  virtual void Rafraichir() = 0;
};

// The connection window. Its parts that ask for a login and for patience lie over it.
struct ReglageFenetre {
  bool active = true;
  bool identification = false;
  bool patience = false;
};

// What the states of the connection ask of the link.
class IPiloteLiaison {
 public:
  virtual ~IPiloteLiaison() = default;
  virtual const TParametresReseauClientCx& ParametresReseau() const = 0;
  virtual bool EnErreur(Pair pair) const = 0;  // the last connection failed
  virtual bool CompteRefuse() const = 0;       // and at the login
  virtual void EffacerErreurs() = 0;
  virtual void Connecter(Pair pair, Protocole protocole) = 0;
  virtual void Deconnecter(Pair pair) = 0;
  virtual void DemanderInfosProfilsServeurs() = 0;  // waits for the answer
  virtual void OuvrirProfil(std::string_view nom) = 0;
  virtual void NoterProfilEnCours() = 0;
  virtual void NoterUtilisateurConnecte() = 0;        // and what the service must know to log in as he did
  virtual bool EnvoyerIdentification(Pair pair) = 0;  // false when there is nothing to send
  virtual void DemanderBase() = 0;
  virtual void Publier() = 0;
};

// What they ask of the windows, or of what stands in their place.
class IPiloteFenetres {
 public:
  virtual ~IPiloteFenetres() = default;
  virtual void ReglerFenetre(const ReglageFenetre& reglage) = 0;
  virtual void ActualiserSelonEtat(IMachineEtatClient& machine) = 0;  // at each new state
  virtual void AfficherProfils() = 0;
  virtual void ReglerIdentificationControleur(bool active) = 0;
  virtual void FermerIdentificationControleur() = 0;
  virtual bool MettreAJourMenu() = 0;     // false: call again at once
  virtual IOngletsClient* Onglets() = 0;  // null without tabs
};

// As nobody is there to try again after a failure, it does so by itself: soon at first, then ever more rarely.
class TPiloteSansFenetre : public IPiloteFenetres {
 public:
  struct Reprises {
    std::chrono::milliseconds Premiere, Derniere;  // the second one at once after a refused login
  };
  static constexpr Reprises kReprises{std::chrono::seconds(1), std::chrono::seconds(30)};
  TPiloteSansFenetre(Boucle& boucle, IPiloteLiaison& liaison, Reprises reprises = kReprises)
      : FBoucle(boucle), FLiaison(liaison), FReprises(reprises) {}

  void ReglerFenetre(const ReglageFenetre&) override {}
  void ActualiserSelonEtat(IMachineEtatClient& machine) override;
  void AfficherProfils() override {}
  void ReglerIdentificationControleur(bool) override {}
  void FermerIdentificationControleur() override {}
  bool MettreAJourMenu() override { return true; }
  IOngletsClient* Onglets() override { return nullptr; }

 private:
  Boucle& FBoucle;
  IPiloteLiaison& FLiaison;
  const Reprises FReprises;
  std::chrono::milliseconds FDelaiReprise = FReprises.Premiere;
  Boucle::Abonnement FReprise;
};
