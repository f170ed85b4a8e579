// What only long random runs come across.

#include "regles/verification/verification.h"
#include "services/interfaces/cours/cours.h"
#include "services/interfaces/eleves/eleve.h"
#include "services/interfaces/ressources/professeur.h"
#include "tests/services/banc.h"

namespace {

using Trouvailles = BancEcole;

// refus hands back the text of a refusal, and an empty text means the call went through. Number 0
// must therefore give some text.
TEST_F(Trouvailles, DeletingAnArticleThatIsNotThereIsRefused) {
  EXPECT_NE(refus([&] { return distant<IServiceProfesseur>().SupprimerProtectionNumero(0); }), "");
}

// The record is a full copy of a stored teacher with only NumeroCivilite set to 0, so that one
// field is what the refusal has to come from.
TEST_F(Trouvailles, ATeacherWhoCouldNotBeStoredIsRefused) {
  const Cardinal numero = base.Ressource.Filtrer(&TypeRessource::Genre, TypeGenreRessource::Professeur).back();
  TypeRessource professeur = base.Ressource.Get(numero);
  professeur.NumeroCivilite = 0;
  EXPECT_NE(refus([&] { return service<IServiceProfesseur>().Modifier(numero, professeur); }), "");
}

// The model is set to AccesProtege directly in the base, and the chosen course has Proprietaire 0.
// Applying the model must not carry that protection over as it stands, since AnomaliesDuCours
// would then have something to list.
TEST_F(Trouvailles, AModelLeavesNoCourseProtectedWithoutAnOwner) {
  const Cardinal modele = base.ModeleCours.NumerosArticles().back();
  base.ModeleCours.Modifier(modele, [](auto& r) { r.ProtectionCours = TypeProtectionAcces::AccesProtege; });
  const Cardinal cours = base.Cours.Filtrer([](const TypeCours& r) { return r.Proprietaire == 0; }).front();
  service<IServiceCours>().AppliquerModeleCours(cours, modele, TypeDomaine::Complet(), false, false);
  EXPECT_THAT(AnomaliesDuCours(base, cours), testing::IsEmpty());
}

// The student is deleted first, then number 0 stops the call with an exception. The first deletion
// stands, so the class must be counted again on the way out: with 25 students before,
// EffectifCalcule has to read 24.
TEST_F(Trouvailles, ADeletionOfStudentsThatIsStoppedStillCountsTheirClassAgain) {
  const Cardinal eleve = base.Eleve.NumerosArticles().back();
  const Cardinal classe = base.RelationRessourceEleve.ListeClassesDeLEleve(eleve).at(0);
  const Cardinal avant = base.Ressource.Get(classe).EffectifCalcule;
  EXPECT_THROW(service<IServiceEleve>().SupprimerTableau({eleve, 0}, kAnnulerSiErreur), EResultat);
  EXPECT_EQ(base.Ressource.Get(classe).EffectifCalcule, avant - 1);
}

TEST_F(Trouvailles, ACallWhoseElementsAllFailCompactsNothing) {
  const IServiceCours& s = service<IServiceCours>();
  const auto scindable = [](const TypeCours& r) {
    return r.ParenteCours == TypeParenteCours::CoursSimple && r.DomaineCours.NombreSemaines() > 3;
  };
  // Only a simple course of more than three weeks is taken, so that cutting off its last week
  // leaves a remainder and makes it a parent.
  const Cardinal cours = base.Cours.Filtrer(scindable).at(0);
  Cardinal dans = 0, hors = 0;
  s.Fractionner(cours, TypeDomaine::Semaine(base.Cours.Get(cours).DomaineCours.DerniereSemaine()), 0, dans, hors);
  ASSERT_TRUE(base.Cours.EstPere(cours));
  // Without this right the only element fails, and ContinuerSiErreur still carries the call to its
  // end. It must then answer with a refusal although no deletion succeeded.
  utilisateur.Refuses = {TypeDroit::SuppressionDeCours};
  EXPECT_NE(refus([&] {
              return s.SupprimerTableau({dans}, TypeDomaine::Complet(), false, {},
                                        TypeOptionOperationTableau::OOT_ContinuerSiErreur);
            }),
            "");
}

// An accepted change must leave base and copy equal, so whatever is stored for these two fields
// has to be what the copy reads too.
TEST_F(Trouvailles, AWholeResourceIsKeptAsItsCopiesReadIt) {
  const Cardinal numero = base.Ressource.Filtrer(&TypeRessource::Genre, TypeGenreRessource::Professeur).back();
  TypeRessource professeur = base.Ressource.Get(numero);
  professeur.HorsEnseignement = true;
  professeur.Telephone.Portable.Indicatif = "+33";
  EXPECT_EQ(TexteComplet(service<IServiceProfesseur>().Modifier(numero, professeur)), "");
  EXPECT_TRUE(copieEgale());
}

TEST_F(Trouvailles, ALetterForgetsARoomThatItNamedAsATeacher) {
  const Cardinal salle = base.Ressource.Creer(TypeGenreRessource::Salle, [](auto& r) { r.Nom = "Annexe"; });
  const Cardinal lettre = base.LettreEnvoyee.NumerosArticles().at(0);
  // The letter says its target is a teacher while the number is that of a room. Deleting the room
  // must clear NumeroCible all the same, going by the number and not by GenreCible.
  base.LettreEnvoyee.Modifier(lettre, [&](auto& r) {
    r.GenreCible = GIM_Enseignant;
    r.NumeroCible = salle;
  });
  EXPECT_EQ(TexteComplet(service<IServiceRessource>().Supprimer(salle)), "");
  EXPECT_EQ(base.LettreEnvoyee.Get(lettre).NumeroCible, 0u);
}

}  // namespace
