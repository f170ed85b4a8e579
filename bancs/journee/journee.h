#pragma once

#include <chrono>
#include <mutex>
#include <random>

#include "bancs/journee/installation.h"
#include "plateforme/types.h"

using Duree = std::chrono::duration<double>;

// Below n.
inline Cardinal Tirer(std::size_t n) {
  thread_local std::mt19937 hasard(std::random_device{}());
  return static_cast<Cardinal>(hasard() % n);
}
const auto& TirerParmi(const auto& choix) { return choix[Tirer(std::size(choix))]; }

// A list in which several threads write.
template <typename Ligne>
class Carnet {
 public:
  void Noter(Ligne ligne) {
    const std::scoped_lock verrou(FVerrou);
    FLignes.push_back(std::move(ligne));
  }
  std::vector<Ligne> Prendre() {
    const std::scoped_lock verrou(FVerrou);
    return std::exchange(FLignes, {});
  }

 private:
  std::mutex FVerrou;
  std::vector<Ligne> FLignes;
};

// Who is there in the morning, by Ident.
struct Annuaire {
  struct Compte {
    std::string Ident, MotDePasse;
  };
  std::vector<Compte> Enseignants;
  std::vector<std::string> Classes, Eleves, SallesReservables;
  Cardinal PlacesParSemaine = 0;
};

// Each entry leaves its mark in the base, a text that no other has. Of two lines with one mark the later holds.
struct SaisieNotee {
  enum TypeIssue { Inconnue, Enregistree, Refusee };
  std::string Marque;
  TypeIssue Issue;
};

struct PageNotee {
  std::string_view Sorte;
  double Secondes;
};

// What all actors share: the school, and what they have seen of it.
struct Journee {
  const Annuaire Qui;
  Installation Machines;

  Carnet<SaisieNotee> Saisies = {};
  Carnet<PageNotee> Pages = {};        // of students, outside reloads
  Carnet<std::string> Incidents = {};  // somebody was not served as he should, outside reloads
  std::atomic<int> Lectures = 0, Calendriers = 0, Enregistrements = 0, Changements = 0, Mefaits = 0;
  // The highest number that the web server has given in this life. It fills its table in order.
  std::atomic<Cardinal> Sessions = 0;
  std::mutex DisqueDuSite;  // held by who needs room there, and by who has taken it all
};
