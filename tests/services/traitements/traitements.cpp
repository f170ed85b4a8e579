/*
 * Tests functions that work directly on a base and answer with a boolean or a number where the
 * services would throw or return a result. Each test makes accepted and refused calls or checks
 * the effect of one call, then reads the base. Some calls go through copie and others through
 * base, which shows whether a change travels between the two or stays local.
 */
#include "services/traitements/traitements.h"

#include "regles/occupation/grilles.h"
#include "services/reservations/extraction.h"
#include "tests/services/cours/banc_proprietes.h"

namespace {

using Traitements = BancProprietes;

TEST_F(Traitements, AnErrorThrownOrAnsweredIsFalse) {
  const Cardinal matiere = base.Matiere.FNumeroArticleVide;
  // A duration of 0 is refused, and the refusal comes back as the number 0 instead of an
  // exception.
  EXPECT_EQ(TraitementCreerCoursRessources(base, matiere, 0, std::array{ada}, De(1, 4), true), 0u);
  const Cardinal cours = TraitementCreerCoursRessources(base, matiere, 2, std::array{ada, un}, De(1, 4), true);
  EXPECT_EQ(presences(cours), "Ada[1..4] Un[1..4]");
  Cardinal dans = 0, hors = 0;
  EXPECT_FALSE(TraitementFractionnerCours(base, cours, kAnnee, 4, dans, hors));
  EXPECT_TRUE(TraitementFractionnerCours(base, cours, De(1, 2), 2, dans, hors));
  // Compacting a part answers the number of the course that was split. For an unknown number the
  // answer is that same number, so 999 comes back as it went in.
  EXPECT_EQ(TraitementCompacterCours(base, dans), cours);
  EXPECT_EQ(TraitementCompacterCours(base, 999), 999u);
  pose(cours, 0, kAnnee, Impose);
  EXPECT_FALSE(TraitementSupprimerCours(base, cours, kAnnee, {Impose}));
  // Set through copie and read in base: the setting has to reach the other side. For the kind TD
  // it is stored as the maximum for students.
  EXPECT_TRUE(TSites::SetMaxChangements(copie, TypeGenreRessource::TD, 3));
  EXPECT_EQ(base.ParametresSite->MaxChangementEleves, 3);
}

TEST_F(Traitements, PlacesBecomeRunsThatReplaceTheOldOnes) {
  const Cardinal cours = fixe(De(1, 4), {ada});
  s.AjouterDisponibilite(cours, 50, 60, kAnnee, GRVoeu);
  // Bits 0, 1 and 3 are set, which makes the runs 0 to 1 and 3 to 3, hence the ends 1 and 3. The
  // earlier run from 50 to 60, of the same kind, is gone.
  EXPECT_TRUE(EnregistrerDisponibilitesCours(base, cours, {0b1011}, GRVoeu, kAnnee));
  EXPECT_THAT(base.DisponibiliteCours.FIndexParNumeroArticleEtGenre.Extraire(&TypeDisponibilite::PlaceFin, cours),
              testing::UnorderedElementsAre(1, 3));
}

TEST_F(Traitements, PlacesOfTheOldGridAreConvertedOrDropped) {
  const Cardinal cours = fixe(De(1, 4), {ada});
  TypeParametresTemps ancienne = *base.ParametresTemps;
  // The old grid has 48 places for 12 hours, so 4 places an hour. Saturday, the sixth day, starts
  // at 5 times 48, which is 240.
  ancienne.PlacesParJour = 48;
  ancienne.HeuresParJour = 12;
  ancienne.CalculerGrille();
  TypeOccupation places = CreerOccupation(ancienne);
  // Monday's second hour, an hour that the new day lacks, and the first hour of Saturday.
  for (const Cardinal place : {4, 5, 6, 7, 44, 45, 240, 241, 242, 243}) TMethodesBitSet::IncludeBit(place, places);
  // The conversion applies between emplace and reset, so the reading that follows uses the places
  // of the current grid.
  base.ConversionGrille.emplace(*base.ParametresTemps).Remplacer(ancienne);
  EXPECT_TRUE(EnregistrerDisponibilitesCours(base, cours, places, GRVoeu, De(1, 4)));
  base.ConversionGrille.reset();
  // The second hour of Monday, 4 to 7, becomes places 2 and 3. Saturday begins at bit 4 of the
  // fourth word, 96 + 4 = 100, or five days of 20 places. Places 44 and 45 belonged to the twelfth
  // hour and have no equivalent, so they are dropped.
  EXPECT_EQ(OccupationDesDisponibilitesCours(base, cours, GRVoeu), (TypeOccupation{0b1100, 0, 0, 0b11 << 4}));
}

TEST_F(Traitements, DeletionsGoOnPastWhatIsRefused) {
  IResultat bilan;
  EXPECT_TRUE(SupprimerRessourcesTableau(base, {}, &bilan));
  const Cardinal vide = base.Ressource.GetNumeroArticleVide(TypeGenreRessource::Professeur);
  // The default teacher comes first and is refused, but bob is deleted all the same. The answer is
  // false as soon as one deletion fails, and bilan holds the reason.
  EXPECT_FALSE(SupprimerRessourcesTableau(base, {vide, bob}, &bilan));
  ASSERT_NE(bilan, nullptr);
  EXPECT_THAT(TexteComplet(bilan), testing::HasSubstr("article par défaut"));
  EXPECT_TRUE(base.Ressource.Existe(vide));
  EXPECT_FALSE(base.Ressource.Existe(bob));

  const Cardinal famille = base.Famille.Creer([](auto& r) { r.Nom = "Grade", r.Genres = {GF_Professeurs}; });
  const Cardinal rubrique = base.SousFamille.Creer([&](auto& r) {
    r.Nom = "Agrégé";
    r.NumeroFamille = famille;
  });
  const Cardinal relation = base.RelationFamille.Creer([&](auto& r) {
    r.NumeroElement = ada;
    r.GenreFamille = GF_Professeurs;
    r.NumeroFamille = famille;
    r.NumeroSousFamille = rubrique;
  });
  EXPECT_TRUE(SupprimerTableauRelationsFamille(base, {relation}));
  EXPECT_FALSE(base.RelationFamille.Existe(relation));
}

TEST_F(Traitements, ModifiedWeeksComeAndGo) {
  EXPECT_TRUE(MettreAJourDomaineModifieRessource(base, ada, false, kAnnee));
  // With true the weeks are added, with false they are removed. The year is cleared first, so week
  // 2 alone is left.
  EXPECT_TRUE(MettreAJourDomaineModifieRessource(base, ada, true, De(2, 2)));
  EXPECT_FALSE(MettreAJourDomaineModifieRessource(base, 999, true, De(2, 2)));
  EXPECT_EQ(base.Ressource.Get(ada).DomaineModifie, De(2, 2));
}

TEST_F(Traitements, ALongNameOfASiteIsCut) {
  // Names of 40 letters are cut to 30 without a refusal, on creation as well as on renaming.
  const Cardinal site = TraitementCreerSite(base, std::string(40, 'a'), 0);
  EXPECT_EQ(base.Site.GetNom(site), std::string(30, 'a'));
  EXPECT_TRUE(TraitementModifierNomSite(base, site, std::string(40, 'b')));
  EXPECT_EQ(base.Site.GetNom(site), std::string(30, 'b'));
}

TEST_F(Traitements, OnlyThisCopyKnowsWhichRequestsAreOnDisplay) {
  const Cardinal demande = base.DemandeReservation.Creer([&](auto& r) {
    r.NumeroDemandeur = ada;
    r.DomaineDemande = De(1, 2);
  });
  // The request is taken off display in base alone: base now lists it among those not shown, while
  // copie still has it among those shown.
  TDemandeReservation::ExtraireListeNumero(base, {demande}, false);
  EXPECT_THAT(base.DemandeReservation.ListeDemandeReservation(false, {tdrDemandeAttente}, kAnnee),
              testing::ElementsAre(demande));
  EXPECT_EQ(copie.DemandeReservation.ListeDemandeReservation(true, {tdrDemandeAttente}, kAnnee).size(), 1u);
}

TEST_F(Traitements, TheNearestStatusBecomesTheOnlyDefault) {
  const Cardinal statut = base.StatutProfesseur.Creer([](auto& r) {
    r.Nom = "Moitié";
    r.Quotite = 900;
    r.T1 = 100;
  });
  EXPECT_FALSE(DefinirStatutProfesseurParDefautParCoefficient(copie, 0));
  // The coefficient is passed multiplied by 10000. The status found becomes the default and the
  // previous one loses the mark, since the filter returns a single number; a coefficient of 0 is
  // refused.
  EXPECT_TRUE(
      DefinirStatutProfesseurParDefautParCoefficient(copie, base.StatutProfesseur.ValeurCoefficient(statut) * 10000));
  EXPECT_EQ(base.StatutProfesseur.Filtrer(&TypeStatutProfesseur::Defaut, true), TCardinalDynArray{statut});
}

}  // namespace
