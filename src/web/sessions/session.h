#pragma once

#include <memory>

#include "http/contenu.h"
#include "web/sessions/session_utilisateur.h"

// A place of the pool: the session of one browser after another. Calls and answers are numbered, so that nobody slips
// one in between, and coded with a key that the browser gets once its user has signed in.
class Objet_SessionXML {
 public:
  using Date = Boucle::Horloge::time_point;

  explicit Objet_SessionXML(Cardinal numero) : FNumero(numero) {}

  // A new session, which this call opens; the former one is over.
  void PrendreLaSession(const ServicesSessions& services, const TypeAppelFonction& appel);
  void Terminer();                                      // its browser is told that the page has expired
  void OublierFichiers(std::string_view saufIDSaisie);  // that were uploaded for other entries, and wait for them

  bool EstLibre() const { return !FServices; }  // never taken
  bool EstLiberable(Date maintenant) const;     // nobody misses it
  Date DerniereRequete() const { return FDerniereRequete; }
  bool EstAuthentifie() const { return FUtilisateur && FUtilisateur->EstAuthentifie(); }
  Cardinal IdentUtilisateur() const { return FUtilisateur ? FUtilisateur->IdentUtilisateur : 0; }
  bool VientDuPortail() const { return FUtilisateur && FUtilisateur->VientDuPortail(); }
  const TComptesVisiteurs::Compte& Compte() const { return FCompte; }  // of who has signed in, else of the address
  std::string InformationSurLASessionHTML(Date maintenant) const;

  // Whether a call with this order number follows those before, and comes from whom it may.
  bool TesterLaValiditeDuNumeroOrdre(std::string_view ordre, TIPAddress adresse, Date maintenant) const;
  std::shared_ptr<TContenuHttp> Execute(const TypeAppelFonction& appel);

 private:
  void Imputer();
  bool PeutVenirDe(TIPAddress adresse) const;
  bool EstDeLaMemePage(const TypeAppelFonction& appel) const;
  Cardinal AvanceAdmise(std::string_view ordre) const;  // on the last answer; 0 for a number that does not count
  std::string ProchainNumeroOrdre(std::string_view cle);

  const Cardinal FNumero;
  const ServicesSessions* FServices = nullptr;
  TIPAddress FAdresseIP;
  std::string FVisite;  // of the page; empty when it draws none
  TComptesVisiteurs::Compte FCompte;
  Date FPremiereRequete, FDerniereRequete;
  Cardinal FNumeroOrdre = 0;                                  // of the last answer
  std::uint16_t FDejaServis = 0;                              // bit n: the call with the number FNumeroOrdre + n
  std::unique_ptr<Objet_SessionutilisateurXML> FUtilisateur;  // null once it is over
};
