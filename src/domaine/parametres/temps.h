#pragma once

#include "domaine/parametres/parametres.h"
#include "domaine/temps/jours_ouvres.h"
#include "types/semaines/domaine.h"

// The shape of every timetable: 52 weeks from a Monday on, their working days, the places of a day. Places are numbered
// through the week from 0 on, working day after working day.
struct TypeParametresTemps {
  static constexpr Cardinal kPlacesParJourMax = 144;  // the hour labels have no more

  TDateTime PremiereDate;
  TypeDomaine DomaineVerrouillage;
  bool ClotureAutomatique = false;
  TJoursOuvres JoursOuvres;
  TDateTime DateMajSMS;
  Cardinal PlacesParJour = 20;
  Cardinal HeuresParJour = 10;

  // These follow from the values above: CalculerGrille.
  Cardinal PlacesParHeure = 2;
  Cardinal PlacesParSemaine = 120;
  Cardinal NONPLACE = 120;  // in the place of a course that has none

  Cardinal PlacesParJourMoins1() const { return PlacesParJour - 1; }
  Cardinal PlacesParSemaineMoins1() const { return PlacesParSemaine - 1; }
  Cardinal BitsetsParSemaineMoins1() const { return PlacesParSemaine / 32; }
  Cardinal BitsetsParSemaine() const { return BitsetsParSemaineMoins1() + 1; }
  TDateTime DerniereDate() const { return PremiereDate + 364; }

  // False for no place, no hour, no working day, or more places than there are labels: nothing fits such a grid.
  bool CalculerGrille();
  bool operator==(const TypeParametresTemps&) const = default;
};

// base.ParametresTemps->PlacesParJour
class TParametresTemps : public TParametresCX<TypeParametresTemps> {
 public:
  explicit TParametresTemps(TBaseXiCX& base) : TParametresCX(base, "TPS") {}

  void Initialiser() override;  // keeps the working days

 protected:
  std::string_view Colonnes(ColonnesSQL& colonnes, Cardinal enregistrement) const override;
  void Reglages(FluxReglages& flux, TypeParametresTemps& v) const override;
  void Section(FluxParametres& flux, TypeParametresTemps& v) const override;
  bool Accepter(TypeParametresTemps& v) const override { return v.CalculerGrille(); }
};
