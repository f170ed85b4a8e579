// How a base is filled, written and closed.
#include <fmt/format.h>

#include "fondation/valeurs/guid.h"
#include "moteur/fichiers/formats.h"
#include "moteur/modifications/etat_passager.h"
#include "moteur/netbase/exceptions_net.h"
#include "moteur/netbase/net_base.h"
#include "plateforme/valeur_provisoire.h"
#include "types/fichiers/file.h"

namespace {

constexpr std::string_view kErreurLecture = "Erreur lecture base";
constexpr std::string_view kErreurEcriture = "Erreur écriture base";

// Changes that arrive while files are read wait for the end.
class MiseAJourRetenue {
 public:
  explicit MiseAJourRetenue(TNetControleBase& controle) : FControle(controle), FActive(controle.MiseAJourActive()) {
    FControle.SetMiseAJourActive(false);
  }
  ~MiseAJourRetenue() { FControle.SetMiseAJourActive(FActive); }
  MiseAJourRetenue(const MiseAJourRetenue&) = delete;

 private:
  TNetControleBase& FControle;
  bool FActive;
};

}  // namespace

IResultat TNetBase::LireBaseDepuisStream(Lecteur& flux, IProgression* progression) {
  const EtatPassager etat(*this, ebEnChargementDepuisStream);
  IResultat erreurs = LireBase(&flux, progression);
  Notifier(evt_FinLectureBase);
  return erreurs;
}

IResultat TNetBase::LireBase(IProgression* progression) {
  const MiseAJourRetenue retenue(FControleBase);
  return LireBase(nullptr, progression);
}

IResultat TNetBase::LireBase(Lecteur* flux, IProgression* progression) {
  RefuserEnTransaction("LireBase");
  try {
    IResultat erreurs = Charger(flux, progression);
    FEnvironnement.CompteRendu(erreurs);
    return erreurs;
  } catch (const EResultat& erreur) {
    AbandonnerLecture(TexteComplet(erreur));
    FEnvironnement.CompteRendu(erreur.GetResultat());
    throw;
  } catch (const std::exception& erreur) {
    AbandonnerLecture(erreur.what());
    Lever<EExceptionLectureFichier>(erreur.what());
  }
}

// Commands that follow must not find half a base.
void TNetBase::AbandonnerLecture(std::string_view raison) {
  Journaliser(kErreurLecture, raison);
  FermerBase();
  for (const auto& ensemble : FBaseXi.EnsemblesDeParametres()) ensemble->Initialiser();
}

IResultat TNetBase::Charger(Lecteur* flux, IProgression* progression) {
  IResultat erreurs;
  FIdentifiantBase.clear();
  Notifier(cNotifAvantOuverture);
  DesactiverEtatBase(ebBaseChargee);
  const std::set<std::string> lues = LireFichiers(flux, progression, erreurs);
  CompleterTables(lues, flux != nullptr);
  if (flux && FEnvironnement.Personnalisation) FEnvironnement.Personnalisation->InitialiserNetBase(*this);
  AjouterAErreur(erreurs, FaireApresChargementBase(progression), kErreurLecture);
  ActiverEtatBase(ebBaseChargee);
  Notifier(evt_ChargementBaseChange);
  Notifier(cNotifApresOuverture);
  return erreurs;
}

std::set<std::string> TNetBase::LireFichiers(Lecteur* flux, IProgression* progression, IResultat& erreurs) {
  const EtatPassager etat(*this, ebEnChargement);
  const ValeurProvisoire idents(FIdentsEnLecture, flux ? std::nullopt : decltype(FIdentsEnLecture)(std::in_place));
  std::set<std::string> lues;
  // The control file tells the version of the base, and with it the other files.
  for (std::size_t i = 0; i < FNetFichiers.size(); ++i) {
    TNetFichier& fichier = *FNetFichiers[i];
    if (!flux && i > 0 && !fichier.EstOuvert()) continue;  // missing, and accepted as that
    AjouterAErreur(erreurs, flux ? fichier.Lire(flux->ReadFlux(), lues, progression) : fichier.Lire(lues, progression),
                   kErreurLecture);
    if (progression) progression->Avancer();
  }
  return lues;
}

void TNetBase::CreerBaseMemoire(const std::function<void(TNetBase&)>& parametrer, bool uniquementEnMemoire) {
  RefuserEnTransaction("CreerBaseMemoire");
  try {
    FProduitLu = FEnvironnement.Formats->GetNetFormatterEcriture().GetProduitOrsolen();
    SetVersion(GetVersionEcriture(), true);
    OuvrirBase();
    if (parametrer) parametrer(*this);
    GererArticlesInitiaux(false);
  } catch (...) {
    FermerBase();
    throw;
  }
  if (!uniquementEnMemoire) return;
  ActiverEtatBase(ebBaseChargee);
  for (const auto evenement : {evt_ChargementBaseChange, evt_FinLectureBase, evt_FinLectureParametresUtilisateurs}) {
    Notifier(evenement);
  }
}

