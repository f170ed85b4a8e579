#include "application/client/machine_etat_client.h"

#include <algorithm>
#include <iterator>
#include <memory>
#include <optional>

using enum TypeEtatClient;

void TImplMachineEtatServeurHttp::Demarrer(IPiloteLiaison& liaison, IPiloteFenetres& fenetres, bool loginAutomatique) {
  FLiaison = &liaison;
  FFenetres = &fenetres;
  LoginAutomatique = loginAutomatique;
  FTraceChangementsDEtat.Tracer("Traces des changements d'état :", 1);
  DemanderPassageEtat(EHC_DeconnecteDuControleur);
  Prevoir();
}

void TImplMachineEtatServeurHttp::DemanderPassageEtat(TypeEtatClient etat) {
  if (etat == (FEtatsEnAttente.empty() ? FEtatCourant : FEtatsEnAttente.back())) return;
  Ajouter(etat);
}

void TImplMachineEtatServeurHttp::Interrompre(TypeEtatClient etat) {
  FEtatsEnAttente.clear();
  Ajouter(etat);
}

void TImplMachineEtatServeurHttp::Ajouter(TypeEtatClient etat) {
  FTraceChangementsDEtat.FormatterEtTracer(1, "Demande de passage à {}", TexteEtatClient(etat));
  FEtatsEnAttente.push_back(etat);
  TracerEtatsEnAttente();
  Prevoir();
}

void TImplMachineEtatServeurHttp::Prevoir() {
  if (FPassagePrevu) return;
  FPassagePrevu = std::make_shared<bool>();
  FBoucle.Differer([this, prevu = std::weak_ptr(FPassagePrevu)] {
    if (prevu.expired()) return;
    FPassagePrevu.reset();
    if (FLiaison && FEtatsEnAttente.size() > 1) Prevoir();  // first: the action may throw
    FaireSelonEtat();
  });
}

void TImplMachineEtatServeurHttp::ForcerChangementEtatClient() {
  if (!FEtatsEnAttente.empty()) return;
  FTraceChangementsDEtat.Tracer("ForcerChangementEtatClient ()", 1);
  FEtatsEnAttente.push_back(FEtatCourant);
  Prevoir();
}

bool TImplMachineEtatServeurHttp::PasserEtatSuivant() {
  if (FEtatsEnAttente.empty()) return false;
  FTraceChangementsDEtat.FormatterEtTracer(1, "Passage de {} à {}", TexteEtatClient(FEtatCourant),
                                           TexteEtatClient(FEtatsEnAttente.front()));
  FEtatCourant = FEtatsEnAttente.front();
  FEtatsEnAttente.erase(FEtatsEnAttente.begin());
  TracerEtatsEnAttente();
  FFenetres->ActualiserSelonEtat(*this);
  return true;
}

void TImplMachineEtatServeurHttp::TracerEtatsEnAttente() {
  if (!FTraceChangementsDEtat.Ecrit(1)) return;
  FTraceChangementsDEtat.Tracer("Liste des états transitoires : " + TexteSuiteEtatsClient(FEtatsEnAttente), 1);
}

