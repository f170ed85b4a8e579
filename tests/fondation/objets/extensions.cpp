#include "fondation/objets/extensions.h"

#include <gmock/gmock.h>

#include <thread>

#include "fondation/objets/multicast_event.h"
#include "fondation/objets/ramasse_miettes.h"
#include "fondation/serialisation/objet_serialisable.h"
#include "fondation/valeurs/guid.h"

using testing::ElementsAre;

namespace {

struct IImagesDEssai {
  virtual ~IImagesDEssai() = default;
  virtual int Nombre() const = 0;
};
struct ISkinsDEssai {
  virtual ~ISkinsDEssai() = default;
  virtual int Numero() const = 0;
};
struct ServiceDEssai : IImagesDEssai, ISkinsDEssai {
  int Nombre() const override { return 3; }
  int Numero() const override { return 4; }
};

TEST(Extensions, FoundByInterfaceAndRemovedTogether) {
  TDictionnaireExtensions extensions;
  const auto service = std::make_shared<ServiceDEssai>();
  extensions.AjouterExtension<IImagesDEssai, ISkinsDEssai>(service);
  EXPECT_EQ(extensions.GetExtension<ISkinsDEssai>()->Numero(), 4);
  EXPECT_THROW(extensions.AjouterExtension<IImagesDEssai>(std::make_shared<ServiceDEssai>()), EDoublon);
  extensions.AjouterExtension<int>(std::make_shared<int>(5));
  extensions.SupprimerExtension<IImagesDEssai>();
  EXPECT_EQ(extensions.GetExtension<ISkinsDEssai>(), nullptr);
  EXPECT_EQ(*extensions.GetExtension<int>(), 5);
}

TEST(Extensions, WhoeverEndsWithAllFindsNobody) {
  TDictionnaireExtensions extensions;
  int entier = 0, trouves = 0;
  double reel = 0;
  extensions.AjouterExtension<int>(
      std::shared_ptr<int>(&entier, [&](int*) { trouves += extensions.GetExtension<double>() != nullptr; }));
  extensions.AjouterExtension<double>(
      std::shared_ptr<double>(&reel, [&](double*) { trouves += extensions.GetExtension<int>() != nullptr; }));
  extensions.ViderExtensions();
  EXPECT_EQ(trouves, 0);
}

std::vector<int>& Finalisees() {
  static std::vector<int> finalisees;
  return finalisees;
}

TEST(ClasseFinalisable, InOrderWhateverOneThrows) {
  using Finaliser = TClasseFinalisable::Finaliser;
  const Finaliser troisieme = [] { Finalisees().push_back(3); };
  const Finaliser premiere = [] {
    Finalisees().push_back(1);
    TClasseFinalisable::AjouterClasse([] { Finalisees().push_back(4); });
    throw std::runtime_error("refus");
  };
  const Finaliser enlevee = [] { Finalisees().push_back(2); };
  for (const Finaliser finaliser : {premiere, enlevee, troisieme, premiere}) {
    TClasseFinalisable::AjouterClasse(finaliser);
  }
  TClasseFinalisable::EnleverClasse(enlevee);
  TClasseFinalisable::FinaliserClasses();
  EXPECT_THAT(Finalisees(), ElementsAre(1, 3, 4));
}

struct EvenementDEssai : TMulticastEvent<int> {};

TEST(MulticastEvent, CallsInOrderWhoIsStillThere) {
  TMulticastEventsManager gestionnaire;
  auto& evenement = gestionnaire.Event<EvenementDEssai>();
  std::vector<int> appels;
  AbonnementEvenement deuxieme;
  const auto premier = evenement.Add([&](int valeur) {
    appels.push_back(valeur);
    deuxieme.reset();
  });
  deuxieme = evenement.Add([&](int) { appels.push_back(2); });
  const auto troisieme = evenement.Add([&](int) { appels.push_back(3); });
  gestionnaire.Event<EvenementDEssai>().Invoke(1);
  EXPECT_THAT(appels, ElementsAre(1, 3));
  evenement.Disable();
  evenement.Disable();
  evenement.Enable();
  evenement.Invoke(7);
  EXPECT_EQ(appels.size(), 2u);
  evenement.Enable();
  evenement.Invoke(8);
  EXPECT_THAT(appels, ElementsAre(1, 3, 8, 3));
}

struct TemporaireDEssai : TObjetInterfacable {
  std::vector<int>& morts;
  int numero;
  TemporaireDEssai(std::vector<int>& m, int n) : morts(m), numero(n) {}
  ~TemporaireDEssai() override { morts.push_back(numero); }
};

TEST(RamasseMiettes, LetsGoTheNewestFirstAndKeepsWhatIsUsed) {
  TServiceRamasseMiettes collecteur;
  std::vector<int> morts;
  const auto creer = [&](int numero) { return std::make_shared<TemporaireDEssai>(morts, numero); };
  const auto utilise = creer(1);
  EXPECT_TRUE(collecteur.Ajouter(utilise));
  EXPECT_FALSE(collecteur.Ajouter(utilise));
  collecteur.Ajouter(creer(2));
  collecteur.Ajouter(creer(3));
  std::thread([&] { collecteur.Ajouter(creer(4)); }).join();
  EXPECT_TRUE(morts.empty());
  collecteur.Collecter();
  EXPECT_THAT(morts, ElementsAre(4, 3, 2));
  EXPECT_FALSE(collecteur.Enlever(utilise));
}

TEST(StockageParThread, OneEachUntilTheThreadEnds) {
  TStockageParThread<int> stockage;
  stockage.GetDonnees() = 1;
  std::thread([&] { stockage.GetDonnees() += 5; }).join();
  EXPECT_EQ(stockage.GetDonnees(), 1);
  EXPECT_EQ(stockage.NombreThreads(), 2u);
  std::vector<int> reprises;
  stockage.Nettoyer([&](int donnees) { reprises.push_back(donnees); });
  EXPECT_THAT(reprises, ElementsAre(5));
  EXPECT_EQ(stockage.NombreThreads(), 1u);
}

TEST(Guid, TextAndStoredBytes) {
  constexpr TGuid kGuid = "{01020304-0506-0708-090a-0b0c0d0e0f10}"_guid;
  EXPECT_THAT(kGuid.octets, ElementsAre(4, 3, 2, 1, 6, 5, 8, 7, 9, 10, 11, 12, 13, 14, 15, 16));
  EXPECT_EQ(GuidEnChaine(kGuid), "{01020304-0506-0708-090A-0B0C0D0E0F10}");
  EXPECT_FALSE(ChaineEnGuid("{01020304-0506-0708-090A-0B0C0D0E0F1G}"));
  const std::string nouveau = TQoFactoryGUID::CreateGUID();
  EXPECT_EQ(GuidEnChaine(*ChaineEnGuid(nouveau)), nouveau);
  EXPECT_EQ(nouveau[15], '4');
  EXPECT_NE(nouveau, TQoFactoryGUID::CreateGUID());
}

}  // namespace
