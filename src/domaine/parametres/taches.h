#pragma once

#include <filesystem>

#include "domaine/parametres/parametres.h"
#include "domaine/parametres/tache_auto.h"

struct TypeParametresParametresTaches {
  TParametresExportAutoSQL ExportAutoSQL;
  TParametresExportAutoVespalis ExportationAutoVespalis;
  std::array<TParametresExportAutoASCII, 11> ExportAutoASCII;  // [teaCours]
  std::array<TParametresExportAutoICAL, 8> ExportAutoICAL;     // [ProfesseurImp]
  std::array<TParametresImportAutoASCII, 12> ImportAutoASCII;  // [tiaCours]
  TypeParametresSauvegarde SauvegardeServeur;
  TypeParametresArchivage ArchivageServeur;
  TypeSauvegardeAutomatique SauvegardeAutomatique;

  bool operator==(const TypeParametresParametresTaches&) const = default;
};

// What a base schedules. These programs only keep it.
class TParametresParametresTaches : public TParametresCX<TypeParametresParametresTaches> {
 public:
  explicit TParametresParametresTaches(TBaseXiCX& base) : TParametresCX(base, "PT") {}

  void Initialiser() override;
  // Backups and archives beside the base.
  void InitialiserSauvegardes(const std::filesystem::path& nomBase);

  // What settings blocks before version 7 hold of the tasks, in two places.
  void LireAnciennesSauvegardes(FluxParametres& flux);
  void LireAncienExport(FluxParametres& flux);

 protected:
  std::string_view Colonnes(ColonnesSQL& colonnes, Cardinal enregistrement) const override;
  void Reglages(FluxReglages& flux, TypeParametresParametresTaches& v) const override;
  void Section(FluxParametres& flux, TypeParametresParametresTaches& v) const override;
};
