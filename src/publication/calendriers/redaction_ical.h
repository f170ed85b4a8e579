#pragma once

#include <optional>

#include "publication/calendriers/export_ical.h"
#include "publication/calendriers/horaires_cours.h"

// Whose calendar it is: how programs know him, and what people read.
struct SujetIcal {
  Cardinal Numero = 0;
  std::string Identifiant, Nom;
  std::string NomCalendrier;  // with what he attends, for a student
};

// Writes one calendar.
class RedactionIcal {
 public:
  RedactionIcal(const TBaseXiCX& base, const OptionsExportIcal& options, TDateTime maintenant, SujetIcal sujet);

  // With the courses of these resources, each once a week: the first one that attends shows it.
  CalendrierIcal Rediger(const TCardinalDynArray& ressources);

 private:
  // A course on its way into the weeks in which it takes place.
  struct CoursIcal {
    Cardinal Numero, Ressource;
    TypeDomaine Semaines;
    std::string Debut = {};          // of its events, up to the week in their UID
    TypeDomaine SemainesDeFin = {};  // in which they end as here
    std::string Fin = {};            // empty when the subject is not published
  };

  void Ligne(std::string_view nom, std::string_view valeur) { FTexte.append(nom).append(valeur).append("\r\n"); }
  void AjouterEntete();
  void AjouterEvenements(const TCardinalDynArray& ressources);
  std::vector<CoursIcal> ListerCours(const TCardinalDynArray& ressources) const;
  void AjouterEvenementCours(CoursIcal& cours, Cardinal semaine, const std::optional<FuseauDeLaSemaine>& fuseau);
  void PreparerFin(CoursIcal& cours, Cardinal semaine) const;
  void AjouterHoraire(std::string_view nom, TDateTime temps, const std::optional<FuseauDeLaSemaine>& fuseau);
  void AjouterEvenementFerie(const struct TypeJourFerie& ferie);

  const TBaseXiCX& FBase;
  const OptionsExportIcal& FOptions;
  const TDateTime FMaintenant;
  const SujetIcal FSujet;
  const HorairesCours FHoraires;
  const TDateTime FPremierJour, FDernierJour;  // working days
  const std::string FInstant;                  // of this answer, with the end of its line
  const std::string FHorodatage;               // the line that dates each event
  const std::string FFerie, FVacances;         // how holidays are called
  std::string FTexte;
  bool FEstVide = true;
};
