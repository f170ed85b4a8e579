#include "moteur/modifications/net_transaction.h"

#include <algorithm>
#include <iterator>

TNetTransaction::TNetTransaction(TNetBase& netBase, bool pourSimulation)
    : FNetBase(netBase),
      FTransactionMere(netBase.FTransactionCourante),
      FPourSimulation(pourSimulation || (FTransactionMere && FTransactionMere->FPourSimulation)) {
  FNetBase.FTransactionCourante = this;
  if (FPourSimulation) FNetBase.VerrouillerServicesLocaux();
  FNetBase.BaseXi().Transactions().Ouvrir();
}

TNetTransaction::~TNetTransaction() {
  while (!FTerminee) FNetBase.FTransactionCourante->Annuler();
}

void TNetTransaction::VerifierCourante() {
  if (!FTerminee && FNetBase.FTransactionCourante == this) return;
  while (!FTerminee) FNetBase.FTransactionCourante->Annuler();
  throw std::logic_error("GestionOubliFinTransaction");
}

void TNetTransaction::Annuler() {
  FNetBase.BaseXi().Transactions().Annuler();
  FCommandesAPropager.resize(FCommandesAvant);
  for (const auto& [ensemble, restaurer] : FImagesParametres) restaurer();
  Terminer();
  AnnulerInfos();
}

void TNetTransaction::AnnulerInfos() {
  for (; !FInfos.empty(); FInfos.pop_back()) FInfos.back()->Rollback();
}

// The one around is the current one again, whatever becomes of this one.
void TNetTransaction::Terminer() {
  FTerminee = true;
  FInterditAttente.reset();
  FNetBase.FTransactionCourante = FTransactionMere;
  if (FPourSimulation) FNetBase.DeverrouillerServicesLocaux();
}

void TNetTransaction::Rollback() {
  VerifierCourante();
  Annuler();
}

void TNetTransaction::Commit() {
  VerifierCourante();
  FNetBase.BaseXi().Transactions().Valider();
  Terminer();
  if (FTransactionMere) {
    FTransactionMere->FImagesParametres.merge(FImagesParametres);
    std::ranges::move(std::exchange(FInfos, {}), std::back_inserter(FTransactionMere->FInfos));
  } else {
    // When the disk fails here, only the next start can tell whether it has the change: what follows it stays as it is.
    FNetBase.CommitCommandes(FCommandesAPropager, true, false);
    if (!FInfos.empty()) FNetBase.SynchroniserFichiers();
    for (const auto& infos : std::exchange(FInfos, {})) infos->Commit();
  }
}

TInfosTransactionSupplementaire* TNetTransaction::GetInfos(std::string_view nom) const {
  const auto trouvees =
      std::ranges::find(FInfos, nom, [](const auto& infos) { return std::string_view(infos->Nom()); });
  return trouvees == FInfos.end() ? nullptr : trouvees->get();
}

void TNetTransaction::AddCommandes(std::span<TCommandes::value_type> commandes) {
  std::ranges::move(commandes, std::back_inserter(FCommandesAPropager));
}

void TNetTransaction::SauverParametres(TParametresBase& ensemble) {
  if (!FImagesParametres.contains(&ensemble)) FImagesParametres.emplace(&ensemble, ensemble.Image());
}
