#pragma once

#include <filesystem>

#include "application/progression.h"
#include "publication/calendriers/rendu_cours.h"
#include "publication/calendriers/ressources_grille.h"

struct OptionsExportIcal {
  TypeDomaine Domaine = TypeDomaine::Complet();
  TRenduCoursCX Rendu = {};           // what is told of courses
  bool EstEleve = false;              // the calendars are those of students, not of resources
  bool GestionFuseauHoraire = false;  // courses in UTC, else as the clocks of the school show them
  std::string NomFuseauHoraire = {};  // of these clocks: agendas on the web would take their hours for UTC
  bool IgnorerCalendrierVide = false;
};

struct CalendrierIcal {
  Cardinal Sujet = 0;  // whose it is
  std::string Texte;
  bool EstVide = true;  // holds no course
};

// Writes timetables as iCalendar texts, which phones and mail programs read: an event for each session of a course and
// for each holiday.
class TExportIcalCX {
 public:
  // `maintenant` dates the calendars, in local time.
  TExportIcalCX(const TBaseXiCX& base, OptionsExportIcal options, TDateTime maintenant)
      : FBase(base), FOptions(std::move(options)), FMaintenant(maintenant) {}

  // One for each timetable.
  std::vector<CalendrierIcal> GenererFluxICAL(const TypeRessourcesParGrille& grilles) const;

  struct NomsFichiers {
    bool AvecUID = false;  // the login, followed on demand by what tells people from each other
    bool AvecCleUnique = true;
    bool AvecDateCreation = false;
  };
  // The same as files in a folder, which is made when it is missing; false when it can't be.
  bool GenererICAL(const TypeRessourcesParGrille& grilles, const std::filesystem::path& repertoire,
                   const NomsFichiers& noms, IProgression* progression = nullptr) const;
  // The same for resources by their numbers, or for students.
  bool GenererICALTableauRessource(const TCardinalDynArray& sujets, const TypeOptionsFiltreCours& filtre,
                                   const std::filesystem::path& repertoire, const NomsFichiers& noms,
                                   IProgression* progression = nullptr) const;
  std::string NomFichierGenere(Cardinal sujet, const NomsFichiers& noms) const;

 private:
  std::string TitreDeLExport(const TypeRessourcesParGrille& grilles) const;
  std::string StrCle(Cardinal sujet) const;
  std::string NomCalendrier(const TypeRessourceGrille& grille) const;
  std::string Identifiant(Cardinal sujet) const;

  const TBaseXiCX& FBase;
  const OptionsExportIcal FOptions;
  const TDateTime FMaintenant;
};
