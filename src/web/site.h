#pragma once

#include <memory>

#include "application/application_serveur_http.h"
#include "domaine/base_xi.h"
#include "web/acces/personnes_connues.h"
#include "web/journaux/journaux_http.h"
#include "web/journaux/liste_journaux_http.h"
#include "web/pages/declarations_espaces.h"
#include "web/parametres_serveur_http.h"
#include "web/sessions/sessions.h"

class IGestionnaireCacheFichiersExternes;

// The published site: the web server with its settings, its journals, its files and its pages. Those who answer
// requests share it.
class TSiteWeb {
 public:
  // `base` is the timetable that the pages show, once Publier says so. Throws when a file of the browser
  // client is missing or altered.
  TSiteWeb(TApplicationServeurHttp& application, const TBaseXiCX& base);
  ~TSiteWeb() { Application.Langue.DesenregistrerNotifiable(Reponses); }

  TApplicationServeurHttp& Application;
  const TBaseXiCX& Base;

  // Whether the account under which the site runs may not touch a course. The link knows that account.
  std::function<bool(Cardinal cours)> CoursEstProtege = [](Cardinal) { return false; };

  TPersistanceParametresApplicatif Persistance;
  TParametresServeurHttp Parametres;
  const std::shared_ptr<TGestionnaireFichiersPubliesRirazOve> Fichiers;
  const THttpDeclarationsFichiersEspaces Declarations;
  TQoServeurHttp Serveur;
  TListeJournauxHttp ListeJournaux;
  TTraceSimple JournalPortail;  // other programs read its files too: their lines are in code page 1252
  Publication Reponses;
  THttpGestionJetonconnexionUtilisateur Jetons;
  THttpBufferSaisieClientLeger Saisies;
  Objet_AnalyseRequeteXML Sessions;

  // Lent by the link with the main server; null without one.
  IGestionnaireCacheFichiersExternes* CacheDocuments = nullptr;

  void AppliquerParametres();               // after each change of Parametres
  std::uint16_t PortDesParametres() const;  // throws when they name none
  void DemarrerPublication(std::uint16_t port);
  void ArreterPublication();  // no new connection

  // The base is whole. Sessions, tokens and entries outlive a reload, but neither the coming of another base or another
  // year, whose Idents are those of other people, nor that of somebody else under their Ident.
  void Publier(const std::string& origine);
  // Before it closes: pages say so, calls are refused, calendars answer 503. The port stays open.
  void Suspendre();
  void Reprendre();  // with the same base

  bool EstPublie() const { return FSitePublie; }
  bool StopperPublicationUrgence = false;  // somebody has stopped it: pages say so, whatever the base

  void CopierPourDeveloppeurs(const std::string& document) const;  // when they asked for it

  std::string UrlEspace(TypeHttpEspace espace) const { return "/" + FUrlsEspaces[espace]; }

 private:
  void VerifierFichiers() const;
  void CreerJournaux();
  SitePublication DecrireSite() const;
  std::string UrlFichierExterne(Cardinal fichier) const;
  void NommerEspace(TypeHttpEspace espace, const std::string& url);
  void NoterPublication();

  bool FSitePublie = false;
  std::string FOrigineBase;
  bool FVisible = false;  // as the journal was told last
  PersonnesConnues FPersonnes;
  decltype(Parametres->GardePortail()) FGardePortail;
  std::shared_ptr<TJournalHttpCommun> FLogger;
  std::array<std::string, kNombreEspaces> FUrlsEspaces;
};
