#include "plateforme/terminal.h"

#include <termios.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>

bool EntreeEstUnTerminal() { return isatty(STDIN_FILENO) == 1; }

std::optional<std::string> DemanderLigne(std::string_view question, Echo echo) {
  termios reglages{};
  const bool terminal = tcgetattr(STDIN_FILENO, &reglages) == 0;
  const bool masque = terminal && echo == Echo::Sans;
  if (masque) {
    termios sansEcho = reglages;
    sansEcho.c_lflag = (sansEcho.c_lflag & ~static_cast<tcflag_t>(ECHO)) | ECHONL;
    tcsetattr(STDIN_FILENO, TCSANOW, &sansEcho);
  }
  if (terminal) std::fwrite(question.data(), 1, question.size(), stderr);
  // No loop runs meanwhile that could answer Ctrl+C.
  sigset_t aucun, bloques;
  sigemptyset(&aucun);
  pthread_sigmask(SIG_SETMASK, &aucun, &bloques);
  std::string ligne;
  int lu;
  while ((lu = std::getchar()) != EOF && lu != '\n') ligne += static_cast<char>(lu);
  pthread_sigmask(SIG_SETMASK, &bloques, nullptr);
  if (masque) tcsetattr(STDIN_FILENO, TCSANOW, &reglages);
  if (ligne.ends_with('\r')) ligne.pop_back();
  if (lu == EOF && ligne.empty()) return {};
  return ligne;
}
