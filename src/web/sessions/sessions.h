#pragma once

#include "http/connexion.h"
#include "web/sessions/session.h"

// The sessions of all browsers.
class Objet_AnalyseRequeteXML {
 public:
  using Date = Objet_SessionXML::Date;

  explicit Objet_AnalyseRequeteXML(ServicesSessions services);

  // Answers a call; session 0 asks for a new one.
  std::shared_ptr<TContenuHttp> Execute(Cardinal session, const TypeAppelFonction& appel);
  Cardinal RenvoyerNumeroDerniereSessionConsultePourLog() const { return FDerniereSessionConsultee; }
  std::string RenvoyerListeDesSessionsHTML(Date maintenant) const;  // a table for diagnosis
  void TerminerSessions(const std::function<bool(const Objet_SessionXML&)>& sontVisees);
  bool EstAuthentifiee(Cardinal session) const;
  // Session 0 always is.
  bool TesterLaValiditeDuNumeroOrdrePourLaSession(Cardinal session, std::string_view ordre, TIPAddress adresse,
                                                  Date maintenant) const;

  // Looks at each POST before its route is known. Calls carry the number of their session and their own in the path:
  // those of a session that is over go to "/ErreurSurPost" before their body is read. Who has signed in has an account
  // of his own.
  void SurEvenementPostSurCommunicationAvecServeur(TQoConnexionHttp& connexion) const;

 private:
  // Null: all are in use.
  Objet_SessionXML* AllouerSession(const TypeAppelFonction& appel);
  Objet_SessionXML* ProchaineSessionLiberable(Date maintenant);
  Objet_SessionXML* SessionAReprendre(TIPAddress adresse, Date maintenant);
  void FaireDeLaPlace(Cardinal identUtilisateur, const TypeAppelFonction& televersement);

  const ServicesSessions FServices;
  std::vector<Objet_SessionXML> FSessions;  // from number 1 on
  Cardinal FDerniereSessionAllouee = 1;
  Cardinal FDerniereSessionConsultee = 0;
};

// What the path of a call says: "/appelfonction", "z", 80 characters, "y".
struct TypeCheminAppel {
  std::string Chemin;  // without them
  Cardinal Session = 0;
  std::string NumeroOrdre = {};
};
// Nothing when the characters are not where they should be. Without "z" the path says nothing of a session.
std::optional<TypeCheminAppel> LireCheminAppel(std::string_view chemin);
