/*
 * Asks a question on standard error and reads one line of standard input, hiding what is typed if
 * asked to. While echo is off, TerminalSansEcho holds the terminal settings and the signal
 * handlers, and puts both back when it is destroyed. The settings are static, so only one such
 * object may live at a time.
 */
#include "plateforme/terminal.h"

#include <termios.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <csignal>
#include <cstdio>

namespace {

constexpr std::array kSignauxAuTerminal = {SIGINT, SIGTERM, SIGQUIT, SIGHUP, SIGTSTP, SIGCONT};

// Whoever ends or suspends the program at a question gets his terminal back as it was.
class TerminalSansEcho {
 public:
  explicit TerminalSansEcho(const termios& reglages) {
    // Filled before any handler is installed, since the handlers read them.
    FReglages = FSansEcho = reglages;
    // ECHONL still shows the Enter key, so that later output starts on a new line.
    FSansEcho.c_lflag = (reglages.c_lflag & ~static_cast<tcflag_t>(ECHO)) | ECHONL;
    std::ranges::transform(kSignauxAuTerminal, FAnciens.begin(), [](int signal) {
      const auto ancien = std::signal(signal, signal == SIGCONT ? Reprendre : Ceder);
      if (ancien == SIG_IGN) std::signal(signal, SIG_IGN);  // as nohup wants it
      return ancien;
    });
    Regler(FSansEcho);
  }
  ~TerminalSansEcho() {
    // The terminal comes first: a signal between the two steps still meets Ceder.
    Regler(FReglages);
    for (std::size_t i = 0; i < FAnciens.size(); ++i) std::signal(kSignauxAuTerminal[i], FAnciens[i]);
  }
  TerminalSansEcho(const TerminalSansEcho&) = delete;
  TerminalSansEcho& operator=(const TerminalSansEcho&) = delete;

 private:
  static void Regler(const termios& reglages) { tcsetattr(STDIN_FILENO, TCSANOW, &reglages); }
  static void Ceder(int signal) {
    Regler(FReglages);
    // With the default action back, the raised signal ends or suspends the program as if it had
    // never been caught.
    std::signal(signal, SIG_DFL);
    raise(signal);
  }
  static void Reprendre(int) {
    // Ceder left the default action here; without this, a second Ctrl+Z would leave the terminal
    // without echo.
    std::signal(SIGTSTP, Ceder);
    Regler(FSansEcho);
  }

  static inline termios FReglages{}, FSansEcho{};  // a signal's handler gets nothing else
  std::array<void (*)(int), kSignauxAuTerminal.size()> FAnciens{};
};

}  // namespace

bool EntreeEstUnTerminal() { return isatty(STDIN_FILENO) == 1; }

std::optional<std::string> DemanderLigne(std::string_view question, Echo echo) {
  termios reglages{};
  const bool terminal = tcgetattr(STDIN_FILENO, &reglages) == 0;
  std::optional<TerminalSansEcho> sansEcho;
  if (terminal && echo == Echo::Sans) sansEcho.emplace(reglages);
  if (terminal) std::fwrite(question.data(), 1, question.size(), stderr);
  // No loop runs meanwhile that could answer Ctrl+C.
  sigset_t aucun, bloques;
  sigemptyset(&aucun);
  pthread_sigmask(SIG_SETMASK, &aucun, &bloques);
  std::string ligne;
  // An int, so that EOF differs from the byte 0xFF.
  int lu;
  while ((lu = std::getchar()) != EOF && lu != '\n') ligne += static_cast<char>(lu);
  pthread_sigmask(SIG_SETMASK, &bloques, nullptr);
  if (ligne.ends_with('\r')) ligne.pop_back();
  // A last line without a newline still counts; only an end with nothing before it answers
  // nothing.
  if (lu == EOF && ligne.empty()) return {};
  return ligne;
}
