/*
 * Checks that the tables around resources read current records and write the same bytes. A
 * resource record is built from a header common to all kinds, a part for teachers, which is zero
 * for others, and a tail whose values depend on the kind. The fixture supplies class 33 and group
 * 34; the cases add the rest in the order in which they name each other, such as site 71 before
 * its journey and room 35 before its label.
 */
#include "octets.h"

namespace {

using testing::ElementsAre;

struct Ressources : ArticlesStockes {
  Ressources() {
    base.Site.CreerArticle({.Ident = 70, .Nom = "Nord"});
    base.Calendrier.CreerArticle({.Ident = 60, .Libelle = "Année", .EstParDefaut = true});
    Ressource(33, TypeGenreRessource::Classe, "1 A");
    Ressource(34, TypeGenreRessource::TD, "1 A1");
    base.Matiere.CreerArticle({.Ident = 80, .Libelle = "Maths"});
    base.Matiere.CreerArticle({.Ident = 81, .Libelle = "Calcul"});
    // NumeroClasse 1 is the number of class 33, the first resource created above, so the partition
    // case writes it as 33.
    base.Partition.CreerArticle({.Ident = 20, .Nom = "Langues", .NumeroClasse = 1});
  }
  Cardinal Ressource(Cardinal ident, TypeGenreRessource genre, const std::string& nom) {
    TypeRessource ressource;
    // Fills in what goes with the kind first, so that the Ident and the name set afterwards are
    // the ones stored.
    base.Ressource.InitialiserRessource(ressource, genre);
    ressource.Ident = ident;
    ressource.Nom = nom;
    return base.Ressource.CreerArticle(ressource);
  }
};

Octets Entete(Cardinal ident, const char* nom, TypeGenreRessource genre) {
  return Net(ident, "login", "cas", nom, "C", 0u, 25u, 24u, true, false, 12u, 40u, TypeDomaine::Semaine(3), 0u, genre);
}
// These are 112 bytes: 44 for eleven four-byte numbers, 48 for twelve values of four bytes among
// texts and places, 12 for the telephones and 8 for a double. An empty text takes four zero bytes,
// its length.
const Octets kSansProfesseur = Zeros(8 * 4 + 4 + 2 * 4 + 4 * 4 + 5 * 4 + 3 * 4 + 3 * 4 + 8);

TEST_F(Ressources, CurrentLayoutsReadAndWriteTheSameBytes) {
  struct Cas {
    TXiClientServeur_& table;
    Octets octets;
  };
  // In QuotitesProfesseur, 7, fifty zeros and -1 make 52 values. Only the two ends differ from
  // zero, so a table one week short or shifted cannot give the same bytes.
  const std::vector<Cas> cas = {
      {base.Site, Net(71u) + Court("Sud", 30) + Net(0xFF8000, false)},
      {base.Calendrier, Net(61u, "Semestres", TypeDomaine::Semaine(1), TypeDomaine::Semaine(2), TypeDomaine::Semaine(3),
                            TypeDomaine::Semaine(4), TypeDomaine::Semaine(5), "S1", "S2", "", "", "", false)},
      {base.Ressource, Entete(35, "Salle 1", TypeGenreRessource::Salle) + kSansProfesseur +
                           Net(0u, false, 3u, 1u, 70u, "salle@x", 0, 0, 0, false, true)},
      {base.Ressource, Entete(36, "2 B", TypeGenreRessource::Classe) + kSansProfesseur +
                           Net(60u, true, 0u, 0u, 0u, "", 0, 0, 0, false, false)},
      {base.Partition, Net(21u, "Sport", 33u, 0xFF)},
      {base.RelationRessourcePartition, Net(22u, 34u, 20u)},
      {base.RelationRessources, Net(23u, 33u, 34u, true)},
      {base.LiensPartie, Net(24u, 34u, 34u, true)},
      {base.LibelleClasse, Net(25u, 33u, "Première A")},
      {base.LibelleSalle, Net(26u, 35u, "Salle du conseil")},
      {base.TrajetSite, Net(27u, 70u, 71u, 15)},
      {base.JourFerie, Net(28u, 40000.0, 40001.5)},
      {base.StatutProfesseur,
       Net(29u) + Court("PEG", 30) + Net(1800, 1200, 200, 100, true, 3500, 1, 2, TypeDomaine::Semaine(52))},
      {base.QuotitesProfesseur, Net(30u, 33u, 7) + Zeros(50 * 4) + Net(-1)},
      {base.RelationRessourceMatiere, Net(31u, '\5', 35u, 80u, 81u)},
      {base.RelationProfesseurDiplome, Net(32u, 34u, 33u)},
  };
  for (const auto& [table, octets] : cas) {
    const Cardinal numero = Charge(table, octets);
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), octets) << table.NomClasse();
  }
  EXPECT_THAT(Erreurs(), ElementsAre());
}

}  // namespace
