/*
 * Lets code that holds only a base call the service operations and get a bool or a number back
 * instead of an exception. A call goes through Reussit, which finds the service, runs the
 * operation named by a member pointer and journals what it throws; NumeroCree adds the reading of
 * a created number. Since failures come back as false or 0, callers must look at the result. A
 * function that calls several operations opens no transaction around them.
 */
#include "services/traitements/traitements.h"

#include "domaine/parametres/temps.h"
#include "domaine/ressources/statut_professeur.h"
#include "moteur/netbase/net_base.h"
#include "regles/cours/modification.h"
#include "regles/planning/trajets.h"
#include "services/interfaces/cours/cours.h"
#include "services/interfaces/parametres/publication.h"
#include "services/interfaces/pedagogie/famille.h"
#include "services/interfaces/pedagogie/matiere.h"
#include "services/interfaces/pedagogie/programme.h"
#include "services/interfaces/planning/site.h"
#include "services/interfaces/ressources/professeur.h"
#include "services/interfaces/ressources/publics.h"

namespace {

using enum TypeOptionOperationTableau;

// `rendu`: what the service answered, when it answered.
template <typename Service, typename R, typename... P, typename... A>
bool Reussit(const TBaseXiCX& base, IResultat& rendu, Operation<R(P...)> Service::*operation, A&&... arguments) {
  try {
    // The service is looked up inside the try, so a failure to reach it is journaled and answered
    // with false like a failure of the operation itself.
    const auto& appel = Acceder<Service>(base).*operation;
    if constexpr (std::is_void_v<R>) {
      // `rendu` is assigned before it is tested, so the caller still has the error answer when the
      // result is false. When the operation throws instead, `rendu` keeps what it held before.
      appel(arguments...);
    } else if (rendu = appel(arguments...); rendu && rendu->GetEstUneErreur()) {
      // Throwing sends an error answer down the same path as an exception: one handler journals
      // both.
      DeclencherException(rendu);
    }
    return true;
  } catch (const std::exception& exception) {
    // The pointer form of the cast gives null when the base has no TNetBase behind it; the failure
    // is then not journaled, but the answer is still false.
    if (const auto* netBase = dynamic_cast<const TNetBase*>(base.InfosNetBase)) {
      netBase->Journaliser(Service::kIdentite.Nom, TexteComplet(exception));
    }
    return false;
  }
}

// For callers that do not need the service's answer. The arguments are passed on as named
// variables, not forwarded, so an out parameter of the operation writes straight into the caller's
// variable.
template <typename Service, typename Signature, typename... A>
bool Reussit(const TBaseXiCX& base, Operation<Signature> Service::*operation, A&&... arguments) {
  IResultat rendu;
  return Reussit(base, rendu, operation, arguments...);
}

// Of an operation whose last parameter tells what it created.
Cardinal NumeroCree(const TBaseXiCX& base, auto operation, const auto&... arguments) {
  Cardinal cree = 0;
  // `cree` goes last, where the operation writes the new number. On failure the answer is 0, even
  // if a number had been written before the operation failed.
  return Reussit(base, operation, arguments..., cree) ? cree : 0;
}

}  // namespace

// Splits the pairs into two arrays that go by the same index: {5, A} and {9, B} become numbers {5,
// 9} and presences {A, B}. Both must keep the same length and order. Answers 0 when the course is
// not created.
Cardinal TraitementCreerCours(const TBaseXiCX& base, Cardinal matiere, Cardinal duree,
                              const TypeNumerosEtDomaines& ressources, TypeDomaine domaine, bool variable) {
  TCardinalDynArray numeros;
  std::vector<TypeDomaine> presences;
  for (const TypeNumeroEtDomaine& ressource : ressources) {
    numeros.push_back(ressource.Numero);
    presences.push_back(ressource.Domaine);
  }
  return NumeroCree(base, &IServiceCours::Creer, matiere, duree, numeros, presences, variable, domaine, domaine,
                    static_cast<Integer>(domaine.NombreSemaines()), false, false, TypeOptionsOrdreCours());
}

// Gives each resource the weeks of the course itself, then leaves the creation to
// TraitementCreerCours. With no resources the course is asked for with empty lists.
Cardinal TraitementCreerCoursRessources(const TBaseXiCX& base, Cardinal matiere, Cardinal duree,
                                        std::span<const Cardinal> ressources, TypeDomaine domaine, bool variable) {
  TypeNumerosEtDomaines presences;
  for (const Cardinal ressource : ressources) presences.push_back({ressource, domaine});
  return TraitementCreerCours(base, matiere, duree, presences, domaine, variable);
}

