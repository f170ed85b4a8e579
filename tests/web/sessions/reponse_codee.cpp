#include "web/sessions/reponse_codee.h"

#include <gmock/gmock.h>

#include "tests/http/decompresser.h"
#include "web/sessions/erreur_session.h"

namespace {

TEST(ReponseCodee, BothFormsSayTheSameHoweverLongTheDocumentIs) {
  const auto texte = [](std::string_view nom, std::size_t taille) {
    std::string elements;
    while (elements.size() < taille) elements.append("<").append(nom).append(" L=\"é\"/>");
    return elements;
  };
  const auto commune = [&](std::size_t taille) {
    return std::make_shared<const ReponseCommune>(texte("Commune", taille));
  };
  const struct {
    Reponse reponse;
    bool longue;
  } cas[] = {{{nullptr, texte("Propre", 10)}, false},
             {{nullptr, texte("Propre", 100'000)}, true},
             {{commune(10), texte("Propre", 10)}, false},
             {{commune(100'000), texte("Propre", 10)}, true}};
  TZCompresseurHttp compresseur;
  for (const auto& [reponse, longue] : cas) {
    for (const char* cle : {"", "clé"}) {
      const auto contenu = CoderReponse("7##2&&", reponse, cle, TypeCodageFlux::ClientLeger, compresseur);
      const auto travail = contenu->Fabriquer();
      const bool dejaCodee = reponse.Commune && *cle;
      ASSERT_EQ(travail.has_value(), longue && !dejaCodee);
      if (travail) {
        travail->Calculer();
        travail->Retenir();
      }
      const std::string brut = contenu->Brut().octets;
      ASSERT_TRUE(brut.starts_with("7##2&&"));
      EXPECT_EQ(DecoderFlux(std::string_view(brut).substr(6), cle, TypeCodageFlux::ClientLeger), reponse.Texte());
      EXPECT_EQ(DecompresserCorps(contenu->Deflate(compresseur)->octets, brut.size()), brut);
    }
  }
}

TEST(ErreurDeSession, SaysItsKindAndWhy) {
  const struct {
    TypeHttpErreurRequete erreur;
    std::string_view titre, message;
  } cas[] = {{HttpErreurRequete_AccesRefuse, "Accès refusé", ""},
             {HttpErreurRequete_ToutesLesSessionsOccupees, "Trop de visiteurs", "Réessayez plus tard."},
             {HttpErreurRequete_AccesProxy, "Accès refusé à travers un proxy", ""},
             {HttpErreurRequete_BlackList, "Accès refusé à votre adresse", ""},
             {HttpErreurRequete_PageExpiree_2, "La page a expiré (2)", "Rechargez la page pour en ouvrir une autre."}};
  for (const auto& [erreur, titre, message] : cas) {
    const std::string reponse = RenvoyerErreur(erreur);
    const std::string texte = DecoderFlux(std::string_view(reponse).substr(6), "", TypeCodageFlux::ClientLeger);
    EXPECT_THAT(texte, testing::HasSubstr("<Erreur G=\"" + std::to_string(erreur) + "\">"));
    EXPECT_THAT(texte, testing::HasSubstr(std::string(titre) + "</Titre>"));
    EXPECT_THAT(texte, testing::HasSubstr(std::string(message) + "</Message>"));
  }
}

}  // namespace
