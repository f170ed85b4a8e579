#include "regles/cours/effectifs.h"

#include "domaine/parametres/configuration.h"
#include "tests/regles/ecole.h"

namespace {

using Effectifs = Ecole;

TEST_F(Effectifs, AreEnteredOrCountedByKindAndByTwoSettings) {
  const Cardinal l1 = classe("L1"), amphi = groupe("Amphi", {l1}), martin = professeur("Martin");
  for (const Cardinal ressource : {l1, amphi, martin}) {
    modifie(base.Ressource, ressource, [](auto& r) {
      r.EffectifSaisi = 10;
      r.EffectifCalcule = 7;
    });
  }
  struct Cas {
    bool ParEleves, Gere;
    Cardinal Classe, Groupe;
  };
  for (const Cas& cas : {Cas{true, true, 7, 7}, {true, false, 10, 10}, {false, true, 10, 7}, {false, false, 10, 10}}) {
    base.ParametresConfiguration.Modifier([&](auto& r) {
      r.GestionParEleves = cas.ParEleves;
      r.GestionEffectif = cas.Gere;
    });
    EXPECT_EQ(EffectifRessource(base, l1), cas.Classe) << cas.ParEleves << cas.Gere;
    EXPECT_EQ(EffectifRessource(base, amphi), cas.Groupe) << cas.ParEleves << cas.Gere;
    EXPECT_EQ(EffectifRessource(base, martin), 10u);
  }
}

}  // namespace
