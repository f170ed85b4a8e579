#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/moteur/tables.h"

namespace {

using namespace std::string_literals;
using testing::ElementsAre;

Octets Cardinaux(std::initializer_list<Cardinal> valeurs) {
  TBinaryFormatter formatter;
  for (const Cardinal valeur : valeurs) formatter.Write(valeur);
  return formatter.Prendre();
}
Octets TexteStocke(std::string_view texte) {
  return Cardinaux({static_cast<Cardinal>(texte.size())}) + std::string(texte);
}
Octets TexteAnsi(std::string_view texte, std::size_t capacite) {
  Octets octets = static_cast<char>(texte.size()) + std::string(texte);
  octets.resize(1 + capacite);
  return octets;
}
Octets Semaine(Cardinal semaine, std::size_t taille = 8) {
  const std::int64_t bits = TypeDomaine::Semaine(semaine).EnInt64();
  return {reinterpret_cast<const char*>(&bits), taille};
}
Octets Zeros(std::size_t nombre) { return Octets(nombre, '\0'); }

struct ArticlesStockes : testing::Test {
  Tables base;
  ContexteLecture contexte;

  ArticlesStockes() {
    base.sites.CreerArticle({.Ident = 70, .Nom = "Nord"});
    base.sites.CreerArticle({.Ident = 50, .Nom = "Sud"});
    base.cours.CreerArticle({.Ident = 900});
    base.ressources.CreerArticle({.Ident = 33, .Nom = "1 A", .Genre = TypeGenreRessource::Classe});
    base.utilisateurs.CreerArticle({.Ident = 8, .Nom = "admin"});
  }
  Cardinal Charge(TXiClientServeur_& table, const Octets& octets) {
    Lecteur lecteur(octets);
    const Cardinal numero = table.ChargerArticle(lecteur, contexte);
    EXPECT_TRUE(lecteur.Fini());
    return numero;
  }
  Octets Ecrit(const TXiClientServeur_& table, Cardinal numero) {
    TBinaryFormatter formatter;
    table.EcrireArticle(formatter, table.Contenu(numero), contexte.erreurs);
    return formatter.Prendre();
  }
  std::vector<std::string> Erreurs() const {
    std::vector<std::string> messages;
    if (!contexte.erreurs) return messages;
    for (const IResultat& erreur : contexte.erreurs->Descendants()) messages.push_back(erreur->GetMessage());
    return messages;
  }
};

// Otherwise the bases of some version would be read a few bytes out of step.
TEST(Declaration, AFieldThatIsMissingBeforeAVersionExistsAndIsMissingBeforeAllOlderOnes) {
  const auto declarer = [](const std::vector<std::string>& avant8_0_6, const std::vector<std::string>& avant8_0_7) {
    return Declare<TypeSite>("TXiSite", "SITE")
        .champ("Ident", &TypeSite::Ident)
        .champ("Couleur", &TypeSite::Couleur)
        .champ("EstParDefaut", &TypeSite::EstParDefaut)
        .avantSans({8, 0, 6}, avant8_0_6)
        .avantSans({8, 0, 7}, avant8_0_7);
  };
  EXPECT_NO_THROW(declarer({"EstParDefaut", "Couleur"}, {"Couleur"}));
  EXPECT_THROW(declarer({"EstParDefaut"}, {"Couleur"}), std::invalid_argument);
  EXPECT_THROW(declarer({}, {"Telephone"}), std::invalid_argument);
}

TEST_F(ArticlesStockes, CurrentLayoutsReadAndWriteTheSameBytes) {
  const Octets nord = "\x04\0N\0o\0r\0d\0"s;
  struct Cas {
    TXiClientServeur_& table;
    Octets octets;
  };
  const std::vector<Cas> cas = {
      {base.trajets, Cardinaux({5, 70, 50, 15})},
      {base.sites, Cardinaux({71}) + "\x02\0\xC9\0t\0"s + Zeros(56) + Cardinaux({0xFF8000}) + "\1"},
      {base.cursus, Cardinaux({4}) + TexteStocke("Génie civil") + TexteStocke("GC") + Cardinaux({8})},
      {base.cours, Cardinaux({901}) + "\1" + Semaine(52) + Cardinaux({12, 3}) + Zeros(1) + Cardinaux({50})},
      {base.relations, Cardinaux({6, 33, 900}) + Semaine(9)},
      {base.protections, Cardinaux({2, 900}) + "\1" + Cardinaux({8})},
      {base.calendriers, Cardinaux({1}) + TexteStocke("Année") + Semaine(1) + Semaine(2) + Semaine(3) + Semaine(4) +
                             Semaine(5) + TexteStocke("S1") + TexteStocke("S2") + TexteStocke("") + TexteStocke("") +
                             TexteStocke("") + "\1"},
      {base.ressources, Cardinaux({34}) + TexteStocke("Amphi") + TexteStocke("A") + Cardinaux({0, 5}) +
                            TexteStocke("") + Cardinaux({2, 70})},
  };
  for (const auto& [table, octets] : cas) {
    const Cardinal numero = Charge(table, octets);
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), octets) << table.NomClasse();
  }
  EXPECT_THAT(Erreurs(), ElementsAre());
  EXPECT_EQ(base.trajets.Get(1).NumeroSiteB, 2u);
  EXPECT_EQ(base.relations.Get(1).Genre, TypeGenreRessource::Classe);
  EXPECT_EQ(base.sites.GetCompteurIdent(), 71u);
}

