#include "client.h"

using testing::HasSubstr;
using testing::StartsWith;

namespace {

TEST_F(SessionsDuSite, AVisitorOpensASessionAndAsks) {
  Publier("Espace", HttpEspace_Etudiants, true);
  ClientDeTest client{[&](auto& chemin, auto& formulaire) { return Poster(chemin, formulaire); }};
  const std::string premiere = client.Appeler("FonctionParametres", "<Espace G=\"1\"/>");
  EXPECT_THAT(premiere, HasSubstr("<NumeroSession T=\"1\">2</NumeroSession></FonctionParametresReponse>"));
  EXPECT_EQ(client.session, 2u);
  EXPECT_THAT(client.Appeler("FonctionDomaineDePresence", "<RessourceInternet G=\"1\" N=\"4\"/>"),
              HasSubstr("<FonctionDomaineDePresenceReponse><INFOSRESSOURCE>"));
}

}  // namespace
