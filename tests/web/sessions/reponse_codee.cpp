#include "web/sessions/reponse_codee.h"

#include "tests/http/decompresser.h"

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

}  // namespace
