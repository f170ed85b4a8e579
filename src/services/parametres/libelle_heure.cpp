#include "services/interfaces/parametres/libelle_heure.h"

#include "domaine/parametres/temps.h"
#include "regles/numeros.h"
#include "services/planning/journee.h"

namespace {

void VerifierPlacesDuJour(const TBaseXiCX& base, const TCardinalDynArray& places, std::size_t debuts) {
  VerifierContexte(debuts == places.size());
  for (const Cardinal place : places) VerifierDansLaJournee(base, place);
}

template <typename V>
auto ReglageDHeure(TBaseXiCX& base, V TypeInfosHeure::*champ) {
  return [&base, champ](TypePositionPlage position, Cardinal place, const V& valeur) {
    VerifierDansLaJournee(base, place);
    base.LibelleHeure.Modifier([&](auto& heures) { heures.Heure(position, place).*champ = valeur; });
  };
}

void ModifierHoraires(TBaseXiCX& base, const TCardinalDynArray& places, const std::vector<std::string>& debuts,
                      const std::vector<std::string>& fins) {
  VerifierPlacesDuJour(base, places, debuts.size());
  VerifierContexte(fins.size() == places.size());
  base.LibelleHeure.Modifier([&](auto& heures) {
    for (std::size_t i = 0; i < places.size(); ++i) {
      heures.Heure(H_Debut, places[i]).StrHeure = debuts[i];
      heures.Heure(H_Fin, places[i]).StrHeure = fins[i];
    }
  });
}

// An end is that of the place before. Place 0 has none: clients that send it leave no room for one, and so send one end
// less, or one too many.
void ModifierVisibilites(TBaseXiCX& base, bool TypeInfosHeure::*visible, const TCardinalDynArray& places,
                         const std::vector<bool>& debuts, const std::vector<bool>& fins) {
  VerifierPlacesDuJour(base, places, debuts.size());
  const std::size_t decalage = FigureDans(places, 0) ? 1 : 0;
  VerifierContexte(fins.size() == places.size() || fins.size() + decalage == places.size());
  base.LibelleHeure.Modifier([&](auto& heures) {
    for (std::size_t i = 0; i < places.size(); ++i) {
      heures.Heure(H_Debut, places[i]).*visible = debuts[i];
      if (i == 0 || places[i] == 0 || places[i] == base.ParametresTemps->PlacesParJourMoins1()) continue;
      heures.Heure(H_Fin, places[i] - 1).*visible = fins[i - decalage];
    }
  });
}

}  // namespace

void Definir(IServiceLibelleHeure& s, TServiceCX& c) {
  using R = TypeInfosHeure;
  s.ModifierHoraire = ReglageDHeure(c.Base, &R::StrHeure);
  s.ModifierVisibleEcran = ReglageDHeure(c.Base, &R::VisibleEcran);
  s.ModifierVisibleImpression = ReglageDHeure(c.Base, &R::VisibleImpression);
  s.ModifierTableauHoraire = std::bind_front(ModifierHoraires, std::ref(c.Base));
  s.ModifierTableauVisibleEcran = std::bind_front(ModifierVisibilites, std::ref(c.Base), &R::VisibleEcran);
  s.ModifierTableauVisibleImpression = std::bind_front(ModifierVisibilites, std::ref(c.Base), &R::VisibleImpression);
}