bool TImplMachineEtatServeurHttp::FaireSelonEtat() {
  if (!FLiaison || FAttend) return true;
  const bool passage = PasserEtatSuivant();
  if (!passage && FEtatCourant != EHC_EnEdition) return true;
  Agir();
  const bool fini = FEtatCourant != EHC_EnEdition || FFenetres->MettreAJourMenu();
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
       [](Machine& m) { m.FLiaison->Deconnecter(Pair::Controleur); }},
      {EHC_DeconnecteDuControleur, libre, {}, [](Machine& m) { m.ChoisirConnexion(); }},
      {EHC_ControleurTrouve, occupee, {}, [](Machine&) {}},
      {EHC_ConnexionControleurPrete, libre, EHC_PretPourChargerProfil,
       [](Machine& m) { m.DemanderInfosProfilsServeurs(); }},
      {EHC_PretPourChargerProfil, libre, {}, [](Machine& m) { m.ChoisirProfil(); }},
      {EHC_ALoguerAuControleur, occupee, EHC_EnCoursDeSaisieDuLoginControleur,
       [](Machine& m) { m.FFenetres->ReglerIdentificationControleur(true); }},
      {EHC_LoginControleurSaisi, occupee, EHC_EnCoursDeLoginAuControleur,
       [](Machine& m) {
         m.FFenetres->ReglerIdentificationControleur(false);
         m.FLiaison->EnvoyerIdentification(Pair::Controleur);
       }},
      {EHC_LoginControleurAccepte, libre, EHC_LogueAuControleur,
       [](Machine& m) { m.FFenetres->FermerIdentificationControleur(); }},
      {EHC_ServeurSelectionne, patience, EHC_EnCoursDeConnexionAuServeur,
       [](Machine& m) { m.FLiaison->Connecter(Pair::Serveur, Protocole::Tcp); }},
      {EHC_ConnexionServeurPrete, libre, EHC_EnCoursDeSaisieDuLogin, [](Machine& m) { m.DemanderLogin(); }},
      {EHC_LoginSaisi, libre, EHC_EnCoursDeLogin,
       [](Machine& m) {
         m.FLiaison->NoterUtilisateurConnecte();
         if (!m.FLiaison->EnvoyerIdentification(Pair::Serveur)) m.DemanderPassageEtat(EHC_Logue);
       }},
      {EHC_Logue, libre, EHC_EnCoursDeChargementBase,
       [](Machine& m) {
         m.LoginAutomatique = true;
         m.FLiaison->DemanderBase();
       }},
      {EHC_BaseChargee, libre, EHC_EnEdition, [](Machine& m) { m.FLiaison->Publier(); }},
  };
  const auto* regle = std::ranges::find(regles, FEtatCourant, &Regle::etat);
  if (regle == std::end(regles)) return;
  FFenetres->ReglerFenetre(regle->fenetre);
  if (regle->suivant) DemanderPassageEtat(*regle->suivant);
  regle->agir(*this);
}

void TImplMachineEtatServeurHttp::ChoisirConnexion() {
  const TParametresReseauClientCx& parametres = FLiaison->ParametresReseau();
  const bool direct = parametres.ModeConnexion == TypeModeConnexion::MC_Serveur;
  if (!parametres.Verifier() || FLiaison->EnErreur(direct ? Pair::Serveur : Pair::Controleur)) {
    DemanderPassageEtat(EHC_SuspendreRechercheControleur);
  } else if (direct) {
    DemanderPassageEtat(EHC_ServeurSelectionne);
  } else {
    DemanderPassageEtat(EHC_EnRechercheDuControleur);
    const bool recherche = parametres.ParametresConnexionAuControleur.RechercheUdpActivee;
    FLiaison->Connecter(Pair::Controleur, recherche ? Protocole::Udp : Protocole::Tcp);
  }
}

void TImplMachineEtatServeurHttp::ChoisirProfil() {
  FFenetres->AfficherProfils();
  const std::string& nom = FLiaison->ParametresReseau().NomProfil;
  nom.empty() ? DemanderPassageEtat(EHC_DelogueDuControleur) : FLiaison->OuvrirProfil(nom);
}

void TImplMachineEtatServeurHttp::DemanderLogin() {
  LoginAutomatique ? DemanderPassageEtat(EHC_LoginSaisi) : FFenetres->ReglerFenetre({.identification = true});
  DemanderInfosProfilsServeurs();
  FLiaison->NoterProfilEnCours();
}

// The answer is waited for, and the loop goes on meanwhile: no other state may be entered.
void TImplMachineEtatServeurHttp::DemanderInfosProfilsServeurs() {
  FAttend = true;
  const std::unique_ptr<bool, void (*)(bool*)> fin(&FAttend, [](bool* attend) { *attend = false; });
  FLiaison->DemanderInfosProfilsServeurs();
}

void TImplMachineEtatServeurHttp::AjusterOnglets() {
  IOngletsClient* onglets = FFenetres->Onglets();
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