// Uses the array form with a list of one. The option shapes what that form answers, so true means
// that no error came back, not that the course is gone.
bool TraitementSupprimerCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine,
                              const TypeEnsembleEtatCours& verrouilles) {
  return Reussit(base, &IServiceCours::SupprimerTableau, TCardinalDynArray{cours}, domaine, false, verrouilles,
                 OOT_ContinuerSiErreurRetourSucces);
}

Cardinal TraitementCompacterCours(const TBaseXiCX& base, Cardinal cours) {
  TCardinalDynArray compactes;
  Reussit(base, &IServiceCours::CompacterTableau, TCardinalDynArray{cours}, compactes,
          OOT_ContinuerSiErreurRetourSucces);
  // An empty list gives the original number back, so a caller can go on with the result whether or
  // not a compacted course was listed. The success of the call itself is not reported.
  return compactes.empty() ? cours : compactes.front();
}

// `dans` and `hors` are written by the operation itself; read them only when the answer is true.
bool TraitementFractionnerCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine, Cardinal semaines,
                                Cardinal& dans, Cardinal& hors) {
  return Reussit(base, &IServiceCours::Fractionner, cours, domaine, semaines, dans, hors);
}

bool TraitementMAJRelationsCoursPourPere(const TBaseXiCX& base, Cardinal pere) {
  return Reussit(base, &IServiceCours::MAJRelationsCoursPourPereNumero, pere);
}

bool TraitementModifierRelationCours(const TBaseXiCX& base, Cardinal relation, TypeDomaine domaine) {
  return Reussit(base, &IServiceCours::ModifierRelationCours, relation, domaine);
}

// Takes the number of the relation; TraitementSupprimerRelationCoursCoursEtRessource is for a
// caller that knows only the course and the resource.
bool TraitementSupprimerRelationCours(const TBaseXiCX& base, Cardinal relation, bool aussiLesFils) {
  return Reussit(base, &IServiceCours::SupprimerRelationCours, relation, aussiLesFils);
}

bool TraitementSupprimerRelationCoursCoursEtRessource(const TBaseXiCX& base, Cardinal cours, Cardinal ressource) {
  return Reussit(base, &IServiceCours::SupprimerRelationCoursCoursEtRessource, cours, ressource);
}

bool TraitementAjouterDisponibilite(const TBaseXiCX& base, Cardinal cours, Cardinal debut, Cardinal fin,
                                    TypeDomaine domaine, TypeGenreDisponibilite genre) {
  return Reussit(base, &IServiceCours::AjouterDisponibilite, cours, debut, fin, domaine, genre);
}

bool TraitementEnleverDisponibilite(const TBaseXiCX& base, Cardinal cours, Cardinal debut, Cardinal fin,
                                    TypeDomaine domaine, TypeGenreDisponibilite genre) {
  return Reussit(base, &IServiceCours::EnleverDisponibilite, cours, debut, fin, domaine, genre);
}

// Takes no weeks, unlike TraitementEnleverDisponibilite: the request covers the kind as a whole.
bool TraitementSupprimerDisponibilitesDuGenre(const TBaseXiCX& base, Cardinal cours, TypeGenreDisponibilite genre) {
  return Reussit(base, &IServiceCours::SupprimerDisponibilitesDuGenre, cours, genre);
}

