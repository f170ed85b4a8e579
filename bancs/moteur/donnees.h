#pragma once

#include <random>

#include "moteur/tables/declaration.h"

// The rows that all three engines hold: the links between courses and resources of a large university.

struct Lien {
  Cardinal Ident = 0, NumeroRessource = 0, NumeroCours = 0;
  std::uint8_t Genre = 0;
  TypeDomaine DomaineRelation;
};

// What a reader of links wants of one: the weeks, and who comes.
inline std::uint64_t Poids(const Lien& lien) {
  return static_cast<std::uint64_t>(lien.DomaineRelation.EnInt64()) + lien.NumeroRessource;
}

struct Donnees {
  static constexpr Cardinal kLiensParCours = 10;

  explicit Donnees(Cardinal nombreCours) : cours(nombreCours), ressources(nombreCours / 16 + 10) {
    std::mt19937 de(1);
    for (Cardinal c = 1; c <= cours; ++c) {
      for (Cardinal i = 0; i < kLiensParCours; ++i) {
        const Cardinal ressource = de() % ressources + 1;
        liens.push_back({static_cast<Cardinal>(liens.size()) + 1, ressource, c,
                         static_cast<std::uint8_t>(ressource % 6), TypeDomaine::Intervalle(1 + de() % 26, 30)});
      }
    }
    TBinaryFormatter formatter;
    for (const Lien& lien : liens) {
      for (const Cardinal valeur : {lien.Ident, lien.NumeroRessource, lien.NumeroCours}) formatter.Write(valeur);
      formatter.Write(lien.Genre);
      formatter.Write(lien.DomaineRelation.EnInt64());
    }
    image = formatter.Prendre();
    for (int i = 0; i < 1 << 20; ++i) hasard.push_back(de());
  }

  Cardinal cours, ressources;
  std::vector<Lien> liens;
  Octets image;  // the same as a base file stores them: only our tables start from there
  std::vector<Cardinal> hasard;
};

// What is measured. Each answers a number that depends on what it found: the engines must agree.
class Moteur {
 public:
  virtual ~Moteur() = default;
  virtual void Charger(const Donnees& donnees) = 0;  // until every index answers
  virtual std::uint64_t ParNumero(Cardinal numero) = 0;
  virtual std::uint64_t ParIdent(Cardinal ident) = 0;
  virtual std::uint64_t LiensDuCours(Cardinal cours) = 0;
  virtual std::uint64_t LiensDeRessource(Cardinal ressource) = 0;
  virtual std::uint64_t ToutParcourir() = 0;
  // Each in a transaction that is rolled back.
  virtual void CreerEtAnnuler(const Lien& lien) = 0;
  virtual void ModifierEtAnnuler(Cardinal numero, Cardinal ressource) = 0;
  virtual void DetruireEtAnnuler(Cardinal numero) = 0;
};

std::unique_ptr<Moteur> CreerTables();
std::unique_ptr<Moteur> CreerSqlite();
std::unique_ptr<Moteur> CreerBoost();
