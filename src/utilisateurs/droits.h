#pragma once

#include "fondation/valeurs/ensemble_de.h"

// How far the members of a group may go. Stored: do not reorder.
enum TypeGenreAutorisation : std::uint8_t { GA_Admin, GA_Modif, GA_ModifRestreinte, GA_Consult };

// What a group may be allowed. The value is the bit that holds the right in the stored set.
enum class TypeDroit : std::uint8_t {
  ActivationUsageExclusif = 1,
  CreationSuppressionDeCours = 2,
  ReservationDeSalle = 3,
  RechercheDeSalle = 4,
  AccesSallesDesCoursProteges = 5,
  CreationDeMatiere = 6,
  SuppressionDeMatiere = 7,
  ModificationDeMatiere = 8,
  CreationDeProf = 9,
  SuppressionDeProf = 10,
  ModificationDeProf = 11,
  CreationDeDiplome = 12,
  SuppressionDeDiplome = 13,
  ModificationDeDiplome = 14,
  CreationDeTD = 15,
  SuppressionDeTD = 16,
  ModificationDeTD = 17,
  CreationDeEleve = 18,
  SuppressionDeEleve = 19,
  ModificationDeEleve = 20,
  CreationDeSalle = 21,
  SuppressionDeSalle = 22,
  ModificationDeSalle = 23,
  CreationDeCours = 24,
  SuppressionDeCours = 25,
  ModificationDeCours = 26,
  LancementPlacementAuto = 27,
  ActivationServiceWeb = 28,
  CreationDeCursus = 30,
  SuppressionDeCursus = 31,
  ModificationDeCursus = 32,
  RepartirSalles = 33,
  ActivationEmissionSMS = 34,
  ActivationGenerationPagesHTML = 35,
  ServicesMatiereConsult = 50,
  ServicesProfsConsult = 51,
  ServicesClassesConsult = 52,
  ServicesSallesConsult = 53,
  NouvelleVersion = 54,  // no right: tells that the set knows all the others
  ActivationEnvoiMails = 55,
  ActivationImpressions = 56,
  ActivationGenerationPDF = 57,
  ActivationPDFImprimable = 58,
  ActivationExportKrtEnICal = 59,
  ActivationLettresEtSMSTypes = 60,
  AutoriserEditionCalendrier = 61,
  AutoriserAccesAbsences = 62,
  AutoriserCreationDemandeReservation = 63,
  AutoriserCreationDemandeReservationSiSalleLibre = 64,
  EnseignantsConsult = 100,
  CoursConsult = 101,
  EnseignantsOccConsult = 102,
  VisualisationReservationSalle = 103,
};

// The rights that somebody has: droits.Contient(TypeDroit::CreationDeSalle).
using TypeDroitsFonctionnels = EnsembleDe<TypeDroit>;
// The 256 bits that a group stores; not all stand for a right.
using TypeEnsembleDroits = EnsembleDe<std::uint8_t>;

constexpr TypeEnsembleDroits DroitsDesBits(int premier, int dernier) {
  TypeEnsembleDroits bits;
  for (int bit = premier; bit <= dernier; ++bit) bits.Ajouter(static_cast<std::uint8_t>(bit));
  return bits;
}
inline constexpr TypeEnsembleDroits TousLesDroits = DroitsDesBits(1, 255);
inline constexpr TypeEnsembleDroits MasqueDroitsModification = DroitsDesBits(1, 35) | DroitsDesBits(50, 64);
inline constexpr TypeEnsembleDroits MasqueDroitsConsultation = DroitsDesBits(50, 64) | DroitsDesBits(100, 103);
inline constexpr TypeEnsembleDroits DroitsParDefautModification = DroitsDesBits(1, 33) | DroitsDesBits(50, 64);
inline constexpr TypeEnsembleDroits DroitsParDefautConsultation = DroitsDesBits(50, 55) | DroitsDesBits(100, 103);

TypeEnsembleDroits DroitsParDefautSelonAutorisations(TypeGenreAutorisation autorisations);
TypeEnsembleDroits MasqueDroitsSelonAutorisations(TypeGenreAutorisation autorisations);  // what they may have at most

TypeEnsembleDroits DroitsFonctionnelsEnEnsemble(const TypeDroitsFonctionnels& droits);
// A set without NouvelleVersion is an old one: it gains what everybody was allowed in its time.
TypeDroitsFonctionnels EnsembleEnDroitsFonctionnels(TypeEnsembleDroits ensemble);
Octets EnsembleEnTableauDroits(const TypeEnsembleDroits& ensemble);  // 32 bytes
TypeEnsembleDroits TableauEnEnsembleDroits(Octets tableau);  // the first 32 bytes; zeros for those that are missing
