// What only long random runs come across.

#include "regles/verification/verification.h"
#include "services/interfaces/cours/cours.h"
#include "services/interfaces/ressources/professeur.h"
#include "tests/services/banc.h"

namespace {

using Trouvailles = BancEcole;

TEST_F(Trouvailles, DeletingAnArticleThatIsNotThereIsRefused) {
  EXPECT_NE(refus([&] { return distant<IServiceProfesseur>().SupprimerProtectionNumero(0); }), "");
}

TEST_F(Trouvailles, ATeacherWhoCouldNotBeStoredIsRefused) {
  const Cardinal numero = base.Ressource.Filtrer(&TypeRessource::Genre, TypeGenreRessource::Professeur).back();
  TypeRessource professeur = base.Ressource.Get(numero);
  professeur.NumeroCivilite = 0;
  EXPECT_NE(refus([&] { return service<IServiceProfesseur>().Modifier(numero, professeur); }), "");
}

TEST_F(Trouvailles, AModelLeavesNoCourseProtectedWithoutAnOwner) {
  const Cardinal modele = base.ModeleCours.NumerosArticles().back();
  base.ModeleCours.Modifier(modele, [](auto& r) { r.ProtectionCours = TypeProtectionAcces::AccesProtege; });
  const Cardinal cours = base.Cours.Filtrer([](const TypeCours& r) { return r.Proprietaire == 0; }).front();
  service<IServiceCours>().AppliquerModeleCours(cours, modele, TypeDomaine::Complet(), false, false);
  EXPECT_THAT(AnomaliesDuCours(base, cours), testing::IsEmpty());
}

}  // namespace
