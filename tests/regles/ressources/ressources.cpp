/*
 * Checks the lookups that start from a resource and return what hangs on it: parts and groups,
 * rooms and their sites, logins, refused weeks, partition colours, headings, students and
 * addresses. The tests add a few records to the base of the fixture and compare the numbers that
 * come back, often with their order. Many cases pin down what a lookup answers when nothing fits:
 * 0, an empty list, the resource itself or an exception, depending on the function.
 */
#include "regles/ressources/ressources.h"

#include "regles/planning/sites.h"
#include "regles/ressources/adresses.h"
#include "regles/ressources/classes.h"
#include "regles/ressources/eleves.h"
#include "regles/ressources/familles.h"
#include "tests/regles/diplomes.h"

namespace {

TEST_F(Diplomes, PartsAreListedWithThoseThatAreLinked) {
  using TRequetesRessources::ListePartiesDeRessourceNumero, TRequetesRessources::Parties;
  relie(td1, latin);
  relie(autre, td1);
  // This link joins a whole class to a part of another one, so autre is reached from premiere as
  // well as from td1.
  relie(premiere, autre);
  const Cardinal ensemble = groupe("Ensemble", {td1, seconde});

  EXPECT_THAT(ListePartiesDeRessourceNumero(base, td1, Parties::DuDiplome), ElementsAre(td1, latin));
  EXPECT_THAT(ListePartiesDeRessourceNumero(base, td1, Parties::Elargies), ElementsAre(td1, latin, autre));
  EXPECT_THAT(ListePartiesDeRessourceNumero(base, premiere, Parties::DuDiplome), ElementsAre(td1, td2, latin));
  EXPECT_THAT(ListePartiesDeRessourceNumero(base, premiere, Parties::Elargies), ElementsAre(td1, td2, latin, autre));
  // A group yields its components alone: latin, though linked to td1, is not followed, and the
  // order is not the one given to groupe.
  EXPECT_THAT(ListePartiesDeRessourceNumero(base, ensemble, Parties::DuDiplome), ElementsAre(seconde, td1));
  EXPECT_THAT(ListePartiesDeRessourceNumero(base, professeur("Martin"), Parties::Elargies), IsEmpty());
  EXPECT_THAT(ListeRessourcesLieesParLiensPartie(base, td1, Meres::UneAutre), ElementsAre(autre));
  EXPECT_THAT(ListeRessourcesDeGenreContenantRessource(base, td1, Groupe), ElementsAre(ensemble));
  EXPECT_THAT(TGroupe::ListeComposantesDeGroupeNumero(base, ensemble), ElementsAre(seconde, td1));
}

TEST_F(Diplomes, RoomsStandUnderTheirGroup) {
  const Cardinal labos = salle("Labos", 2), labo1 = salle("Labo 1"), amphi = salle("Amphi");
  // The group is also a member of itself; it must not show up among its own rooms nor be taken for
  // its own group.
  contient(labos, labos);
  contient(labos, labo1);
  const Cardinal nord = base.Site.CreerArticle({.Ident = 1, .Nom = "Nord"});
  const Cardinal sud = base.Site.CreerArticle({.Ident = 2, .Nom = "Sud"});
  // The main site stands in for a missing one only where the sites of a course are gathered: amphi
  // on its own gives 0, yet it brings sud into the list for chimie.
  base.Site.FNumeroSitePrincipal = sud;
  modifie(base.Ressource, labos, [&](auto& r) { r.NumeroSite = nord; });
  const Cardinal chimie = cours(matiere("Chimie"), 0, {labos, amphi});

  EXPECT_THAT(TRequetesSalles::ListeSallesDuGroupeDeSalles(base, labos), ElementsAre(labo1));
  EXPECT_EQ(TRequetesSalles::NumeroGroupeDeSalles(base, labos), 0u);
  EXPECT_EQ(TRequetesRessources::NumeroMere(base, labo1), labos);
  // A resource with nothing above it is its own mother, whereas the group of a room outside any
  // group is 0.
  EXPECT_EQ(TRequetesRessources::NumeroMere(base, amphi), amphi);
  EXPECT_EQ(TRequetesRessources::NumeroMere(base, td1), premiere);
  // The room has no site of its own and takes that of its group.
  EXPECT_EQ(TRequetesSites::NumeroSiteDeRessourceNumero(base, labo1), nord);
  EXPECT_EQ(TRequetesSites::NumeroSiteDeRessourceNumero(base, amphi), 0u);
  EXPECT_THAT(TSites::NumerosSitesDuCours(base, chimie, TypeDomaine::Complet()), ElementsAre(nord, sud));
  EXPECT_THAT(TSites::NumerosSitesDuCours(base, chimie, TypeDomaine::Semaine(50)), IsEmpty());
  // An unknown site sorts after the two that exist.
  EXPECT_EQ(TSites::GetOrdreDansTri(base, 99), 3u);
}

TEST_F(Diplomes, ALoginFindsWhoBearsItLetterForLetter) {
  const Cardinal majuscules = professeur("A"), minuscules = professeur("B");
  // The two logins differ only in case, so a search that ignored case could return the wrong
  // teacher.
  modifie(base.Ressource, majuscules, [](auto& r) { r.Identifiant = r.IdentifiantCAS = "MARTIN"; });
  modifie(base.Ressource, minuscules, [](auto& r) { r.Identifiant = r.IdentifiantCAS = "martin"; });
  EXPECT_EQ(RessourceDuGenreParIdentifiant(base, Professeur, "martin"), minuscules);
  EXPECT_EQ(ProfesseurParIdentifiantCAS(base, "MARTIN"), majuscules);
  EXPECT_EQ(RessourceDuGenreParIdentifiant(base, Classe, "martin"), 0u);
  EXPECT_EQ(RessourceDuGenreParIdentifiant(base, Classe, ""), 0u);  // no class has a login
}

TEST_F(Diplomes, AWeekIsLostWhenEveryPlaceIsRefused) {
  // Three refusals share out the places, and a week counts only if all three cover it: week 1 is
  // missing from the last and week 4 from the first, which leaves 2 and 3.
  refuse(premiere, 0, 59, semaines(1, 3));
  refuse(premiere, 60, 118, semaines(1, 4));
  // The end may lie far beyond the last place.
  refuse(premiere, 119, 0xFFFFFFFF, semaines(2, 4));
  // A wish over the places up to 119 does not complete weeks 1 and 4: only refusals count.
  base.DisponibiliteRessource.CreerArticle({++ident, premiere, GRVoeu, 0, 119, semaines(1, 9)});
  EXPECT_EQ(TRequetesDisponibilite::DomaineRessourceTotalementIndisponible(base, premiere), semaines(2, 3));
}

TEST_F(Diplomes, PartitionsWithPartsAlternateTheirColours) {
  // This partition has no part, so it must not appear in the result.
  base.Partition.CreerArticle({.Ident = ++ident, .Nom = "Histoire", .NumeroClasse = premiere});
  // Finds a partition through one of its parts, since the fixture gives no name for it here.
  const auto de = [&](Cardinal partie, TColor couleur) {
    return TypeCouleurPartition{base.RelationRessourcePartition.NumeroPartitionDeRessourceNumero(partie), couleur};
  };
  EXPECT_THAT(CouleursPartitionsDeClasse(base, premiere),
              ElementsAre(de(td1, 0x808000), de(td2, 0x800080), de(latin, 0x00FFFF)));
}

TEST_F(Diplomes, PartsAreCountedByHeading) {
  const Cardinal sciences = base.Famille.CreerArticle({++ident, {GF_Classes}, "Sciences"});
  const Cardinal arts = base.Famille.CreerArticle({++ident, {GF_Classes, GF_Salles}, "Arts"});
  const Cardinal chimie = base.SousFamille.CreerArticle({++ident, sciences, "Chimie"});
  const Cardinal relation = base.RelationFamille.CreerArticle({++ident, td1, GF_Classes, sciences, chimie});

  EXPECT_EQ(TRequetesClasses::NombreTDOptDeLaClassePourLaRubrique(base, premiere, sciences, chimie), 1u);
  EXPECT_EQ(TRequetesClasses::NombreTDOptDeLaClassePourLaRubrique(base, premiere, sciences, 0), 2u);
  // An unknown class throws instead of giving an empty list.
  EXPECT_THROW(TRequetesClasses::ListeTdsOptionsDeClasseNumero(base, 99), EExceptionArticleInexistant);
  EXPECT_EQ(NumeroRelationFamille(base, chimie, td1, GF_Classes), relation);
  EXPECT_THAT(ParcourirFamillesDuGenre(base, GF_Classes), ElementsAre(arts, sciences));
  // Case is ignored in headings, unlike in logins, but the kind must match: Sciences is not a
  // heading for rooms.
  EXPECT_EQ(FamilleDuGenreParNom(base, "ARTS", GF_Salles), arts);
  EXPECT_EQ(FamilleDuGenreParNom(base, "Sciences", GF_Salles), 0u);
}

TEST_F(Diplomes, StudentsAreFoundByWhatTheyAttend) {
  const Cardinal lea = eleve("Durand", "Léa", {latin, autre, td2, premiere}), tom = eleve("durand", "Tom", {td2});
  // The order is not the one in which the student was entered: the class comes first.
  EXPECT_THAT(ParcourirRessourcesDeLEleve(base, lea), ElementsAre(premiere, td2, autre, latin));
  // Autre is left out because it belongs to another class, and latin because it is an option.
  EXPECT_THAT(TDsDeLEleveDansClasse(base, premiere, lea), ElementsAre(td2));
  EXPECT_THAT(ParcourirElevesDeRessource(base, TD, td2), ElementsAre(lea, tom));
  EXPECT_THAT(ParcourirElevesDeRessource(base, Option, td2), IsEmpty());
  // Each question accepts only its own kind of resource, so a part passed as a class gives false
  // even though she attends it.
  EXPECT_FALSE(EleveEstDansClasse(base, lea, td2));
  EXPECT_FALSE(EleveEstDansTDOuOption(base, lea, premiere));
  // Attending a part of a class does not put a student in that class.
  EXPECT_FALSE(EleveAUneClasse(base, tom));
  EXPECT_EQ(NumeroEleveDeNomEtPrenom(base, "Durand", "Léa"), lea);
  // Tom is entered as "durand", and the name must match in case too.
  EXPECT_EQ(NumeroEleveDeNomEtPrenom(base, "Durand", "Tom"), 0u);
}

TEST_F(Diplomes, APlaceStaysWhileSomethingNamesIt) {
  const Cardinal france = base.Pays.CreerArticle({++ident, "FR", "France", "française"});
  const Cardinal lyon = base.Lieu.CreerArticle({++ident, france, "Lyon"});
  // Lyon names the country, which is enough to keep it.
  EXPECT_FALSE(TRequetesPays::EstSupprimable(base, france));
  EXPECT_TRUE(TRequetesLieu::EstSupprimable(base, lyon));
  // The address of a single resource is enough to keep the town.
  modifie(base.Ressource, professeur("Martin"), [&](auto& r) { r.Adresse.Ville = lyon; });
  EXPECT_FALSE(TRequetesLieu::EstSupprimable(base, lyon));
  EXPECT_TRUE(TRequetesProvince::EstSupprimable(base, 7));
}

}  // namespace
