/*
 * Carries the choices made for a new base into its settings: first the working days and day
 * length, then the backups, and last the settings of the grid.
 */
#include "domaine/parametragecreationbase.h"

#include "domaine/parametrestaches.h"
#include "domaine/parametrestemps.h"

void TSupParametrageCreationBase::Parametrer(TNetBaseCX& netBase) const {
  TBaseXiCX& base = netBase.BaseXiCX();
  base.ParametresTemps.Modifier([&](TypeParametresTemps& v) {
    v.JoursOuvres = JoursOuvres;
    // The cast drops any fraction: 10 hours of 4 places make 40 places.
    v.PlacesParJour = static_cast<Cardinal>(HeuresParJour * PlacesParHeure);
    v.HeuresParJour = static_cast<Cardinal>(HeuresParJour);
  });
  base.ParametresTaches.InitialiserSauvegardes(NomBaseComplet);
  base.InitialiserParametresDeLaGrille();
}

// NomBaseComplet is not copied.
void TSupParametrageCreationBase::Assign(const TSupParametrageCreationBase& source) {
  JoursOuvres = source.JoursOuvres;
  PlacesParHeure = source.PlacesParHeure;
  HeuresParJour = source.HeuresParJour;
}
