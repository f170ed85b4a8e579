#include "application/journaux/traces.h"

#include <algorithm>

#include "types/temps/dates.h"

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
  Vider();  // or the latest lines would outlive it
  std::error_code erreur;
  std::filesystem::remove(GetNomFichierCourant(), erreur);
}

void TTraceSimple::EcrireTrace(std::string_view ligne) {
  const std::string debut = FDatee ? FormaterDate("dd/mm/yyyy hh:nn:ss:zzz ':' ", Maintenant()) : std::string();
  EcrireLigne(fmt::format("{}{:{}}{}", debut, "", FIndentation.load(), ligne));
}

TTraceSimple* ListeTracesSimples::TrouverTrace(std::string_view nom) {
  const auto trouvee = std::ranges::find(FTraces, nom, &TTraceSimple::GetNom);
  return trouvee == FTraces.end() ? nullptr : &*trouvee;
}
