#pragma once

#include <typeinfo>

#include "fondation/serialisation/contexte.h"
#include "moteur/parametres/parametres_base.h"
#include "moteur/tables/client_serveur.h"

class IListeProxiesServices;

// Finds or creates the articles that a table cannot do without, once the base is read.
class TGestionnaireArticlesInitiaux {
 public:
  virtual ~TGestionnaireArticlesInitiaux() = default;
  virtual void GererArticleVide(bool /*chercherSeulement*/) {}
  virtual void GererArticlesPreExistants(bool /*chercherSeulement*/) {}
  virtual void GererArticlesExemples(Cardinal /*nombreArticlesInitiaux*/) {}
};

// Something besides the tables that follows a transaction, as a file that was renamed. A nested commit hands it to the
// transaction around: exactly one of the two calls comes, Commit only when the change stays for good. Rollbacks come in
// reverse order, and must not throw. When the disk fails at the commit none comes: only the next start can tell whether
// the change is there.
class TInfosTransactionSupplementaire {
 public:
  explicit TInfosTransactionSupplementaire(std::string nom) : FNom(std::move(nom)) {}
  virtual ~TInfosTransactionSupplementaire() = default;
  const std::string& Nom() const { return FNom; }
  virtual void Rollback() {}
  virtual void Commit() {}

 private:
  std::string FNom;
};

// Changes of a base that stay or go together. Nested ones end before the one around them. It is rolled back when it
// is destroyed without having ended.
class ITransactionBase {
 public:
  virtual ~ITransactionBase() = default;
  virtual void Commit() = 0;
  virtual void Rollback() = 0;
  // In a trial, services work on this copy of the base alone, and nobody hears of the changes.
  virtual bool GetPourSimulation() const = 0;
  virtual void AddInfos(std::unique_ptr<TInfosTransactionSupplementaire> infos) = 0;
  virtual TInfosTransactionSupplementaire* GetInfos(std::string_view nom) const = 0;  // null when there is none
};

// Opens the transactions of a base: its network base does.
class IBaseTrans {
 public:
  virtual ~IBaseTrans() = default;
  virtual std::unique_ptr<ITransactionBase> CreerTransaction(bool pourSimulation) = 0;
  virtual ITransactionBase* TransactionCourante() const = 0;
  virtual bool EnSimulation() const = 0;
};

// Questions asked of a base: they live as long as it does.
class TRequetesXi {
 public:
  virtual ~TRequetesXi() = default;
};

// The database in memory: its settings sets, its tables, its queries and its events. It knows nothing of files and
// links. A product derives from it, adds everything in its constructor and ends that with DeclarerReferences.
class TBaseXi {
 public:
  explicit TBaseXi(Cardinal rangBase) : FRangBase(rangBase) {}
  virtual ~TBaseXi() = default;
  TBaseXi(const TBaseXi&) = delete;
  TBaseXi& operator=(const TBaseXi&) = delete;

  template <typename T, typename... A>
  T& AjouterParametresBase(A&&... arguments) {
    T& ensemble = Ajouter<T>(FListeParametresBase, std::forward<A>(arguments)...);
    ensemble.SetPublisher(&FPublisher);
    return ensemble;
  }
  template <typename T, typename... A>
  T& AjouterTable(A&&... arguments) {
    T& table = Ajouter<T>(FListeTable, std::forward<A>(arguments)...);
    FContexte.SetObjetConnu(table.NomTable(), &table);
    table.SuivreTransactions(FTransactionsDesTables);
    return table;
  }
  // For tables that only some versions of a base have: DeclarerReferences again after it.
  void RetirerTable(const TXiClientServeur_& table);
  template <typename T, typename... A>
  T& AjouterRequete(A&&... arguments) {
    return Ajouter<T>(FListeRequetes, std::forward<A>(arguments)...);
  }
  void SetGestionnaireArticlesInitiaux(const TXiClientServeur_& table,
                                       std::unique_ptr<TGestionnaireArticlesInitiaux> g) {
    FGestionnaires[&table] = std::move(g);
  }
  // Once all tables stand. Throws std::logic_error when a reference names a table that the base does not have.
  void DeclarerReferences();
  // Where tables refer to those of another base, they find them there from now on: before articles are read. Null takes
  // that base away; without one, these fields keep the stored Idents.
  void RelierAutreBase(const TBaseXi* autre);

