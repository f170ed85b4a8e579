#pragma once

#include "domaine/parametres/libelle_heure.h"
#include "liaison/services/service.h"
#include "types/collections/collection.h"

class TServiceCX;

// What is written beside the places of the day.
struct IServiceLibelleHeure : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceLibelleHeure", "{CD0B359F-5476-4F45-80D4-4CC031882542}"_guid};
  using TServiceInvocable::TServiceInvocable;

  PROCEDURE(ModifierHoraire, TypePositionPlage APosition, Cardinal APlace, const std::string& AHoraire);
  PROCEDURE(ModifierVisibleEcran, TypePositionPlage APosition, Cardinal APlace, bool AVisible);
  PROCEDURE(ModifierVisibleImpression, TypePositionPlage APosition, Cardinal APlace, bool AVisible);
  PROCEDURE(ModifierTableauHoraire, const TCardinalDynArray& ATableauPlaces,
            const std::vector<std::string>& ATableauHorairesDebut, const std::vector<std::string>& ATableauHorairesFin);
  PROCEDURE(ModifierTableauVisibleEcran, const TCardinalDynArray& ATableauPlaces,
            const std::vector<bool>& ATableauVisiblesDebut, const std::vector<bool>& ATableauVisiblesFin);
  PROCEDURE(ModifierTableauVisibleImpression, const TCardinalDynArray& ATableauPlaces,
            const std::vector<bool>& ATableauVisiblesDebut, const std::vector<bool>& ATableauVisiblesFin);
};
void Definir(IServiceLibelleHeure& s, TServiceCX& c);
