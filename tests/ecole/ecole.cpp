/*
 * Generates a demonstration school in a temporary folder, in a small and a large size, and checks
 * that it is a believable and consistent base. One test writes it to disk, reads it into a second
 * base and compares the bytes; the others examine the generated base in memory. They look at files
 * and colours, timetable clashes, a public holiday, the consistency rules and the relations
 * between rows. Each test generates its own school, and all start on the same Monday because weeks
 * are counted from it.
 */
#include "ecole.h"

#include <gmock/gmock.h>

#include <map>
#include <set>

#include "application/information_application.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/cours/relation_matieres.h"
#include "domaine/cursus/matiere_cursus.h"
#include "domaine/cursus/relation_cursus_module.h"
#include "domaine/documents/fichier_externe.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/relation_ressources.h"
#include "moteur/fichiers/formats.h"
#include "moteur/moteur.h"
#include "plateforme/fichiers/fichiers.h"
#include "regles/cours/effectifs.h"
#include "regles/ressources/ressources.h"
#include "regles/verification/tests_base.h"
#include "regles/verification/verification.h"

namespace {

constexpr TDateTime kLundi(45537);

// The small one, and the large one: true.
struct EcoleDeDemonstration : testing::TestWithParam<bool> {
  // The process number keeps test processes that run at the same time out of each other's folder,
  // which the destructor deletes.
  EcoleDeDemonstration() : dossier(std::filesystem::path(testing::TempDir()) / ("ecole" + std::to_string(getpid()))) {
    DeclarerClassesMoteur();
    std::filesystem::create_directories(dossier);
  }
  ~EcoleDeDemonstration() override { std::filesystem::remove_all(dossier); }
  // Each call replaces Ecole.cmx, so the file on disk is that of the latest seed.
  Octets Image(std::uint64_t graine) const {
    Ecole({.Grande = GetParam(), .Graine = graine, .PremiereDate = kLundi}, dossier / "Ecole.cmx").Ecrire();
    return LireFichier(dossier / "Ecole.cmx");
  }
  std::filesystem::path dossier;
};

TEST_P(EcoleDeDemonstration, IsReadAgainAndEveryReferenceHolds) {
  const Octets image = Image(1);
  if (!GetParam()) {
    // Seed 2 must come before the second run of seed 1: the file read below has to be the one that
    // image holds.
    EXPECT_TRUE(Image(2) != image);
    EXPECT_TRUE(Image(1) == image);
  }
  TBaseXiCX xi(0);
  // The image is written back below and compared byte for byte, so it is written in the version of
  // the application.
  TNetBaseCX net(xi,
                 {.VersionEcriture = GetInformationApplicationCX().Version, .Formats = &ListeNetFormatterClassCX()});
  EXPECT_EQ(net.LireBaseDepuisFichiers(dossier / "Ecole.cmx", {.Strategies = {GOF_LectureSeule}}), nullptr);
  for (const auto& table : xi.Tables()) {
    EXPECT_NE(table->NombreArticles(), 0u) << table->NomClasse();
    for (const Cardinal numero : table->Numeros()) {
      ASSERT_TRUE(table->ListeReferencesInvalides(table->Contenu(numero)).empty()) << table->NomClasse() << numero;
    }
  }
  Octets reecrite;
  EXPECT_EQ(net.ControleBase().EcrireImage(reecrite), nullptr);
  EXPECT_TRUE(reecrite == image);
  // At most an eighth more than needed: for an image of 800 bytes the capacity must stay below
  // 900.
  EXPECT_LT(reecrite.capacity(), image.size() / 8 * 9) << "its room grew step by step";
}

TEST_P(EcoleDeDemonstration, HasItsFilesBesideItAndAColourForEachSubject) {
  const Ecole ecole({.Grande = GetParam(), .PremiereDate = kLundi}, dossier / "Ecole.cmx");
  std::set<TColor> couleurs;
  for (const Cardinal numero : ecole.Xi.Matiere.Numeros()) couleurs.insert(ecole.Xi.Matiere.Get(numero).CouleurMatiere);
  // Two subjects share grey, so n subjects give at least n - 1 colours.
  EXPECT_GE(couleurs.size() + 1, ecole.Xi.Matiere.NombreArticles());  // the two that are no real subjects are grey
  const TXiFichierExterne& fichiers = ecole.Xi.FichierExterne;
  EXPECT_EQ(fichiers.NombreArticles(), GetParam() ? 700u : 5u);
  for (const Cardinal numero : fichiers.Numeros()) EXPECT_TRUE(fichiers.GetStream(numero).starts_with("%PDF"));
}

TEST_P(EcoleDeDemonstration, HasNobodyAndNoRoomTwiceInASlot) {
  const Ecole ecole({.Grande = GetParam(), .PremiereDate = kLundi}, dossier / "Ecole.cmx");
  const TBaseXiCX& xi = ecole.Xi;
  const Cardinal places = xi.ParametresTemps->PlacesParSemaine;
  // One flag for each resource, week and place, in a flat array. Resources count from 1, hence the
  // extra one, and 53 leaves room for weeks 0 to 52. With 120 places, resource 2 in week 3 at
  // place 5 is (2 x 53 + 3) x 120 + 5 = 13085.
  std::vector<bool> pris(std::size_t{xi.Ressource.NombreArticles() + 1} * 53 * places);
  const auto occuper = [&](Cardinal ressource, TypeDomaine semaines, const TypeCours& cours) {
    for (const Cardinal semaine : semaines) {
      for (Cardinal place = cours.Place; place < cours.Place + cours.Duree; ++place) {
        // For a vector of bool, auto gives a proxy and not a copy, so the assignment below marks
        // the slot in pris. The flag is true once the slot is taken.
        auto libre = pris[(std::size_t{ressource} * 53 + semaine) * places + place];
        ASSERT_FALSE(libre) << xi.Ressource.Get(ressource).Nom << ", week " << semaine << ", place " << place;
        libre = true;
      }
    }
  };
  for (const Cardinal numero : xi.Cours.Numeros()) {
    const TypeCours& cours = xi.Cours.Get(numero);
    if (!cours.EstPlace() || cours.EstPere()) continue;
    for (const Cardinal relation : xi.RelationCours.RelationsDuCours(numero)) {
      const auto& [ident, ressource, c, genre, persistance, semaines] = xi.RelationCours.Get(relation);
      occuper(ressource, semaines & cours.DomaineCours, cours);
      // A lesson for a whole class also occupies the resources linked to it, so it clashes with a
      // lesson given to one of them. The class itself is skipped when it is among its own links:
      // marking it twice would look like a clash.
      if (genre == TypeGenreRessource::Classe) {
        for (const Cardinal lien :
             xi.RelationRessources.FIndexParGenre1Ressource1Genre2EtRessource2.Egaux(genre, ressource)) {
          const Cardinal partie = xi.RelationRessources.Get(lien).NumeroRessource2;
          if (partie != ressource) occuper(partie, semaines & cours.DomaineCours, cours);
        }
      }
      // A failed ASSERT leaves only the lambda, so the loops have to be stopped here.
      if (HasFatalFailure()) return;
    }
  }
}

TEST_P(EcoleDeDemonstration, HasNoLessonOnNewYearsDay) {
  const Ecole ecole({.Grande = GetParam(), .PremiereDate = kLundi}, dossier / "Ecole.cmx");
  // Week 1 starts on the first Monday, 2 September; 17 weeks or 119 days later comes Monday 30
  // December, and day 2, counted from 0, is the Wednesday.
  constexpr Cardinal kSemaine = 18, kMercredi = 2;  // 1 January 2025
  for (const Cardinal numero : ecole.Xi.Cours.Numeros()) {
    const TypeCours& cours = ecole.Xi.Cours.Get(numero);
    if (cours.Place / ecole.Xi.ParametresTemps->PlacesParJour != kMercredi) continue;
    ASSERT_FALSE(cours.DomaineCours.Contient(kSemaine)) << numero;
  }
}

TEST_P(EcoleDeDemonstration, PassesEveryConsistencyTest) {
  const Ecole ecole({.Grande = GetParam(), .PremiereDate = kLundi}, dossier / "Ecole.cmx");
  std::map<std::string_view, std::string> exemples;  // one of each motive
  for (const Anomalie& anomalie : AnomaliesDeLaBase(ecole.Xi))
    exemples.try_emplace(anomalie.Motif, anomalie.Description());
  EXPECT_THAT(exemples, testing::IsEmpty());
  EXPECT_EQ(RetouchesSansCause(ecole.Xi).size(), 0u);
}

TEST_P(EcoleDeDemonstration, CouldHaveBeenMadeThroughTheServices) {
  const Ecole ecole({.Grande = GetParam(), .PremiereDate = kLundi}, dossier / "Ecole.cmx");
  const TBaseXiCX& xi = ecole.Xi;
  for (const Cardinal groupe : xi.Ressource.NumerosArticlesDeGenre(TypeGenreRessource::Groupe, false)) {
    Cardinal effectif = 0;
    for (const Cardinal classe : TGroupe::ListeComposantesDeGroupeNumero(xi, groupe)) {
      effectif += EffectifRessource(xi, classe);
    }
    EXPECT_EQ(xi.Ressource.Get(groupe).EffectifCalcule, effectif);
  }
  for (const Cardinal numero : xi.RelationMatieres.Numeros()) {
    const auto& [ident, matiere1, matiere2] = xi.RelationMatieres.Get(numero);
    // The relation goes both ways and is stored as two rows: for each pair the reversed pair must
    // exist too.
    EXPECT_NE(xi.RelationMatieres.NumeroArticleDeMatiere1EtMatiere2(matiere2, matiere1), 0u);
  }
  std::set<std::pair<Cardinal, Cardinal>> enseignees;
  // Label 0 counts as used from the start, so a subject attached directly to a curriculum without
  // a label fails as well.
  std::set<Cardinal> libelles = {0};
  for (const Cardinal numero : xi.MatiereCursus.Numeros()) {
    const TypeMatiereCursus& matiere = xi.MatiereCursus.Get(numero);
    const bool directe = matiere.GenreApport == TypeGenreApport::ApportCursus;
    // A subject reaches a curriculum directly or through a module, which may belong to several.
    // Both routes feed the same set, so a subject that arrives by both is found.
    for (const Cardinal cursus : directe ? TCardinalDynArray{matiere.NumeroElement}
                                         : xi.RelationCursusModule.NumerosCursusDeModuleNumero(matiere.NumeroElement)) {
      EXPECT_TRUE(enseignees.emplace(cursus, matiere.NumeroMatiere).second) << "a subject twice in " << cursus;
    }
    if (directe) EXPECT_TRUE(libelles.insert(matiere.NumeroLibelle).second) << "a label in two curricula";
  }
}

INSTANTIATE_TEST_SUITE_P(Tailles, EcoleDeDemonstration, testing::Bool(),
                         [](const auto& info) { return info.param ? "Grande" : "Petite"; });

}  // namespace
