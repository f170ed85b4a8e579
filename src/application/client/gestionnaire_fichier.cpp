#include "application/client/gestionnaire_fichier.h"

#include "application/langues/traductions.h"
#include "fondation/resultats/resultat.h"

namespace {

constexpr Texte RS_Titre{"SupGestionnaireFichier_RS_Titre", "Enregistrement"};
constexpr Texte RS_EcritureFichierEnErreur{"SupGestionnaireFichier_RS_EcritureFichierEnErreur",
                                           "Ecriture du fichier en erreur"};

// Exceptions of the main server are known by the name of their class. Empty: nothing to show.
std::string MessageDEchec(const EExceptionNet& erreur) {
  if (erreur.NomClasse() == "EExceptionEcritureFichier") return RS_EcritureFichierEnErreur();
  return erreur.GetResultat() ? erreur.GetResultat()->GetMessage() : "";
}

}  // namespace

void TGestionnaireFichier::FermerBaseDansInterface() {
  if (FBase.EstChargee()) {
    auto& charge = FEvenements.Event<TNotifFichierKrTCharge>();
    FBase.SetVerificationActive(false);
    charge.Invoke(false);  // before, so that windows let go of what they show, and after, so that they draw nothing
    FBase.FermerBase();
    charge.Invoke(false);
  }
  FBase.Liberer();
}

bool TGestionnaireFichier::EnregistrerLaBaseCourante() {
  std::string message;
  try {
    FBase.Sauver();
    FBase.InitSessionDeTravail();
    return true;
  } catch (const EExceptionNet& erreur) {
    message = MessageDEchec(erreur);
  } catch (const std::exception& erreur) {
    message = erreur.what();
  }
  if (!message.empty()) FDialogue.Afficher(RS_Titre(), message);
  return false;
}
