/*
 * Gives connection states a readable form for the trace, one at a time or as a sequence.
 */
#include "application/client/etat_client.h"

#include <array>

std::string_view TexteEtatClient(TypeEtatClient etat) {
  // The position is the link to TypeEtatClient: a state added or moved there must be added or
  // moved here too, or the later names shift. The wording may differ, as at position 8, where
  // EHC_PretPourChargerProfil reads "PretAChargerPlanning".
  static constexpr std::array<std::string_view, 31> textes{
      "SuspendreRechercheControleur",
      "RechercheControleurSuspendue",
      "DeconnecteDuControleur",
      "EnRechercheDuControleur",
      "ControleurTrouve",
      "EnCoursDeConnexionAuControleur",
      "ConnecteAuControleur",
      "ConnexionControleurPrete",
      "PretAChargerPlanning",
      "DeconnecteDuServeur",
      "DelogueDuControleur",
      "ALoguerAuControleur",
      "EnCoursDeSaisieDuLoginControleur",
      "LoginControleurSaisi",
      "EnCoursDeLoginAuControleur",
      "LoginControleurAccepte",
      "LogueAuControleur",
      "ADeloguer",
      "EnCoursDeDelogin",
      "Delogue",
      "ServeurSelectionne",
      "EnCoursDeConnexionAuServeur",
      "ConnecteAuServeur",
      "ConnexionServeurPrete",
      "EnCoursDeSaisieDuLogin",
      "LoginSaisi",
      "EnCoursDeLogin",
      "Logue",
      "EnCoursDeChargementBase",
      "BaseChargee",
      "EnEdition",
  };
  // A negative value becomes a huge rank here, so the single comparison below catches both ends.
  const auto rang = static_cast<std::size_t>(etat);
  return rang < textes.size() ? textes[rang] : "? ? ? ? ? ? ?";
}

std::string TexteSuiteEtatsClient(std::span<const TypeEtatClient> etats) {
  std::string texte;
  for (const TypeEtatClient etat : etats) {
    // The separator goes between names only: two states give "Logue - EnEdition", one gives its
    // name alone, and none gives an empty text.
    if (!texte.empty()) texte += " - ";
    texte += TexteEtatClient(etat);
  }
  return texte;
}
