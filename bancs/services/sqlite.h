#pragma once

#include <map>
#include <variant>

#include "moteur/base_xi.h"

struct sqlite3;
struct sqlite3_stmt;

// A base once more, in SQLite in memory: its stored fields, and those of its indexes that are unique or begin with a
// reference, which the base is made to keep sorted too. It learns the rows that a call changes, then writes them
// without looking for anything: each once, and only the columns that differ.
class MiroirSqlite {
 public:
  explicit MiroirSqlite(TBaseXi& base);
  ~MiroirSqlite();

  // Makes the calls, then takes them back.
  void Apprendre(std::size_t appels, const std::function<void(std::size_t)>& appeler);
  std::size_t NombreLignes() const { return FLignes; }
  void Rejouer();  // a transaction for each call

 private:
  using Valeur = std::variant<std::int64_t, std::string>;
  using Ligne = std::vector<Valeur>;  // empty: there is none
  struct Ordre {
    sqlite3_stmt* Requete;
    Ligne Valeurs;
  };
  struct Table;

  void Copier(Table& table);
  void Indexer(const Table& table, const TIndexComparaison& index);
  void Noter(const Table& table, Cardinal numero, const Ligne& avant);
  sqlite3_stmt* Preparer(const std::string& sql);
  void Executer(const Ordre& ordre);

  TBaseXi& FBase;
  sqlite3* FSqlite = nullptr;
  std::vector<std::unique_ptr<Table>> FTables;
  std::map<std::string, sqlite3_stmt*> FRequetes;
  std::vector<Ordre> FOrdres;
  std::size_t FLignes = 0;
};
