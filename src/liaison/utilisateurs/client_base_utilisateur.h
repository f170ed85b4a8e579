#pragma once

#include "liaison/ordres/interlocuteurs.h"
#include "utilisateurs/gestion_base_utilisateurs.h"
#include "utilisateurs/lien_copies.h"

// A client's copy of the user base: fetched from the main server, then kept up to date by its orders. All that it takes
// is lent.
class ClientBaseUtilisateur {
 public:
  // The journal hears of single articles that could not be read.
  ClientBaseUtilisateur(Hote& programme, TGestionBaseUtilisateurs& gestion, TBaseXiCX& emploiDuTemps,
                        IJournalEvenements* journal = nullptr);
  ~ClientBaseUtilisateur() { FProgramme.Retirer<ClientBaseUtilisateur>(); }

  // Both wait for their answers. Before the login, with the timetable closed: empties the base, then fetches the
  // profiles and finds the services, whose calls go to `serveur` from now on.
  IResultat DemanderInfosProfilsServeurs(TInterlocuteur& serveur);
  // After the login, before the timetable is read. When it fails the base is as it was.
  IResultat DemanderInfosUtilisateurs(TInterlocuteur& serveur);

  // For the orders.
  IResultat TraiterReponse(std::string_view flux, bool partielle);
  TBaseXiUtilisateurs& BaseAModifier();

 private:
  IResultat Recuperer(TInterlocuteur& serveur, bool partielle);

  Hote& FProgramme;
  TGestionBaseUtilisateurs& FGestion;
  TLienCopiesUtilisateurs FLienCopies;
  IJournalEvenements* FJournal;
  bool FOrdreRecu = false;
};
