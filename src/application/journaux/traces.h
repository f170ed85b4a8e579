#pragma once

#include <fmt/format.h>

#include <atomic>
#include <list>

#include "application/journaux/journal.h"

struct OptionsTrace {
  std::string nom;
  OptionsJournal journal;
  bool datee = true;     // each line begins with date and time
  bool controle = true;  // a line tells when the trace is switched on or off
};

// A trace file with a name and a level, 0 when switched off: a line of level n is written from level n on. It starts
// switched off. Lines may come from any thread.
class TTraceSimple : public TJournalFichiers {
 public:
  explicit TTraceSimple(OptionsTrace options);
  ~TTraceSimple() override { Desactiver(); }

  void Activer(int niveau);
  void Desactiver();
  bool Ecrit(int niveau) const { return FNiveau.load(std::memory_order_relaxed) >= niveau; }

  void Tracer(std::string_view ligne, int niveau) {
    if (Ecrit(niveau)) EcrireTrace(ligne);
  }
  void TracerSi(std::string_view ligne, bool condition, int niveau) {
    if (condition) Tracer(ligne, niveau);
  }
  // FormatterEtTracer(2, "Ordre {} : {} octets", nom, taille): nothing is formatted when nothing is written.
  template <typename... Valeurs>
  void FormatterEtTracer(int niveau, fmt::format_string<Valeurs...> format, Valeurs&&... valeurs) {
    if (Ecrit(niveau)) EcrireTrace(fmt::format(format, std::forward<Valeurs>(valeurs)...));
  }

  void Indenter() { FIndentation += 2; }
  void Desindenter();
  void Effacer();  // the current file

  bool GetActif() const override { return Ecrit(1); }
  void SetActif(bool actif) override { actif ? Activer(1) : Desactiver(); }
  std::string GetNom() const override { return FNom; }
  std::string GetTypeMime() const override { return "text/plain"; }

 private:
  void EcrireTrace(std::string_view ligne);

  const std::string FNom;
  const bool FDatee;
  const bool FControle;
  std::atomic<int> FNiveau = 0;
  std::atomic<int> FIndentation = 0;  // blanks before each line
};

// The traces of the program, by name.
class ListeTracesSimples {
 public:
  TTraceSimple& Ajouter(OptionsTrace options) { return FTraces.emplace_back(std::move(options)); }
  TTraceSimple* TrouverTrace(std::string_view nom);  // null when there is none

 private:
  std::list<TTraceSimple> FTraces;
};
