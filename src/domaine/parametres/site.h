/*
 * Describes the rules for moving between sites during a day. One mode governs the whole set; the
 * three pauses carry their own switches and places.
 */
#pragma once

#include <array>

#include "domaine/parametres/parametres.h"

// When people may go from one site to another.
enum class TypeGenreActivation : std::uint8_t { Aucune, ToutMoment, SurPauses };

struct TypeParametresSite {
  struct TypePause {
    bool Activation = false;
    Cardinal Position = 0;  // a place of the day
    bool operator==(const TypePause&) const = default;
  };

  // The mode of the whole set, unlike the bool of the same name in each pause.
  TypeGenreActivation Activation = TypeGenreActivation::Aucune;
  // Initialiser replaces these zero positions with places that fit the length of the day.
  std::array<TypePause, 3> Pauses;
  Integer MaxChangementProf = 3;  // per day
  Integer MaxChangementEleves = 3;

  // True for ToutMoment as well as SurPauses; the next test holds for SurPauses alone.
  bool SitesActifs() const { return Activation != TypeGenreActivation::Aucune; }
  bool SitesActifsSurPause() const { return Activation == TypeGenreActivation::SurPauses; }
  bool operator==(const TypeParametresSite&) const = default;
};

class TParametresSite : public TParametresCX<TypeParametresSite> {
 public:
  explicit TParametresSite(TBaseXiCX& base) : TParametresCX(base, "SIT") {}

  void Initialiser() override;  // the pauses spread over the day

 protected:
  std::string_view Colonnes(ColonnesSQL& colonnes, Cardinal enregistrement) const override;
  void Reglages(FluxReglages& flux, TypeParametresSite& v) const override;
  void Section(FluxParametres& flux, TypeParametresSite& v) const override;
};
