#pragma once

#include <array>

#include "domaine/parametres/parametres.h"

enum TypePositionPlage : std::uint8_t { H_Debut, H_Fin };

struct TypeInfosHeure {
  std::string StrHeure;  // at most 6 characters: "08h30"
  bool VisibleEcran = false;
  bool VisibleImpression = false;
  bool operator==(const TypeInfosHeure&) const = default;
};

struct TypeParametresLibelleHeure {
  // Of the places 0 to 144 of a day: the start of the place after the last one closes the grid.
  std::array<std::array<TypeInfosHeure, 145>, 2> LibelleHeures;

  // base.LibelleHeure->Heure(H_Debut, place).StrHeure
  const TypeInfosHeure& Heure(TypePositionPlage position, Cardinal place) const {
    return LibelleHeures[position].at(place);
  }
  TypeInfosHeure& Heure(TypePositionPlage position, Cardinal place) { return LibelleHeures[position].at(place); }

  bool operator==(const TypeParametresLibelleHeure&) const = default;
};

// What is written beside the places of the day.
class TParametresLibelleHeure : public TParametresCX<TypeParametresLibelleHeure> {
 public:
  explicit TParametresLibelleHeure(TBaseXiCX& base) : TParametresCX(base, "LIBH") {}

  void Initialiser() override;                      // from 08h00 on
  Cardinal NombreEnregistrements() const override;  // one for each place of the day
  // From `placeDebut` on, whose label at `position` becomes `horaire`. When a user edited that one label, the later
  // ones move as much with `repercuter`, else they stay. Without `depuisSaisie` all are written anew, place after
  // place.
  void RemplirLibelleHeures(Cardinal placeDebut, TypePositionPlage position, bool repercuter, bool depuisSaisie,
                            const std::string& horaire);

 protected:
  std::string_view Colonnes(ColonnesSQL& colonnes, Cardinal enregistrement) const override;
  void Reglages(FluxReglages& flux, TypeParametresLibelleHeure& v) const override;
  void Section(FluxParametres& flux, TypeParametresLibelleHeure& v) const override;
  bool Accepter(TypeParametresLibelleHeure& v) const override;
};
