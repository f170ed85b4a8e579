/*
 * Loads, closes and frees bases through a TListeNetBases, which gets its bases from an
 * Instanciateur. The first test follows the published base: loading rank 1 publishes nothing,
 * loading rank 0 does, and closing it withdraws it. The second follows the outside pointers that
 * TMajGlobalesTablesXi keeps in step with the ranks.
 */
#include "moteur/netbase/liste_net_bases.h"

#include <gmock/gmock.h>

#include "tests/moteur/base.h"

namespace {

struct Instanciateur : TCustomInstanciateurBase {
  TypeCoupleBaseXiNetBase InstancierBase(Cardinal rang) override {
    auto xi = std::make_unique<TBaseXiEssai>(rang);
    // The net base is built on *xi, so xi must exist first. Moving the unique_ptr afterwards
    // leaves the object at the same address.
    auto net = std::make_unique<TNetBaseEssai>(*xi, this);
    return {std::move(xi), std::move(net)};
  }
};

struct ListeNetBases : testing::Test {
  void Lire(Cardinal rang) {
    BaseEssai serveur;
    serveur.Remplir();
    TBinaryFormatter flux;
    serveur.Net.SerialiserBase(flux);
    Lecteur lecteur(flux.Contenu());
    liste.GetNetBase(rang).LireBaseDepuisStream(lecteur);
  }
  Instanciateur instanciateur;
  TListeNetBases liste{instanciateur};
};

TEST_F(ListeNetBases, PublishesTheRealBaseWhileItIsLoaded) {
  EXPECT_THROW(instanciateur.GetNetBasePubliee(), EExceptionNet);
  Lire(1);
  EXPECT_THROW(instanciateur.GetNetBasePubliee(), EExceptionNet);
  Lire(0);
  EXPECT_EQ(&instanciateur.GetNetBasePubliee(), liste.TryGetNetBase(0));
  Lire(0);
  EXPECT_THROW(instanciateur.SetNetBasePubliee(liste.TryGetNetBase(1)), EExceptionNet);
  liste.GetNetBase(0).FermerBase();
  EXPECT_THROW(instanciateur.GetNetBasePubliee(), EExceptionNet);
}

TEST_F(ListeNetBases, VariablesFollowTheirRank) {
  std::array<TXiSite*, 2> sites{};
  TBaseXi* reelle = nullptr;
  TMajGlobalesTablesXi globales;
  globales.AjouterObjetXi<TXiSite>(sites);
  globales.AjouterBaseXi(0, reelle);
  liste.SetMajGlobalesTablesXi(&globales);

  // Asking for rank 3 does not create the ranks below it, so 0 is still the first free one.
  liste.GetNetBase(3);
  EXPECT_FALSE(liste.NetBaseAssignee(0));
  EXPECT_EQ(liste.RangLibre(), 0u);
  liste.GetNetBase(0);
  liste.GetNetBase(1);
  EXPECT_EQ(sites[1], liste.GetBaseXi(1)->TableDeClasse<TXiSite>());
  EXPECT_EQ(reelle, liste.GetBaseXi(0));
  liste.FreeNetBase(1);
  EXPECT_EQ(sites[1], nullptr);
  EXPECT_EQ(reelle, liste.GetBaseXi(0));
  EXPECT_EQ(liste.RangLibre(), 1u);
}

}  // namespace
