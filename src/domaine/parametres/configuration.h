#pragma once

#include <filesystem>

#include "domaine/parametres/parametres.h"

// The general switches of a base.
struct TypeParametresConfiguration {
  bool LienSelonAutresClasses = false;
  bool ModulesEtCursusActives = false;
  bool SuiviModificationPageHTML = false;
  bool CFAActive = false;  // the school trains apprentices: see SetCFAActive
  std::string NomEtablissementSPR;
  std::string FichierRacineHTML;  // with its folder
  bool ConserverTrace = false;
  Cardinal JoursConservationJournaux = 5;
  bool OldEffectifDesCoursCalcule = true;
  bool GestionParEleves = true;
  bool GestionEffectif = true;
  std::string IndicatifSMSDefaut = "33";  // without "+"
  bool BaseConsultable = false;
  // Carried for the main server.
  Cardinal DateDebutFormation = 0;
  Cardinal DateDernierEnregistrement = 0;

  bool operator==(const TypeParametresConfiguration&) const = default;
};

class TParametresConfiguration : public TParametresCX<TypeParametresConfiguration> {
 public:
  explicit TParametresConfiguration(TBaseXiCX& base) : TParametresCX(base, "CFG") {}

  // {"ACTCFA"} of this set is published each time, whether the value changes or not; the argument is the bool.
  void SetCFAActive(bool valeur);
  // Beside the program: Dossier_HTML, a folder with the name of the base, index.htm.
  static std::filesystem::path FichierCompletParDefaut(const std::filesystem::path& nomBase);

  void Initialiser() override;
  void TraiterCommandeModification(Integer methode, const TDictionnaireParametres& parametres) override;

 protected:
  std::string_view Colonnes(ColonnesSQL& colonnes, Cardinal enregistrement) const override;
  void Reglages(FluxReglages& flux, TypeParametresConfiguration& v) const override;
  void Section(FluxParametres& flux, TypeParametresConfiguration& v) const override;
  bool Accepter(TypeParametresConfiguration& v) const override;

 private:
  void AnnoncerCFA();
};
