/*
 * Decides whether a town, a country or a province is still in use by looking up its number in the
 * tables that refer to it; one match is enough to keep it.
 */
#include "regles/ressources/adresses.h"

#include "domaine/base_xi.h"
#include "domaine/eleves/eleve.h"
#include "domaine/eleves/responsable.h"
#include "domaine/referentiel/lieu.h"
#include "domaine/ressources/ressource.h"

namespace {

// Takes a generic lambda because the three tables have different types: each must offer the lookup
// that the lambda calls, under the same name. A new table with addresses has to be added here.
template <typename Habitants>
bool PersonneNHabite(const TBaseXiCX& base, Habitants habitants) {
  return habitants(base.Eleve).empty() && habitants(base.Responsable).empty() && habitants(base.Ressource).empty();
}

}  // namespace

bool TRequetesLieu::EstSupprimable(const TBaseXiCX& base, Cardinal lieu) {
  return base.Eleve.NumerosArticlesDeLieuNaissanceNumero(lieu).empty() &&
         PersonneNHabite(base, [=](const auto& table) { return table.NumerosArticlesDeVilleAdresseNumero(lieu); });
}

bool TRequetesPays::EstSupprimable(const TBaseXiCX& base, Cardinal pays) {
  return base.Eleve.NumerosArticlesDeNationaliteNaissanceNumero(pays).empty() &&
         PersonneNHabite(base, [=](const auto& table) { return table.NumerosArticlesDePaysAdresseNumero(pays); }) &&
         base.Lieu.NumerosArticlesDePaysNumero(pays).empty();
}

bool TRequetesProvince::EstSupprimable(const TBaseXiCX& base, Cardinal province) {
  return PersonneNHabite(base,
                         [=](const auto& table) { return table.NumerosArticlesDeProvinceAdresseNumero(province); });
}
