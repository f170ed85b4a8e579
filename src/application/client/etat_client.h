#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

// Where the connection to the main server stands. The order counts: "from connected to published" is a range.
enum class TypeEtatClient {
  EHC_SuspendreRechercheControleur,
  EHC_RechercheControleurSuspendue,
  EHC_DeconnecteDuControleur,
  EHC_EnRechercheDuControleur,
  EHC_ControleurTrouve,
  EHC_EnCoursDeConnexionAuControleur,
  EHC_ConnecteAuControleur,
  EHC_ConnexionControleurPrete,
  EHC_PretPourChargerProfil,
  EHC_DeconnecteDuServeur,
  EHC_DelogueDuControleur,
  EHC_ALoguerAuControleur,
  EHC_EnCoursDeSaisieDuLoginControleur,
  EHC_LoginControleurSaisi,
  EHC_EnCoursDeLoginAuControleur,
  EHC_LoginControleurAccepte,
  EHC_LogueAuControleur,
  EHC_ADeloguer,
  EHC_EnCoursDeDelogin,
  EHC_Delogue,
  EHC_ServeurSelectionne,
  EHC_EnCoursDeConnexionAuServeur,
  EHC_ConnecteAuServeur,
  EHC_ConnexionServeurPrete,
  EHC_EnCoursDeSaisieDuLogin,
  EHC_LoginSaisi,
  EHC_EnCoursDeLogin,
  EHC_Logue,
  EHC_EnCoursDeChargementBase,
  EHC_BaseChargee,
  EHC_EnEdition,
};

using TypeSuiteEtatsClient = std::vector<TypeEtatClient>;

// As the trace of the states shows them.
std::string_view TexteEtatClient(TypeEtatClient etat);
std::string TexteSuiteEtatsClient(std::span<const TypeEtatClient> etats);

// Where the link and the windows tell what has happened. They only ask for states; each is entered later, one at a
// time, in a turn of the loop of its own and never inside a wait.
class IMachineEtatClient {
 public:
  virtual ~IMachineEtatClient() = default;
  virtual TypeEtatClient GetEtatCourant() const = 0;
  virtual void DemanderPassageEtat(TypeEtatClient etat) = 0;
  // The link has ended: what was asked for on its strength is dropped, and this state comes next.
  virtual void Interrompre(TypeEtatClient etat) = 0;
  virtual void ForcerChangementEtatClient() = 0;  // the current state's actions run once more, unless another one waits
};
