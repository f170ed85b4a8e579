#pragma once

#include "domaine/parametres/tache_auto.h"
#include "liaison/services/service.h"

class TServiceCX;

// What a base schedules: exports, imports, backups. `CxServeur` keeps it, and runs none of it.
struct IServiceParametresTaches : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceParametresTaches", "{EE6C9E3E-A405-45F4-8A54-FDC794D72136}"_guid};
  using TServiceInvocable::TServiceInvocable;

  PROCEDURE(ModifierParametresExportAutoSQL, const std::string& ARepertoire, bool AActif,
            TypeFrequenceImportExport AFrequence, TDateTime AHeure, Integer AIntervalle,
            TypeFormatSpecifiqueSQL AFormat, const std::string& ANomFichier);
  PROCEDURE(ModifierParametresExportationVespalis, const std::string& ARepertoire, bool AActif,
            TypeFrequenceImportExport AFrequence, TDateTime AHeure, Integer AIntervalle,
            TypeGestionGroupeExportVersVespalis AGestionGroupe);
  PROCEDURE(ModifierParametresExportICAL, TypeGenreRessourceGrilleImp ATypeExport, const std::string& ARepertoire,
            const std::string& ANomFichier, const std::string& AExtension, bool AActif,
            TypeFrequenceImportExport AFrequence, TDateTime AHeure, Integer AIntervalle, bool ANomFichierAvecUID,
            bool ANomFichierAvecCleUnique);
  PROCEDURE(ModifierParametresExportASCII, TypeExportAsciiAutomatique ATypeExport, const std::string& AFormat,
            const std::string& ARepertoire, const std::string& ANomFichier, const std::string& AExtension, bool AActif,
            TypeFrequenceImportExport AFrequence, TDateTime AHeure, Integer AIntervalle);
  PROCEDURE(ModifierParametresImportASCII, TypeImportAsciiAutomatique ATypeImport, const std::string& AFormat,
            const std::string& ARepertoire, bool AActif, TypeFrequenceImportExport AFrequence, TDateTime AHeure,
            Integer AIntervalle);
  PROCEDURE(ModifierParametresSauvegardeServeur, bool AActive, Cardinal AFrequence, const std::string& ARepertoire,
            TDateTime ADateProchaine);
  PROCEDURE(ModifierParametresArchivageServeur, bool AActive, TDateTime AHeure, Cardinal ANombreArchives,
            const std::string& ARepertoire, TDateTime ADateProchaine, bool AAvecFichierExterne);
};
void Definir(IServiceParametresTaches& s, TServiceCX& c);
