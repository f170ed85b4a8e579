#include "moteur/netbase/net_base.h"

#include <algorithm>

#include "moteur/controle/verification.h"
#include "moteur/fichiers/fichiers_base.h"
#include "moteur/modifications/net_transaction.h"
#include "moteur/parametres/net_parametres_base.h"

namespace fs = std::filesystem;

TNetBase::TNetBase(TBaseXi& baseXi, std::string suffixe, TypeEnvironnementNetBase environnement)
    : FBaseXi(baseXi),
      FEnvironnement(std::move(environnement)),
      FControleBase(static_cast<TNetControleBase&>(
          *FNetFichiers.emplace_back(std::make_unique<TNetControleBase>(*this, std::move(suffixe))))) {
  FBaseXi.SetBaseTrans(this);
}

TNetBase::~TNetBase() {
  while (FTransactionCourante) FTransactionCourante->Rollback();
  if (FEnvironnement.Personnalisation) FEnvironnement.Personnalisation->TerminerNetBase(*this);
  SetDelegueVerifiable(nullptr);
  OublierNetDonnees();
  FBaseXi.SetListeProxies(nullptr);
  FBaseXi.SetBaseTrans(nullptr);
  Notifier(evt_DestructionBase);
}

void TNetBase::Notifier(TypeOperationOuverture operation) {
  FBaseXi.SurOuverture.Invoke(operation);
  if (FEnvironnement.Evenements) FEnvironnement.Evenements->Event<TNotifOpenCloseBaseXi>().Invoke(FBaseXi, operation);
}

void TNetBase::Journaliser(std::string_view description, std::string_view details) const {
  if (FEnvironnement.Journal) FEnvironnement.Journal->AjoutEvenement("Base", RS_PrioriteErreur(), description, details);
}

void TNetBase::SetDelegueVerifiable(std::shared_ptr<TCustomVerifiable> verifiable) {
  if (TServiceVerifiables* service = FEnvironnement.Verifiables) {
    if (FVerifiable) service->Enlever(*FVerifiable);
    if (verifiable) service->Ajouter(*verifiable);
  }
  FVerifiable = std::move(verifiable);
}

void TNetBase::SetVersion(const TypeVersion& version, bool estVersionLue) {
  const bool change = !VersionsEgales(version, FVersion, 3);
  if (change) RefuserEnTransaction("SetVersion");
  FVersion = version;
  if (estVersionLue) {
    FVersionLue = version;
    const bool parPosition = VersionInferieureATableau(version, {6, 0, 99}) && !VersionsEgales(version, {}, 3);
    FPositions = parPosition ? std::make_unique<TGestionnaireCleEtrangereALaPosition>() : nullptr;
  }
  if (!change) return;
  OublierNetDonnees();
  if (!VersionsEgales(version, {}, 3)) InstancierNetDonnees();
}

void TNetBase::OublierNetDonnees() {
  FNetFichiers.resize(1);
  FControleBase.OublierNetDonnees();
  FNetTables.clear();
  FNetDonneesParNom.clear();
  FNetDonnees.clear();
}

void TNetBase::InstancierNetDonnees() {
  if (!FBaseXi.EnsemblesDeParametres().empty()) {
    DeclarerNetDonnee(std::make_unique<TNetDonneeParametresBase>(*this), FControleBase.GetSuffixe());
  }
  for (const auto& table : FBaseXi.Tables()) {
    const auto& [version, sousVersion, release] = table->GetDeclaration().depuis;
    if (!VersionInferieureATableau(FVersion, {version, sousVersion, release})) AjouterNetXi(*table);
  }
}

void TNetBase::AjouterNetXi(TXiClientServeur_& table) {
  const std::string& suffixe = table.GetDeclaration().suffixe;
  const bool dansSonFichier = !suffixe.empty() && VersionInferieureATableau(FVersion, {7, 0, 0, 0});
  DeclarerNetDonnee(std::make_unique<TNetXi>(*this, table), dansSonFichier ? suffixe : FControleBase.GetSuffixe());
}

