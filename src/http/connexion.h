#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "http/arguments.h"
#include "http/comptes.h"
#include "http/requete.h"
#include "plateforme/boucle.h"
#include "plateforme/reseau/adresses.h"

// A client's connection as the handler of a request sees it: the request in progress, with its body, and who sent it.
// The request's bytes stay where they are until the answer has left.
class TQoConnexionHttp {
 public:
  TQoConnexionHttp(TRequeteHttp requete, TIPAddress adresse, Cardinal ident,
                   Boucle::Horloge::time_point tour = Boucle::Horloge::now())
      : Requete(std::move(requete)), Chemin(Requete.Chemin), Adresse(adresse), Ident(ident), Tour(tour) {}

  TRequeteHttp Requete;
  std::string_view Corps;                  // of a POST
  std::string Chemin;                      // that of the request, unless the server was told to take another one
  TIPAddress Adresse;                      // of the peer
  Cardinal Ident;                          // number of the connection, from 1 on
  Boucle::Horloge::time_point Tour;        // of the event loop in which the request was read
  bool EstUnProxy = Adresse.IsLoopback();  // the peer is believed when it says for whom it asks
  TComptesVisiteurs::Compte Compte;        // of who asks, which pays for the answer

  // Four quoted fields for the journal: session and order, system, browser, message. Empty when nothing was noted.
  std::string SuiviConnexion;

  std::string_view Entete(std::string_view nom) const { return Requete.Entete(nom); }
  std::string_view TypeContenuRequete() const;  // media type of the body
  std::string_view FrontiereRequete() const;    // between the parts of a multipart body
  std::string_view NomHote() const;             // as the client calls this server
  std::string_view PortHote() const;            // empty when it does not say: the one that the server listens on

  // The address that counts: that of the peer or, when a proxy stands in between, its client's, see TryParseVisiteur.
  // 0.0.0.0 when the proxy names none that can be read.
  TIPAddress AdresseClient() const;

  // Value from the query string, else from the body of a POST; empty when absent.
  std::string GetArgument(std::string_view nom, bool hexa = false) const;
  // A file of a multipart form.
  TArgumentMultipart GetFichier(std::string_view nom) const;

  void EcrireDansLogEvenements(Cardinal numeroConnexion, std::string_view numeroOrdre, std::string_view message,
                               std::string_view erreurRequete);
  void AjouterErreurAuSuivi(std::string_view message);

 private:
  bool EstMultipart() const;
  const Formulaire& GetFormulaire() const;

  mutable std::unique_ptr<const Formulaire> FFormulaire;
};

// A text that a visitor chose, as journals keep it: its beginning, harmless in a page.
std::string PourJournal(std::string_view texte);
