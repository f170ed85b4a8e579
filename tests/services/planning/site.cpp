/*
 * Checks the creation of sites, the journeys between them, the refusals and the break settings.
 * Changes made through distant are read back in copie, so these cases also cover their arrival
 * there; refusals are mostly provoked on the direct service.
 */
#include "services/interfaces/planning/site.h"

#include "tests/services/banc.h"

namespace {

struct ServiceSite : BancServices {
  Cardinal cree(const std::string& nom) {
    Cardinal numero = 0;
    EXPECT_EQ(distant<IServiceSite>().Creer(nom, 0x0000FF, numero), nullptr);
    return numero;
  }
};

TEST_F(ServiceSite, EachNewSiteHasAJourneyToAndFromEveryOther) {
  const Cardinal nord = cree("Nord"), sud = cree(std::string(40, 's'));
  // Names are cut to 30 characters.
  EXPECT_EQ(copie.Site.GetNom(sud), std::string(30, 's'));
  // The main site exists beforehand: three sites, each with a journey to the two others.
  EXPECT_EQ(copie.TrajetSite.NombreArticles(), 3u * 2);

  const Cardinal aller = copie.TrajetSite.NumeroArticleDeSiteAEtSiteB(nord, sud);
  distant<IServiceSite>().ModifierDureeTrajet(aller, 2);
  EXPECT_EQ(copie.TrajetSite.Get(aller).DureeTrajet, 2);
  // A journey has a direction, so the way back keeps its own duration.
  EXPECT_EQ(copie.TrajetSite.Get(copie.TrajetSite.NumeroArticleDeSiteAEtSiteB(sud, nord)).DureeTrajet, 0);
}

TEST_F(ServiceSite, RefusalsSayWhyAndChangeNothing) {
  cree("Nord");
  IServiceSite& sites = service<IServiceSite>();
  Cardinal numero = 0;
  // Names that differ only in case count as the same.
  EXPECT_EQ(refus([&] { return sites.Creer("NORD", 0, numero); }), "Cet article existe déjà");
  EXPECT_EQ(refus([&] { return sites.ModifierNom(base.Site.FNumeroSitePrincipal, "Centre"); }),
            "Le traitement n'est pas autorisé sur un article par défaut");
  EXPECT_THAT(refus([&] { return sites.ModifierCouleur(0, 0); }), testing::HasSubstr("inexistant"));
}

TEST_F(ServiceSite, SettingsReachTheCopy) {
  distant<IServiceSite>().ModifierActivation(TypeGenreActivation::SurPauses);
  distant<IServiceSite>().ModifierPositionPause(3, 7);
  distant<IServiceSite>().ModifierPositionPause(4, 9);
  EXPECT_ANY_THROW(distant<IServiceSite>().ModifierPositionPause(3, base.ParametresTemps->PlacesParJour + 1));
  EXPECT_TRUE(copie.ParametresSite->SitesActifsSurPause());
  // Break 3 is stored at index 2, and the refused position has not replaced the 7.
  EXPECT_EQ(copie.ParametresSite->Pauses[2].Position, 7u);
}

}  // namespace
