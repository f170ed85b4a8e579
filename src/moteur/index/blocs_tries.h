#pragma once

#include <algorithm>
#include <array>
#include <cassert>
#include <memory>
#include <vector>

#include "moteur/tables/numeros.h"

// Article numbers in the order of an index, each beside the first eight bytes of its key. They stand in blocks: an
// insertion moves one of them, a rank adds up their sizes, and most comparisons never touch the record.
class BlocsTries {
 public:
  struct Entree {
    std::uint64_t prefixe;
    Cardinal numero;
  };
  struct Position {
    std::size_t bloc = 0;
    Cardinal place = 0;
    bool operator==(const Position&) const = default;
  };

  Cardinal Nombre() const { return FNombre; }

  // The first entry for which avant(prefixe, numero) is false. `avant` must be true for the entries before it only.
  template <typename Avant>
  Position Chercher(Avant avant) const {
    const auto teteAvant = [&](std::size_t bloc) {
      return bloc < FTetes.size() && avant(FTetes[bloc], FBlocs[bloc]->numeros[0]);
    };
    if (teteAvant(FDernierBloc) && !teteAvant(FDernierBloc + 1)) return Chercher({FDernierBloc, 1}, avant);
    std::size_t debut = 0, fin = FTetes.size();
    while (debut < fin) {
      const std::size_t milieu = debut + (fin - debut) / 2;
      avant(FTetes[milieu], FBlocs[milieu]->numeros[0]) ? debut = milieu + 1 : fin = milieu;
    }
    if (debut == 0) return {};
    FDernierBloc = debut - 1;
    FBlocs[FDernierBloc]->Annoncer();
    return Chercher({FDernierBloc, 1}, avant);
  }
  // The same when it is known not to stand before `depuis`: made for entries that are close to it.
  template <typename Avant>
  Position Suivre(Position depuis, Avant avant) const {
    if (FBlocs.empty()) return {};
    const Bloc& bloc = *FBlocs[depuis.bloc];
    assert(depuis.place == 0 || avant(bloc.prefixes[depuis.place - 1], bloc.numeros[depuis.place - 1]));
    if (avant(bloc.prefixes[bloc.nombre - 1], bloc.numeros[bloc.nombre - 1])) return Chercher(avant);
    while (avant(bloc.prefixes[depuis.place], bloc.numeros[depuis.place])) ++depuis.place;
    return depuis;
  }

  void Inserer(Position position, Entree entree);  // where Chercher finds its place
  void Retirer(Position position);
  void Remplir(const std::vector<Entree>& entrees);  // already sorted; replaces everything
  void Vider() { *this = {}; }

  std::vector<Entree> Sauf(const NumerosEnUsage& numeros) const;
  Cardinal Numero(Position position) const;  // 0 at the end
  Cardinal Rang(Position position) const;    // from 1
  Position DuRang(Cardinal rang) const;

  class Iterateur {
   public:
    Iterateur() = default;
    Iterateur(const BlocsTries& blocs, Position position) : FBlocs(&blocs), FPosition(blocs.Normaliser(position)) {}
    const Cardinal& operator*() const { return FBlocs->FBlocs[FPosition.bloc]->numeros[FPosition.place]; }
    Iterateur& operator++() {
      ++FPosition.place;
      FPosition = FBlocs->Normaliser(FPosition);
      return *this;
    }
    bool operator==(const Iterateur& autre) const { return FPosition == autre.FPosition; }

   private:
    const BlocsTries* FBlocs = nullptr;
    Position FPosition;
  };
  Iterateur begin() const { return {*this, {}}; }
  Iterateur end() const { return {*this, {FBlocs.size(), 0}}; }

 private:
  static constexpr Cardinal kTaille = 128;
  struct Bloc {
    // Asks for all the keys at once: a search would else wait for memory at each step.
    void Annoncer() const {
      for (std::size_t i = 0; i < kTaille; i += 8) __builtin_prefetch(&prefixes[i]);
    }

    std::array<std::uint64_t, kTaille> prefixes;
    std::array<Cardinal, kTaille> numeros;
    Cardinal nombre = 0;
  };

  template <typename Avant>
  Position Chercher(Position depuis, Avant avant) const {
    const Bloc& bloc = *FBlocs[depuis.bloc];
    Cardinal debut = depuis.place, fin = bloc.nombre;
    while (debut < fin) {
      const Cardinal milieu = debut + (fin - debut) / 2;
      avant(bloc.prefixes[milieu], bloc.numeros[milieu]) ? debut = milieu + 1 : fin = milieu;
    }
    return {depuis.bloc, debut};
  }

  // The end of a block is the beginning of the next one.
  Position Normaliser(Position position) const {
    if (position.bloc < FBlocs.size() && position.place == FBlocs[position.bloc]->nombre) return {position.bloc + 1, 0};
    return position;
  }
  void Couper(std::size_t bloc);
  void PoserTete(std::size_t bloc) { FTetes[bloc] = FBlocs[bloc]->prefixes[0]; }
  void ChangerDepuis(std::size_t bloc) { FCumulsJustes = std::min(FCumulsJustes, bloc + 1); }
  void CumulerJusqua(std::size_t bloc) const;

  std::vector<std::unique_ptr<Bloc>> FBlocs;
  std::vector<std::uint64_t> FTetes;  // the first key of each block
  Cardinal FNombre = 0;
  mutable std::size_t FDernierBloc = 0;   // where the last search ended: what is found is often changed next
  mutable std::vector<Cardinal> FCumuls;  // entries before each block, as far as FCumulsJustes
  mutable std::size_t FCumulsJustes = 0;
};
