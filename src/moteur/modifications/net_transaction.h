#pragma once

#include <span>

#include "moteur/netbase/net_base.h"
#include "plateforme/interdit_attente.h"

// A transaction on every table and every settings set of a base. Commands given to the base meanwhile wait for the end
// of the outermost one.
class TNetTransaction : public ITransactionBase {
 public:
  TNetTransaction(TNetBase& netBase, bool pourSimulation);
  ~TNetTransaction() override;

  // Ending one around others that are still open rolls all of them back and throws "GestionOubliFinTransaction", as
  // does ending one twice.
  void Commit() override;
  void Rollback() override;
  bool GetPourSimulation() const override { return FPourSimulation; }
  TNetTransaction* GetTransactionMere() const { return FTransactionMere; }

  void AddInfos(std::unique_ptr<TInfosTransactionSupplementaire> infos) override { FInfos.push_back(std::move(infos)); }
  TInfosTransactionSupplementaire* GetInfos(std::string_view nom) const override;
  void AddCommandes(std::span<TCommandes::value_type> commandes);  // takes them
  void SauverParametres(TParametresBase& ensemble);                // its values of now, unless it has older ones

 private:
  void VerifierCourante();
  void Annuler();
  void AnnulerInfos();
  void Terminer();

  TNetBase& FNetBase;
  TNetTransaction* FTransactionMere;
  bool FPourSimulation;
  bool FTerminee = false;
  std::optional<InterditAttente> FInterditAttente{std::in_place};  // until it has ended
  TCommandes FCommandesDeToutes;  // in the outermost one: a nested commit has nothing to hand over
  TCommandes& FCommandesAPropager = FTransactionMere ? FTransactionMere->FCommandesAPropager : FCommandesDeToutes;
  const std::size_t FCommandesAvant = FCommandesAPropager.size();
  std::map<const TParametresBase*, std::function<void()>> FImagesParametres;
  std::vector<std::unique_ptr<TInfosTransactionSupplementaire>> FInfos;
};
