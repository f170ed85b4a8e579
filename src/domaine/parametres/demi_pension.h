#pragma once

#include <array>

#include "domaine/parametres/parametres.h"
#include "domaine/ressources/ressource_ex.h"

// The lunch break. Places are those of a day, from 0 on.
struct TypeParametresDemiPension {
  struct TypePause {
    bool Active = false;
    std::uint8_t Place = 0;
    bool operator==(const TypePause&) const = default;
  };

  bool Activation = false;
  Cardinal Debut = 0;                       // meals are served from this place
  Cardinal Fin = 0;                         // to this one
  Cardinal Duree = 0;                       // places that one service takes
  TypeGenresRessourcesEx GenresRessources;  // who needs the break
  bool RegroupementAutourDP = false;
  Cardinal EspacementMinimumClasse = 0;
  Cardinal EspacementMinimumProfesseur = 0;
  Cardinal PlaceDemiJournee = 0;  // the afternoon begins here
  std::array<TypePause, 4> Pauses;

  void ConvertirGrilleHoraire(Cardinal placesParHeureDest, Cardinal placesParHeureSrc) {
    for (Cardinal* places : {&Debut, &Fin, &Duree, &PlaceDemiJournee})
      *places = *places * placesParHeureDest / placesParHeureSrc;
  }
  bool operator==(const TypeParametresDemiPension&) const = default;
};

class TParametresDemiPension : public TParametresCX<TypeParametresDemiPension> {
 public:
  explicit TParametresDemiPension(TBaseXiCX& base) : TParametresCX(base, "DP") {}

  void Initialiser() override;  // around noon
  // Brings back to noon what cannot be in a day of the time grid, or everything.
  void InitialiserAvecCorrection(bool uniquementSiIncoherent);
  // The first place that begins at 12 o'clock, the middle of the day when none does.
  Cardinal CalculerPositionPlaceDemiJournee() const;

 protected:
  std::string_view Colonnes(ColonnesSQL& colonnes, Cardinal enregistrement) const override;
  void Reglages(FluxReglages& flux, TypeParametresDemiPension& v) const override;
  void Section(FluxParametres& flux, TypeParametresDemiPension& v) const override;
};
