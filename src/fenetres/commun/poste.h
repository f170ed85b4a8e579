#pragma once

#include "serveurhttp/programme.h"

// The program as its windows see it: what they show, and what they can ask of it. It knows no toolkit.
class Poste {
 public:
  Poste(TApplicationServeurHttp& application, const Etages& etages);  // once those stages are initialised

  TApplicationServeurHttp& Application;
  TSiteWeb& Site;
  TNetClient& Client;
  EnvironnementLien& Liens;
  const TBaseXiUtilisateurs& Comptes;
  const bool SansServeur;  // the base was read from a file

  // The connection, the publication or the users are not what they were. Handlers may run inside an order: they redraw,
  // and open no box.
  TMulticastEvent<> SurChangement;

  // The connection.
  TypeEtatClient Etat() const { return Application.MachineEtat.GetEtatCourant(); }
  bool AuRepos() const { return Etat() <= TypeEtatClient::EHC_RechercheControleurSuspendue; }
  bool BaseDisponible() const { return SansServeur || Etat() >= TypeEtatClient::EHC_BaseChargee; }
  void Connecter();
  bool EnregistrerConnexion() { return Enregistrer(Application.ParametresReseau); }  // for the next start
  void ReglerVerrouillageAutomatique(bool actif);
  void OuvrirProfil(const std::string& nom);
  void Deconnecter();          // the site stops, and the account is asked for again
  std::string DerniereErreur;  // of the link, until it works again

  // The account that was typed: the link itself logs in as the guest.
  bool EstIdentifie() const;
  bool ComptesRecus() const;  // all of them: before that the link knows the profiles only
  // Also between two connections, which it opens by itself.
  bool AUnCompte() const { return Application.MachineEtat.LoginAutomatique; }
  Cardinal GetNumeroUtilisateurConnecte() const;  // 0 for nobody
  std::string GetLoginUtilisateurConnecte() const;
  bool EstAdministrateur() const { return EstAdministrateur(GetNumeroUtilisateurConnecte()); }
  bool PeutDeverrouiller(std::string_view login, std::string_view motDePasse) const;  // he, or an administrator

  // The site.
  bool SiteOuvert() const { return Site.Serveur.Started(); }
  void DemarrerPublication();  // a failure is told, and leaves it stopped
  void ArreterPublication();
  std::string PortDuSite() const;
  std::string Adresse(std::string_view chemin) const;                           // as visitors write it
  void Regler(const std::function<void(TypeParametresServeurHttp&)>& changer);  // a failed save is told

  void Signaler(std::string_view message) const { Application.GetDialogue().Afficher({}, message); }
  bool Confirmer(std::string_view question) const { return Application.GetDialogue().Confirmer({}, question); }

 private:
  bool EstAdministrateur(Cardinal utilisateur) const;
  void NoterQuiDeverrouille();
  bool Enregistrer(const TParametresReseauClientCx& reseau);  // a failure is told

  Etages FEtages;
  std::vector<AbonnementEvenement> FAbonnements;
  std::vector<TypeUtilisateur> FDeverrouillent;  // as they were when the link last knew the users
};