  Cardinal RangBase() const { return FRangBase; }
  const std::vector<std::unique_ptr<TXiClientServeur_>>& Tables() const { return FListeTable; }
  const std::vector<std::unique_ptr<TParametresBase>>& EnsemblesDeParametres() const { return FListeParametresBase; }
  // The last one of that very class, or of a class derived from it; null when there is none.
  template <typename T>
  T* TableDeClasse() const {
    return Derniere<T>([](const TXiClientServeur_& table) { return typeid(table) == typeid(T); });
  }
  template <typename T>
  T* TableDeriveeDe() const {
    return Derniere<T>([](const TXiClientServeur_& table) { return dynamic_cast<const T*>(&table) != nullptr; });
  }
  TParametresBase* ParametresDeNom(std::string_view nom) const;
  TGestionnaireArticlesInitiaux* GestionnaireDe(const TXiClientServeur_& table) const;
  TPublisherBaseXi& Publisher() { return FPublisher; }
  TMulticastEvent<TypeOperationOuverture> SurOuverture;  // before and after the tables are filled or emptied
  // For a Lecteur or a formatter: it knows each table by its name in files.
  TContexteSerialisation& ContexteSerialisation() { return FContexte; }

  void Vider();  // all tables; everything stays registered

  // The network base behind this one, null when there is none: no transactions then.
  void SetBaseTrans(IBaseTrans* baseTrans) { FBaseTrans = baseTrans; }
  std::unique_ptr<ITransactionBase> CreerTransaction(bool pourSimulation) {
    return FBaseTrans->CreerTransaction(pourSimulation);
  }
  // The innermost one; null when none is open.
  ITransactionBase* TransactionCourante() const { return FBaseTrans ? FBaseTrans->TransactionCourante() : nullptr; }
  TransactionsDesTables& Transactions() { return FTransactionsDesTables; }  // for the network base
  bool EnSimulation() const { return FBaseTrans && FBaseTrans->EnSimulation(); }

  IListeProxiesServices* ListeProxies() const { return FListeProxies; }
  virtual void SetListeProxies(IListeProxiesServices* liste) { FListeProxies = liste; }

 private:
  template <typename T, typename E, typename... A>
  static T& Ajouter(std::vector<std::unique_ptr<E>>& liste, A&&... arguments) {
    auto objet = std::make_unique<T>(std::forward<A>(arguments)...);
    T& ajoute = *objet;
    liste.push_back(std::move(objet));
    return ajoute;
  }

  template <typename T, typename Condition>
  T* Derniere(Condition condition) const {
    const auto trouvee =
        std::find_if(FListeTable.rbegin(), FListeTable.rend(), [&](const auto& t) { return condition(*t); });
    return trouvee == FListeTable.rend() ? nullptr : static_cast<T*>(trouvee->get());
  }

  Cardinal FRangBase;
  TContexteSerialisation FContexte;
  IBaseTrans* FBaseTrans = nullptr;
  TransactionsDesTables FTransactionsDesTables;
  IListeProxiesServices* FListeProxies = nullptr;
  TPublisherBaseXi FPublisher{[this] { return EnSimulation(); }};
  std::vector<std::unique_ptr<TParametresBase>> FListeParametresBase;
  std::vector<std::unique_ptr<TXiClientServeur_>> FListeTable;
  std::map<const TXiClientServeur_*, std::unique_ptr<TGestionnaireArticlesInitiaux>> FGestionnaires;
  std::vector<std::unique_ptr<TRequetesXi>> FListeRequetes;
};
