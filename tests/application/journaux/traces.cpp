/*
 * Checks the traces that a program writes to files: levels, dates, one file a day, limits of size,
 * and use by two threads. Without a Boucle a line is in the file when Tracer returns; with one it
 * waits until the loop turns or Vider is called. Two C library clock functions are replaced for
 * the whole program, so that a test can move the date through avanceHorloge. Unless controle is
 * false, a trace also writes a line of its own when it is switched on or off, which many expected
 * texts depend on.
 */
#include "application/journaux/traces.h"

#include <gmock/gmock.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <thread>

#include "tests/application/dossier.h"

namespace fs = std::filesystem;

namespace {

// Seconds added to the real clock. Shared by all the tests here, so whoever changes it must set it
// back to 0.
std::time_t avanceHorloge = 0;

}  // namespace

// The clock of this test program.
extern "C" int clock_gettime(clockid_t horloge, timespec* instant) noexcept {
  // Asks the kernel directly, since calling clock_gettime by name would come back here without
  // end.
  const long echec = syscall(SYS_clock_gettime, horloge, instant);
  // The other clocks keep the true time, so waits and timeouts measured with them don't jump.
  if (horloge == CLOCK_REALTIME) instant->tv_sec += avanceHorloge;
  return static_cast<int>(echec);
}
// Replaced as well, so that code that calls time sees the same moved date.
extern "C" std::time_t time(std::time_t* instant) noexcept {
  timespec maintenant{};
  clock_gettime(CLOCK_REALTIME, &maintenant);
  if (instant) *instant = maintenant.tv_sec;
  return maintenant.tv_sec;
}

namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::MatchesRegex;

// The substitute text tells a missing file from an empty one.
std::string Contenu(const fs::path& fichier) { return TryLireFichier(fichier).value_or("(absent)"); }

TEST(Traces, WriteWhatTheirLevelAllows) {
  const DossierDeTest dossier;
  // The folder doesn't exist yet; the trace has to create it.
  const fs::path fichier = dossier / "sous-dossier" / "Prog.Etats.traces";
  {
    TTraceSimple trace({.nom = "EtatsClient", .journal = {.fichier = fichier}, .datee = false});
    // Written before the trace is switched on, hence lost.
    trace.Tracer("trop tôt", 1);
    trace.Activer(2);
    // Switching on again at the same level must not announce it a second time.
    trace.Activer(2);
    trace.Indenter();
    trace.Tracer("deux", 2);
    trace.FormatterEtTracer(3, "{}", "trois");
    trace.Desindenter();
    // One step back too many: the indentation must stay at zero.
    trace.Desindenter();
    trace.FormatterEtTracer(1, "{} {}", "un", 1);
    EXPECT_TRUE(trace.GetActif());
  }
  // The block above has ended, and the last line comes from the trace's destruction.
  EXPECT_EQ(Contenu(fichier), "Trace activée (2).\r\n  deux\r\nun 1\r\nTrace désactivée.\r\n");
}

TEST(Traces, OnlyTheirAccountReadsThem) {
  const DossierDeTest dossier;
  const fs::path fichier = dossier / "Prog.traces";
  TTraceSimple({.journal = {.fichier = fichier}}).Activer(1);
  EXPECT_EQ(fs::status(fichier).permissions(), fs::perms::owner_read | fs::perms::owner_write);
}

TEST(Traces, ErasingTakesTheLinesThatStillWait) {
  const DossierDeTest dossier;
  Boucle boucle;
  TTraceSimple trace({.journal = {.fichier = dossier / "traces", .boucle = &boucle}, .datee = false});
  trace.Activer(1);
  // "Trace activée (1)." is still waiting for the loop. If only the file were erased, Vider would
  // write that line ahead of "après".
  trace.Effacer();
  trace.Tracer("après", 1);
  trace.Vider();
  EXPECT_EQ(Contenu(dossier / "traces"), "après\r\n");
}