void TNetBase::OuvrirBase() {
  RefuserEnTransaction("OuvrirBase");
  DesactiverEtatBase(ebBaseChargee);
  FFichiersObsoletes.clear();  // they belong to the base before
  FBaseXi.Vider();
  for (const auto& table : FBaseXi.Tables()) table->SetCompteurIdent(0);  // those of the base before mean nothing here
  for (const auto& ensemble : FBaseXi.EnsemblesDeParametres()) ensemble->Initialiser();
  if (FEnvironnement.Personnalisation && !FEtatsBase[ebEnChargementDepuisStream]) {
    FEnvironnement.Personnalisation->PreparerOuvertureNetBase(*this);
  }
}

void TNetBase::FermerBase() {
  RefuserEnTransaction("FermerBase");
  Notifier(cNotifAvantFermeture);
  if (FEnvironnement.Personnalisation) FEnvironnement.Personnalisation->TerminerNetBase(*this);
  DesactiverEtatBase(ebBaseChargee);
  Notifier(evt_ChargementBaseChange);
  if (FProxiesServicesLocaux) FProxiesServicesLocaux->Vider();
  if (FProxiesServicesDistants) FProxiesServicesDistants->Vider();
  FBaseXi.Vider();
  Notifier(cNotifApresFermeture);
}

void TNetBase::GererArticlesInitiaux(bool chercherSeulement) {
  for (const TNetXi* table : FNetTables) GererArticlesInitiaux(table->Xi(), chercherSeulement);
}

// Tables that are younger than the base count too. Those behind them were read without their articles, from which they
// may draw their own, as the web settings do with the name of the school: they look again. All others find at least
// those that commands behind the tables brought.
void TNetBase::CompleterTables(const std::set<std::string>& lues, bool chercherSeulement) {
  bool apresUneRecente = false;
  for (const auto& table : FBaseXi.Tables()) {
    const bool lue = lues.contains(table->NomTable());
    GererArticlesInitiaux(*table, chercherSeulement || (lue && !apresUneRecente), !lue);
    apresUneRecente = apresUneRecente || !table->GetPersistance();
  }
}

void TNetBase::GererArticlesInitiaux(const TXiClientServeur_& table, bool chercherSeulement, bool avecExemples) {
  TGestionnaireArticlesInitiaux* gestionnaire = FBaseXi.GestionnaireDe(table);
  if (!gestionnaire) return;
  const Cardinal nombre = table.NombreArticles();
  try {
    gestionnaire->GererArticleVide(chercherSeulement);
    gestionnaire->GererArticlesPreExistants(chercherSeulement);
    if (avecExemples && !chercherSeulement) gestionnaire->GererArticlesExemples(nombre);
  } catch (const std::exception& erreur) {  // the base is of use without them
    Journaliser(fmt::format("Articles initiaux de la table {}", table.NomTable()), TexteComplet(erreur));
  }
}

void TNetBase::ExigerChargee() const {
  if (!EstChargee()) Lever<EExceptionEcritureFichier>("Aucune base n'est chargée");
  // A trial must leave no mark, and commands that wait for the commit would stand in the file twice. A base that is
  // always written whole may save first and commit then.
  if (EnSimulation() || FControleBase.SauverModifications()) RefuserEnTransaction("EcrireBase");
}

IResultat TNetBase::EcrireBase(IProgression* progression) {
  ExigerChargee();
  const EtatPassager etat(*this, ebEcritureDansFichierBase);
  IResultat erreurs;
  try {
    DesactiverEtatBase(ebEnConversion);
    SetVersion(GetVersionEcriture(), false);
    FIdentifiantBase = TQoFactoryGUID::CreateGUID();
    if (progression) progression->Commencer("Enregistrement base en cours", FNetFichiers.size());
    for (const auto& fichier : FNetFichiers) {
      AjouterAErreur(erreurs, fichier->Ecrire(), kErreurEcriture);
      if (progression) progression->Avancer();
    }
  } catch (const std::exception& erreur) {
    const auto* avecResultat = dynamic_cast<const EResultat*>(&erreur);
    AjouterAErreur(erreurs, avecResultat ? avecResultat->GetResultat() : std::make_shared<TErreur>(erreur.what()),
                   kErreurEcriture);
    FEnvironnement.CompteRendu(erreurs);
    throw EExceptionEcritureFichier(erreurs);
  }
  // Only now is there something else to read.
  for (const auto& fichier : std::exchange(FFichiersObsoletes, {})) TFile::Delete(fichier);
  FSessionDeTravail.ReInitialiserSession();
  Notifier(evt_FinEcritureBase);
  FEnvironnement.CompteRendu(erreurs);
  return erreurs;
}

IResultat TNetBase::SerialiserBase(IFormatter& formatter, const std::set<std::string>& sansDonnees) {
  RefuserEnTransaction("SerialiserBase");
  SetVersion(GetVersionEcriture(), false);
  Octets image;
  IResultat erreurs = FControleBase.EcrireImage(image, sansDonnees);
  formatter.WriteFlux(image);
  return erreurs;
}
