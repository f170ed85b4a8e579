#pragma once

#include <functional>

#include "application/journaux/journal_evenements.h"
#include "application/progression.h"
#include "fondation/objets/multicast_event.h"
#include "moteur/fichiers/net_fichier.h"
#include "moteur/fichiers/positions.h"
#include "moteur/netbase/liaison_base.h"
#include "moteur/netbase/net_xi.h"
#include "moteur/netbase/session_de_travail.h"

class IDialogue;
class TCustomVerifiable;
class TListeNetFormatterClass;
class TNetBase;
class TNetTransaction;
class TServiceVerifiables;

enum TypeEvenementNetBase {
  evt_NomBaseChange,
  evt_ChargementBaseChange,
  evt_ChargementBaseChangeKRT,
  evt_FinLectureBase,
  evt_FinLectureParametresUtilisateurs,
  evt_DestructionBase,
  evt_FinEcritureBase  // into its files
};

// The life of a base, told by itself.
struct TEvenementNetBase : TMulticastEvent<TNetBase&, TypeEvenementNetBase> {};
// Tables are filled or emptied, told by the program's own events.
struct TNotifOpenCloseBaseXi : TMulticastEvent<TBaseXi&, TypeOperationOuverture> {};

// What creates the bases hears of them: see TCustomInstanciateurBase.
class IPersonnalisationNetBase {
 public:
  virtual ~IPersonnalisationNetBase() = default;
  virtual void PreparerOuvertureNetBase(TNetBase&) {}  // emptied, about to be filled, not from a stream
  virtual void InitialiserNetBase(TNetBase&) {}        // read from the main server's stream
  virtual void TerminerNetBase(TNetBase&) {}           // about to be closed
};

// What a base gets from the program around it.
struct TypeEnvironnementNetBase {
  TypeVersion VersionEcriture;             // that of this program
  const TListeNetFormatterClass* Formats;  // those its files may have
  IPersonnalisationNetBase* Personnalisation = nullptr;
  IVerrouMiseAJour* VerrouMiseAJour = nullptr;
  IJournalEvenements* Journal = nullptr;
  TMulticastEventsManager* Evenements = nullptr;
  TServiceVerifiables* Verifiables = nullptr;  // runs the verifier of the base when the program is idle
  IDialogue* Dialogue = nullptr;
  // Shows a developer what every reading and writing reports: null when all went well.
  std::function<void(const IResultat&)> CompteRendu = [](const IResultat&) {};
};

// The base in memory together with what keeps it: the main server's stream and commands, files, transactions.
//
// Its life here: SetNomBaseRecu, LireBaseDepuisStream, TraiterCommande for each change, FermerBase. Article numbers
// change from one load to the next. While a transaction is open, a command, a reading, a closing or another version
// throw ETransactionOuverte: its rollback would take them back.
class TNetBase : public IInfosNetBase, public IBaseTrans {
 public:
  // `suffixe` is the extension of its control file. Rank 0 is the real base, the others are there to try things out.
  TNetBase(TBaseXi& baseXi, std::string suffixe, TypeEnvironnementNetBase environnement);
  ~TNetBase() override;

  TBaseXi& BaseXi() const { return FBaseXi; }
  TNetControleBase& ControleBase() const { return FControleBase; }
  TNetSessionDeTravail& SessionDeTravail() { return FSessionDeTravail; }
  const TypeEnvironnementNetBase& Environnement() const { return FEnvironnement; }
  // Tells those who look after the program that something went wrong with the base.
  void Journaliser(std::string_view description, std::string_view details) const;
  // Verifies this base; null when nobody does.
  const std::shared_ptr<TCustomVerifiable>& DelegueVerifiable() const { return FVerifiable; }
  void SetDelegueVerifiable(std::shared_ptr<TCustomVerifiable> verifiable);
  TEvenementNetBase& Evenements() { return FEvenements; }

  // Another version, by its first three numbers, declares the data items again: those that it has, in its files.
  void SetVersion(const TypeVersion& version, bool estVersionLue);
  const TypeVersion& GetVersion() const override { return FVersion; }
  const TypeVersion& GetVersionLue() const override { return FVersionLue; }
  const TypeVersion& GetVersionEcriture() const override { return FEnvironnement.VersionEcriture; }
  TypeProduitOrsolen GetProduitLu() const { return FProduitLu; }
  void SetProduitLu(TypeProduitOrsolen produit) { FProduitLu = produit; }

