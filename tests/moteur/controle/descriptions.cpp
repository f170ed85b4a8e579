#include <gmock/gmock.h>

#include "moteur/controle/contenu_article.h"
#include "moteur/controle/sql_tables.h"
#include "tests/moteur/base.h"

namespace {

using testing::ElementsAre;

TEST(Descriptions, ATableGivesItsStoredFieldsWithReferencesAsIdents) {
  BaseEssai base;
  base.Net.CreerBaseMemoire(nullptr, true);
  base.Xi.Sites.SetCompteurIdent(40);
  for (const char* nom : {"A", "B"}) base.Xi.Sites.Creer([&](auto& site) { site.Nom = nom; });
  const Cardinal trajet = base.Xi.Trajets.Creer([](auto& r) { r = {0, 1, 2, -5}; });
  TStructureTable table = GetInfosStructure(base.Xi.Trajets, TypeFormatSpecifiqueSQL::FSSQL_MySQL);
  GetValeursStructure(base.Xi.Trajets, trajet, table);
  std::vector<std::string> colonnes;
  for (const auto& c : table.FChamps) colonnes.push_back(c.Nom() + ' ' + c.GetDeclaration() + ' ' + c.GetValeur());
  EXPECT_THAT(colonnes, ElementsAre("IDENT INTEGER UNSIGNED NOT NULL 1", "NUMEROSITEA INTEGER UNSIGNED 41",
                                    "NUMEROSITEB INTEGER UNSIGNED 42", "DUREETRAJET INTEGER -5"));
  EXPECT_EQ(table.FContraintePK->FNom, "PK_CMX_TRAJETSITE");
  EXPECT_EQ(table.FContraintesFK.at(1).FTableFK, "CMX_SITE");
  EXPECT_TRUE(table.FIndex.at(0).FUnique);
  EXPECT_THAT(table.FIndex.at(1).FChamps, ElementsAre("NUMEROSITEB", "NUMEROSITEA"));
}

TEST(Descriptions, RecordsAreShownAndComparedFieldByField) {
  const TXiRessource ressources;
  const DeclarationTable& table = ressources.GetDeclaration();
  TypeRessource a, b;
  b.Nom = "Amphi";
  b.Genre = TypeGenreRessource::Salle;
  EXPECT_THAT(StrContenu(table, &b, NomsDesChamps::Avec),
              testing::IsSupersetOf({"Nom:Amphi", "Genre:Salle", "Ident:0"}));
  std::vector<std::string> differents;
  for (const TInfoChamp* champ : CompareContenus(table, &a, &b)) differents.push_back(champ->nom);
  EXPECT_THAT(differents, testing::UnorderedElementsAre("Nom", "Genre"));

  TDebugStream flux;
  flux.AjouterStrContenu(table, nullptr);
  EXPECT_EQ(TDebugStream::Decoder(Octets(flux.Contenu()) + "\xFF\xFF\xFF\xFFreste"),
            std::vector<std::string>(table.champs.size(), "<>"));
}

TEST(Descriptions, ADebuggerFetchesArticlesByRank) {
  BaseEssai base;
  base.Remplir();
  const Octets vue = VueArticles(base.Xi.Trajets, 1, 2);
  Lecteur lecteur(vue);
  EXPECT_EQ(lecteur.Read<Cardinal>(), 0xDEADBEEF);
  EXPECT_THAT(TDebugStream::Decoder(lecteur.ReadFlux()),
              ElementsAre("1", "1", "1", "2", "10", "0", "<>", "<>", "<>", "<>"));
  EXPECT_EQ(TDebugStream::Decoder(VueNomsChamps(base.Xi.Trajets).substr(8)).size(), 4u);
}

}  // namespace
