#include "domaine/parametres/temps.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "moteur/netbase/exceptions_net.h"
#include "types/semaines/methodes_domaine.h"

bool TypeParametresTemps::CalculerGrille() {
  if (PlacesParJour < 1 || PlacesParJour > kPlacesParJourMax || HeuresParJour < 1 || JoursOuvres.Count() < 1)
    return false;
  PlacesParHeure = std::max(1u, PlacesParJour / HeuresParJour);
  PlacesParSemaine = NONPLACE = JoursOuvres.Count() * PlacesParJour;
  return true;
}

void TParametresTemps::Initialiser() {
  const TDateTime maintenant = Maintenant();
  FValeurs = {.PremiereDate = LundiDe(maintenant), .JoursOuvres = FValeurs.JoursOuvres, .DateMajSMS = maintenant};
  FValeurs.CalculerGrille();
}

void TParametresTemps::Reglages(FluxReglages& flux, TypeParametresTemps& v) const {
  flux(0, v.PremiereDate);
  flux(1, v.DomaineVerrouillage);
  flux(2, v.ClotureAutomatique);
  flux(3, v.DateMajSMS);
  flux(4, v.PlacesParJour);
  flux(5, v.HeuresParJour);
}

void TParametresTemps::Section(FluxParametres& flux, TypeParametresTemps& v) const {
  Cardinal jours = v.JoursOuvres.EnCardinal();
  flux(v.PremiereDate, v.DomaineVerrouillage, v.ClotureAutomatique, jours, v.DateMajSMS);
  v.JoursOuvres = TJoursOuvres::DepuisCardinal(jours);
  if (flux.Avant({8, 0, 0})) {
    v.PlacesParJour = flux.AncienneGrille.PlacesParJour;
    v.HeuresParJour = flux.AncienneGrille.HeuresParJour;
  } else {
    flux(v.PlacesParJour, v.HeuresParJour);
  }
  if (!v.CalculerGrille()) Lever<EExceptionLectureFichier>("Grille horaire incorrecte");
  if (flux.EnLecture() && FBase.ConversionGrille) FBase.ConversionGrille->Remplacer(v);
}