  // Entering a state twice, or leaving it twice, is once.
  void ActiverEtatBase(TypeEtatBase etat);
  void DesactiverEtatBase(TypeEtatBase etat);
  // (state, true) just before the base enters it, (state, false) once it has left it.
  TMulticastEvent<TypeEtatBase, bool> SurEtatBase;
  TypeEtatsBase GetEtatsBase() const override { return FEtatsBase; }
  bool EstChargee() const { return FEtatsBase[ebBaseChargee]; }
  bool EstModifiee() const { return FSessionDeTravail.SessionModifiee(); }
  Integer GetRangBase() const override { return static_cast<Integer>(FBaseXi.RangBase()); }

  const std::filesystem::path& NomBase() const { return FControleBase.GetNomFichier(); }
  void SetNomBase(const std::filesystem::path& nom);
  // A name that came over the link stands for a file of `dossier`, whatever folder it speaks of. False when it names no
  // file.
  bool SetNomBaseRecu(std::string_view nom, const std::filesystem::path& dossier);
  // New with each writing to files.
  std::string IdentifiantBase() const { return FEtatsBase[ebIdentifiantBaseNul] ? "" : FIdentifiantBase; }

  // Data items and files, in the order in which they were declared. Null for an unknown name.
  TCustomNetDonnee* NetDonneeParNom(std::string_view nom) const;
  TNetXi* NetXiParNom(std::string_view nom) const;
  const std::vector<std::unique_ptr<TCustomNetDonnee>>& NetDonnees() const { return FNetDonnees; }
  const std::vector<TNetXi*>& NetTables() const { return FNetTables; }
  const std::vector<std::unique_ptr<TNetFichier>>& NetFichiers() const { return FNetFichiers; }
  std::map<std::string, Cardinal> GetNombreArticlesParTable() const;
  std::uintmax_t GetTailleBase() const;  // of its files
  Integer NbFichiersManquants() const;
  TypeModeOuvertureFichier GetModeOuvertureFichier() const { return FModeOuvertureFichier; }  // the last one reached

  // Fills the base; what fails for single articles is answered. When it throws, the base is closed.
  IResultat LireBaseDepuisStream(Lecteur& flux, IProgression* progression = nullptr);
  IResultat LireBase(IProgression* progression = nullptr);  // from its files, which are open
  // A base without a file before it, with the articles that none can do without.
  void CreerBaseMemoire(const std::function<void(TNetBase&)>& parametrer, bool uniquementEnMemoire);
  virtual void OuvrirBase();  // empties the tables, gives the settings their first values
  void FermerBase();
  // Writes the whole base into its files, which hold the old or the new one afterwards. EExceptionEcritureFichier.
  IResultat EcrireBase(IProgression* progression = nullptr);
  // The base as one stream, as LireBaseDepuisStream reads it, without these data items.
  IResultat SerialiserBase(IFormatter& formatter, const std::set<std::string>& sansDonnees = {});
  void GererArticlesInitiaux(bool chercherSeulement);

  // Set while a base is read that refers to articles by their position.
  TGestionnaireCleEtrangereALaPosition* Positions() const { return FPositions.get(); }

  // A change of the main server. An error when it cannot be applied; one for an unknown article says nothing.
  IResultat TraiterCommande(const TCommandeModification& commande);
  // Around the changes of one processing. False when one is going on already.
  bool CommencerTraitementServeur();
  void TerminerTraitementServeur();  // rolls back what is open, sends, flushes

  // Transactions nest. A trial keeps to the services of this program and tells nobody.
  std::unique_ptr<ITransactionBase> CreerTransaction(bool pourSimulation) override;
  bool EnTransaction() const { return FTransactionCourante != nullptr; }
  ITransactionBase* TransactionCourante() const override;
  bool EnSimulation() const override;
  void RollbackSiSimulation();
  bool NetModifierAutorise() const { return !EnSimulation(); }
  void SauverParametres(TParametresBase& ensemble);  // about to change: open transactions keep its values
  // Writes the commands of changes made here and sends them: when the transactions around them have ended.
  void GestionCommande(std::shared_ptr<TCommandeModification> commande, bool forcerEcriture = false);
  void CommitCommandes(const TCommandes& commandes, bool tentativeReconnexion, bool forcerEcriture);

