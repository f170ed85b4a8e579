#pragma once

#include <optional>
#include <variant>
#include <vector>

#include "fondation/valeurs/ensemble_de.h"
#include "types/semaines/domaine.h"

// What a table or a settings set is in a relational database: the texts to create it there and to write its rows.
// Names begin with "CMX_", those of keys with "PK_CMX_" and "FK_", those of indexes with "IX_CMX_".

enum class TypeFormatSpecifiqueSQL : std::uint8_t { FSSQL_Aucun, FSSQL_MySQL, FSSQL_Oracle };

// A column and its present value.
class TStructureChamp {
 public:
  enum class Genre { Chaine, Cardinal, Reference, Integer, Double, Date, Boolean, Domaine, Couleur };
  using Contenu = std::variant<std::string, Cardinal, Integer, double, TDateTime, bool, TypeDomaine>;

  static TStructureChamp Chaine(std::string nom, Cardinal taille) {
    return {std::move(nom), Genre::Chaine, std::string(), taille};
  }
  static TStructureChamp Booleen(std::string nom, std::string vrai = "oui", std::string faux = "non",
                                 Cardinal taille = 3);
  // Of any other kind.
  TStructureChamp(std::string nom, Genre genre);

  const std::string& Nom() const { return FNom; }
  std::string GetDeclaration() const;  // "VARCHAR (30) NOT NULL"
  std::string GetValeur() const;       // as a literal

  void SetNullInterdit(bool interdit) { FNullInterdit = interdit; }
  void SetFormatSQL(TypeFormatSpecifiqueSQL format) { FFormatSQLST = format; }
  // A value of another kind than the column's changes nothing.
  void SetValeur(const Contenu& valeur) {
    if (valeur.index() == FValeur.index()) FValeur = valeur;
  }

 private:
  TStructureChamp(std::string nom, Genre genre, Contenu valeur, Cardinal taille)
      : FNom(std::move(nom)), FGenre(genre), FValeur(std::move(valeur)), FTaille(taille) {}

  std::string FNom;
  Genre FGenre;
  Contenu FValeur;
  Cardinal FTaille = 0;
  std::string FChaineTrue, FChaineFalse;
  TypeFormatSpecifiqueSQL FFormatSQLST = TypeFormatSpecifiqueSQL::FSSQL_Aucun;
  bool FNullInterdit = false;
};

struct TStructureIndex {
  std::string FNom;
  bool FUnique;
  std::vector<std::string> FChamps;
};
struct TStructureContraintePK {
  std::string FNom;
  std::vector<std::string> FChamps;
};
struct TStructureContrainteFK {
  std::string FNom;
  std::string FChamp;    // of this table
  std::string FTableFK;  // the one it refers to, by that column
  std::string FChampFK;
};

struct TStructureTable {
  explicit TStructureTable(std::string nom, TypeFormatSpecifiqueSQL format = TypeFormatSpecifiqueSQL::FSSQL_Aucun)
      : FNomTable(std::move(nom)), FFormatSQL(format) {}

  void AjouterChamp(TStructureChamp champ);            // in the dialect of the table
  TStructureChamp* ChampParNom(std::string_view nom);  // any letter case; null when there is none

  std::string FNomTable;
  TypeFormatSpecifiqueSQL FFormatSQL;
  std::vector<TStructureChamp> FChamps;
  std::vector<TStructureIndex> FIndex;
  std::optional<TStructureContraintePK> FContraintePK;
  std::vector<TStructureContrainteFK> FContraintesFK;
  std::vector<TStructureContrainteFK> FContraintesAlterFK;  // to be added once all tables exist
};

// One list of columns and values serves twice: to declare the columns of a table, and to fill them for a record.
//
//   colonnes("PLACESPARJOUR", grille.PlacesParJour);    // the kind of the column follows from the value
//   colonnes("NOM", etablissement.Nom, 255);
class ColonnesSQL {
 public:
  enum class But { Declarer, Remplir };
  ColonnesSQL(TStructureTable& table, But but) : FTable(table), FBut(but) {}

  using Genre = TStructureChamp::Genre;
  void operator()(std::string nom, bool valeur) { Poser(TStructureChamp::Booleen(std::move(nom)), valeur); }
  void operator()(std::string nom, Cardinal valeur, Genre genre = Genre::Cardinal) {
    Poser({std::move(nom), genre}, valeur);
  }
  void operator()(std::string nom, Integer valeur, Genre genre = Genre::Integer) {
    Poser({std::move(nom), genre}, valeur);
  }
  void operator()(std::string nom, double valeur) { Poser({std::move(nom), Genre::Double}, valeur); }
  void operator()(std::string nom, TDateTime valeur) { Poser({std::move(nom), Genre::Date}, valeur); }
  void operator()(std::string nom, TypeDomaine valeur) { Poser({std::move(nom), Genre::Domaine}, valeur); }
  void operator()(std::string nom, std::string valeur, Cardinal taille) {
    Poser(TStructureChamp::Chaine(std::move(nom), taille), std::move(valeur));
  }
  template <Enumere E>
  void operator()(std::string nom, E valeur) {
    (*this)(std::move(nom), ValeurEnumereeEnTexte(valeur), 50);
  }

 private:
  void Poser(TStructureChamp champ, const TStructureChamp::Contenu& valeur);

  TStructureTable& FTable;
  But FBut;
};
