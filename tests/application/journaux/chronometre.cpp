/*
 * Checks how a stopwatch formats durations and describes itself, and how the trace writer it can
 * report to indents, numbers and stores lines. Texts returned to the caller are compared with
 * those that reach a callback or a file. File contents are compared byte by byte, so encodings and
 * line ends count too.
 */
#include "application/journaux/chronometre.h"

#include <gmock/gmock.h>

#include "fondation/valeurs/parametres.h"
#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"

namespace {

using namespace std::chrono_literals;
using testing::MatchesRegex;

TEST(Chronometre, ShowsTimesAsPeopleReadThem) {
  EXPECT_EQ(TChronometre::FormaterDuree(523ns), "523.000 ns");
  EXPECT_EQ(TChronometre::FormaterDuree(12345ns), "12.345 µs");
  EXPECT_EQ(TChronometre::FormaterDuree(5123456789ns), "5.123 s");
  // Seconds are the largest unit here: 1234.5 s does not turn into minutes.
  EXPECT_EQ(TChronometre::FormaterDuree(1234500ms), "1234.500 s");
}

TEST(Chronometre, DescribesItself) {
  TChronometre chronometre("Requête");
  // Stopping a stopwatch that was not started must leave its total at zero.
  chronometre.Stop();
  EXPECT_EQ(chronometre.TempsChronometre(), 0ns);
  chronometre.Start();
  EXPECT_THAT(chronometre.TraceDebug(), MatchesRegex("Total = [0-9.]+ .*s \\(Requête\\)"));
  EXPECT_THAT(chronometre.Tracer(true),
              MatchesRegex("TChronometre\r\n  Name = Requête\r\n  Started = True\r\n  PerfCountOnStart = [0-9]+\r\n"
                           "  PerfCountOnStop = 0\r\n"));
  TCustomTraceur traceur;
  std::string lignes;
  traceur.SurLigne([&](std::string_view ligne) { lignes += ligne; });
  const std::string texte = chronometre.Tracer(true, &traceur);
  EXPECT_EQ(lignes, texte);
  chronometre.SetTraceActive(false);
  EXPECT_EQ(chronometre.Tracer(true), "");
}

TEST(Chronometre, ReportCreatesOrReplacesTheLogFile) {
  const DossierDeTest dossier;
  EcrireLog(dossier / "base.cx", "a longer one");
  EcrireLog(dossier / "base.cx", "abc");
  // Two bytes a character, low byte first: three letters make 6 bytes. The length is given because
  // the text holds zero bytes. Nothing may remain of the longer first text.
  EXPECT_EQ(LireFichier(dossier / "base.LOG"), std::string("a\0b\0c\0", 6));
}

TEST(Traceur, IndentsNumbersAndKeepsLines) {
  const DossierDeTest dossier;
  RemplacerFichier(dossier / "trace", "ancien contenu de la trace");
  TCustomTraceur traceur(dossier / "trace");
  traceur.Effacer();
  traceur.SetTailleIndent(0);
  traceur.SetTailleIndent(2);
  traceur.SetIndentation(1);
  traceur.SetAvecNumerosDeLigne(true);
  // One call takes one number, even for two lines; the second line only gets the indentation.
  EXPECT_EQ(traceur.TracerChaine("é\r\nb"), "[     1 ]   é\r\n  b\r\n");
  traceur.SetActif(false);
  // A muted call uses up no number: the next one is 2.
  EXPECT_EQ(traceur.TracerChaine("muet"), "");
  traceur.SetActif(true);
  traceur.SetIndentation(-1);
  EXPECT_EQ(traceur.TracerAttribut("a", ""), "[     2 ] a = \r\n");
  // The file holds é as the single byte E9, although the returned text has it in UTF-8.
  EXPECT_EQ(LireFichier(dossier / "trace"), "[     1 ]   \xE9\r\n  b\r\n[     2 ] a = \r\n");
}

TEST(Traceur, NumbersTheLinesOfAParameter) {
  TCustomTraceur traceur;
  traceur.SetAvecNumerosDeLigne(true);
  EXPECT_EQ(traceur.TracerObjet(TParametreInteger(5)),
            "[     1 ] TParametreInteger\r\n[     2 ]   INTEGER\r\n[     3 ]   Valeur = 5\r\n");
}

}  // namespace
