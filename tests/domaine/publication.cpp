/*
 * Tests the tree of publication settings, then the byte layouts of the tables kept with it.
 * Settings are articles that name their parent by Ident, and the fixture walks a path of names and
 * indices down to one of them. Reopening is simulated by calling the table's manager again on the
 * same base, after the test has changed, emptied or aged it. The last two tests use the
 * stored-article fixture: one compares current bytes both ways, the other reads older bytes and
 * looks at the fields.
 */
#include "base.h"
#include "octets.h"

namespace {

using testing::ElementsAre;

// The settings of a new base, by their path: Reglage({{"Espace", 1}, {"Onglet", 4}, {"Libelle"}}).
struct ReglagesPublication : testing::Test {
  struct Etape {
    const char* nom;
    Cardinal indice = 0;
  };
  Cardinal Numero(const std::vector<Etape>& chemin) const {
    Cardinal numero = 0;
    for (const auto& [nom, indice] : chemin) {
      // The first step has no parent yet, so it searches under Ident 0, the root. Later steps need
      // the parent's Ident, since its number is not what children hold.
      const Cardinal pere = numero ? reglages.Get(numero).Ident : 0;
      numero = reglages.NumeroArticleDIdentPereNomEtIndice(pere, nom, indice);
      // Without this stop, a missing step would leave 0 and the next name would be searched at the
      // root, where it could match an unrelated setting.
      if (numero == 0) break;
    }
    return numero;
  }
  const TypePublicationSurInternet& Reglage(const std::vector<Etape>& chemin) const {
    return reglages.Get(Numero(chemin));
  }
  void Changer(const std::vector<Etape>& chemin, const std::string& valeur, bool modifie) {
    TypePublicationSurInternet reglage = Reglage(chemin);
    reglage.Valeur = valeur;
    // Publie is flipped along with the value so that a test can tell whether the whole article was
    // kept or restored, not just its Valeur.
    reglage.Publie = !reglage.Publie;
    reglage.Modifie = modifie;
    reglages.ModifierCS(Numero(chemin), reglage);
  }
  void RouvrirLaBase() { base.Xi.GestionnaireDe(reglages)->GererArticlesPreExistants(false); }

  BaseCX base;
  // Declared after base, because the reference is bound to a table inside it.
  TXiPublicationSurInternet& reglages = base.Xi.PublicationSurInternet;
};

TEST_F(ReglagesPublication, NewBasesHaveAllOfThem) {
  // Adding or removing a default setting changes this total, which two tests below repeat.
  EXPECT_EQ(reglages.NombreArticles(), 1555u);
  EXPECT_EQ(Reglage({{"Divers"}, {"NomEtablissement"}}).Valeur, TXiEtablissement::NomEtablissementParDefaut());
  EXPECT_EQ(Reglage({{"Espace", 1}, {"CouleurFond"}}).Valeur, "#CCCCFF");
  EXPECT_EQ(Reglage({{"Ressource", 3}, {"Affichage", 2}, {"NombreGenresEditable"}}).Valeur, "9");
  // A new base already marks this one as changed, so the rule of the next test keeps its value at
  // a reopening.
  EXPECT_TRUE(Reglage({{"Espace"}, {"LongueurMotDePasse"}}).Modifie);
  EXPECT_EQ(reglages.NumerosArticlesDePereNumero(Numero({{"Divers"}})).size(), 2u);
}

TEST_F(ReglagesPublication, ReopeningABaseKeepsWhatUsersChangedAndNothingElse) {
  Changer({{"PageAccueil"}, {"EnteteHauteurFixe"}}, "200", true);
  Changer({{"PageAccueil"}, {"EnteteHauteurPourcentage"}}, "20", false);
  const Cardinal ancienne = reglages.CreerCS({.Nom = "AnciennePage"});
  // The child is tied to the Ident of its parent, not to the number that CreerCS returned.
  reglages.CreerCS({.IdentPere = reglages.Get(ancienne).Ident, .Nom = "Titre", .TypeVariable = TypeHttpString});
  reglages.DetruireCS(Numero({{"Divers"}, {"AvecFicheCours"}}));

  RouvrirLaBase();

  EXPECT_EQ(Reglage({{"PageAccueil"}, {"EnteteHauteurFixe"}}).Valeur, "200");
  EXPECT_FALSE(Reglage({{"PageAccueil"}, {"EnteteHauteurFixe"}}).Publie);
  // The value 20 was stored with Modifie false, so it does not count as a user's change: the
  // default 10 and the first Publie come back.
  EXPECT_EQ(Reglage({{"PageAccueil"}, {"EnteteHauteurPourcentage"}}).Valeur, "10");
  EXPECT_TRUE(Reglage({{"PageAccueil"}, {"EnteteHauteurPourcentage"}}).Publie);
  EXPECT_EQ(Numero({{"AnciennePage"}}), 0u);
  EXPECT_NE(Numero({{"Divers"}, {"AvecFicheCours"}}), 0u);
  // Two settings were added and one destroyed, which made 1556. Coming back to 1555 proves that
  // the child of AnciennePage went too, as only the parent is looked up above.
  EXPECT_EQ(reglages.NombreArticles(), 1555u);

  // A second reopening finds nothing to do and must not write at all: an article rewritten with
  // equal content would show here.
  const std::uint64_t revision = reglages.Revision();
  RouvrirLaBase();
  EXPECT_EQ(reglages.Revision(), revision);
}

TEST_F(ReglagesPublication, ARefusedCategoryLeavesItsContentOut) {
  struct SansReservation : THookXi {
    bool AvantCreation(Cardinal, const void* contenu) override {
      // The content comes untyped, so this cast holds only while the hook is attached to the
      // publication settings.
      return static_cast<const TypePublicationSurInternet*>(contenu)->Nom != "ReservationDeSalle";
    }
  } refus;
  // Settings already present would not be created again, and the hook would have nothing to
  // refuse.
  reglages.Vider();
  reglages.AjouterHook(refus);
  RouvrirLaBase();
  // The hook is a local object and the base outlives this function, so it must be detached before
  // the end.
  reglages.SupprimerHook(refus);
  EXPECT_EQ(reglages.NombreArticles(), 1555u - 8);
  // Had the content been created without its category, its parent Ident would be 0 and this search
  // at the root would find it.
  EXPECT_EQ(Numero({{"AutoriserCommentaire"}}), 0u);
}

TEST_F(ReglagesPublication, OldBasesKeepTheirShortPasswords) {
  reglages.Vider();
  // Must precede the reopening, which picks the default according to the version of the base.
  base.Net.SetVersion({"", 6, 0, 98, 0}, true);
  RouvrirLaBase();
  EXPECT_EQ(Reglage({{"Espace"}, {"LongueurMotDePasse"}}).Valeur, "0");
}

using Publication = ArticlesStockes;

TEST_F(Publication, CurrentLayoutsReadAndWriteTheSameBytes) {
  struct Cas {
    TXiClientServeur_& table;
    Octets octets;
  };
  // Setting 41 names 40 as its parent and establishment 51 names kind 50, so both come after them.
  // The size 1 << 40 is 1,099,511,627,776, too large for four bytes: a field cut to 32 bits would
  // fail.
  const std::vector<Cas> cas = {
      {base.PublicationSurInternet, Net(40u, 0u, "Espace", 0u, 2u, "", "", true, false)},
      {base.PublicationSurInternet, Net(41u, 40u, "CouleurFond", 4u, 0u, "#FF8000", "#FFFFFF", false, true)},
      {base.FichierExterne, Net(60u, 1u, "42\\cours.pdf", std::int64_t{1} << 40, "900150983CD24FB0D6963F7D28E17F72")},
      {base.GenreEtablissement, Net(50u) + Court("Lycee", 25)},
      {base.Etablissement,
       Net(51u, "Lycée A", 1u, "1 rue B", 50u, "0130001A", "13000", "Marseille", "04", "05", true, 1u, "C:\\Exports")},
  };
  for (const auto& [table, octets] : cas) {
    const Cardinal numero = Charge(table, octets);
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), octets) << table.NomClasse();
  }
  EXPECT_THAT(Erreurs(), ElementsAre());
}

