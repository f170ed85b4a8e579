#pragma once

#include "liaison/ordres/interlocuteurs.h"
#include "liaison/services/invocation.h"
#include "utilisateurs/gestion_base_utilisateurs.h"
#include "utilisateurs/lien_copies.h"
#include "utilisateurs/utilisateur_connecte.h"

// The main server's side of the user base, as long as this lives: clients can fetch it and call its services, and each
// change goes to `tousLesLogues` once it is in the file. All that it takes is lent. Create it before the timetable is
// read.
class ServeurBaseUtilisateur {
 public:
  ServeurBaseUtilisateur(Hote& programme, TGestionBaseUtilisateurs& gestion, TBaseXiCX& emploiDuTemps,
                         const IUtilisateurConnecte& appelant, TGestionnaireIdentificationReseau& offres,
                         TInterlocuteur& tousLesLogues);
  ~ServeurBaseUtilisateur();

  std::function<void()> SurModification;  // a service has changed it: the clients were told, the caller not yet

 private:
  template <typename R>
  void Diffuser(TXiFusionnable<R>& table, TInterlocuteur& tousLesLogues);
  template <typename Operation, typename Corps>
  void Definir(Operation& operation, Corps corps);
  void DefinirUtilisateurs();
  void DefinirGroupes();
  void DefinirAffectations();
  void DefinirProfils();
  void SupprimerAvecAffectations(TXiClientServeur_& table, Cardinal numero);
  void VerifierAffectation(Cardinal utilisateur, Cardinal groupe) const;

  Hote& FProgramme;
  TGestionBaseUtilisateurs& FGestion;
  TBaseXiUtilisateurs& FBase;
  const IUtilisateurConnecte& FAppelant;
  TGestionnaireIdentificationReseau& FOffres;
  TLienCopiesUtilisateurs FLienCopies;
  std::unique_ptr<TListeProxiesServicesInvocables> FServices;
  std::vector<AbonnementEvenement> FDiffusions;
};
