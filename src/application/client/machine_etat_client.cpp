#include "application/client/machine_etat_client.h"

#include <algorithm>
#include <iterator>
#include <memory>
#include <optional>

using enum TypeEtatClient;

void TImplMachineEtatServeurHttp::Demarrer(IPiloteClient& pilote, bool loginAutomatique) {
  FPilote = &pilote;
  LoginAutomatique = loginAutomatique;
  FTraceChangementsDEtat.Tracer("Traces des changements d'état :", 1);
  DemanderPassageEtat(EHC_DeconnecteDuControleur);
}

void TImplMachineEtatServeurHttp::DemanderPassageEtat(TypeEtatClient etat) {
  if (etat == (FEtatsEnAttente.empty() ? FEtatCourant : FEtatsEnAttente.back())) return;
  FTraceChangementsDEtat.FormatterEtTracer(1, "Demande de passage à {}", TexteEtatClient(etat));
  FEtatsEnAttente.push_back(etat);
  TracerEtatsEnAttente();
}

void TImplMachineEtatServeurHttp::ForcerChangementEtatClient() {
  if (!FEtatsEnAttente.empty()) return;
  FTraceChangementsDEtat.Tracer("ForcerChangementEtatClient ()", 1);
  FEtatsEnAttente.push_back(FEtatCourant);
}

bool TImplMachineEtatServeurHttp::PasserEtatSuivant() {
  if (FEtatsEnAttente.empty()) return false;
  FTraceChangementsDEtat.FormatterEtTracer(1, "Passage de {} à {}", TexteEtatClient(FEtatCourant),
                                           TexteEtatClient(FEtatsEnAttente.front()));
  FEtatCourant = FEtatsEnAttente.front();
  FEtatsEnAttente.erase(FEtatsEnAttente.begin());
  TracerEtatsEnAttente();
  FPilote->ActualiserSelonEtat(*this);
  return true;
}

void TImplMachineEtatServeurHttp::TracerEtatsEnAttente() {
  if (!FTraceChangementsDEtat.Ecrit(1)) return;
  FTraceChangementsDEtat.Tracer("Liste des états transitoires : " + TexteSuiteEtatsClient(FEtatsEnAttente), 1);
}

bool TImplMachineEtatServeurHttp::FaireSelonEtat() {
  if (!FPilote || FAttend) return true;
  const bool passage = PasserEtatSuivant();
  if (!passage && FEtatCourant != EHC_EnEdition) return true;
  Agir();
  const bool fini = FEtatCourant != EHC_EnEdition || FPilote->MettreAJourMenu();
  AjusterOnglets();
  return fini && !passage;
}

void TImplMachineEtatServeurHttp::Agir() {
  // A state without a rule waits for an event of the link or of the user.
  struct Regle {
    TypeEtatClient etat;
    ReglageFenetre fenetre;
    std::optional<TypeEtatClient> suivant;  // asked for before the action: what a wait inside it receives comes after
    void (*agir)(TImplMachineEtatServeurHttp&);
  };
  using Machine = TImplMachineEtatServeurHttp;
  static constexpr ReglageFenetre libre, occupee{.active = false}, patience{.active = false, .patience = true};
  static constexpr Regle regles[] = {
      {EHC_SuspendreRechercheControleur, libre, EHC_RechercheControleurSuspendue,
       [](Machine& m) { m.FPilote->Deconnecter(Pair::Controleur); }},
      {EHC_DeconnecteDuControleur, libre, {}, [](Machine& m) { m.ChoisirConnexion(); }},
      {EHC_ControleurTrouve, occupee, {}, [](Machine&) {}},
      {EHC_ConnexionControleurPrete, libre, EHC_PretPourChargerProfil,
       [](Machine& m) { m.DemanderInfosProfilsServeurs(); }},
      {EHC_PretPourChargerProfil, libre, {}, [](Machine& m) { m.ChoisirProfil(); }},
      {EHC_ALoguerAuControleur, occupee, EHC_EnCoursDeSaisieDuLoginControleur,
       [](Machine& m) { m.FPilote->ReglerIdentificationControleur(true); }},
      {EHC_LoginControleurSaisi, occupee, EHC_EnCoursDeLoginAuControleur,
       [](Machine& m) {
         m.FPilote->ReglerIdentificationControleur(false);
         m.FPilote->EnvoyerIdentification(Pair::Controleur);
       }},
      {EHC_LoginControleurAccepte, libre, EHC_LogueAuControleur,
       [](Machine& m) { m.FPilote->FermerIdentificationControleur(); }},
      {EHC_ServeurSelectionne, patience, EHC_EnCoursDeConnexionAuServeur,
       [](Machine& m) { m.FPilote->Connecter(Pair::Serveur, Protocole::Tcp); }},
      {EHC_ConnexionServeurPrete, libre, EHC_EnCoursDeSaisieDuLogin, [](Machine& m) { m.DemanderLogin(); }},
      {EHC_LoginSaisi, libre, EHC_EnCoursDeLogin,
       [](Machine& m) {
         m.FPilote->NoterUtilisateurConnecte();
         if (!m.FPilote->EnvoyerIdentification(Pair::Serveur)) m.DemanderPassageEtat(EHC_Logue);
       }},
      {EHC_Logue, libre, EHC_EnCoursDeChargementBase,
       [](Machine& m) {
         m.LoginAutomatique = true;
         m.FPilote->DemanderBase();
       }},
      {EHC_BaseChargee, libre, EHC_EnEdition, [](Machine& m) { m.FPilote->Publier(); }},
  };
  const auto* regle = std::ranges::find(regles, FEtatCourant, &Regle::etat);
  if (regle == std::end(regles)) return;
  FPilote->ReglerFenetre(regle->fenetre);
  if (regle->suivant) DemanderPassageEtat(*regle->suivant);
  regle->agir(*this);
}