TEST_F(Publication, OlderLayoutsAreRead) {
  contexte.version = {7, 0, 98};
  const TypePublicationSurInternet& reglage =
      Lit(base.PublicationSurInternet, Net(42u, 7u) + Ansi("Libelle", 30) + Net('\0', 3u) + Ansi("\xC9l\xE8ve", 255) +
                                           Ansi("Eleve", 255) + Net('\3', true, true, '\0'));
  EXPECT_EQ(reglage.IdentPere, 7u);
  EXPECT_EQ(reglage.Indice, 3u);
  // In the old bytes \xC9 and \xE8 are É and è in a single-byte code page; reading turns them into
  // UTF-8.
  EXPECT_EQ(reglage.Valeur, "Élève");
  EXPECT_EQ(reglage.TypeVariable, TypeHttpString);
  EXPECT_TRUE(reglage.Modifie);

  const TypeFichierExterne& fichier =
      Lit(base.FichierExterne, Net(60u, 2u) + Ansi("Relance.cou", 255) + Net(std::int64_t{70'000}) + Ansi("90AB", 65));
  EXPECT_EQ(fichier.CheminRelatif, "Relance.cou");
  EXPECT_EQ(fichier.Taille, 70'000);
  EXPECT_EQ(fichier.Checksum, "90AB");

  // The kind must be stored before the establishment, whose old record names it by Ident 50.
  Charge(base.GenreEtablissement, Net(50u) + Ansi("Lyc\xE9", 25));
  const TypeEtablissement& etablissement =
      Lit(base.Etablissement, Net(51u) + Ansi("A", 255) + Net(1u) + Ansi("B", 255) + Net(50u) + Ansi("0130001A", 8) +
                                  Ansi("13000", 5) + Ansi("C", 30) + Ansi("04", 20) + Ansi("05", 20) + Net(true, '\1') +
                                  Ansi("D", 255));
  EXPECT_EQ(base.GenreEtablissement.Get(etablissement.NumeroGenreEtablissement).Libelle, "Lycé");
  EXPECT_EQ(etablissement.Fax, "05");
  EXPECT_EQ(etablissement.OrigineConstruction, OC_AUTRE);
  EXPECT_EQ(etablissement.CheminExportationVespalis, "D");
}

}  // namespace
