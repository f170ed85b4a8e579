#include "regles/planning/sites.h"

#include "regles/cours/cours.h"
#include "regles/planning/sites_des_cours.h"
#include "regles/planning/trajets.h"
#include "tests/regles/diplomes.h"

namespace {

struct DeuxSites : Diplomes {
  DeuxSites() { base.Site.FNumeroSitePrincipal = sud; }

  const Cardinal nord = site("Nord", 0x0000FF), sud = site("Sud", 0x00FF00);
  const Cardinal auNord = salleSur(nord, "N1"), auSud = salleSur(sud, "S1"), sansSite = salleSur(0, "X");
  const TypeDomaine annee = TypeDomaine::Complet();
};

TEST_F(DeuxSites, DelaysAreReadInOneDirection) {
  const Cardinal trajet = base.TrajetSite.CreerArticle({++ident, nord, sud, 0});
  using namespace TSites;
  const struct {
    Integer stockee;
    TypeDureeTrajetSite duree;
    TypeChoixDureeTrajet choix;
    const char* texte;
  } cas[] = {
      {0, {}, {}, "Aucun délai"},
      {30, {cDureeEnPlaces, 1}, {TPDTHeure, 0}, " 0h30"},
      {61, {cDureeEnPlaces, 3}, {TPDTHeure, 1}, " 1h00"},
      {-1, {cDureeEnJours, 1}, {TPDTJour, 0}, "Pas avant le lendemain"},
      {-7, {cDureeEnJours, 7}, {TPDTJour, 6}, "Pas avant 7 jours"},
      {kTrajetMoisProchain, {cDureeEnSemaines, 4}, {TPDTSemaine, 2}, "Pas avant le mois suivant"},
      {INT32_MIN, {cDureeEnJours, INT32_MAX}, {TPDTJour, INT32_MAX - 1}, "Pas avant 2147483647 jours"},
  };
  for (const auto& attendu : cas) {
    SCOPED_TRACE(attendu.stockee);
    modifie(base.TrajetSite, trajet, [&](auto& t) { t.DureeTrajet = attendu.stockee; });
    EXPECT_EQ(GetDureeTrajetEntreSites(base, nord, sud), attendu.duree);
    EXPECT_EQ(GetDureeTrajetEntreSites(base, sud, nord), TypeDureeTrajetSite());
    EXPECT_EQ(GetTypePresentationDureeTrajet(base, attendu.stockee), attendu.choix);
    EXPECT_EQ(GetStrDureeTrajet(base, trajet), attendu.texte);
    EXPECT_EQ(BaseContientSiteLointain(base), attendu.stockee < 0);
  }
  TypeDureeTrajetSite duree = {cDureeEnSemaines, 1};
  MaxDureeTrajetSite(duree, {cDureeEnJours, 14});
  EXPECT_EQ(duree.Unite, cDureeEnSemaines);
  EXPECT_EQ(ChoixDureeTrajet(base, TPDTHeure).back(), 600);
}

TEST_F(DeuxSites, AStoredCourseAndItsDescriptionConcernTheSameSites) {
  const Cardinal chimie = cours(1, 0, {sansSite});
  assiste(auNord, chimie, semaines(3, 4));
  modifie(base.Cours, chimie, [&](auto& c) { c.NumeroSite = sud; });
  TypeNumerosEtDomaines stocke, decrit;
  ASSERT_TRUE(TRequetesSites::GetSitesConcernesParCours(base, chimie, semaines(4, 12), stocke, true));
  EXPECT_THAT(stocke, ElementsAre(TypeNumeroEtDomaine{nord, semaines(4, 4) | semaines(11, 12)},
                                  TypeNumeroEtDomaine{sud, semaines(4, 12)}));
  TRequetesSites::GetSitesConcernesParCours(base, base.Cours.Get(chimie),
                                            RessourcesDuCours(base, chimie, kToutesRessources, {}), semaines(4, 12),
                                            decrit, true);
  EXPECT_EQ(decrit, stocke);
  EXPECT_FALSE(TRequetesSites::GetSitesConcernesParCours(base, cours(1, 4, {sansSite}), annee, stocke, true));
  EXPECT_THAT(stocke, IsEmpty());
}

TEST_F(DeuxSites, TwoSitesInOneWeekAreNotCoherent) {
  const Cardinal labos = salleSur(nord, "Labos", 2), chimie = cours(1, 0, {});
  assiste(labos, chimie, semaines(4, 10));
  assiste(labos, chimie, semaines(4, 5));  // the last relation does not stand for the group alone
  assiste(auSud, chimie, semaines(1, 3));
  TypeNomsSitesDuCours noms = TSites::NomsEtCouleursSitesDuCours(base, chimie, annee);
  EXPECT_THAT(noms.Sites, ElementsAre(TypeNomEtCouleur{"Nord", 0x0000FF}, TypeNomEtCouleur{"Sud", 0x00FF00}));
  EXPECT_TRUE(noms.AvecChevrons);
  EXPECT_EQ(CouleurSiteDeCoursNumero(base, chimie, annee), 0x00FF00u);
  EXPECT_EQ(CouleurSiteDeCoursNumero(base, chimie, annee, labos), 0x0000FFu);

  assiste(sansSite, chimie, semaines(8, 8));
  const TUsedSites sites = TSites::GetUsedSitesDeCoursNumero(base, chimie, annee).Salles;
  EXPECT_THAT(sites.NumerosDeSite(), ElementsAre(nord, sud));
  EXPECT_EQ(sites.GetUsedSitesDesSitesEnCollision(annee).DomaineTraitement(), semaines(8, 8));
  EXPECT_FALSE(sites.EstSalleEnCollision(sansSite, semaines(1, 3)));
  EXPECT_TRUE(sites.EstSalleEnCollision(auNord, semaines(1, 3)));
  EXPECT_TRUE(TSites::CreateAUsedSites(base, annee, {chimie}, sansSite).EstCoherent());
  noms = TSites::NomsEtCouleursSitesDuCours(base, chimie, annee);
  EXPECT_TRUE(noms.SiteIncoherent);
  EXPECT_THAT(noms.Sites, ElementsAre(TypeNomEtCouleur()));
  EXPECT_EQ(CouleurSiteDeCoursNumero(base, chimie, annee), clBtnFace);

  modifie(base.Cours, chimie, [&](auto& c) { c.NumeroSite = nord; });
  EXPECT_EQ(CouleurSiteDeCoursNumero(base, chimie, annee), 0x0000FFu);
}

TEST_F(DeuxSites, AMaskTakesTheWeeksThatItCovers) {
  TUsedSites sites(base, semaines(1, 10)), masque(base, semaines(8, 12));
  sites.Add(nord, annee);
  masque.Add(0, annee);
  TUsedSites fusion = sites.FusionneMasquant(masque);
  EXPECT_EQ(fusion.ListeDesUsedSite().at(nord).Domaine, semaines(1, 7));
  EXPECT_EQ(fusion.ListeDesUsedSite().at(sud).Domaine, semaines(8, 12));
  EXPECT_EQ(fusion.ReduitUsedSites(semaines(11, 20)), semaines(11, 12));
  EXPECT_EQ(fusion.GetNumeroSite(), sud);
  sites.Fusionne(masque);
  EXPECT_FALSE(sites.EstCoherent());
}

}  // namespace
