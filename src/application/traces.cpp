#include "application/traces.h"

#include <fmt/chrono.h>

#include <algorithm>

namespace {

// "23/02/2011 14:05:09:042"
std::string HorodatageTrace() {
  using namespace std::chrono;
  const auto instant = system_clock::now();
  const std::tm date = fmt::localtime(system_clock::to_time_t(instant));
  const auto millisecondes = duration_cast<milliseconds>(instant.time_since_epoch()).count() % 1000;
  return fmt::format("{:02}/{:02}/{:04} {:02}:{:02}:{:02}:{:03}", date.tm_mday, date.tm_mon + 1, date.tm_year + 1900,
                     date.tm_hour, date.tm_min, date.tm_sec, millisecondes);
}

}  // namespace

TTraceSimple::TTraceSimple(OptionsTrace options)
    : TJournalFichiers(std::move(options.journal)),
      FNom(std::move(options.nom)),
      FDatee(options.datee),
      FControle(options.controle) {}

void TTraceSimple::Activer(int niveau) {
  if (FNiveau.exchange(niveau) == niveau || !FControle) return;
  EcrireTrace(niveau <= 0 ? "Trace désactivée." : fmt::format("Trace activée ({}).", niveau));
}

void TTraceSimple::Desactiver() {
  if (FNiveau.exchange(0) >= 1 && FControle) EcrireTrace("Trace désactivée.");
}

void TTraceSimple::Desindenter() {
  if (FIndentation > 1) FIndentation -= 2;
}

void TTraceSimple::Effacer() {
  std::error_code erreur;
  std::filesystem::remove(GetNomFichierCourant(), erreur);
}

void TTraceSimple::EcrireTrace(std::string_view ligne) {
  const std::string debut = FDatee ? HorodatageTrace() + " : " : std::string();
  EcrireLigne(fmt::format("{}{:{}}{}", debut, "", FIndentation.load(), ligne));
}

TTraceSimple* ListeTracesSimples::TrouverTrace(std::string_view nom) {
  const auto trouvee = std::ranges::find(FTraces, nom, &TTraceSimple::GetNom);
  return trouvee == FTraces.end() ? nullptr : &*trouvee;
}
