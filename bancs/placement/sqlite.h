#pragma once

#include <cstdint>

#include "types/collections/collection.h"

class TBaseXiCX;
struct sqlite3;
struct sqlite3_stmt;

// The courses and their relations once more, in SQLite.
class CoursSqlite {
 public:
  explicit CoursSqlite(const TBaseXiCX& base);
  ~CoursSqlite();

  // Reads what an evaluation needs of each course of the resource; answers how many there are.
  std::size_t Lire(Cardinal ressource);

 private:
  sqlite3_stmt* Preparer(const char* sql);
  void Executer(sqlite3_stmt* requete, std::initializer_list<std::int64_t> valeurs = {});

  sqlite3* FBase = nullptr;
  sqlite3_stmt* FParRessource = nullptr;
};
