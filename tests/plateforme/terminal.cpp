/*
 * Plays a shell, a program and a user on a pseudo-terminal, and checks that echo is off just while
 * the question is open. The first child leads the session and types through the master side; its
 * own child asks the question.
 */
#include "plateforme/terminal.h"

#include <gtest/gtest.h>
#include <pty.h>
#include <sys/ioctl.h>
#include <sys/wait.h>
#include <termios.h>
#include <unistd.h>

#include <csignal>
#include <string>

namespace {

TEST(Terminal, WhoeverSuspendsOrEndsTheProgramAtItsQuestionSeesWhatHeTypesAgain) {
  const pid_t interpreteur = fork();  // only a program that a shell has started can be suspended
  if (interpreteur == 0) {
    int maitre = -1, esclave = -1;
    EXPECT_EQ(openpty(&maitre, &esclave, nullptr, nullptr, nullptr), 0);
    const auto avecEcho = [&] {
      termios reglages{};
      EXPECT_EQ(tcgetattr(esclave, &reglages), 0);
      return (reglages.c_lflag & ECHO) != 0;
    };
    setsid();
    ioctl(esclave, TIOCSCTTY, 0);
    const pid_t programme = fork();
    if (programme == 0) {
      dup2(esclave, STDIN_FILENO);
      dup2(esclave, STDERR_FILENO);
      setpgid(0, 0);
      // A background group that changes the foreground group is stopped by this signal, so it is
      // ignored for that one call.
      std::signal(SIGTTOU, SIG_IGN);
      tcsetpgrp(STDIN_FILENO, getpid());
      std::signal(SIGTTOU, SIG_DFL);
      DemanderLigne("?", Echo::Sans);
      _exit(0);
    }
    char question = 0;
    EXPECT_EQ(read(maitre, &question, 1), 1);
    EXPECT_FALSE(avecEcho());

    int etat = 0;
    EXPECT_EQ(write(maitre, "\x1A", 1), 1);  // Ctrl+Z
    waitpid(programme, &etat, WUNTRACED);
    EXPECT_TRUE(WIFSTOPPED(etat));
    EXPECT_TRUE(avecEcho());

    // The program switches echo off again at some moment after it resumes, so the loop below waits
    // for that before typing.
    kill(programme, SIGCONT);
    while (avecEcho()) usleep(1000);
    EXPECT_EQ(write(maitre, "\x03", 1), 1);  // Ctrl+C
    waitpid(programme, &etat, 0);
    EXPECT_TRUE(WIFSIGNALED(etat) && WTERMSIG(etat) == SIGINT);
    EXPECT_TRUE(avecEcho());
    // Failures noted in a forked child do not reach the parent's test, so the exit status carries
    // them.
    _exit(testing::Test::HasFailure());
  }
  int etat = 0;
  waitpid(interpreteur, &etat, 0);
  EXPECT_EQ(etat, 0);
}

}  // namespace
