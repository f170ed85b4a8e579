/*
 * Runs verifications through verifiable objects and the elements they hold, and brings their
 * errors together in one result. Verifier narrows the caller's options to those the object has
 * too, calls FaireVerification with them, and passes only the stop flag back up. If there were
 * errors, TraiterErreurVerification comes last and by default switches the object off, so it stays
 * out of later runs until it is activated again. TServiceVerifiables starts such a run over the
 * registered objects and tells its subscribers about the errors.
 */
#include "moteur/controle/verification.h"

namespace {

// One after the other, until one asks to stop or an error does.
template <typename Verifiables>
IResultat VerifierTous(const Verifiables& verifiables, TOptionsVerification& options, std::string_view titre) {
  IResultat erreurs;
  for (const auto& verifiable : verifiables) {
    AjouterAErreur(erreurs, verifiable->Verifier(options), titre);
    // Looks at the errors gathered so far, so the loop ends after the first object that reports
    // one. Without the option the others still get their turn.
    const bool arret = erreurs && options.Avec(TypeOptionVerification::OV_ArretSurErreur);
    if (options.FStopperVerifications || arret) break;
  }
  return erreurs;
}

}  // namespace

std::string StrModeVerification(TypeModeVerification mode) {
  const std::string_view nom = NomValeur(mode);
  return std::string(nom.empty() ? "Inconnu" : nom);
}

std::string StrOptionVerification(TypeOptionVerification option) {
  const std::string_view nom = option < TypeOptionVerification::OV_InvocationManuelle ? NomValeur(option) : "";
  return std::string(nom.empty() ? "Inconnu" : nom);
}

// Neighbouring options are drawn together, even when there are just two. Correction, trace and
// message give "[OV_AvecCorrection,OV_AvecTrace..OV_AvecMessage]".
std::string StrOptionsVerification(const TypeOptionsVerification& options) {
  std::string texte = "[";
  const auto apres = [](TypeOptionVerification option) {
    return static_cast<TypeOptionVerification>(static_cast<int>(option) + 1);
  };
  for (const TypeOptionVerification option : options) {
    // The first option has no predecessor; the test keeps the subtraction from going below zero.
    const bool suit = option != TypeOptionVerification{} &&
                      options.Contient(static_cast<TypeOptionVerification>(static_cast<int>(option) - 1));
    if (suit && options.Contient(apres(option))) continue;  // within a run: only its ends are named
    if (texte.size() > 1) texte += suit ? ".." : ",";
    texte += StrOptionVerification(option);
  }
  return texte + ']';
}

Integer TCustomVerifiable::Add(std::shared_ptr<TCustomVerifiable> element) {
  if (!element) return -1;
  FElements.push_back(std::move(element));
  return static_cast<Integer>(FElements.size()) - 1;
}

void TCustomVerifiable::SetVerificationActive(bool active) {
  if (active == FVerificationActive) return;
  FVerificationActive = active;
  // Called after the change, so the listener already reads the new state; setting the same state
  // again does not call it.
  if (FOnVerificationActiveChange) FOnVerificationActiveChange();
}

// Reaches the elements present now. One added later keeps its own options.
void TCustomVerifiable::ActiverOptionsVerification(TypeModeVerification mode, const TypeOptionsVerification& options) {
  Options(mode) |= options;
  for (const auto& element : FElements) element->ActiverOptionsVerification(mode, options);
}

void TCustomVerifiable::DesactiverOptionsVerification(TypeModeVerification mode,
                                                      const TypeOptionsVerification& options) {
  Options(mode) -= options;
  for (const auto& element : FElements) element->DesactiverOptionsVerification(mode, options);
}

IResultat TCustomVerifiable::Verifier(TOptionsVerification& options) {
  TOptionsVerification communes = options;
  // A caller with correction and trace and an object with trace and message leave only trace. An
  // object must therefore have OV_ArretSurErreur or OV_InvocationManuelle itself for its
  // FaireVerification to see it; the default options contain neither.
  communes.FOptionsVerification &= Options(options.FModeVerification);
  // Null here means that nothing was verified, which the caller cannot tell from a run without
  // errors.
  if (!FVerificationActive || options.FStopperVerifications || communes.FOptionsVerification.EstVide()) return nullptr;
  const IResultat erreurs = FaireVerification(communes);
  // Only the stop flag goes back: the narrowed options would otherwise restrict the objects
  // verified next.
  options.FStopperVerifications = communes.FStopperVerifications;
  if (erreurs) TraiterErreurVerification(communes, erreurs);
  return erreurs;
}

IResultat TCustomVerifiable::FaireVerification(TOptionsVerification& options) {
  return VerifierTous(FElements, options, "TCustomVerifiable.Verifier");
}

std::string TCustomVerifiable::TracerAttributs(TCustomTraceur& traceur) const {
  std::string texte = traceur.TracerAttribut("VerificationActive", FVerificationActive ? "true" : "false");
  for (const auto mode : {TypeModeVerification::OV_Globale, TypeModeVerification::OV_Partielle}) {
    texte +=
        traceur.TracerAttribut("Options [" + StrModeVerification(mode) + ']', StrOptionsVerification(Options(mode)));
  }
  return texte;
}

std::string TCustomVerifiable::TracerElements(bool complet, TCustomTraceur& traceur) const {
  std::string texte;
  for (const auto& element : FElements) texte += element->Tracer(complet, &traceur);
  return texte;
}

void TServiceVerifiables::ActiverOptionsVerification(TypeModeVerification mode,
                                                     const TypeOptionsVerification& options) {
  for (TCustomVerifiable* verifiable : GetDonnees()) verifiable->ActiverOptionsVerification(mode, options);
}

void TServiceVerifiables::DesactiverOptionsVerification(TypeModeVerification mode,
                                                        const TypeOptionsVerification& options) {
  for (TCustomVerifiable* verifiable : GetDonnees()) verifiable->DesactiverOptionsVerification(mode, options);
}

IResultat TServiceVerifiables::Traiter() {
  // Works on a copy, so that a stop asked for in this run does not prevent the next one.
  // Subscribers receive this copy, with the flag as the run left it.
  TOptionsVerification options = FOptions;
  const IResultat erreurs = VerifierTous(GetDonnees(), options, "TServiceVerifiables.Verifier");
  if (!erreurs) return nullptr;
  for (const TErreurVerificationEvent& appel : FSurErreur) appel(options, erreurs);
  return erreurs;
}
