#include <gmock/gmock.h>

#include "moteur/modifications/publisher_base.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Writes down what it hears: the words after its own path, separated by blanks.
struct Oreille {
  explicit Oreille(std::vector<std::string>& journal, std::string nom) : FJournal(journal), FNom(std::move(nom)) {}
  void Entendre(TypeEvenement evenement, const void*) {
    std::string ligne = FNom;
    for (const std::string& mot : evenement) ligne += " " + mot;
    FJournal.push_back(ligne);
    if (Ensuite) Ensuite();
  }
  TypeCallbackNotification Callback() { return std::bind_front(&Oreille::Entendre, this); }

  std::vector<std::string>& FJournal;
  std::string FNom;
  std::function<void()> Ensuite;
  AbonnementEvenement Abonnement;
};

struct Evenements : testing::Test {
  std::vector<std::string> Entendu() { return std::exchange(journal, {}); }

  bool enSimulation = false;
  TPublisherBaseXi publisher{[this] { return enSimulation; }};
  std::vector<std::string> journal;
  Oreille a{journal, "a"}, b{journal, "b"}, c{journal, "c"};
};

TEST_F(Evenements, TheMostSpecificSubscribersHearFirstAndOnlyWhatFollowsTheirPath) {
  a.Abonnement = publisher.AbonnerATout(a.Callback());
  b.Abonnement = publisher.AbonnerXiCS(b.Callback(), "TXiCours");
  c.Abonnement = publisher.AbonnerXiCS(c.Callback(), "TXiCours");
  publisher.NotifierXiCS("TXiCours", cNotifApresCreation, 5);
  EXPECT_THAT(Entendu(), ElementsAre("b ApresCreation 5", "c ApresCreation 5", "a XICS TXiCours ApresCreation 5"));
  publisher.NotifierXiCS("TXiSite", cNotifApresCreation, 5);
  publisher.Notifier({"xics", "TXiCours"});
  EXPECT_THAT(Entendu(), ElementsAre("a XICS TXiSite ApresCreation 5", "a xics TXiCours"));
  enSimulation = true;
  publisher.NotifierXiCS("TXiCours", cNotifApresCreation, 5);
  EXPECT_THAT(Entendu(), IsEmpty());
}

TEST_F(Evenements, CallbacksMayChangeWhoListens) {
  a.Abonnement = publisher.AbonnerXiCS(a.Callback(), "TXiCours", cNotifApresCreation, 5);
  b.Abonnement = publisher.AbonnerXiCS(b.Callback(), "TXiCours");
  a.Ensuite = [&] {
    a.Abonnement.reset();
    b.Abonnement.reset();  // b's object may be gone after this
    c.Abonnement = publisher.AbonnerXiCS(c.Callback());
  };
  publisher.NotifierXiCS("TXiCours", cNotifApresCreation, 5);
  EXPECT_THAT(Entendu(), ElementsAre("a"));
  publisher.NotifierXiCS("TXiCours", cNotifApresCreation, 5);
  EXPECT_THAT(Entendu(), ElementsAre("c TXiCours ApresCreation 5"));
  c.Abonnement.reset();
  publisher.NotifierXiCS("TXiCours", cNotifApresCreation, 5);
  EXPECT_THAT(Entendu(), IsEmpty());
}

TEST_F(Evenements, ASubscriptionMayOutliveItsPublisher) {
  TPublisher passager;
  a.Abonnement = passager.Abonner({"XICS", "TXiCours"}, a.Callback());
}

TEST_F(Evenements, InhibitedDisplaySilencesApiEventsForEverybody) {
  a.Abonnement = publisher.AbonnerATout(a.Callback());
  b.Abonnement = publisher.Abonner(TPublisherStd::EvenementApi("Grille"), b.Callback());
  publisher.InhiberAffichage();
  publisher.InhiberAffichage();
  publisher.NotifierApi("Grille");
  publisher.DesinhiberAffichage();
  publisher.NotifierApi("Grille");
  EXPECT_THAT(Entendu(), IsEmpty());
  publisher.DesinhiberAffichage();
  publisher.DesinhiberAffichage();
  publisher.NotifierApi("Grille", cNotifGenerique, 7);
  EXPECT_THAT(Entendu(), ElementsAre("b NotifGenerique 7", "a API Grille NotifGenerique 7"));
}

TEST_F(Evenements, WordsAreReadBack) {
  Cardinal article = 0;
  std::string nom;
  const TypeChemin evenement{"TXiCours", "AvantSuppression", "12"};
  EXPECT_EQ(TPublisherStd::NetXiOpEtArticle(evenement, article, nom), cNotifAvantSuppression);
  EXPECT_EQ(article, 12u);
  EXPECT_EQ(nom, "TXiCours");
  EXPECT_EQ(TPublisherStd::OpEtArticle(TypeEvenement(evenement).subspan(1, 1), article), cNotifAvantSuppression);
  EXPECT_EQ(article, 0u);
  EXPECT_EQ(TPublisherStd::QuelArticle("12a"), 0u);
}

}  // namespace
