#include "moteur/controle/structure_sql.h"

#include <gtest/gtest.h>

namespace {

using enum TypeFormatSpecifiqueSQL;
using Genre = TStructureChamp::Genre;

TEST(StructureSQL, EachKindHasItsTypeAndItsLiteral) {
  const TypeDomaine semaines = TypeDomaine::DepuisInt64((1ll << 2) | (1ll << 10) | (1ll << 53));
  struct Cas {
    TStructureChamp champ;
    TStructureChamp::Contenu valeur;
    TypeFormatSpecifiqueSQL format;
    const char* declaration;
    const char* litteral;
  };
  const std::vector<Cas> cas = {
      {TStructureChamp::Chaine("Nom", 30), R"(l'a\b)", FSSQL_Aucun, "VARCHAR (30)", R"('l''a\b')"},
      {TStructureChamp::Chaine("Nom", 30), R"(l'a\b)", FSSQL_MySQL, "VARCHAR (30)", R"('l''a\\b')"},
      {{"Duree", Genre::Cardinal}, Cardinal{0}, FSSQL_MySQL, "INTEGER UNSIGNED", "0"},
      {{"Duree", Genre::Cardinal}, Integer{7}, FSSQL_Aucun, "INTEGER", "0"},  // not a value for it
      {{"Site", Genre::Reference}, Cardinal{0}, FSSQL_Aucun, "INTEGER", "NULL"},
      {{"ECTS", Genre::Double}, 2.5, FSSQL_Aucun, "DOUBLE PRECISION", "2.5"},
      {{"Date", Genre::Date}, TDateTime(40791.5), FSSQL_Aucun, "DATETIME", "'2011-09-05 12:00:00'"},
      {{"Date", Genre::Date},
       TDateTime(40791.5),
       FSSQL_Oracle,
       "DATE",
       "To_Date('2011-09-05 12:00:00', 'YYYY-MM-DD HH24:MI:SS')"},
      {TStructureChamp::Booleen("Publie"), true, FSSQL_Aucun, "VARCHAR (3)", "'oui'"},
      {{"Semaines", Genre::Domaine}, semaines, FSSQL_Aucun, "VARCHAR (160)", "'02,10,53'"},
      {{"Semaines", Genre::Domaine}, TypeDomaine(), FSSQL_Aucun, "VARCHAR (160)", "''"},
      {{"Couleur", Genre::Couleur}, Integer{255}, FSSQL_Aucun, "INTEGER", "255"}};
  for (const auto& [champ, valeur, format, declaration, litteral] : cas) {
    TStructureTable table("CMX_ESSAI", format);
    table.AjouterChamp(champ);
    TStructureChamp& colonne = *table.ChampParNom(champ.Nom());
    colonne.SetValeur(valeur);
    EXPECT_EQ(colonne.GetDeclaration(), declaration);
    EXPECT_EQ(colonne.GetValeur(), litteral);
    colonne.SetNullInterdit(true);
    EXPECT_EQ(colonne.GetDeclaration(), std::string(declaration) + " NOT NULL");
  }
}

}  // namespace