TEST(Traces, DateTheirLines) {
  const DossierDeTest dossier;
  const fs::path fichier = dossier / "Prog.traces";
  TTraceSimple trace({.nom = "Reseau", .journal = {.fichier = fichier}, .controle = false});
  trace.SetActif(true);
  trace.Tracer("ligne", 1);
  EXPECT_THAT(Contenu(fichier), MatchesRegex("[0-3][0-9]/[01][0-9]/20[0-9][0-9] [0-2][0-9]:[0-5][0-9]:[0-5][0-9]:"
                                             "[0-9][0-9][0-9] : ligne\r\n"));
}

TEST(Traces, TodaysLinesReturnToTodaysFileOnceTheClockIsRight) {
  const DossierDeTest dossier;
  TTraceSimple trace({.journal = {.fichier = dossier / "Saisie" / ".log", .journalier = true}, .datee = false});
  // 400 days ahead, so the line about the activation goes to the file of a day to come.
  avanceHorloge = 400 * 24 * 3600;
  trace.Activer(1);
  avanceHorloge = 0;
  // With the clock right again, the trace must leave that file for today's, which then holds this
  // line alone.
  trace.Tracer("aujourd'hui", 1);
  EXPECT_EQ(Contenu(trace.GetNomFichierCourant()), "aujourd'hui\r\n");
}

TEST(Traces, OldestDaysLeaveWhenTheNewDayBegins) {
  const DossierDeTest racine;
  const fs::path dossier = racine / "Saisie";
  fs::create_directories(dossier / "2011-02-24.log");  // a folder is no file of the trace
  for (const char* nom : {"2011-02-21.log", "2011-02-22.log", "2011-02-23.log", "autre.txt"}) {
    // 2 MiB each: three days make 6, more than the 5 allowed, so the oldest goes and 4 remain. If
    // "autre.txt" counted too, a second day would have to go.
    RemplacerFichier(dossier / nom, std::string(2 << 20, 'x'));
  }
  TTraceSimple trace(
      {.nom = "Saisie",
       .journal = {.fichier = dossier / ".log", .journalier = true, .tailleMaximaleMo = 5, .entete = "T"},
       .datee = false,
       .controle = false});
  trace.Activer(1);
  trace.Tracer("aujourd'hui", 1);
  const std::string aujourdhui = trace.GetNomFichierCourant().filename();
  EXPECT_THAT(trace.GetFichiers(), ElementsAre("2011-02-22.log", "2011-02-23.log", aujourdhui));
  EXPECT_EQ(Contenu(trace.GetNomFichierCourant()), "Taujourd'hui\r\n");

  // The day is given without its extension.
  trace.EffacerFichier("2011-02-22");
  // Erases today's file only; the 23rd stays.
  trace.Effacer();
  EXPECT_THAT(trace.GetFichiers(), ElementsAre("2011-02-23.log"));
  trace.Tracer("encore", 1);  // the deleted file comes back, header first
  EXPECT_EQ(Contenu(trace.GetNomFichierCourant()), "Tencore\r\n");
}

TEST(Traces, SayHowManyLinesHadNoRoom) {
  const DossierDeTest dossier;
  fs::path fichier;
  // jour limits the bytes of one day's file, laissee is the space that must stay free on the disk.
  const auto ecrire = [&](std::uint64_t jour, std::uint64_t laissee) {
    TTraceSimple trace({.nom = "Saisie",
                        .journal = {.fichier = dossier / "Saisie_.log",
                                    .journalier = true,
                                    .tailleMaximaleJour = jour,
                                    .placeLaissee = laissee},
                        .datee = false,
                        .controle = false});
    trace.Activer(1);
    for (const char* ligne : {"un", "deux", "trois"}) trace.Tracer(ligne, 1);
    fichier = trace.GetNomFichierCourant();
  };
  // "un" and "deux" take 4 and 6 bytes with their line ends, 10 of the 12 allowed. "trois" would
  // make 17. The sentence about the missing line is written beyond the limit.
  ecrire(12, 0);
  EXPECT_EQ(Contenu(fichier), "un\r\ndeux\r\nIl manque ici 1 lignes, faute de place.\r\n");
  fs::remove(fichier);
  // Asks for as much free space as the whole disk has, so no line fits, while the count of the
  // lost ones is still written.
  ecrire(1000, fs::space(dossier / "").capacity);
  EXPECT_EQ(Contenu(fichier), "Il manque ici 3 lignes, faute de place.\r\n");
}

