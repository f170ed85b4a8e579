#include "regles/web/reglages_saisies.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/parametres/temps.h"
#include "regles/web/http_chaine.h"
#include "types/temps/calendrier.h"

int GetSemaineCourante(const TBaseXiCX& base, TDateTime jour) {
  return TMethodesCalendrier::NumeroSemaine(jour, base.ParametresTemps->PremiereDate);
}

TypeDomaine SemainesOuvertesAuxIndisponibilites(const TBaseXiCX& base, const ParametresPublication& parametres,
                                                TDateTime jour) {
  const CategoriePublication espace = parametres.Categorie("Espace", HttpEspace_Enseignants);
  const TypeDomaine ouvertes = espace.GetDomaine("PeriodeConsultationIndispos");
  if (!espace.GetBoolean("AvecDelaiMinSaisieIndispos")) return ouvertes;
  const Cardinal delai = std::min(espace.GetCardinal("DelaiMinSaisieIndispos"), TypeDomaine::kDerniereSemaine);
  const int derniereFermee = GetSemaineCourante(base, jour) + static_cast<int>(delai);
  return ouvertes - TypeDomaine::Intervalle(1, static_cast<Cardinal>(std::max(derniereFermee, 0)));
}

CategoriePublication ReglagesReservation(const ParametresPublication& parametres) {
  return parametres.Categorie("Espace", HttpEspace_Enseignants).Categorie("ReservationDeSalle");
}

// From the table: services keep no ParametresPublication, and to make one costs half a booking.
bool THttpParametres::AutoriserJourFerieInvalide(const TBaseXiCX& base) {
  using Noeud = TypePublicationSurInternet;
  const TXiPublicationSurInternet& table = base.PublicationSurInternet;
  const auto sous = [&](const Noeud* pere, std::string_view nom, Cardinal indice = 0) {
    return pere ? table.TryGet(table.NumeroArticleDIdentPereNomEtIndice(pere->Ident, nom, indice)) : nullptr;
  };
  const Noeud racine;
  const Noeud* reservation = sous(sous(&racine, "Espace", HttpEspace_Enseignants), "ReservationDeSalle");
  const Noeud* reglage = sous(reservation, "AutoriserJourFerieInvalide");
  return reglage && reglage->TypeVariable == TypeHttpBoolean && THttpChaine::StringToBoolean(reglage->Valeur);
}
