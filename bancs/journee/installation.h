#pragma once

#include <chrono>
#include <functional>
#include <optional>

#include "bancs/journee/relais.h"
#include "tests/serveur/processus.h"

constexpr std::chrono::minutes kPatience{2};
// Looks again every few milliseconds. Throws, naming what was waited for, when its patience is at an end.
void Patienter(std::string_view quoi, const std::function<bool()>& vrai);

// One of the two programs, through all its lives. Other threads only read Pid and Port.
class Programme {
 public:
  // `annonce` is what it writes before the number of its port.
  Programme(std::string nom, Processus::Depart depart, std::string_view annonce)
      : Nom(std::move(nom)), FDepart(std::move(depart)), FAnnonce(annonce) {}

  void Demarrer();
  // These throw, with what the program wrote, when it had ended already, ends otherwise, or has complained.
  void Tuer();
  void Arreter();
  void AttendreFin(int code);
  void ExigerEnVie() const;

  void LimiterFichiers(std::optional<std::uintmax_t> taille) const;  // beyond it, writing fails as on a full disk
  int Compter(std::string_view mots) const;                          // in what it has written in this life
  double Megaoctets() const;
  double FichiersOuverts() const;

  const std::string Nom;
  std::atomic<pid_t> Pid = 0;
  std::atomic<std::uint16_t> Port = 0;  // 0 between two lives

 private:
  void Finir(int signal, int code);
  [[noreturn]] void Accuser(std::string_view faute) const;

  const Processus::Depart FDepart;
  const std::string_view FAnnonce;
  std::optional<Processus> FProcessus;
};

// The main server, the web server and the network between them.
class Installation {
 public:
  Installation(const std::filesystem::path& programmes, const std::filesystem::path& base);

  void Demarrer();  // until the site is published
  void Arreter();

  // Does what takes the site away, and waits until it has published again.
  void Recharger(const std::function<void()>& panne);
  // Visitors are owed every answer, but for those on which a reload has encroached.
  int Epoque() const { return FEpoque; }
  bool SansRechargeDepuis(int epoque) const { return epoque == FEpoque && epoque % 2 == 0; }

  const std::filesystem::path Base;
  Programme Serveur;
  Relais Reseau{Serveur.Port};
  Programme Site;

 private:
  std::atomic<int> FEpoque = 0;  // odd during a reload
};
