/*
 * Runs the selected kinds of constraint from a single table, where each row ties a kind to a
 * function that marks symptoms, one that adds values, or both. CalculerDiagnostic and
 * CalculerValeur walk the same rows and call what the set contains, writing through the Marques or
 * Ponderateur that the caller passes in. BesoinsDe reads the same table without needing a context,
 * and tells which extra data the set calls for.
 */
#include "placement/contraintes/contraintes.h"

namespace {

// A null function leaves the kind out of that pass, and a null Besoin asks for nothing extra.
struct GenreDeContrainte {
  TypeContrainte Genre;
  void (*Diagnostiquer)(const TContexteEval&, Marques&);
  void (*Ponderer)(const TContexteEval&, Ponderateur&) = nullptr;
  bool BesoinsEvaluation::*Besoin = nullptr;
};

// Both passes call in row order, which follows the order of TypeContrainte, so a new kind goes at
// the same rank in both.
constexpr GenreDeContrainte kContraintes[] = {
    {TypeContrainte::Superposition, ContrainteSuperposition, nullptr, &BesoinsEvaluation::SansLesChevauches},
    {TypeContrainte::PicOccupation, ContraintePicOccupation},
    {TypeContrainte::Indispo, ContrainteIndispo, ValeurIndispo},
    {TypeContrainte::JourFerie, ContrainteJourFerie},
    {TypeContrainte::DemiPension, ContrainteDemiPension},
    {TypeContrainte::MaxHoraireSemaineMatiere, ContrainteMaxHoraireSemaineMatiere},
    {TypeContrainte::MaxHoraireJourMatiere, ContrainteMaxHoraireJourMatiere, ValeurRepulsionMatiere},
    {TypeContrainte::IncompatibiliteMatiere, ContrainteIncompatibiliteMatiere},
    {TypeContrainte::MaxHoraireSemaineRessource, ContrainteMaxHoraireSemaineRessource},
    {TypeContrainte::MaxHoraireJourRessource, ContrainteMaxHoraireJourRessource},
    {TypeContrainte::SiteTrajet, ContrainteSiteTrajet, nullptr, &BesoinsEvaluation::Sites},
    {TypeContrainte::SiteTrajetLong, ContrainteSiteTrajetLong, nullptr, &BesoinsEvaluation::Sites},
    {TypeContrainte::SitePauses, ContrainteSitePauses, nullptr, &BesoinsEvaluation::Sites},
    {TypeContrainte::SiteNbChangements, ContrainteSiteNbChangements, nullptr, &BesoinsEvaluation::Sites},
    {TypeContrainte::ValeurPlace, nullptr, ValeurEsthetique},
    {TypeContrainte::SuperposerTD, nullptr, ValeurSuperposerTD},
    {TypeContrainte::MaxPresenceAnnuelle, ContrainteMaxPresenceAnnuelle, nullptr, &BesoinsEvaluation::HorsDomaine},
    {TypeContrainte::DJT, ContrainteDJT},
    {TypeContrainte::EspacementCours, ContrainteEspacementCours},
    {TypeContrainte::Recreation, ContrainteRecreation},
};
// Only the number of rows is compared with kNombre; their order and the kinds they name are not
// checked here.
static_assert(std::size(kContraintes) == TypeContraintes::kNombre);

}  // namespace

BesoinsEvaluation BesoinsDe(const TypeContraintes& contraintes) {
  BesoinsEvaluation besoins;
  for (const GenreDeContrainte& contrainte : kContraintes) {
    // Flags are only ever raised: four rows share Sites, and one selected kind among them is
    // enough.
    if (contrainte.Besoin && contraintes.Contient(contrainte.Genre)) besoins.*contrainte.Besoin = true;
  }
  return besoins;
}

void CalculerDiagnostic(const TypeContraintes& contraintes, const TContexteEval& contexte, Marques& marques) {
  // With no start to evaluate, no constraint is called and the marks stay as they were.
  if (GrilleEstVide(contexte.GrilleEval)) return;
  for (const GenreDeContrainte& contrainte : kContraintes) {
    if (contrainte.Diagnostiquer && contraintes.Contient(contrainte.Genre)) contrainte.Diagnostiquer(contexte, marques);
  }
}

void CalculerValeur(const TypeContraintes& contraintes, const TContexteEval& contexte, Ponderateur& valeurs) {
  if (GrilleEstVide(contexte.GrilleEval)) return;
  for (const GenreDeContrainte& contrainte : kContraintes) {
    if (contrainte.Ponderer && contraintes.Contient(contrainte.Genre)) contrainte.Ponderer(contexte, valeurs);
  }
}
