#pragma once

#include "application/journaux/traceur.h"
#include "application/services.h"
#include "fondation/valeurs/ensemble_de.h"

// Objects that verify themselves, and may correct what they find.

enum class TypeModeVerification : std::uint8_t { OV_Globale, OV_Partielle };  // a partial one may be interrupted

enum class TypeOptionVerification : std::uint8_t {
  OV_AvecCorrection,
  OV_ArretSurErreur,  // at the first one
  OV_AvecTrace,
  OV_AvecMessage,
  OV_InvocationManuelle  // the user asked for it
};
using TypeOptionsVerification = EnsembleDe<TypeOptionVerification>;

std::string StrModeVerification(TypeModeVerification mode);
std::string StrOptionVerification(TypeOptionVerification option);
std::string StrOptionsVerification(const TypeOptionsVerification& options);  // "[OV_AvecCorrection,OV_AvecTrace..."

// What one run goes by. A verifier that sets FStopperVerifications ends the run for everybody.
struct TOptionsVerification {
  TypeModeVerification FModeVerification = TypeModeVerification::OV_Globale;
  TypeOptionsVerification FOptionsVerification = {};
  bool FStopperVerifications = false;

  bool Avec(TypeOptionVerification option) const { return FOptionsVerification.Contient(option); }
};

// Verifies its elements, one after the other. After a run that found errors it is switched off.
class TCustomVerifiable : public TCustomTracable {
 public:
  Integer Add(std::shared_ptr<TCustomVerifiable> element);  // its position; -1 for null, which is not added

  bool GetVerificationActive() const { return FVerificationActive; }
  void SetVerificationActive(bool active);
  void SurVerificationActiveChange(std::function<void()> appel) { FOnVerificationActiveChange = std::move(appel); }

  const TypeOptionsVerification& GetOptionsVerification(TypeModeVerification mode) const { return Options(mode); }
  void SetOptionsVerification(TypeModeVerification mode, const TypeOptionsVerification& options) {
    Options(mode) = options;
  }
  // On the elements too.
  void ActiverOptionsVerification(TypeModeVerification mode, const TypeOptionsVerification& options);
  void DesactiverOptionsVerification(TypeModeVerification mode, const TypeOptionsVerification& options);

  // Runs with the options that both it and the caller have; without any in common it does nothing. Null: no error.
  IResultat Verifier(TOptionsVerification& options);

  std::string TracerAttributs(TCustomTraceur& traceur) const override;
  std::string TracerElements(bool complet, TCustomTraceur& traceur) const override;

 protected:
  std::string_view NomClasseTrace() const override { return "TCustomVerifiable"; }
  virtual IResultat FaireVerification(TOptionsVerification& options);
  virtual void TraiterErreurVerification(const TOptionsVerification&, const IResultat&) {
    SetVerificationActive(false);
  }

 private:
  const TypeOptionsVerification& Options(TypeModeVerification mode) const {
    return FOptionsVerification[static_cast<std::size_t>(mode)];
  }
  TypeOptionsVerification& Options(TypeModeVerification mode) {
    return FOptionsVerification[static_cast<std::size_t>(mode)];
  }

  static constexpr TypeOptionsVerification kParDefaut = {TypeOptionVerification::OV_AvecCorrection,
                                                         TypeOptionVerification::OV_AvecTrace,
                                                         TypeOptionVerification::OV_AvecMessage};
  std::vector<std::shared_ptr<TCustomVerifiable>> FElements;
  std::array<TypeOptionsVerification, 2> FOptionsVerification = {kParDefaut, kParDefaut};
  bool FVerificationActive = true;
  std::function<void()> FOnVerificationActiveChange;
};

// Verifies what is registered, when the program has nothing else to do. Subscribers hear of the errors.
class TServiceVerifiables : public TServiceInterfaces<TCustomVerifiable> {
 public:
  using TErreurVerificationEvent = std::function<void(const TOptionsVerification&, const IResultat&)>;

  TServiceVerifiables(TMulticastEventsManager& evenements, TypeOptionsVerification options)
      : TServiceInterfaces("TSingletonVerifiables", evenements), FOptions{.FOptionsVerification = options} {}

  TypeModeVerification GetModeVerification() const { return FOptions.FModeVerification; }
  void SetModeVerification(TypeModeVerification mode) { FOptions.FModeVerification = mode; }
  const TypeOptionsVerification& GetOptionsVerification() const { return FOptions.FOptionsVerification; }
  void SetOptionsVerification(const TypeOptionsVerification& options) { FOptions.FOptionsVerification = options; }
  void SurErreur(TErreurVerificationEvent appel) { FSurErreur.push_back(std::move(appel)); }
  void ActiverOptionsVerification(TypeModeVerification mode, const TypeOptionsVerification& options);
  void DesactiverOptionsVerification(TypeModeVerification mode, const TypeOptionsVerification& options);

 protected:
  IResultat Traiter() override;

 private:
  TOptionsVerification FOptions;
  std::vector<TErreurVerificationEvent> FSurErreur;
};
