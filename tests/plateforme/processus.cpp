/*
 * Checks signals, commands and private folders against the real system. Signals that mean the end
 * reach a callback through the loop, and a command returns its exit code and output.
 */
#include "plateforme/processus.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <csignal>

namespace {

TEST(Processus, OnlySignalsThatMeanTheEndAreAnswered) {
  Boucle boucle;
  int fins = 0;
  const Signaux signaux(boucle, [&] {
    if (++fins == 2) boucle.Terminer();
  });
  raise(SIGHUP);
  raise(SIGPIPE);
  boucle.Poster([] { raise(SIGTERM); });
  boucle.Poster([] { raise(SIGINT); });
  boucle.Executer();
  EXPECT_EQ(fins, 2);
}

TEST(Processus, ACommandGetsItsArgumentsAsTheyAre) {
  // The shell takes the empty argument as $0 and the last one as $1. Spaces, dollar and quote must
  // come through without another shell reading them.
  const ResultatCommande resultat = ExecuterCommande({"sh", "-c", "printf '%s' \"$1\"; exit 3", "", "a b;$HOME\""});
  EXPECT_EQ(resultat.code, 3);
  EXPECT_EQ(resultat.sortie, "a b;$HOME\"");
  EXPECT_EQ(ExecuterCommande({"/commande/absente"}).code, -1);
}

TEST(Processus, APrivateFolderIsNotTakenFromSomebodyElse) {
  const std::filesystem::path dossier = testing::TempDir() + "prive" + std::to_string(getpid());
  std::filesystem::create_directories(dossier / "ouvert");
  chmod((dossier / "ouvert").c_str(), 0777);
  CreerDossierPrive(dossier / "ouvert");
  CreerDossierPrive(dossier / "a" / "b");
  struct stat infos;
  ASSERT_EQ(stat((dossier / "ouvert").c_str(), &infos), 0);
  EXPECT_EQ(infos.st_mode & 0777, 0700u);
  // Refused although the link leads to a folder that was accepted above.
  std::filesystem::create_directory_symlink(dossier / "ouvert", dossier / "lien");
  EXPECT_THROW(CreerDossierPrive(dossier / "lien"), EFichier);
  std::filesystem::remove_all(dossier);
}

TEST(Processus, AnEndThatCannotBeLearntIsNoSuccess) {
  // While this signal is ignored, the kernel discards the status of ended children, so waiting for
  // one yields an error and no exit code.
  const auto avant = std::signal(SIGCHLD, SIG_IGN);  // as whoever starts the program may leave it
  EXPECT_NE(ExecuterCommande({"false"}).code, 0);
  std::signal(SIGCHLD, avant);
}

}  // namespace
