#include "plateforme/terminal.h"

#include <gtest/gtest.h>
#include <pty.h>
#include <sys/wait.h>
#include <termios.h>
#include <unistd.h>
#include <utmp.h>

#include <csignal>
#include <string>

namespace {

TEST(Terminal, WhoeverSuspendsOrEndsTheProgramAtItsQuestionSeesWhatHeTypesAgain) {
  int maitre = -1, esclave = -1;
  ASSERT_EQ(openpty(&maitre, &esclave, nullptr, nullptr, nullptr), 0);
  const auto avecEcho = [&] {
    termios reglages{};
    EXPECT_EQ(tcgetattr(esclave, &reglages), 0);
    return (reglages.c_lflag & ECHO) != 0;
  };
  const pid_t enfant = fork();
  if (enfant == 0) {
    login_tty(esclave);
    DemanderLigne("?", Echo::Sans);
    _exit(0);
  }
  char question = 0;
  EXPECT_EQ(read(maitre, &question, 1), 1);
  EXPECT_FALSE(avecEcho());
  EXPECT_EQ(write(maitre, "\x1A", 1), 1);  // Ctrl+Z
  while (!avecEcho()) usleep(1000);
  kill(enfant, SIGCONT);
  while (avecEcho()) usleep(1000);
  EXPECT_EQ(write(maitre, "\x03", 1), 1);  // Ctrl+C
  int etat = 0;
  waitpid(enfant, &etat, 0);
  EXPECT_TRUE(WIFSIGNALED(etat) && WTERMSIG(etat) == SIGINT);
  EXPECT_TRUE(avecEcho());
  close(maitre);
  close(esclave);
}

}  // namespace
