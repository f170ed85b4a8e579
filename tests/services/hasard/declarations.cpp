/*
 * Walks the operations of the services of one base to see that each is defined, that a second base
 * lists the same interfaces, and that 67 client proxies exist.
 */
#include "tests/services/banc.h"

namespace {

using DeclarationsDesServices = BancServices;

TEST_F(DeclarationsDesServices, EveryOperationOfEveryInterfaceHasABody) {
  EXPECT_EQ(ProxiesDe(base).TableauProxies(kClientBaseProduit).size(), 67u);
  for (const auto& [guid, service] : ProxiesDe(base).Services()) {
    EXPECT_TRUE(ProxiesDe(copie).ProxyRecense(guid)) << service->Identite.Nom;
    for (const OperationBase* operation : service->Operations) {
      EXPECT_TRUE(operation->EstDefinie()) << service->Identite.Nom << "." << operation->Nom;
    }
  }
}

}  // namespace
