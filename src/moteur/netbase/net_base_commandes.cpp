// How changes enter a base and leave it.
#include <fmt/format.h>

#include "moteur/modifications/net_transaction.h"
#include "moteur/netbase/exceptions_net.h"

namespace {

// The cause stays below the message: it tells the administrator what to mend.
[[noreturn]] void ExigerArret(std::string_view message, const std::exception& cause) {
  IResultat total;
  const auto* avecResultat = dynamic_cast<const EResultat*>(&cause);
  AjouterAErreur(total, avecResultat ? avecResultat->GetResultat() : std::make_shared<TErreur>(cause.what()), message);
  throw EExceptionArretServeurNecessaire(total);
}

}  // namespace

IResultat TNetBase::TraiterCommande(const TCommandeModification& commande) {
  RefuserEnTransaction("TraiterCommande");
  if (!EstChargee()) return std::make_shared<TErreur>("Aucune base n'est chargée");
  return TraiterCommande(commande, commande.NomDonnee());
}

IResultat TNetBase::TraiterCommande(const TCommandeModification& commande, const std::string& nomDonnee) {
  TCustomNetDonnee* donnee = NetDonneeParNom(nomDonnee);
  if (!donnee) return std::make_shared<TErreur>(fmt::format("La netdonnee {} n'est pas connue", nomDonnee));
  try {
    return donnee->TraiterCommandeModification(commande);
  } catch (const std::exception& erreur) {
    return std::make_shared<TErreur>(erreur.what());
  }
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
    SynchroniserFichiers();
  } catch (const EExceptionArretServeurNecessaire&) {
    FermerBase();
    throw;
  }
}

void TNetBase::SynchroniserFichiers() const try {
  for (const auto& fichier : FNetFichiers) {
    if (fichier->NecessiteFlush()) fichier->Flush();
  }
} catch (const EExceptionEcritureFichierPhysique& erreur) {
  Journaliser("Erreur écriture fichier : fermeture base", "Flush en erreur");
  ExigerArret("Erreur écriture fichier : Flush", erreur);
}