void TNetBase::DeclarerNetDonnee(std::unique_ptr<TCustomNetDonnee> netDonnee, const std::string& suffixe) {
  auto fichier = std::ranges::find_if(
      FNetFichiers, [&](const auto& f) { return Majuscules(f->GetSuffixe()) == Majuscules(suffixe); });
  if (fichier == FNetFichiers.end()) {
    FNetFichiers.push_back(std::make_unique<TNetFichier>(*this, suffixe));
    fichier = std::prev(FNetFichiers.end());
    (*fichier)->SetNomFichier(NomBase());
  }
  (*fichier)->AjouterNetDonnee(*netDonnee);
  FNetDonneesParNom.emplace(netDonnee->NomDonnee(), netDonnee.get());
  if (auto* netXi = dynamic_cast<TNetXi*>(netDonnee.get())) FNetTables.push_back(netXi);
  FNetDonnees.push_back(std::move(netDonnee));
}

bool TNetBase::ArticlesAvecCanary() const { return !VersionInferieureATableau(FVersion, {8, 0, 2}); }

void TNetBase::ActiverEtatBase(TypeEtatBase etat) {
  if (FEtatsBase[etat]) return;
  SurEtatBase.Invoke(etat, true);
  FEtatsBase.set(etat);
  if (etat == ebEnEnvoiPartiel) SetEnvoiPartiel(true);
}

void TNetBase::DesactiverEtatBase(TypeEtatBase etat) {
  if (!FEtatsBase[etat]) return;
  FEtatsBase.reset(etat);
  if (etat == ebEnEnvoiPartiel) SetEnvoiPartiel(false);
  SurEtatBase.Invoke(etat, false);
}

void TNetBase::SetEnvoiPartiel(bool actif) {
  for (const auto& netDonnee : FNetDonnees) netDonnee->SetEnvoiPartiel(actif);
}

void TNetBase::SetNomBase(const fs::path& nom) {
  const fs::path ancien = NomBase();
  for (const auto& fichier : FNetFichiers) fichier->SetNomFichier(fs::absolute(nom), fichier.get() == &FControleBase);
  if (NomBase() != ancien) Notifier(evt_NomBaseChange);
}

bool TNetBase::SetNomBaseRecu(std::string_view nom, const fs::path& dossier) {
  const std::size_t separateur = nom.find_last_of("/\\");
  const std::string fichier(separateur == nom.npos ? nom : nom.substr(separateur + 1));
  if (fichier.empty() || fichier.front() == '.') return false;
  if (std::ranges::any_of(fichier, [](unsigned char c) { return c < ' '; })) return false;
  if (DossierBase(fichier).empty()) return false;  // the folder of its documents would be `dossier` itself
  SetNomBase(dossier / fichier);
  return true;
}

TCustomNetDonnee* TNetBase::NetDonneeParNom(std::string_view nom) const {
  const auto trouvee = FNetDonneesParNom.find(nom);
  return trouvee == FNetDonneesParNom.end() ? nullptr : trouvee->second;
}

TNetXi* TNetBase::NetXiParNom(std::string_view nom) const { return dynamic_cast<TNetXi*>(NetDonneeParNom(nom)); }

std::map<std::string, Cardinal> TNetBase::GetNombreArticlesParTable() const {
  std::map<std::string, Cardinal> nombres;
  for (const TNetXi* table : FNetTables) nombres[table->NomDonnee()] = table->Xi().NombreArticles();
  return nombres;
}

std::uintmax_t TNetBase::GetTailleBase() const {
  std::uintmax_t taille = 0;
  for (const auto& fichier : FNetFichiers) taille += fichier->GetTailleFichier();
  return taille;
}

Integer TNetBase::NbFichiersManquants() const {
  return static_cast<Integer>(std::ranges::count_if(FNetFichiers, [](const auto& f) { return !f->LeFichierExiste(); }));
}

void TNetBase::SetProxiesServicesLocaux(std::unique_ptr<IListeProxiesServices> liste) {
  std::swap(FProxiesServicesLocaux, liste);  // the old list lives until the base has the new one
  MettreAJourProxies();
}

void TNetBase::SetProxiesServicesDistants(std::unique_ptr<IListeProxiesServices> liste) {
  std::swap(FProxiesServicesDistants, liste);
  MettreAJourProxies();
}

void TNetBase::VerrouillerServicesLocaux() {
  ++FVerrousServicesLocaux;
  MettreAJourProxies();
}

void TNetBase::DeverrouillerServicesLocaux() {
  FVerrousServicesLocaux -= FVerrousServicesLocaux > 0 ? 1 : 0;
  MettreAJourProxies();
}

void TNetBase::MettreAJourProxies() {
  const bool locaux = FVerrousServicesLocaux > 0 || !FProxiesServicesDistants;
  FBaseXi.SetListeProxies(locaux ? FProxiesServicesLocaux.get() : FProxiesServicesDistants.get());
}
