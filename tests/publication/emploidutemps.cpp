#include "publication/emploidutemps.h"

#include "navigateur.h"

namespace {

using testing::HasSubstr;

struct EmploiDuTemps : Navigateur {
  std::string ressource(TypeHttpRessourceInternet genre, Cardinal numero) {
    return "<RessourceInternet G=\"" + std::to_string(genre) + "\" N=\"" + ident(base.Ressource, numero) + "\"/>";
  }
  static std::string nombre(const std::string& nom, Cardinal valeur) {
    return "<" + nom + " T=\"1\">" + std::to_string(valeur) + "</" + nom + ">";
  }
  static std::string semaine(Cardinal numero) { return nombre("GenrePeriodeKRT", 1) + nombre("NumeroSemaine", numero); }
};

TEST_F(EmploiDuTemps, AWeekOfAClass) {
  const Cardinal maths = matiere("Maths"), martin = professeur("Martin"), classeA = classe("A"), b12 = salle("B12");
  modifie(base.Matiere, maths, [](auto& m) { m.CouleurMatiere = 0xA0E0FF; });
  const Cardinal deux = cours(maths, 22, {martin, classeA, b12});
  cours(maths, 40, {classeA}, TypeDomaine::Semaine(7));
  const auto n = [&](Cardinal numero) { return ident(base.Ressource, numero); };
  EXPECT_EQ(appelle(THttpDonneesEmploiDuTemps::ListeCours, ressource(RessourceInternetDiplomes, classeA) + semaine(3)),
            "<ListeCours><Contenu G=\"0\"/><Contenu G=\"1\"/><Contenu G=\"13\"/><Contenu G=\"12\"/><Contenu G=\"14\"/>"
            "<Contenu G=\"15\"/><Contenu G=\"3\"/><Cours G=\"3\" N=\"" +
                ident(base.Cours, deux) + "\" L=\"22>2|false|2|1|false|#FFE0A0|#000000|false|Maths#N#" +
                ident(base.Matiere, maths) + "?!Martin#N#" + n(martin) + "#P#true?!?!?!?!?!B12#N#" + n(b12) +
                "#P#true?!\"/></ListeCours><ListeDemandes/>");
}

}  // namespace
