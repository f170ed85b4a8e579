// Only the product's other programs use it.
#pragma once

#include <span>

#include "domaine/parametres/site.h"
#include "domaine/ressources/disponibilite.h"
#include "domaine/ressources/occupation.h"
#include "regles/cours/parente.h"
#include "types/graphisme/couleurs.h"
#include "types/semaines/association_domaine.h"

// One call of a service for those who only ask whether it worked, here or at the main server. They throw nothing: a
// failure answers false, or 0 in the place of what was to be created, and goes to the journal. Services call each other
// directly.

// --- Courses

// Not placed, and in all of these weeks.
Cardinal TraitementCreerCours(const TBaseXiCX& base, Cardinal matiere, Cardinal duree,
                              const TypeNumerosEtDomaines& ressources, TypeDomaine domaine, bool variable);
Cardinal TraitementCreerCoursRessources(const TBaseXiCX& base, Cardinal matiere, Cardinal duree,
                                        std::span<const Cardinal> ressources, TypeDomaine domaine, bool variable);
bool TraitementSupprimerCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine,
                              const TypeEnsembleEtatCours& verrouilles);
Cardinal TraitementCompacterCours(const TBaseXiCX& base, Cardinal cours);  // what stands for it; itself on failure
bool TraitementFractionnerCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine, Cardinal semaines,
                                Cardinal& dans, Cardinal& hors);
bool TraitementMAJRelationsCoursPourPere(const TBaseXiCX& base, Cardinal pere);
bool TraitementModifierRelationCours(const TBaseXiCX& base, Cardinal relation, TypeDomaine domaine);
bool TraitementSupprimerRelationCours(const TBaseXiCX& base, Cardinal relation, bool aussiLesFils);
bool TraitementSupprimerRelationCoursCoursEtRessource(const TBaseXiCX& base, Cardinal cours, Cardinal ressource);

bool TraitementAjouterDisponibilite(const TBaseXiCX& base, Cardinal cours, Cardinal debut, Cardinal fin,
                                    TypeDomaine domaine, TypeGenreDisponibilite genre);
bool TraitementEnleverDisponibilite(const TBaseXiCX& base, Cardinal cours, Cardinal debut, Cardinal fin,
                                    TypeDomaine domaine, TypeGenreDisponibilite genre);
bool TraitementSupprimerDisponibilitesDuGenre(const TBaseXiCX& base, Cardinal cours, TypeGenreDisponibilite genre);
// In these weeks, exactly the places that are set have that kind. While the base gets another time grid, they are
// places of the old one.
bool EnregistrerDisponibilitesCours(const TBaseXiCX& base, Cardinal cours, const TypeOccupation& places,
                                    TypeGenreDisponibilite genre, TypeDomaine domaine);

// --- Resources

// Both go on past what cannot be deleted, and then answer false. `bilan` tells what became of each resource.
bool SupprimerRessourcesTableau(const TBaseXiCX& base, const TCardinalDynArray& ressources, IResultat* bilan = nullptr);
bool SupprimerTableauRelationsFamille(const TBaseXiCX& base, const TCardinalDynArray& relations);
// Adds weeks to those in which its timetable changed, or takes them out. None is added unless the base keeps them.
bool MettreAJourDomaineModifieRessource(const TBaseXiCX& base, Cardinal ressource, bool ajouter, TypeDomaine domaine);
Cardinal TraitementCreerPartition(const TBaseXiCX& base, const std::string& nom, Cardinal classe);
bool TraitementCreerRelationRessources(const TBaseXiCX& base, Cardinal contenant, Cardinal contenu, bool obligatoire);
bool TraitementSupprimerRelationRessources(const TBaseXiCX& base, Cardinal relation);
bool TraitementSupprimerRelationsEntreLesRessources(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2);
bool TraitementSupprimerLien(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2, bool memeObligatoire);
bool TraitementEnleverProtectionsAuTableau(const TBaseXiCX& base, const TCardinalDynArray& ressources,
                                           const TCardinalDynArray& groupes, const TCardinalDynArray& utilisateurs);
bool TraitementModifierDefautStatutProfesseur(const TBaseXiCX& base, Cardinal statut, bool defaut);
// In the place of the one that was. By coefficient: in ten-thousandths, the nearest status.
bool DefinirStatutProfesseurParDefaut(const TBaseXiCX& base, Cardinal statut);
bool DefinirStatutProfesseurParDefautParCoefficient(const TBaseXiCX& base, double valeur);

// --- Subjects and programmes

Cardinal TraitementCreerMatiere(const TBaseXiCX& base, const std::string& code, const std::string& libelle);
bool TraitementModifierNoOrdreProgrammeContenu(const TBaseXiCX& base, Cardinal contenu, Integer ordre,
                                               bool avecInversion);

// --- Published pages

bool ModifierValeurParametrePublication(const TBaseXiCX& base, Cardinal numero, const std::string& valeur,
                                        bool modifie);

// --- Sites

Cardinal TraitementCreerSite(const TBaseXiCX& base, const std::string& nom, TColor couleur);
bool TraitementModifierNomSite(const TBaseXiCX& base, Cardinal site, const std::string& nom);
bool TraitementModifierCouleurSite(const TBaseXiCX& base, Cardinal site, TColor couleur);
bool TraitementModifierDureeTrajet(const TBaseXiCX& base, Cardinal trajet, Integer duree);
bool TraitementSupprimerSite(const TBaseXiCX& base, Cardinal site);

namespace TSites {
bool SetGenreActivation(const TBaseXiCX& base, TypeGenreActivation activation);
bool SetActivationPause(const TBaseXiCX& base, Cardinal pause, bool active);
bool SetPlacePause(const TBaseXiCX& base, Cardinal pause, Cardinal place);
bool SetMaxChangements(const TBaseXiCX& base, TypeGenreRessource genre, Integer maximum);  // rooms have none
bool SetTrajetAutoriseInverse(const TBaseXiCX& base, Cardinal trajet);  // within the day, or not before the next
}  // namespace TSites