TEST(Traces, LinesOfAShortWhileLeaveTogether) {
  const DossierDeTest dossier;
  const fs::path fichier = dossier / "Prog.traces";
  // Declared before the traces, so that it outlives those that post work to it.
  Boucle boucle;
  ListeTracesSimples traces;
  traces
      .Ajouter({.nom = "Reseau", .journal = {.fichier = fichier, .boucle = &boucle}, .datee = false, .controle = false})
      .Activer(1);
  TTraceSimple& trace = *traces.TrouverTrace("Reseau");
  // Names are told apart by their case.
  EXPECT_EQ(traces.TrouverTrace("reseau"), nullptr);
  trace.Tracer("un", 1);
  trace.Tracer("deux", 1);
  EXPECT_EQ(Contenu(fichier), "(absent)");
  while (!fs::exists(fichier)) boucle.Tourner(true);
  EXPECT_EQ(Contenu(fichier), "un\r\ndeux\r\n");
  {
    // Destroyed before the loop turns again. Its two lines must still reach the file, and the work
    // it posted must not touch the object any more.
    TTraceSimple breve({.nom = "Breve", .journal = {.fichier = fichier, .boucle = &boucle}, .datee = false});
    breve.Activer(1);
  }
  boucle.Tourner(false);  // its flush is still posted
  EXPECT_THAT(Contenu(fichier), EndsWith("deux\r\nTrace activée (1).\r\nTrace désactivée.\r\n"));
}

TEST(Traces, ClearedLinesDoNotComeBack) {
  const DossierDeTest dossier;
  Boucle boucle;
  TTraceSimple trace(
      {.nom = "Saisie", .journal = {.fichier = dossier / ".log", .journalier = true, .boucle = &boucle}});
  trace.Activer(1);
  // The stem of the file's name is the day. The activation line still waits, and erasing the day
  // must drop it, or Vider would create the file again.
  trace.EffacerFichier(trace.GetNomFichierCourant().stem().native());
  trace.Vider();
  EXPECT_THAT(trace.GetFichiers(), ElementsAre());
}

TEST(Traces, LoseNoLineOfTwoThreads) {
  const DossierDeTest dossier;
  const fs::path fichier = dossier / "Prog.traces";
  TTraceSimple trace({.nom = "Saisie", .journal = {.fichier = fichier}, .datee = false, .controle = false});
  trace.Activer(1);
  const auto ecrire = [&] {
    for (int i = 0; i < 1000; ++i) trace.Tracer("0123456789", 1);
  };
  std::thread autre(ecrire);
  ecrire();
  autre.join();
  std::string attendu;
  // The lines are all alike, so the order of the threads doesn't matter, but a lost or mixed line
  // shows.
  for (int i = 0; i < 2000; ++i) attendu += "0123456789\r\n";
  EXPECT_EQ(Contenu(fichier), attendu);
}

TEST(Traces, NeverThrow) {
  const DossierDeTest dossier;
  // A file where the trace needs a folder, so that every attempt to write fails.
  RemplacerFichier(dossier / "fichier", "");
  TTraceSimple trace({.nom = "Reseau", .journal = {.fichier = dossier / "fichier" / "Prog.traces"}});
  trace.Activer(1);
  EXPECT_THAT(trace.GetFichiers(), ElementsAre());
}

}  // namespace
