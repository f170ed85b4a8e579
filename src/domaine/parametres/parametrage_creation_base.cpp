/*
 * Applies the choices for a new base in a fixed order: the time grid, the backups, then the
 * settings that depend on the grid.
 */
#include "domaine/parametres/parametrage_creation_base.h"

#include <stdexcept>

#include "domaine/parametres/taches.h"
#include "domaine/parametres/temps.h"

void TSupParametrageCreationBase::Parametrer(TNetBaseCX& netBase) const {
  TBaseXiCX& base = netBase.BaseXiCX();
  base.ParametresTemps.Modifier([&](TypeParametresTemps& v) {
    v.JoursOuvres = JoursOuvres;
    // 10 hours of 2 places give 20. PlacesParHeure reaches the grid only through this product.
    v.PlacesParJour = static_cast<Cardinal>(HeuresParJour) * static_cast<Cardinal>(PlacesParHeure);
    v.HeuresParJour = static_cast<Cardinal>(HeuresParJour);
    // Throwing here leaves the two later steps undone.
    if (!v.CalculerGrille()) throw std::invalid_argument("Grille horaire incorrecte");
  });
  base.ParametresTaches.InitialiserSauvegardes(NomBaseComplet);
  base.InitialiserParametresDeLaGrille();
}

void TSupParametrageCreationBase::Assign(const TSupParametrageCreationBase& source) {
  JoursOuvres = source.JoursOuvres;
  PlacesParHeure = source.PlacesParHeure;
  HeuresParJour = source.HeuresParJour;
}