struct Positions : ITraducteurPositions {
  Cardinal NumeroDeLaPosition(const TXiClientServeur_&, Integer position) const override {
    return position == 4711 ? 1 : 0;
  }
};

TEST_F(ArticlesStockes, OlderLayoutsBecomeCurrentRecords) {
  const Positions positions;
  contexte.positions = &positions;

  contexte.version = {6, 0, 98};
  const TypeCursus cursus = base.cursus.Get(Charge(base.cursus, TexteAnsi("\xC9t\xE9", 30) + TexteAnsi("E", 20)));
  EXPECT_EQ(cursus.Libelle, "Été");
  EXPECT_EQ(cursus.Ident, 1u);  // a new one

  const TypeCours cours =
      base.cours.Get(Charge(base.cours, "\0"s + Semaine(52, 7) + "\x0C\0\x03\0"s + Cardinaux({4711})));
  EXPECT_EQ(cours.DomaineCours, TypeDomaine::Semaine(52));
  EXPECT_EQ(cours.Place, 12u);
  EXPECT_EQ(cours.NumeroSite, 1u);
  EXPECT_EQ(cours.Ident, 1u);
  EXPECT_FALSE(cours.EstExtrait);

  contexte.version = {8, 0, 4};
  Octets alterne = Cardinaux({12}) + TexteStocke("");
  for (Cardinal periode = 1; periode <= 5; ++periode)
    alterne += Semaine(periode) + TexteStocke(std::to_string(periode));
  const TypeCalendrier calendrier = base.calendriers.Get(Charge(base.calendriers, alterne));
  EXPECT_EQ(calendrier.Calendrier[3], TypeDomaine::Semaine(4));
  EXPECT_EQ(calendrier.LibPeriodes[4], "5");
  EXPECT_TRUE(calendrier.EstParDefaut);

  EXPECT_THAT(Erreurs(), ElementsAre());
}