void TImplMachineEtatServeurHttp::ChoisirConnexion() {
  const TParametresReseauClientCx& parametres = FPilote->ParametresReseau();
  const bool direct = parametres.ModeConnexion == TypeModeConnexion::MC_Serveur;
  if (!parametres.Verifier() || FPilote->EnErreur(direct ? Pair::Serveur : Pair::Controleur)) {
    DemanderPassageEtat(EHC_SuspendreRechercheControleur);
  } else if (direct) {
    DemanderPassageEtat(EHC_ServeurSelectionne);
  } else {
    DemanderPassageEtat(EHC_EnRechercheDuControleur);
    const bool recherche = parametres.ParametresConnexionAuControleur.RechercheUdpActivee;
    FPilote->Connecter(Pair::Controleur, recherche ? Protocole::Udp : Protocole::Tcp);
  }
}

void TImplMachineEtatServeurHttp::ChoisirProfil() {
  FPilote->AfficherProfils();
  const std::string& nom = FPilote->ParametresReseau().NomProfil;
  nom.empty() ? DemanderPassageEtat(EHC_DelogueDuControleur) : FPilote->OuvrirProfil(nom);
}

void TImplMachineEtatServeurHttp::DemanderLogin() {
  LoginAutomatique ? DemanderPassageEtat(EHC_LoginSaisi) : FPilote->ReglerFenetre({.identification = true});
  DemanderInfosProfilsServeurs();
  FPilote->NoterProfilEnCours();
}

// The answer is waited for, and the loop goes on meanwhile: no other state may be entered.
void TImplMachineEtatServeurHttp::DemanderInfosProfilsServeurs() {
  FAttend = true;
  const std::unique_ptr<bool, void (*)(bool*)> fin(&FAttend, [](bool* attend) { *attend = false; });
  FPilote->DemanderInfosProfilsServeurs();
}

void TImplMachineEtatServeurHttp::AjusterOnglets() {
  IOngletsClient* onglets = FPilote->Onglets();
  if (!onglets) return;
  const bool publie = FEtatCourant == EHC_BaseChargee || FEtatCourant == EHC_EnEdition;
  bool change = false;
  if (publie != onglets->EstActif("PRM_PUB")) {
    onglets->Activer("PRM_PUB", publie);
    if (publie) onglets->PermuterSurAffichage("PRM_PUB", "PUB_HTTP_ADRESSE");
    change = true;
  }
  // Between the choice of a server and the connection the settings of the connection stay as they are.
  const bool connecte = FEtatCourant >= EHC_ConnecteAuServeur;
  if ((connecte || FEtatCourant < EHC_ServeurSelectionne) && connecte == onglets->EstActif("PRM_CNX")) {
    onglets->Activer("PRM_CNX", !connecte);
    change = true;
  }
  if (change && !onglets->PermuterSur1erAffichageAccessible()) onglets->Rafraichir();
}
