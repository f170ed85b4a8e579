#include "programme_mesure.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>
#include <thread>

namespace fs = std::filesystem;

namespace {

// What follows a word in a file; 0 when it is not there.
double NombreApres(const fs::path& fichier, std::string_view mot) {
  std::ifstream flux(fichier);
  for (std::string ligne; std::getline(flux, ligne);) {
    if (const auto debut = ligne.find(mot); debut != std::string::npos)
      return std::stod(ligne.substr(debut + mot.size()));
  }
  return 0;
}

}  // namespace

ProgrammeMesure::ProgrammeMesure(const fs::path& programme, const fs::path& base) {
  const fs::path dossier = base.parent_path(), sortie = dossier / "sortie";
  for (const char* nom : {"Config.lng", "CxServeurHttp.fr.langue", "wwwroot"}) {
    fs::create_symlink(fs::absolute(programme).parent_path() / nom, dossier / nom);
  }
  FProcessus = fork();
  if (FProcessus == 0) {
    dup2(creat(sortie.c_str(), 0600), STDERR_FILENO);
    unsetenv("DISPLAY");
    setenv("ORSOLEN_DOSSIER", (dossier / "").c_str(), 1);
    setenv("ORSOLEN_REGISTRE_MACHINE", (dossier / "machine.reg").c_str(), 1);
    setenv("APPDATA", (dossier / "utilisateur").c_str(), 1);
    execl(programme.c_str(), programme.c_str(), "--", "--port", "0", "--base", base.c_str(), nullptr);
    _exit(127);
  }
  while ((FPort = static_cast<std::uint16_t>(NombreApres(sortie, "http://localhost:"))) == 0) {
    if (waitpid(FProcessus, nullptr, WNOHANG) != 0) throw std::runtime_error("the program did not start");
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
  }
  clock_getcpuclockid(FProcessus, &FHorloge);
  std::ofstream(fmt::format("/proc/{}/clear_refs", FProcessus)) << 5;  // forgets the peak of the loading
  FMegaoctetsCharge = Megaoctets();
}

ProgrammeMesure::~ProgrammeMesure() {
  kill(FProcessus, SIGKILL);
  waitpid(FProcessus, nullptr, 0);
}

double ProgrammeMesure::Microsecondes() const {
  timespec temps{};
  clock_gettime(FHorloge, &temps);
  return 1e6 * static_cast<double>(temps.tv_sec) + 1e-3 * static_cast<double>(temps.tv_nsec);
}

double ProgrammeMesure::Megaoctets() const {
  return NombreApres(fmt::format("/proc/{}/status", FProcessus), "VmHWM:") / 1024;
}
