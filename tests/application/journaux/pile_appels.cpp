/*
 * Checks that a call stack written to the log file beside a base starts with the routine that
 * asked for it, not with the routines that gather the stack.
 */
#include "application/journaux/pile_appels.h"

#include <gmock/gmock.h>

#include "plateforme/encodages.h"
#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"

namespace {

[[gnu::noinline]] std::string RoutineFautive(const DossierDeTest& dossier) {
  TracerPileDAppels(dossier / "base.cx", "raté");
  return DecoderTexte(LireFichier(dossier / "base.LOG"), TypeEncodage::Utf16);
}

TEST(PileDAppel, BeginsWithWhoeverAskedForIt) {
  EXPECT_THAT(RoutineFautive(DossierDeTest()),
              testing::MatchesRegex("\r\nPile d'appels \\([0-9/]{10} [0-9:]{8}\\) raté :\r\n-{42}\r\n\r\n"
                                    " 1 : @[0-9A-F]+ Module [^\n]* Routine [^\n]*RoutineFautive[^\n]*\n"
                                    " 2 : [^\n]*TestBody.*\\(pas d'info de debug\\).*"));
}

}  // namespace
