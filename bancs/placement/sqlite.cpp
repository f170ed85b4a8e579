#include "sqlite.h"

#include <sqlite3.h>

#include "domaine/base_xi.h"
#include "domaine/cours/relation_cours.h"

CoursSqlite::CoursSqlite(const TBaseXiCX& base) {
  sqlite3_open_v2(":memory:", &FBase, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
  Executer(Preparer("begin"));
  Executer(Preparer("create table cours(numero integer primary key, parente, etat, domaine, place, duree, matiere)"));
  Executer(
      Preparer("create table lien(ressource int, cours int, numero int, domaine, primary key(ressource, cours, "
               "numero)) without rowid"));
  sqlite3_stmt* creer = Preparer("insert into cours values(?, ?, ?, ?, ?, ?, ?)");
  for (const Cardinal numero : base.Cours.Numeros()) {
    const TypeCours& cours = base.Cours.Get(numero);
    Executer(creer, {numero, static_cast<int>(cours.ParenteCours), static_cast<int>(cours.Etat),
                     cours.DomaineCours.EnInt64(), cours.Place, cours.Duree, cours.NumeroMatiere});
  }
  creer = Preparer("insert into lien values(?, ?, ?, ?)");
  for (const Cardinal numero : base.RelationCours.Numeros()) {
    const TypeRelationCours& lien = base.RelationCours.Get(numero);
    Executer(creer, {lien.NumeroRessource, lien.NumeroCours, numero, lien.DomaineRelation.EnInt64()});
  }
  FParRessource = Preparer(
      "select l.cours, l.domaine, c.parente, c.etat, c.domaine, c.place, c.duree, c.matiere "
      "from lien l join cours c on c.numero = l.cours where l.ressource = ?");
}

CoursSqlite::~CoursSqlite() {
  while (sqlite3_stmt* requete = sqlite3_next_stmt(FBase, nullptr)) sqlite3_finalize(requete);
  sqlite3_close(FBase);
}

std::size_t CoursSqlite::Lire(Cardinal ressource) {
  sqlite3_bind_int64(FParRessource, 1, ressource);
  std::size_t lignes = 0;
  for (; sqlite3_step(FParRessource) == SQLITE_ROW; ++lignes) {
    for (int colonne = 0; colonne < 8; ++colonne) sqlite3_column_int64(FParRessource, colonne);
  }
  sqlite3_reset(FParRessource);
  return lignes;
}

sqlite3_stmt* CoursSqlite::Preparer(const char* sql) {
  sqlite3_stmt* requete = nullptr;
  if (sqlite3_prepare_v3(FBase, sql, -1, SQLITE_PREPARE_PERSISTENT, &requete, nullptr) != SQLITE_OK) {
    throw std::runtime_error(sqlite3_errmsg(FBase));
  }
  return requete;
}

void CoursSqlite::Executer(sqlite3_stmt* requete, std::initializer_list<std::int64_t> valeurs) {
  int place = 0;
  for (const std::int64_t valeur : valeurs) sqlite3_bind_int64(requete, ++place, valeur);
  if (sqlite3_step(requete) != SQLITE_DONE) throw std::runtime_error(sqlite3_errmsg(FBase));
  sqlite3_reset(requete);
}