TEST_F(ArticlesStockes, MissingReferencesFollowTheirRule) {
  const TypeTrajetSite trajet = base.trajets.Get(Charge(base.trajets, Cardinaux({5, 0, 51, 15})));
  EXPECT_EQ(trajet.NumeroSiteA + trajet.NumeroSiteB, 0u);
  EXPECT_THAT(Erreurs(),
              ElementsAre("Erreur conversion déserialisation TXiTrajetSite", "Article inexistant TXiSite - IDENT = 0",
                          "Article inexistant TXiSite - IDENT = 51"));

  contexte.erreurs = nullptr;  // an owner may be unknown, a class has no site
  const Cardinal cursus = Charge(base.cursus, Cardinaux({4}) + TexteStocke("A") + TexteStocke("") + Cardinaux({99}));
  EXPECT_EQ(base.cursus.Get(cursus).Proprietaire, 0u);
  const Octets classe = Cardinaux({35}) + TexteStocke("2 B") + TexteStocke("") + Cardinaux({0, 2}) +
                        TexteStocke("x@y") + Cardinaux({7, 99});
  const TypeRessource ressource = base.ressources.Get(Charge(base.ressources, classe));
  EXPECT_EQ(ressource.Email, "");
  EXPECT_EQ(ressource.NombreSalles, 0u);
  EXPECT_THAT(Erreurs(), ElementsAre());
}

TEST_F(ArticlesStockes, OneBadArticleDoesNotStopTheOthers) {
  EXPECT_EQ(Charge(base.trajets, Octets(16, '\xFF')), 0u);  // stands for no article
  EXPECT_THAT(Erreurs(), ElementsAre());

  contexte.version = {7, 0, 0};
  EXPECT_EQ(Charge(base.cursus, Cardinaux({4}) + "\x40" + Zeros(71)), 0u);
  contexte.version = {9, 0, 0};
  EXPECT_EQ(Charge(base.trajets, Cardinaux({0, 70, 50, 15})), 0u);
  EXPECT_EQ(Charge(base.sites, Cardinaux({72}) + "\x04\0N\0O\0R\0D\0"s + Zeros(57)), 0u);
  const Cardinal protection = Charge(base.protections, Cardinaux({2, 900}) + "\7" + Cardinaux({8}));
  EXPECT_EQ(base.protections.Get(protection).Administre.Genre, TypeGenreAdministre::Grp);
  EXPECT_THAT(Erreurs(),
              testing::IsSupersetOf(
                  {"Une chaîne courte ANSI de taille 64 ne peut être traitée en tant que TypeChaineCourte50Ansi",
                   "LireArticle TRAJETSITE : Ident = 0", "LireArticle SITE : Erreur de création",
                   "Valeur hors bornes TypeGenreAdministre (7)"}));
}

TEST_F(ArticlesStockes, ACutArticleThrows) {
  const Octets entier = Cardinaux({4}) + TexteStocke("Génie civil") + TexteStocke("GC") + Cardinaux({8});
  for (std::size_t taille = 0; taille < entier.size(); ++taille) {
    const Octets coupe = entier.substr(0, taille);
    Lecteur lecteur(coupe);
    EXPECT_THROW(base.cursus.ChargerArticle(lecteur, contexte), EReadError);
  }
  EXPECT_EQ(base.cursus.NombreArticles(), 0u);
}

TEST_F(ArticlesStockes, AModificationKeepsWhatIsNotStored) {
  base.cours.ModifierArticle(1, {.Ident = 900, .NumeroCoursCopie = 0, .EstExtrait = true});
  TypeCours cours = base.cours.Get(1);
  contexte.commande = T_NetCommande::M;
  const Octets octets = Cardinaux({900}) + "\1" + Semaine(52) + Cardinaux({12, 3}) + Zeros(1) + Cardinaux({50});
  Lecteur lecteur(octets);
  EXPECT_TRUE(base.cours.LireArticle(lecteur, &cours, contexte));
  EXPECT_TRUE(cours.EstExtrait);
  EXPECT_EQ(cours.NumeroSite, 2u);
}

TEST_F(ArticlesStockes, LocalArticlesAreNeverWritten) {
  const Cardinal copie = base.cours.Creer([&](auto& r) { r.NumeroCoursCopie = 1; });
  EXPECT_THROW(Ecrit(base.cours, copie), EExceptionSerialisationArticle);
}

}  // namespace
