/*
 * Checks that the tables about pupils, their guardians and their places read current records and
 * write them back unchanged. The cases run in order and leave their articles in the base, which
 * later ones need: guardian 119 names 114 and 115, and relation 120 names 118, 119 and 116, none
 * of which the fixture creates.
 */
#include "octets.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Idents are 100 above the numbers.
struct Personnes : ArticlesStockes {
  Personnes() {
    base.Civilite.CreerArticle({.Ident = 101});
    base.CopieUtilisateur.CreerArticle({.Ident = 101});
    base.Pays.CreerArticle({.Ident = 101, .Nom = "France", .Nationalite = "Française"});
    base.Province.CreerArticle({.Ident = 101, .Nom = "Québec"});
    base.Lieu.CreerArticle({.Ident = 101, .NumeroPays = 1, .Libelle = "Marseille"});
    base.ModaliteAdmission.CreerArticle({.Ident = 101, .Libelle = "Concours"});
    base.Eleve.CreerArticle({.Ident = 101, .Nom = "Durand"});
    base.Responsable.CreerArticle({.Ident = 101, .Nom = "Durand"});
  }
};

// Shared by the pupil and the guardian. The three Idents at its end are 101, which the fixture
// gives to an article in each table it fills.
const Octets kAdresse = Net("1 rue Haute", "Bât. A", "", "", "13001", 101u, 101u, 101u);

TEST_F(Personnes, CurrentLayoutsReadAndWriteTheSameBytes) {
  struct Cas {
    TXiClientServeur_& table;
    Octets octets;
  };
  // Octets(28, 'p') is a raw block of 28 bytes without a length before it, and it must come back
  // as it was. Moving a case above one whose Ident it names would leave that reference unknown.
  const std::vector<Cas> cas = {
      {base.Pays, Net(110u, "B", "Belgique", "Belge")},
      {base.Province, Net(111u, "Alberta")},
      {base.Lieu, Net(112u, 101u, "Lyon")},
      {base.ModaliteAdmission, Net(113u) + Court("Dossier", 60)},
      {base.Situation, Net(114u, "Marié")},
      {base.Profession, Net(115u, "Notaire")},
      {base.LienParente, Net(116u, "Mère")},
      {base.CopieGroupeUtilisateur, Net(117u, 0u, "Enseignants")},
      {base.Eleve, Net(118u, "login", "cas", 101u, "Curie", "Sklodowska", "Marie") + kAdresse +
                       Net("0491", "33", "612", "N1", 35000.5, 101u, 101u, true, false, "L3", 101u, "m@x", true) +
                       Octets(28, 'p') + Net(101u, true, false)},
      {base.Responsable, Net(119u, "Curie", "Pierre, Paul") + kAdresse +
                             Net("p@x", true, 114u, 101u, "0491", false, "+33", "613", "0492", true, false, 115u)},
      {base.RelationEleveResponsable, Net(120u, 118u, 119u, 2u, 116u, true, false)},
  };
  for (const auto& [table, octets] : cas) {
    const Cardinal numero = Charge(table, octets);
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), octets) << table.NomClasse();
  }
  EXPECT_THAT(Erreurs(), IsEmpty());
}

}  // namespace
