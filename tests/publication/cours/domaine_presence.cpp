#include "publication/cours/domaine_presence.h"

#include "tests/publication/navigateur.h"

namespace {

TEST_F(Navigateur, PresenceUnitesTheShownCoursesOfAClassAndItsParts) {
  const Cardinal maths = matiere("Maths"), classeA = classe("A");
  const Cardinal td = partie(classeA, TypeGenreRessource::TD, "gr1", "Groupes");
  cours(maths, 0, {classeA}, TypeDomaine::Intervalle(2, 3));
  cours(maths, 2, {td}, TypeDomaine::Semaine(7));
  cours(maths, base.ParametresTemps->NONPLACE, {classeA}, TypeDomaine::Semaine(20));
  const Cardinal prive = matiere("Réunion");
  modifie(base.Matiere, prive, [](auto& m) { m.EstPublie = false; });
  cours(prive, 4, {classeA}, TypeDomaine::Semaine(30));

  const std::string ressource = "<RessourceInternet G=\"1\" N=\"" + ident(base.Ressource, classeA) + "\"/>";
  const std::string fin =
      "<RessourceInternet G=\"1\" N=\"" + ident(base.Ressource, classeA) + "\" L=\"A\"/></INFOSRESSOURCE>";
  const std::string debut = "<INFOSRESSOURCE><PeriodeConsultation T=\"8\">[1..52]</PeriodeConsultation>";
  EXPECT_EQ(appelle(DomaineDePresence, ressource), debut + "<DOMAINEPRESENCE T=\"8\">[2..3]</DOMAINEPRESENCE>" + fin);
  EXPECT_EQ(appelle(DomaineDePresence, ressource + "<AvecTdOption T=\"2\">true</AvecTdOption>"),
            debut + "<DOMAINEPRESENCE T=\"8\">[2..3,7]</DOMAINEPRESENCE>" + fin);
  session.Espace = HttpMobile_Etudiants;
  EXPECT_EQ(appelle(DomaineDePresence, ressource), debut + fin);
}

}  // namespace