  void SetNotifiantReseau(std::unique_ptr<INotifiantReseau> notifiant) { FNotifiantReseau = std::move(notifiant); }
  // The services that change the base: those of the main server when there are any, else, and in trials, those here.
  void SetProxiesServicesLocaux(std::unique_ptr<IListeProxiesServices> liste);
  void SetProxiesServicesDistants(std::unique_ptr<IListeProxiesServices> liste);
  void VerrouillerServicesLocaux();
  void DeverrouillerServicesLocaux();

 protected:
  // What a product says of its bases.
  virtual void InstancierNetDonnees();  // by default the settings, then every table that the version has
  virtual bool ArticlesAvecCanary() const;
  virtual IResultat LireParametres(Lecteur&) { return nullptr; }
  virtual void EcrireParametres(IFormatter&) {}
  virtual IResultat FaireApresChargementBase(IProgression*) { return nullptr; }
  // A change was made here. The main server hears of it through the services, so that there is nothing to do; a program
  // that owns its base may give a command to GestionCommande.
  virtual void NetModifier(const TNetXi&, T_NetCommande, Cardinal /*numero*/) {}
  // The same for a setting, told only while SauverModifications is on.
  virtual void NetModifierParametres(const TParametresBase&, Integer /*methode*/, const TDictionnaireParametres&) {}
  void GererArticlesInitiaux(const TXiClientServeur_& table, bool chercherSeulement, bool avecExemples = true);
  void RefuserEnTransaction(std::string_view operation) const;
  void ExigerChargee() const;  // before writing: an empty base must not take the place of a file

  void DeclarerNetDonnee(std::unique_ptr<TCustomNetDonnee> netDonnee, const std::string& suffixe);
  // Into the control file; into a file of its own when the version has one for each table.
  void AjouterNetXi(TXiClientServeur_& table);

  void Notifier(TypeEvenementNetBase evenement) { FEvenements.Invoke(*this, evenement); }
  std::vector<std::filesystem::path> FFichiersObsoletes;  // of an older version: they go with the next writing
  TypeModeOuvertureFichier FModeOuvertureFichier = GOF_Aucun;

 private:
  friend class TNetDonneeParametresBase;
  friend class TNetFichier;
  friend class TNetTransaction;
  friend class TNetXi;

  void MettreAJourProxies();
  void RecommencerCommandes(const TCommandes& commandes, bool forcerEcriture);
  void SynchroniserFichiers() const;
  void Notifier(TypeOperationOuverture operation);
  void OublierNetDonnees();
  void SetEnvoiPartiel(bool actif);
  // Without a stream: from the files.
  IResultat LireBase(Lecteur* flux, IProgression* progression);
  IResultat Charger(Lecteur* flux, IProgression* progression);
  void CompleterTables(const std::set<std::string>& lues, bool chercherSeulement);
  void AbandonnerLecture(std::string_view raison);
  std::set<std::string> LireFichiers(Lecteur* flux, IProgression* progression, IResultat& erreurs);
  IResultat TraiterCommande(const TCommandeModification& commande, const std::string& nomDonnee);

  TBaseXi& FBaseXi;
  TypeEnvironnementNetBase FEnvironnement;
  TEvenementNetBase FEvenements;
  std::shared_ptr<TCustomVerifiable> FVerifiable;
  TypeEtatsBase FEtatsBase;
  TypeVersion FVersion, FVersionLue;
  TypeProduitOrsolen FProduitLu = PQO_NONASSIGNE;
  std::string FIdentifiantBase;
  std::unique_ptr<TGestionnaireCleEtrangereALaPosition> FPositions;
  std::optional<std::map<const TNetXi*, TypeIdentsEnLecture>> FIdentsEnLecture;  // while its files are read

  std::vector<std::unique_ptr<TCustomNetDonnee>> FNetDonnees;
  std::map<std::string, TCustomNetDonnee*, std::less<>> FNetDonneesParNom;
  std::vector<TNetXi*> FNetTables;
  std::vector<std::unique_ptr<TNetFichier>> FNetFichiers;  // the control file first
  TNetControleBase& FControleBase;
  TNetSessionDeTravail FSessionDeTravail;

  bool FTraitementEnCours = false;
  TNetTransaction* FTransactionCourante = nullptr;
  std::unique_ptr<INotifiantReseau> FNotifiantReseau;
  std::unique_ptr<IListeProxiesServices> FProxiesServicesLocaux, FProxiesServicesDistants;
  int FVerrousServicesLocaux = 0;
};
