#include "sqlite.h"

#include <fmt/ranges.h>
#include <sqlite3.h>

#include <cstring>
#include <utility>

// Keeps the rows as they were before their first change.
struct MiroirSqlite::Table : THookXi {
  explicit Table(TXiClientServeur_& xi) : Xi(xi), Nom("t_" + xi.NomClasse()) {
    const DeclarationTable& declaration = xi.GetDeclaration();
    for (const ElementStocke& element : declaration.elements) {
      for (const TInfoChamp* champ : declaration.ChampsDeNom(element.champ)) {
        if (champ->nom != "Ident" && Colonne(champ) == Champs.size()) Champs.push_back(champ);
      }
    }
  }
  std::size_t Colonne(const TInfoChamp* champ) const { return std::ranges::find(Champs, champ) - Champs.begin(); }

  // Its number stands last.
  Ligne Lire(Cardinal numero) const {
    const void* article = Xi.Contenu(numero);
    if (!article) return {};
    Ligne ligne;
    for (const TInfoChamp* champ : Champs) {
      std::int64_t bits = 0;
      std::memcpy(&bits, &champ->De<char>(article), std::min<std::size_t>(champ->taille, sizeof bits));
      ligne.emplace_back(bits);
      if (champ->genre == GenreChamp::Texte) ligne.back() = champ->De<std::string>(article);
    }
    ligne.emplace_back(std::int64_t{numero});
    return ligne;
  }
  std::string Insertion() const {
    return fmt::format("insert into {} values({})", Nom, fmt::join(std::string(Champs.size() + 1, '?'), ", "));
  }

  bool Garder(Cardinal numero) {
    if (!Avant.contains(numero)) Avant[numero] = Lire(numero);
    return true;
  }
  void ApresCreation(Cardinal numero) override { Avant.try_emplace(numero); }
  bool AvantModification(Cardinal numero, const void*, const void*) override { return Garder(numero); }
  bool AvantDestruction(Cardinal numero, const void*) override { return Garder(numero); }

  TXiClientServeur_& Xi;
  const std::string Nom;
  std::vector<const TInfoChamp*> Champs;
  std::map<Cardinal, Ligne> Avant;
};

MiroirSqlite::MiroirSqlite(TBaseXi& base) : FBase(base) {
  sqlite3_open_v2(":memory:", &FSqlite, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
  Executer({Preparer("begin")});
  for (const auto& xi : base.Tables()) Copier(*FTables.emplace_back(std::make_unique<Table>(*xi)));
  Executer({Preparer("commit")});
}

MiroirSqlite::~MiroirSqlite() {
  for (const auto& table : FTables) table->Xi.SupprimerHook(*table);  // a call may have thrown
  for (const auto& [sql, requete] : FRequetes) sqlite3_finalize(requete);
  sqlite3_close(FSqlite);
}

void MiroirSqlite::Copier(Table& table) {
  std::string colonnes;
  for (std::size_t i = 0; i < table.Champs.size(); ++i) colonnes += fmt::format("c{}, ", i);
  Executer({Preparer(fmt::format("create table {}({}numero integer primary key)", table.Nom, colonnes))});
  sqlite3_stmt* inserer = Preparer(table.Insertion());
  for (const Cardinal numero : table.Xi.Numeros()) Executer({inserer, table.Lire(numero)});
  for (const auto& index : table.Xi.ListeIndex()) Indexer(table, *index);
}

void MiroirSqlite::Indexer(const Table& table, const TIndexComparaison& index) {
  std::vector<std::size_t> colonnes;
  for (const CleIndex::Critere& critere : index.Cle().Criteres()) colonnes.push_back(table.Colonne(critere.champ));
  if (colonnes.empty() || std::ranges::max(colonnes) == table.Champs.size()) return;
  const auto enTete = [&](const auto& reference) { return &reference->GetChamp() == table.Champs[colonnes[0]]; };
  if (!index.UniformementUnique() && std::ranges::none_of(table.Xi.References(), enTete)) return;
  index.Preparer();
  Executer({Preparer(
      fmt::format("create index {0}_{1} on {0}(c{2})", table.Nom, index.Identifiant(), fmt::join(colonnes, ", c")))});
}

void MiroirSqlite::Apprendre(std::size_t appels, const std::function<void(std::size_t)>& appeler) {
  FOrdres.clear();
  FLignes = 0;
  for (const auto& table : FTables) table->Xi.AjouterHook(*table);
  const auto transaction = FBase.CreerTransaction(false);
  for (std::size_t appel = 0; appel < appels; ++appel) {
    appeler(appel);
    FOrdres.push_back({Preparer("begin")});
    for (const auto& table : FTables) {
      for (const auto& [numero, avant] : std::exchange(table->Avant, {})) Noter(*table, numero, avant);
    }
    FOrdres.push_back({Preparer("commit")});
  }
  transaction->Rollback();
  for (const auto& table : FTables) table->Xi.SupprimerHook(*table);
}

void MiroirSqlite::Noter(const Table& table, Cardinal numero, const Ligne& avant) {
  const Ligne apres = table.Lire(numero);
  if (apres == avant) return;
  ++FLignes;
  if (avant.empty()) return FOrdres.push_back({Preparer(table.Insertion()), apres});
  std::vector<std::string> colonnes;
  Ligne valeurs;
  for (std::size_t i = 0; i < apres.size(); ++i) {
    if (apres[i] != avant[i]) colonnes.push_back(fmt::format("c{} = ?", i)), valeurs.push_back(apres[i]);
  }
  valeurs.push_back(avant.back());
  const std::string debut = apres.empty() ? "delete from " + table.Nom
                                          : fmt::format("update {} set {}", table.Nom, fmt::join(colonnes, ", "));
  FOrdres.push_back({Preparer(debut + " where numero = ?"), valeurs});
}

void MiroirSqlite::Rejouer() {
  const auto avant = sqlite3_total_changes64(FSqlite);
  for (const Ordre& ordre : FOrdres) Executer(ordre);
  if (std::cmp_not_equal(sqlite3_total_changes64(FSqlite) - avant, FLignes)) {
    throw std::runtime_error("SQLite has not written the rows that the base has");
  }
}

sqlite3_stmt* MiroirSqlite::Preparer(const std::string& sql) {
  sqlite3_stmt*& requete = FRequetes[sql];
  if (!requete && sqlite3_prepare_v3(FSqlite, sql.c_str(), -1, SQLITE_PREPARE_PERSISTENT, &requete, nullptr) != 0) {
    throw std::runtime_error(sqlite3_errmsg(FSqlite));
  }
  return requete;
}

void MiroirSqlite::Executer(const Ordre& ordre) {
  int place = 0;
  for (const Valeur& valeur : ordre.Valeurs) {
    if (const auto* texte = std::get_if<std::string>(&valeur)) {
      sqlite3_bind_text(ordre.Requete, ++place, texte->data(), static_cast<int>(texte->size()), SQLITE_STATIC);
    } else {
      sqlite3_bind_int64(ordre.Requete, ++place, std::get<std::int64_t>(valeur));
    }
  }
  if (sqlite3_step(ordre.Requete) != SQLITE_DONE) throw std::runtime_error(sqlite3_errmsg(FSqlite));
  sqlite3_reset(ordre.Requete);
}
