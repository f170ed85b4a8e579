/*
 * Turns a table's declaration into a relational description, and an article's contents into values
 * for it. Both entry points walk the same declared elements through DecrireColonnes: a ColonnesSQL
 * made with Declarer adds the columns, one made with Remplir finds them again by name and changes
 * their values. A structure therefore has to come out of GetInfosStructure before
 * GetValeursStructure can fill it. Keys and indexes follow the columns, because they are kept only
 * if the columns they stand on are found.
 */
#include "moteur/controle/sql_tables.h"

#include <algorithm>

#include "moteur/controle/contenu_article.h"
#include "plateforme/textes.h"

namespace {

constexpr Cardinal kTailleTexteLibre = 4000;  // the most that all three dialects take

// "Adresse.Ville" is ADRESSE_VILLE, "Periodes[2]" PERIODES_2.
std::string NomColonne(const TInfoChamp& champ) {
  // Columns, foreign keys and indexes take their names from here, so that ChampParNom finds for a
  // key the column that was declared for its field.
  std::string nom = MajusculesAscii(champ.nom);
  std::erase(nom, ']');
  std::ranges::replace_if(
      nom, [](char c) { return c == '.' || c == '['; }, '_');
  return nom;
}

std::string NomTableSQL(const TXiClientServeur_& table) { return "CMX_" + table.NomTable(); }

// Fields are compared by address, not by name: champ must be the very object that the reference
// returns. Null for a field that refers to nothing.
const TReferencement* ReferenceDuChamp(const TXiClientServeur_& table, const TInfoChamp& champ) {
  const auto reference = std::ranges::find(table.References(), &champ, [](const auto& r) { return &r->GetChamp(); });
  return reference == table.References().end() ? nullptr : reference->get();
}

// A reference may store an article's number instead of its Ident. With 7 stored for the article
// whose Ident is 42, the column gets 42. Without a target table the stored value goes out as it
// is.
Cardinal IdentDesigne(const TReferencement& reference, const void* article) {
  const TXiClientServeur_* cible = reference.TableDest(article);
  const auto valeur = reference.GetChamp().De<Cardinal>(article);
  return cible && !reference.ParIdent() ? cible->NumeroEnIdent(valeur) : valeur;
}

// The order of the tests matters. A reference, a text form, a boolean and a date are recognised
// before the switch, which knows only how the field is stored and would give them a column of the
// plain stored kind.
void DecrireColonne(ColonnesSQL& colonnes, const TXiClientServeur_& table, const TInfoChamp& champ,
                    const void* article) {
  const std::string nom = NomColonne(champ);
  if (const TReferencement* reference = ReferenceDuChamp(table, champ)) {
    return colonnes(nom, IdentDesigne(*reference, article), ColonnesSQL::Genre::Reference);
  }
  if (champ.enTexte) {
    const std::string texte = StrContenuChamp(champ, article);  // a set stands between brackets there
    // "[A,B]" is written as "A,B", and "[]" as an empty text. The bracket also decides the width,
    // 255 or 50, when the column is declared.
    return texte.starts_with('[') ? colonnes(nom, texte.substr(1, texte.size() - 2), 255) : colonnes(nom, texte, 50);
  }
  if (champ.EstBooleen()) return colonnes(nom, champ.De<bool>(article));
  if (champ.estDate) return colonnes(nom, champ.De<TDateTime>(article));
  switch (champ.genre) {
    case GenreChamp::Octet:
      return colonnes(nom, Integer{champ.De<std::uint8_t>(article)});
    case GenreChamp::Entier:
      return champ.estSigne ? colonnes(nom, champ.De<Integer>(article)) : colonnes(nom, champ.De<Cardinal>(article));
    case GenreChamp::Reel:
      return colonnes(nom, champ.De<double>(article));
    case GenreChamp::Domaine:
      return colonnes(nom, champ.De<TypeDomaine>(article));
    case GenreChamp::Texte:
      return colonnes(nom, champ.De<std::string>(article), champ.capacite != 0 ? champ.capacite : kTailleTexteLibre);
    // Raw bytes get no column, so a key or an index on such a field is dropped later.
    case GenreChamp::Brut:
      break;
  }
}

void DecrireColonnes(ColonnesSQL colonnes, const TXiClientServeur_& table, const void* article) {
  for (const ElementStocke& element : table.GetDeclaration().elements) {
    if (element.champ.empty()) continue;
    for (const TInfoChamp* champ : table.GetDeclaration().ChampsDeNom(element.champ))
      DecrireColonne(colonnes, table, *champ, article);
  }
}

// A key needs one fixed target. A reference whose table depends on a genre is passed over, which
// is why TableDest can then be asked without an article.
void AjouterClesEtrangeres(TStructureTable& structure, const TXiClientServeur_& table) {
  for (const auto& reference : table.References()) {
    const std::string nom = NomColonne(reference->GetChamp());
    TStructureChamp* colonne = structure.ChampParNom(nom);
    if (!colonne || !reference->EstDeclaree() || reference->SelonUnGenre()) continue;
    const TXiClientServeur_* cible = reference->TableDest(nullptr);
    if (!cible) continue;
    // Tables refer to those before them, or to themselves.
    (cible == &table ? structure.FContraintesAlterFK : structure.FContraintesFK)
        .push_back({"FK_" + table.NomTable() + '_' + nom, nom, NomTableSQL(*cible), "IDENT"});
  }
}

void AjouterIndexSQL(TStructureTable& structure, const TIndexComparaison& index) {
  TStructureIndex decrit{
      "IX_" + structure.FNomTable + '_' + std::to_string(index.Identifiant()), index.UniformementUnique(), {}};
  for (const CleIndex::Critere& critere : index.Cle().Criteres()) {
    decrit.FChamps.push_back(NomColonne(*critere.champ));
    // One missing column drops the whole index: a unique index on the columns that remain would
    // refuse rows that the table accepts.
    if (!structure.ChampParNom(decrit.FChamps.back())) return;
  }
  if (!decrit.FChamps.empty()) structure.FIndex.push_back(std::move(decrit));
}

}  // namespace

TStructureTable GetInfosStructure(const TXiClientServeur_& table, TypeFormatSpecifiqueSQL format) {
  TStructureTable structure(NomTableSQL(table), format);
  // The kind of a column follows from the value given for it, so even a declaration needs an
  // article to read. This one lives until the end of the statement; its values are not kept in the
  // columns.
  DecrireColonnes({structure, ColonnesSQL::But::Declarer}, table,
                  CreerArticleIsole(*table.GetDeclaration().gestion).get());
  if (TStructureChamp* ident = structure.ChampParNom("IDENT")) {
    ident->SetNullInterdit(true);
    structure.FContraintePK = {"PK_" + structure.FNomTable, {"IDENT"}};
  }
  AjouterClesEtrangeres(structure, table);
  for (const auto& index : table.ListeIndex()) {
    // Indexes with identifiers 0 and 1 are not carried over.
    if (index->Identifiant() > 1) AjouterIndexSQL(structure, *index);
  }
  return structure;
}

// Overwrites the values of the previous article, so the literals of one row must be read before
// the next call. Fields whose column is not in the structure are passed over.
void GetValeursStructure(const TXiClientServeur_& table, Cardinal numero, TStructureTable& structure) {
  table.VerifierReference(numero, false);
  DecrireColonnes({structure, ColonnesSQL::But::Remplir}, table, table.Contenu(numero));
}
