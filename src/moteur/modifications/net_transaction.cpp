#include "moteur/modifications/net_transaction.h"

#include <algorithm>
#include <iterator>

#include "moteur/netbase/exceptions_net.h"

namespace {

// The cause stays below the message: it tells the administrator what to mend.
[[noreturn]] void ExigerArret(std::string_view message, const std::exception& cause) {
  IResultat total;
  const auto* avecResultat = dynamic_cast<const EResultat*>(&cause);
  AjouterAErreur(total, avecResultat ? avecResultat->GetResultat() : std::make_shared<TErreur>(cause.what()), message);
  throw EExceptionArretServeurNecessaire(total);
}

void SynchroniserFichiers(const TNetBase& netBase) try {
  for (const auto& fichier : netBase.NetFichiers()) {
    if (fichier->NecessiteFlush()) fichier->Flush();
  }
} catch (const EExceptionEcritureFichierPhysique& erreur) {
  netBase.Journaliser("Erreur écriture fichier : fermeture base", "Flush en erreur");
  ExigerArret("Erreur écriture fichier : Flush", erreur);
}

}  // namespace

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
    if (!FInfos.empty()) SynchroniserFichiers(FNetBase);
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

std::unique_ptr<ITransactionBase> TNetBase::CreerTransaction(bool pourSimulation) {
  return std::make_unique<TNetTransaction>(*this, pourSimulation);
}

ITransactionBase* TNetBase::TransactionCourante() const { return FTransactionCourante; }

void TNetBase::RefuserEnTransaction(std::string_view operation) const {
  if (EnTransaction()) throw ETransactionOuverte(std::string(operation) + " : une transaction est en cours");
}

bool TNetBase::EnSimulation() const {
  return GetRangBase() != 0 || (FTransactionCourante && FTransactionCourante->GetPourSimulation());
}

void TNetBase::RollbackSiSimulation() {
  if (FTransactionCourante && EnSimulation()) FTransactionCourante->Rollback();
}

void TNetBase::SauverParametres(TParametresBase& ensemble) {
  if (FTransactionCourante) FTransactionCourante->SauverParametres(ensemble);
}

void TNetBase::GestionCommande(std::shared_ptr<TCommandeModification> commande, bool forcerEcriture) {
  if (FTransactionCourante) return FTransactionCourante->AddCommandes({&commande, 1});
  CommitCommandes({std::move(commande)}, true, forcerEcriture);
}

void TNetBase::CommitCommandes(const TCommandes& commandes, bool tentativeReconnexion, bool forcerEcriture) {
  const bool sauver = FControleBase.SauverModifications();
  if (commandes.empty() || !(sauver || forcerEcriture)) return;
  try {
    FControleBase.EcrireCommandes(commandes);
  } catch (const EExceptionEcritureFichier& erreur) {
    Journaliser("Erreur écriture article mode client/serveur", TexteComplet(erreur));
    if (!tentativeReconnexion) throw;
    return RecommencerCommandes(commandes, forcerEcriture);
  } catch (const std::exception& erreur) {
    Journaliser("Erreur écriture article mode client/serveur", TexteComplet(erreur));
    ExigerArret("Exception inattendue sur CommitCommandes", erreur);
  }
  if (!sauver || !FNotifiantReseau) return;
  for (const auto& commande : commandes) FNotifiantReseau->AjouterCommandeModif(commande);
}

void TNetBase::RecommencerCommandes(const TCommandes& commandes, bool forcerEcriture) {
  try {
    FControleBase.VerifierValiditeFichierOuvert(true);
    CommitCommandes(commandes, false, forcerEcriture);
  } catch (const std::exception& erreur) {
    ExigerArret("TentativeReconnexion en échec", erreur);
  }
}

bool TNetBase::CommencerTraitementServeur() {
  if (FTraitementEnCours) return false;
  FTraitementEnCours = true;
  if (FNotifiantReseau) FNotifiantReseau->CommencerTraitementReseau();
  return true;
}

void TNetBase::TerminerTraitementServeur() {
  while (FTransactionCourante) FTransactionCourante->Rollback();
  FTraitementEnCours = false;
  if (FNotifiantReseau) FNotifiantReseau->TerminerTraitementReseau();
  try {
    SynchroniserFichiers(*this);
  } catch (const EExceptionArretServeurNecessaire&) {
    FermerBase();
    throw;
  }
}