// Replaces the course's availabilities of this kind over the given weeks: the old ones are cleared
// first, then each unbroken run of places is added as one interval. The first call that fails ends
// the work with false; the steps before it are not undone here.
bool EnregistrerDisponibilitesCours(const TBaseXiCX& base, Cardinal cours, const TypeOccupation& places,
                                    TypeGenreDisponibilite genre, TypeDomaine domaine) {
  const std::optional<TConversionGrille>& conversion = base.ConversionGrille;
  const TypeParametresTemps& grille = *base.ParametresTemps;
  // When a grid conversion is present, the bits of `places` are numbered in the old grid, so the
  // loop must run to the old grid's number of places.
  const Cardinal nombre = (conversion ? conversion->Ancienne() : grille).PlacesParSemaine;
  // The bound comes first, so no bit past the week is looked up. It also ends a run that reaches
  // the last place, when the loop below asks for place + 1.
  const auto retenue = [&](Cardinal place) { return place < nombre && TMethodesBitSet::BitIsIncluded(place, places); };
  // For the complete domain the kind is deleted outright. Otherwise the whole week, from place 0
  // to the last one of the current grid, is cleared for the given weeks only.
  bool reussi = domaine == TypeDomaine::Complet()
                    ? TraitementSupprimerDisponibilitesDuGenre(base, cours, genre)
                    : TraitementEnleverDisponibilite(base, cours, 0, grille.PlacesParSemaineMoins1(), domaine, genre);
  for (Cardinal place = 0; reussi && place < nombre; ++place) {
    if (!retenue(place)) continue;
    // With places 2, 3, 4 and 7 set, the first run starts at 2 and stops at 4 because 5 is not
    // set, giving 2 to 4. The outer loop goes on from 5 and finds 7 to 7.
    Cardinal debut = place;
    while (retenue(place + 1)) ++place;
    // A copy, since the conversion may rewrite both ends in the new grid while `place` must go on
    // counting in the old one.
    Cardinal fin = place;
    // An interval that the conversion turns down is left out, and this does not count as a
    // failure.
    if (conversion && !conversion->ConvertirIntervalleAncienneGrille(debut, fin)) continue;
    reussi = TraitementAjouterDisponibilite(base, cours, debut, fin, domaine, genre);
  }
  return reussi;
}

bool SupprimerRessourcesTableau(const TBaseXiCX& base, const TCardinalDynArray& ressources, IResultat* bilan) {
  IResultat rendu;
  // An empty list succeeds without calling the service, and `bilan` then receives an empty answer.
  const bool reussi = ressources.empty() || Reussit(base, rendu, &IServiceRessource::SupprimerTableau, ressources,
                                                    OOT_ContinuerSiErreurRetourSucces);
  if (bilan) *bilan = rendu;
  return reussi;
}

bool SupprimerTableauRelationsFamille(const TBaseXiCX& base, const TCardinalDynArray& relations) {
  return relations.empty() || Reussit(base, &IServiceFamille::SupprimerTableauRelationsFamille, relations,
                                      OOT_ContinuerSiErreurRetourSucces);
}

// Adding is asked for only while the tracking of page changes is active; otherwise the answer is
// false with nothing called or journaled. Removing does not depend on the tracking.
bool MettreAJourDomaineModifieRessource(const TBaseXiCX& base, Cardinal ressource, bool ajouter, TypeDomaine domaine) {
  return (!ajouter || SuiviModificationPageHTMLActif(base)) &&
         Reussit(base, &IServiceRessource::MettreAJourDomaineModifie, ressource, ajouter, domaine);
}

Cardinal TraitementCreerPartition(const TBaseXiCX& base, const std::string& nom, Cardinal classe) {
  return NumeroCree(base, &IServicePartition::Creer, nom, classe);
}

// The operation must have somewhere to write the number of the relation; the number is dropped,
// and only success is told.
bool TraitementCreerRelationRessources(const TBaseXiCX& base, Cardinal contenant, Cardinal contenu, bool obligatoire) {
  Cardinal relation = 0;
  return Reussit(base, &IServiceRessource::CreerRelationRessources, contenant, contenu, relation, obligatoire);
}

bool TraitementSupprimerRelationRessources(const TBaseXiCX& base, Cardinal relation) {
  return Reussit(base, &IServiceRelationRessources::Supprimer, relation);
}

// Goes by the two resources, where TraitementSupprimerRelationRessources needs the number of the
// relation.
bool TraitementSupprimerRelationsEntreLesRessources(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2) {
  return Reussit(base, &IServiceRessource::SupprimerRelationsEntreLesRessources, ressource1, ressource2);
}

bool TraitementSupprimerLien(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2, bool memeObligatoire) {
  return Reussit(base, &IServiceRessource::SupprimerLien, ressource1, ressource2, memeObligatoire);
}

// Passes OOT_ContinuerSiErreur, not the RetourSucces variant used by the deletions above, so the
// answer follows that option's own way of reporting errors.
bool TraitementEnleverProtectionsAuTableau(const TBaseXiCX& base, const TCardinalDynArray& ressources,
                                           const TCardinalDynArray& groupes, const TCardinalDynArray& utilisateurs) {
  return Reussit(base, &IServiceRessource::EnleverProtectionsAuTableau, ressources, groupes, utilisateurs,
                 OOT_ContinuerSiErreur);
}

bool TraitementModifierDefautStatutProfesseur(const TBaseXiCX& base, Cardinal statut, bool defaut) {
  return Reussit(base, &IServiceStatutProfesseur::ModifierDefaut, statut, defaut);
}

