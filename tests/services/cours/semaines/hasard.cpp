#include <random>

#include "tests/services/cours/banc_familles.h"

namespace {

// Whatever is done to the weeks of a few courses, in any order, they stay consistent.
struct SemainesAuHasard : BancFamilles {
  Cardinal tire(std::size_t nombre) { return static_cast<Cardinal>(hasard() % nombre); }
  bool parfois() { return tire(3) == 0; }
  Cardinal parmi(const TCardinalDynArray& numeros) { return numeros[tire(numeros.size())]; }
  TypeDomaine semaines() {
    const Cardinal debut = 1 + tire(10);
    return tire(6) == 0 ? kAnnee : De(debut, debut + tire(5));
  }
  TypeDomaine peutEtre() { return parfois() ? semaines() : TypeDomaine(); }
  Cardinal place() { return 2 * tire(3); }
  Cardinal qui() { return parmi({ada, bob, un, deux, labos, amphi}); }

  void agit(Cardinal cours, Cardinal action) {
    constexpr auto kOption = OOT_AnnulerSiErreur;
    TCardinalDynArray sortie;
    Cardinal n = 0, m = 0;
    switch (action) {
      case 0:
      case 1:
        pose(cours, {tire(8) == 0 ? Impose : Pose, place(), semaines(), {}, kAnnee, parfois()});
        break;
      case 2:
        pose(cours, nulle, semaines(), tire(4) == 0 ? NonPlacable : APoser);
        break;
      case 3:
        s.SupprimerTableau({cours}, semaines(), false, {Impose}, kOption);
        break;
      case 4:
        s.Fractionner(cours, semaines(), 1, n, m), compacte(cours);
        break;
      case 5:
        s.RemplacerRessourcesPourTableau({cours}, sortie, qui(), {qui()}, semaines(), parfois(), kOption);
        break;
      case 6:
        s.ModifierDomaineRessourceNumeroTableau(qui(), {cours}, semaines(), peutEtre(), true, true, false, n, kOption);
        break;
      case 7:
        s.ModifierProprietesPlacementTableau({cours}, true, TypeMobiliteCours(tire(3)), kOption);
        break;
      case 8:
        s.RegrouperCoursSimpleDansCoursPere({cours, parmi(base.Cours.NumerosArticles())}, true, parfois(), false, n);
        break;
      default:
        s.ModifierDomainesTableau({cours}, peutEtre(), peutEtre(), peutEtre(), peutEtre(), parfois(),
                                  parfois() ? static_cast<Integer>(tire(8)) : 0, true, {}, false,
                                  parfois() ? place() : nulle, parfois(), parfois(), kAnnee, sortie, kOption);
    }
  }

  const Cardinal amphi = regroupement({un, deux});
  std::mt19937 hasard{12};
};

TEST_F(SemainesAuHasard, NoOperationLeavesAnAnomaly) {
  c.ModePlacementManuel = true;
  base.Ressource.Modifier(labos, [](auto& r) { r.NombreSalles = 50; });  // a forced placement may overfill a group
  for (int tour = 0; tour < 600; ++tour) {
    if (tour % 60 == 0) {
      for (const Cardinal cours : base.Cours.NumerosArticles()) {
        if (base.Cours.EstVerrouille(cours)) change(cours, [](TypeCours& r) { r.Etat = Pose; });
      }
      s.SupprimerTableau(base.Cours.NumerosArticles(), kAnnee, false, {}, OOT_ContinuerSiErreur);
      ASSERT_EQ(base.Cours.NombreArticles(), 0u);
    }
    while (base.Cours.NombreArticles() < 3) {
      parfois() ? mobile(4, De(1, 10), {bob, labos}) : fixe(De(1, 4 + tire(6)), {ada, un, labos, labos});
    }
    const Cardinal cours = parmi(base.Cours.NumerosArticles()), pere = TRequetesCours::NumeroPere(base, cours);
    const Cardinal action = tire(11);
    const std::string avant = etat(cours) + " de " + etat(pere) + " avec " + presences(cours);
    try {
      agit(cours, action);
    } catch (const EResultat&) {
    }
    ASSERT_EQ(anomalies(), "") << "turn " << tour << ", action " << action << " on " << avant << "\n"
                               << etat(pere) << " avec " << presences(pere);
  }
}

}  // namespace
