#pragma once

#include <array>
#include <string>

#include "moteur/controle/structure_sql.h"

// What the main server does by itself at set times. Files and commands hold the numbers of these values.

enum TypeFrequenceImportExport : std::uint8_t { FE_Fermeture, FE_Enregistrement, FE_HeureFixe, FE_IntervalleRegulier };
enum TypeGestionGroupeExportVersVespalis : std::uint8_t { GGEP_Suppression, GGEP_ConservationDansListeGroupe };
enum TypeExportAsciiAutomatique : std::uint8_t {
  teaMatiere,
  teaEnseignant,
  teaGroupe,
  teaPromotion,
  teaSalle,
  teaEtudiant,
  teaCursus,
  teaCours,
  teaCalendrier,
  teaBaseStatutaire,
  teaMatieresPerso
};
enum TypeImportAsciiAutomatique : std::uint8_t {
  tiaMatiere,
  tiaEnseignant,
  tiaGroupe,
  tiaPromotion,
  tiaSalle,
  tiaEtudiant,
  tiaCursus,
  tiaCours,
  tiaCalendrier,
  tiaBaseStatutaire,
  tiaMatieresPerso,
  tiaLienTDOptions
};
// Of the imports; the exports have the same, but for the last.
inline constexpr std::array kNomsCourtsAscii = {"Matieres",   "Enseignant", "Groupes",  "Promotions",
                                                "Salles",     "Etudiants",  "Cursus",   "Cours",
                                                "Calendrier", "BaseStat",   "MatPerso", "LiensTDOpt"};
enum TypeGenreRessourceGrilleImp : std::uint8_t {
  ProfesseurImp,
  GroupeImp,
  ClasseImp,
  TDImp,
  OptionImp,
  SalleImp,
  EleveImp,
  ParentImp
};

// When to import or export, and where.
struct TParametresTacheAuto {
  std::string Repertoire;
  bool Actif = false;
  TypeFrequenceImportExport Frequence = FE_Fermeture;
  TDateTime Heure = TDateTime(0.75);  // 18:00
  Integer Intervalle = 12;
  bool operator==(const TParametresTacheAuto&) const = default;
};
struct TParametresExportAutoSQL : TParametresTacheAuto {
  TypeFormatSpecifiqueSQL Format = TypeFormatSpecifiqueSQL::FSSQL_Aucun;
  std::string NomFichier = "_CX_SQL.SQL";
  bool operator==(const TParametresExportAutoSQL&) const = default;
};
struct TParametresExportAutoVespalis : TParametresTacheAuto {
  TypeGestionGroupeExportVersVespalis GestionGroupe = GGEP_ConservationDansListeGroupe;
  bool operator==(const TParametresExportAutoVespalis&) const = default;
};
struct TParametresExportAutoASCII : TParametresTacheAuto {
  std::string NomFormat = "ExportAuto.XML", NomFichier, Extension = ".TXT";
  bool operator==(const TParametresExportAutoASCII&) const = default;
};
struct TParametresImportAutoASCII : TParametresTacheAuto {
  std::string NomFormat = "ImportAuto.XML";
  bool operator==(const TParametresImportAutoASCII&) const = default;
};
struct TParametresExportAutoICAL : TParametresTacheAuto {
  std::string NomFichier, Extension = ".ics";
  bool NomFichierAvecUID = false;
  bool NomFichierAvecCleUnique = true;
  bool operator==(const TParametresExportAutoICAL&) const = default;
};

struct TypeParametresSauvegarde {
  bool SauvegardeActive = true;
  Cardinal FrequenceSauvegarde = 4;  // in hours
  std::string RepertoireSauvegarde;
  TDateTime DateProchaineSauvegarde;
  bool operator==(const TypeParametresSauvegarde&) const = default;
};
struct TypeParametresArchivage {
  bool ArchivageActif = true;
  bool AvecFichierExterne = false;
  TDateTime HeureArchivage = TDateTime(8.0 / 24);
  Cardinal NombreArchives = 15;  // kept
  std::string RepertoireArchivage;
  TDateTime DateProchainArchivage;
  bool operator==(const TypeParametresArchivage&) const = default;
};
// In the program that owns the base.
struct TypeSauvegardeAutomatique {
  bool Active = true;
  std::string Repertoire;
  Cardinal Frequence = 0;  // see ConvertirFrequenceEnNbHeures
  TDateTime DateProchaine;
  bool operator==(const TypeSauvegardeAutomatique&) const = default;

  static Cardinal ConvertirFrequenceEnNbHeures(Cardinal frequence) {
    constexpr std::array<Cardinal, 6> kHeures = {1, 2, 4, 6, 12, 24};
    return frequence < kHeures.size() ? kHeures[frequence] : 1;
  }
};
