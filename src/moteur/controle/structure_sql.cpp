/*
 * Writes column types and literals for MySQL, for Oracle or in a common form. Each column carries
 * its own dialect, set when TStructureTable takes it in, and GetDeclaration and GetValeur consult
 * it when they build their text. Values come in through ColonnesSQL::Poser, which adds a column or
 * updates the one of that name. The kind of a column and the alternative held in its variant must
 * agree, because GetValeur reads it with std::get, which throws on another one.
 */
#include "moteur/controle/structure_sql.h"

#include <fmt/format.h>

#include <algorithm>

#include "plateforme/textes.h"
#include "types/graphisme/couleurs.h"
#include "types/temps/dates.h"

namespace {

constexpr auto kMySQL = TypeFormatSpecifiqueSQL::FSSQL_MySQL;
constexpr auto kOracle = TypeFormatSpecifiqueSQL::FSSQL_Oracle;

// With a quote as the sign, "l'eau" becomes "l''eau".
std::string Doubler(std::string_view texte, char signe) {
  std::string double_;
  for (const char c : texte) double_.append(c == signe ? 2 : 1, c);
  return double_;
}

std::string Citer(std::string_view texte) { return '\'' + Doubler(texte, '\'') + '\''; }

std::string DateSQL(TDateTime date, TypeFormatSpecifiqueSQL format) {
  const std::string texte = Citer(FormaterDate("yyyy-mm-dd hh:nn:ss", date));
  // The Oracle mask must describe exactly the text made above; the two formats have to change
  // together.
  return format == kOracle ? "To_Date(" + texte + ", 'YYYY-MM-DD HH24:MI:SS')" : texte;
}

std::string SemainesSQL(TypeDomaine domaine) {
  std::string texte;
  for (int semaine = 1; semaine <= 53; ++semaine) {
    // Bit n stands for week n, and bit 0 is not read. Bits 1, 2 and 10 give '01,02,10'.
    if (domaine.EnInt64() >> semaine & 1) texte += fmt::format("{}{:02}", texte.empty() ? "" : ",", semaine);
  }
  return Citer(texte);
}

}  // namespace

// Puts into the variant the alternative that belongs to the kind. SetValeur compares alternatives,
// so a column that started with the wrong one would refuse its values from then on. A text keeps
// the variant's own default, an empty string.
TStructureChamp::TStructureChamp(std::string nom, Genre genre) : FNom(std::move(nom)), FGenre(genre) {
  switch (genre) {
    case Genre::Chaine:
      break;
    case Genre::Cardinal:
    case Genre::Reference:
      FValeur = ::Cardinal{0};
      break;
    case Genre::Integer:
    case Genre::Couleur:
      FValeur = ::Integer{0};
      break;
    case Genre::Double:
      FValeur = 0.0;
      break;
    case Genre::Date:
      FValeur = TDateTime();
      break;
    case Genre::Boolean:
      FValeur = false;
      break;
    case Genre::Domaine:
      FValeur = TypeDomaine();
      break;
  }
}

// The size must hold the longer of the two words, since they are what the column stores.
TStructureChamp TStructureChamp::Booleen(std::string nom, std::string vrai, std::string faux, ::Cardinal taille) {
  TStructureChamp champ(std::move(nom), Genre::Boolean, false, taille);
  champ.FChaineTrue = std::move(vrai);
  champ.FChaineFalse = std::move(faux);
  return champ;
}

std::string TStructureChamp::GetDeclaration() const {
  const auto type = [this]() -> std::string {
    switch (FGenre) {
      case Genre::Chaine:
      case Genre::Boolean:
        return fmt::format("VARCHAR ({})", FTaille);
      case Genre::Cardinal:
      case Genre::Reference:
        return FFormatSQLST == kMySQL ? "INTEGER UNSIGNED" : "INTEGER";
      case Genre::Double:
        return "DOUBLE PRECISION";
      case Genre::Date:
        // Oracle's DATE holds the time of day as well.
        return FFormatSQLST == kOracle ? "DATE" : "DATETIME";
      case Genre::Domaine:
        // 53 weeks of two digits and 52 commas make 158 characters at the most.
        return "VARCHAR (160)";
      case Genre::Integer:
      case Genre::Couleur:
        break;
    }
    return "INTEGER";
  };
  return type() + (FNullInterdit ? " NOT NULL" : "");
}

std::string TStructureChamp::GetValeur() const {
  switch (FGenre) {
    case Genre::Chaine: {
      const auto& texte = std::get<std::string>(FValeur);
      // MySQL reads a backslash in a literal as an escape, so it is doubled there before Citer
      // doubles the quotes.
      return Citer(FFormatSQLST == kMySQL ? Doubler(texte, '\\') : texte);
    }
    case Genre::Reference:
      // No article has to become NULL: a 0 would break the foreign key unless a row had that
      // Ident.
      if (std::get<::Cardinal>(FValeur) == 0) return "NULL";
      [[fallthrough]];
    case Genre::Cardinal:
      return std::to_string(std::get<::Cardinal>(FValeur));
    case Genre::Integer:
      return std::to_string(std::get<::Integer>(FValeur));
    case Genre::Couleur: {
      const TColor couleur = static_cast<TColor>(std::get<::Integer>(FValeur));
      return std::to_string(TUtilitairesCouleur::SetRGB(TUtilitairesCouleur::GetRGB(couleur)));
    }
    case Genre::Double:
      return fmt::format("{}", std::get<double>(FValeur));  // with a point, whatever the language
    case Genre::Date:
      return DateSQL(std::get<TDateTime>(FValeur), FFormatSQLST);
    case Genre::Boolean:
      return Citer(std::get<bool>(FValeur) ? FChaineTrue : FChaineFalse);
    case Genre::Domaine:
      return SemainesSQL(std::get<TypeDomaine>(FValeur));
  }
  return "NULL";
}

void TStructureTable::AjouterChamp(TStructureChamp champ) {
  champ.SetFormatSQL(FFormatSQL);
  FChamps.push_back(std::move(champ));
}

// The pointer leads into FChamps and may dangle once another column is added.
TStructureChamp* TStructureTable::ChampParNom(std::string_view nom) {
  const std::string cherche = MajusculesAscii(nom);
  const auto champ = std::find_if(FChamps.begin(), FChamps.end(),
                                  [&](const TStructureChamp& c) { return MajusculesAscii(c.Nom()) == cherche; });
  return champ == FChamps.end() ? nullptr : &*champ;
}

// When declaring, the value is dropped and only the column counts. When filling, the new column
// serves only for its name; an unknown name, or a value of another type than the column's, changes
// nothing.
void ColonnesSQL::Poser(TStructureChamp champ, const TStructureChamp::Contenu& valeur) {
  if (FBut == But::Declarer) return FTable.AjouterChamp(std::move(champ));
  if (TStructureChamp* colonne = FTable.ChampParNom(champ.Nom())) colonne->SetValeur(valeur);
}
