/*
 * Keeps the general switches of a base, gives them their first values and passes them on in two
 * ways: by number in Reglages and as one ordered record in Section. The two lists do not hold the
 * same fields. CFAActive has a path of its own: set here or received as a command, it is announced
 * once the new value is stored.
 */
#include "domaine/parametres/configuration.h"

#include "domaine/referentiel/adresse.h"
#include "plateforme/processus.h"
#include "types/textes/chaine.h"

namespace {

constexpr Integer kMethodeCFAActive = 3;

}  // namespace

// The stem drops folder and extension, then trailing blanks go: "bases/Lycee .x" gives
// Dossier_HTML/Lycee/index.htm. An empty name adds no folder level.
std::filesystem::path TParametresConfiguration::FichierCompletParDefaut(const std::filesystem::path& nomBase) {
  std::string dossier = nomBase.stem().string();
  TMethodesChaine::CompterEtEnleverLesBlancsALaFin(dossier);
  return CheminExecutable().parent_path() / "Dossier_HTML" / dossier / "index.htm";
}

void TParametresConfiguration::Initialiser() {
  FValeurs = {};
  FValeurs.FichierRacineHTML = FichierCompletParDefaut(FPersistance ? FPersistance->GetNomFichier() : "").string();
}

void TParametresConfiguration::SetCFAActive(bool valeur) {
  Modifier([=](auto& v) { v.CFAActive = valeur; });
  AnnoncerCFA();
}

void TParametresConfiguration::TraiterCommandeModification(Integer methode, const TDictionnaireParametres& parametres) {
  // This has to come first: AnnoncerCFA passes the address of the stored value, and a subscriber
  // would otherwise read the old one.
  TParametresCX::TraiterCommandeModification(methode, parametres);
  if (methode == kMethodeCFAActive) AnnoncerCFA();
}

void TParametresConfiguration::AnnoncerCFA() {
  FPublisher->NotifierParametreBase(FNom, cNotifApresModification, "ACTCFA", &FValeurs.CFAActive);
}

bool TParametresConfiguration::Accepter(TypeParametresConfiguration& v) const {
  v.IndicatifSMSDefaut = IndicatifSansPlus(v.IndicatifSMSDefaut);
  return true;
}

void TParametresConfiguration::Reglages(FluxReglages& flux, TypeParametresConfiguration& v) const {
  flux(0, v.LienSelonAutresClasses);
  flux(1, v.ModulesEtCursusActives);
  flux(2, v.SuiviModificationPageHTML);
  flux(kMethodeCFAActive, v.CFAActive);
  flux(4, v.NomEtablissementSPR);
  flux(5, v.FichierRacineHTML);
  flux(6, v.GestionParEleves);
  flux(7, v.GestionEffectif);
  flux(8, v.ConserverTrace);
  flux(9, v.JoursConservationJournaux);
  flux(10, v.IndicatifSMSDefaut);
}

void TParametresConfiguration::Section(FluxParametres& flux, TypeParametresConfiguration& v) const {
  // The order of these calls is the stored format, so a new value needs its own version test, like
  // those below.
  flux(v.LienSelonAutresClasses, v.ModulesEtCursusActives, v.SuiviModificationPageHTML, v.CFAActive);
  flux(v.FichierRacineHTML, v.GestionParEleves, v.GestionEffectif, v.ConserverTrace, v.JoursConservationJournaux);
  flux(v.DateDebutFormation, v.DateDernierEnregistrement);
  if (!flux.Avant({7, 0, 2})) flux(v.IndicatifSMSDefaut);
  if (!flux.EnLecture()) v.BaseConsultable = true;  // a base that was written is complete
  if (!flux.Avant({7, 0, 7})) flux(v.BaseConsultable);
}
