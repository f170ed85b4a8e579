#include "regles/web/reglages_saisies.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/parametres/temps.h"
#include "types/temps/calendrier.h"

Cardinal GetSemaineCourante(const TBaseXiCX& base, TDateTime jour) {
  return static_cast<Cardinal>(
      std::max(0, TMethodesCalendrier::NumeroSemaine(jour, base.ParametresTemps->PremiereDate)));
}

TypeDomaine SemainesOuvertesAuxIndisponibilites(const TBaseXiCX& base, const ParametresPublication& parametres,
                                                TDateTime jour) {
  const CategoriePublication espace = parametres.Categorie("Espace", HttpEspace_Enseignants);
  const TypeDomaine ouvertes = espace.GetDomaine("PeriodeConsultationIndispos");
  if (!espace.GetBoolean("AvecDelaiMinSaisieIndispos")) return ouvertes;
  const Cardinal delai = std::min(espace.GetCardinal("DelaiMinSaisieIndispos"), TypeDomaine::kDerniereSemaine);
  return ouvertes - TypeDomaine::Intervalle(1, GetSemaineCourante(base, jour) + delai);
}

CategoriePublication ReglagesReservation(const ParametresPublication& parametres) {
  return parametres.Categorie("Espace", HttpEspace_Enseignants).Categorie("ReservationDeSalle");
}

bool THttpParametres::AutoriserJourFerieInvalide(const ParametresPublication& parametres) {
  return ReglagesReservation(parametres).GetBoolean("AutoriserJourFerieInvalide");
}
