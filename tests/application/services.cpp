/*
 * Checks the order in which registered services take their turn, and what happens when they join,
 * leave, fail or stop during one. Services made by the fixture append their name to a common
 * string, so a call of Invoquer leaves a trace that reads as the order of execution. Two tests
 * listen to the event manager instead, one to record activations and errors, one to remove
 * services while they stop. The last test follows objects owned by a service, which must come back
 * as the same instances.
 */
#include "application/services.h"

#include <gtest/gtest.h>

#include "application/service_objets.h"

namespace {

using enum TServicesApplication::TypeGenreService;
using enum TServicesApplication::TypePriorite;

struct ServiceDeTest : TServiceOrsolen {
  ServiceDeTest(const std::string& nom, TMulticastEventsManager& evenements, std::function<void()> travail)
      : TServiceOrsolen(nom, evenements), faire(std::move(travail)) {}
  IResultat Traiter() override {
    faire();
    return resultat;
  }
  std::function<void()> faire;
  // A null result counts as success; a set one is announced through the error event.
  IResultat resultat;
};

class ServicesApplication : public testing::Test {
 protected:
  std::shared_ptr<ServiceDeTest> Creer(
      const std::string& nom, std::function<void()> travail = [] {}) {
    // The name is noted before the work runs, so a service that throws still appears in the trace.
    return std::make_shared<ServiceDeTest>(nom, evenements, [this, nom, travail] {
      tour += nom;
      travail();
    });
  }
  std::string Tour(TServicesApplication::TypeGenreService genre = S_Defaut) {
    // Clearing comes before the turn, so after an exception tour still holds what ran up to its
    // end.
    tour.clear();
    services.Invoquer(genre);
    return tour;
  }

  std::string tour;
  TMulticastEventsManager evenements;
  TServicesApplication services;
};

TEST_F(ServicesApplication, RunByPriorityOnceATurnAndOnlyWhenActive) {
  const auto a = Creer("a"), b = Creer("b"), c = Creer("c"), repos = Creer("r");
  EXPECT_TRUE(services.Ajouter(a, S_Defaut, PS_3, true));
  EXPECT_TRUE(services.Ajouter(b, S_Defaut, PS_1, true));
  EXPECT_TRUE(services.Ajouter(c, S_Defaut, PS_2, false));
  EXPECT_TRUE(services.Ajouter(repos, S_OnIdle, PS_1, true));
  // b has PS_1 and a has PS_3, so b runs first; c is inactive and r belongs to the idle kind.
  EXPECT_EQ(Tour(), "ba");
  c->InvoquerUneSeuleFois = true;
  c->SetServiceActif(true);
  // False means that a was already registered. The call only changes its priority: a runs again
  // below although the last argument is false.
  EXPECT_FALSE(services.Ajouter(a, S_Defaut, PS_1, false));  // moved behind b
  EXPECT_EQ(Tour(), "bac");
  // c asked to be invoked a single time, so it drops out after the turn that gave "bac".
  EXPECT_EQ(Tour(), "ba");
  EXPECT_EQ(Tour(S_OnIdle), "r");
  services.Arreter();
  EXPECT_EQ(Tour(), "");
}

TEST_F(ServicesApplication, MayComeGoAndFailDuringATurn) {
  const auto nouveau = Creer("n");
  const auto recursif = Creer("i", [&] { services.Invoquer(S_Defaut); });  // does not enter itself again
  // The service removes itself and drops the test's pointer while its own lambda is running, so
  // the turn has to keep it alive until the lambda is left.
  std::shared_ptr<ServiceDeTest> ephemere = Creer("e", [&] {
    services.Enlever(*ephemere);
    ephemere.reset();
    services.Ajouter(nouveau, S_Defaut, PS_1, true);
    throw std::runtime_error("e");
  });
  services.Ajouter(ephemere, S_Defaut, PS_1, true);
  services.Ajouter(Creer("z"), S_Defaut, PS_1, true);
  EXPECT_THROW(Tour(), std::runtime_error);
  // The exception comes out only after z has run too, and n, added during the turn, waits for the
  // next one.
  EXPECT_EQ(tour, "ez");
  EXPECT_EQ(Tour(), "zn");
  services.Ajouter(recursif, S_Defaut, PS_2, true);
  // z and n run, then i notes itself and starts a nested turn, where z and n run again and i is
  // skipped.
  EXPECT_EQ(Tour(), "znizn");
}

TEST_F(ServicesApplication, TellWhatHappensToThem) {
  std::string nouvelles;
  const auto activations = evenements.Event<TActivationServiceEvent>().Add(
      [&](TServiceOrsolen& service) { nouvelles += service.GetServiceActif() ? '+' : '-'; });
  const auto erreurs = evenements.Event<TErreurServiceEvent>().Add(
      [&](TServiceOrsolen&, const IResultat& resultat) { nouvelles += resultat->GetMessage(); });
  auto service = Creer("a");
  service->SetServiceActif(true);
  // Activating an active service sends no second event, hence a single plus sign.
  service->SetServiceActif(true);
  service->Invoquer();
  service->resultat = std::make_shared<TErreur>("panne");
  service->Invoquer();
  // Destroying an active service announces its deactivation, which gives the final minus sign.
  service.reset();
  EXPECT_EQ(nouvelles, "+panne-");
}

TEST_F(ServicesApplication, AllStopEvenWhenTheyLeaveMeanwhile) {
  const std::vector tous{Creer("a"), Creer("b"), Creer("c")};
  for (const auto& service : tous) services.Ajouter(service, S_Defaut, PS_1, true);
  // The listener takes each service out of the list that Arreter is working through, and none may
  // be skipped because of it.
  const auto abonnement =
      evenements.Event<TActivationServiceEvent>().Add([&](TServiceOrsolen& service) { services.Enlever(service); });
  services.Arreter();
  for (const auto& service : tous) EXPECT_FALSE(service->GetServiceActif()) << service->GetNom();
}

TEST_F(ServicesApplication, OneThatOwnsItsObjectsHandsThemBackAlive) {
  struct : TServiceObjets<int> {
    using TServiceObjets::TServiceObjets;
    IResultat Traiter() override { return nullptr; }
  } service("objets", evenements);
  const int& premier = service.Ajouter(std::make_unique<int>(1));
  const int& second = service.Ajouter(std::make_unique<int>(2));
  const std::unique_ptr<int> rendu = service.Enlever(premier);
  EXPECT_EQ(rendu.get(), &premier);
  // premier is still a valid reference, as rendu now owns the integer, but the service no longer
  // holds it and returns null.
  EXPECT_EQ(service.Enlever(premier), nullptr);
  EXPECT_EQ(service.Chercher(second), 0);
}

}  // namespace