// The existence test comes before any change, so an unknown number leaves the present default in
// place. The old default is then cleared before the new one is set. Only the second call decides
// the answer, and a status that is already the default is cleared and set again.
bool DefinirStatutProfesseurParDefaut(const TBaseXiCX& base, Cardinal statut) {
  if (!base.StatutProfesseur.Existe(statut)) return false;
  if (const Cardinal ancien = base.StatutProfesseur.NumeroDefaut()) {
    TraitementModifierDefautStatutProfesseur(base, ancien, false);
  }
  return TraitementModifierDefautStatutProfesseur(base, statut, true);
}

// The number found for the coefficient passes the existence test of
// DefinirStatutProfesseurParDefaut, so one that matches no status gives false and changes nothing.
bool DefinirStatutProfesseurParDefautParCoefficient(const TBaseXiCX& base, double valeur) {
  return DefinirStatutProfesseurParDefaut(base, base.StatutProfesseur.StatutProfesseurParCoefficient(valeur));
}

Cardinal TraitementCreerMatiere(const TBaseXiCX& base, const std::string& code, const std::string& libelle) {
  return NumeroCree(base, &IServiceMatiere::Creer, code, libelle);
}

bool TraitementModifierNoOrdreProgrammeContenu(const TBaseXiCX& base, Cardinal contenu, Integer ordre,
                                               bool avecInversion) {
  return Reussit(base, &IServiceProgrammeContenu::ModifierNoOrdre, contenu, ordre, avecInversion);
}

bool ModifierValeurParametrePublication(const TBaseXiCX& base, Cardinal numero, const std::string& valeur,
                                        bool modifie) {
  return Reussit(base, &IServicePublicationSurInternet::ModifierValeur, numero, valeur, modifie);
}

// Answers 0 when the site is not created.
Cardinal TraitementCreerSite(const TBaseXiCX& base, const std::string& nom, TColor couleur) {
  return NumeroCree(base, &IServiceSite::Creer, nom, couleur);
}

bool TraitementModifierNomSite(const TBaseXiCX& base, Cardinal site, const std::string& nom) {
  return Reussit(base, &IServiceSite::ModifierNom, site, nom);
}

bool TraitementModifierCouleurSite(const TBaseXiCX& base, Cardinal site, TColor couleur) {
  return Reussit(base, &IServiceSite::ModifierCouleur, site, couleur);
}

// The duration also carries the permission: SetTrajetAutoriseInverse sends -1 to close a journey
// and 0 to open it.
bool TraitementModifierDureeTrajet(const TBaseXiCX& base, Cardinal trajet, Integer duree) {
  return Reussit(base, &IServiceSite::ModifierDureeTrajet, trajet, duree);
}

bool TraitementSupprimerSite(const TBaseXiCX& base, Cardinal site) {
  return Reussit(base, &IServiceSite::Supprimer, site);
}

namespace TSites {

bool SetGenreActivation(const TBaseXiCX& base, TypeGenreActivation activation) {
  return Reussit(base, &IServiceSite::ModifierActivation, activation);
}

bool SetActivationPause(const TBaseXiCX& base, Cardinal pause, bool active) {
  return Reussit(base, &IServiceSite::ModifierActivationPause, pause, active);
}

bool SetPlacePause(const TBaseXiCX& base, Cardinal pause, Cardinal place) {
  return Reussit(base, &IServiceSite::ModifierPositionPause, pause, place);
}

// Professeur has its own limit, and the other kinds share the one for Eleves, except Salle, which
// has none.
bool SetMaxChangements(const TBaseXiCX& base, TypeGenreRessource genre, Integer maximum) {
  const auto operation = genre == TypeGenreRessource::Professeur ? &IServiceSite::ModifierMaxChangementsProf
                                                                 : &IServiceSite::ModifierMaxChangementsEleves;
  // The test on Salle comes first, so the operation chosen for it above is not called and the
  // answer is false.
  return genre != TypeGenreRessource::Salle && Reussit(base, operation, maximum);
}

// An allowed journey receives -1, any other receives 0. The former duration is not kept, so a
// journey that is closed and opened again has 0, not its old value.
bool SetTrajetAutoriseInverse(const TBaseXiCX& base, Cardinal trajet) {
  return TraitementModifierDureeTrajet(base, trajet, GetTrajetAutorise(base, trajet) ? -1 : 0);
}

}  // namespace TSites
