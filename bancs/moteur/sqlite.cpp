#include <sqlite3.h>

#include "donnees.h"

namespace {

struct Fermer {
  void operator()(sqlite3* base) const { sqlite3_close(base); }
  void operator()(sqlite3_stmt* requete) const { sqlite3_finalize(requete); }
};

class Sqlite : public Moteur {
 public:
  Sqlite() {
    sqlite3* base = nullptr;
    sqlite3_open_v2(":memory:", &base, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
    FBase.reset(base);
    Executer(
        "create table lien(numero integer primary key, ident int, ressource int, cours int, genre int, domaine int)");
    Executer("begin");
    FCreer = Preparer("insert into lien values(?, ?, ?, ?, ?, ?)");
  }
  void Charger(const Donnees& donnees) override {
    for (const Lien& lien : donnees.liens) Creer(lien, lien.Ident);
    Executer("create unique index parIdent on lien(ident)");
    Executer("create index parRessource on lien(ressource, cours)");
    Executer("create index parCours on lien(cours, genre, ressource)");
    FNombre = static_cast<Cardinal>(donnees.liens.size());
    FCreer = Preparer("insert into lien values(?, ?, ?, ?, ?, ?)");
    FParNumero = Preparer("select ressource from lien where numero = ?");
    FParIdent = Preparer("select ressource from lien where ident = ?");
    FParCours = Preparer("select domaine + ressource from lien where cours = ?");
    FParRessource = Preparer("select domaine + ressource from lien where ressource = ?");
    FTout = Preparer("select domaine + ressource from lien where numero > ?");
    FDebut = Preparer("savepoint essai");
    FAnnuler = Preparer("rollback to essai");
    FFin = Preparer("release essai");
    FModifier = Preparer("update lien set ressource = ?2 where numero = ?1");
    FDetruire = Preparer("delete from lien where numero = ?");
  }
  std::uint64_t ParNumero(Cardinal numero) override { return Somme(FParNumero, numero); }
  std::uint64_t ParIdent(Cardinal ident) override { return Somme(FParIdent, ident); }
  std::uint64_t LiensDuCours(Cardinal cours) override { return Somme(FParCours, cours); }
  std::uint64_t LiensDeRessource(Cardinal ressource) override { return Somme(FParRessource, ressource); }
  std::uint64_t ToutParcourir() override { return Somme(FTout, 0); }
  void CreerEtAnnuler(const Lien& lien) override {
    Derouler(FDebut);
    Creer({FNombre + 1, lien.NumeroRessource, lien.NumeroCours, lien.Genre, lien.DomaineRelation}, FNombre + 1);
    Annuler();
  }
  void ModifierEtAnnuler(Cardinal numero, Cardinal ressource) override {
    Derouler(FDebut);
    sqlite3_bind_int(FModifier.get(), 2, static_cast<int>(ressource));
    Somme(FModifier, numero);
    Annuler();
  }
  void DetruireEtAnnuler(Cardinal numero) override {
    Derouler(FDebut);
    Somme(FDetruire, numero);
    Annuler();
  }

 private:
  using Requete = std::unique_ptr<sqlite3_stmt, Fermer>;

  void Executer(const char* sql) { sqlite3_exec(FBase.get(), sql, nullptr, nullptr, nullptr); }
  Requete Preparer(const char* sql) {
    sqlite3_stmt* requete = nullptr;
    if (sqlite3_prepare_v3(FBase.get(), sql, -1, SQLITE_PREPARE_PERSISTENT, &requete, nullptr) != SQLITE_OK) {
      throw std::runtime_error(sqlite3_errmsg(FBase.get()));
    }
    return Requete(requete);
  }
  static void Derouler(const Requete& requete) {
    sqlite3_step(requete.get());
    sqlite3_reset(requete.get());
  }
  std::uint64_t Somme(const Requete& requete, Cardinal cle) {
    sqlite3_bind_int(requete.get(), 1, static_cast<int>(cle));
    std::uint64_t somme = 0;
    while (sqlite3_step(requete.get()) == SQLITE_ROW) {
      somme += static_cast<std::uint64_t>(sqlite3_column_int64(requete.get(), 0));
    }
    sqlite3_reset(requete.get());
    return somme;
  }
  void Creer(const Lien& lien, Cardinal numero) {
    int place = 0;
    for (const std::int64_t valeur :
         {std::int64_t{numero}, std::int64_t{lien.Ident}, std::int64_t{lien.NumeroRessource},
          std::int64_t{lien.NumeroCours}, std::int64_t{lien.Genre}, lien.DomaineRelation.EnInt64()}) {
      sqlite3_bind_int64(FCreer.get(), ++place, valeur);
    }
    Derouler(FCreer);
  }
  void Annuler() {
    Derouler(FAnnuler);
    Derouler(FFin);
  }

  std::unique_ptr<sqlite3, Fermer> FBase;
  Requete FCreer, FParNumero, FParIdent, FParCours, FParRessource, FTout, FDebut, FAnnuler, FFin, FModifier, FDetruire;
  Cardinal FNombre = 0;
};

}  // namespace

std::unique_ptr<Moteur> CreerSqlite() { return std::make_unique<Sqlite>(); }
