#pragma once

#include <stdexcept>

#include "moteur/tables/description.h"
#include "moteur/tables/idents.h"
#include "moteur/tables/transactions.h"

struct EExceptionArticleInexistant : std::runtime_error {
  EExceptionArticleInexistant(const TXi* table, Cardinal numero);
  const TXi* FTable;
  Cardinal FNumeroArticle;
};
struct EExceptionErreurCreationIndex : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// A number that a table keeps for itself, as that of its default article: it follows the table's transactions and is
// 0 again when the table is emptied.
class NombreSuivi {
 public:
  explicit NombreSuivi(TXi& table);
  NombreSuivi(const NombreSuivi&) = delete;
  NombreSuivi& operator=(Cardinal valeur) {
    FValeur = valeur;
    return *this;
  }
  operator Cardinal() const { return FValeur; }

 private:
  Cardinal FValeur = 0;
};

// Costly checks, off in ordinary runs: those of the options of the same names.
struct ControlesXi {
  bool debug = false;           // a refused deletion says which articles hold on to this one
  bool verifXiModifie = false;  // TXiCourant::NonModifie looks
  bool checkIndexes = false;    // each index verifies its order after each change
};

// Articles in memory: records of one type, each under a number from 1. A new article takes the smallest free number;
// records never move. References to a content last until its article is deleted or a rollback takes it away.
class TXi {
 public:
  enum Resultat : Integer {
    kCree = 1,
    kFait = 0,
    kCreationRefusee = -2,
    kDestructionAbsent = -3,
    kModificationAbsent = -4,
    kModificationRefusee = -5,
    // After a move of the cursor: an article with the key that the window held, one with another key, none.
    kCleExacte = 1,
    kAutreCle = 2,
    kAucunArticle = 0
  };

  explicit TXi(DeclarationTable declaration);
  virtual ~TXi();
  TXi(const TXi&) = delete;
  TXi& operator=(const TXi&) = delete;

  const DeclarationTable& GetDeclaration() const { return FDeclaration; }
  const std::string& NomClasse() const { return FDeclaration.classe; }

  Cardinal NombreArticles() const { return FNumeros.Nombre(); }
  const NumerosEnUsage& Numeros() const { return FNumeros; }  // for loops without a copy
  TCardinalDynArray NumerosArticles() const;                  // ascending
  bool Existe(Cardinal numero) const { return FNumeros.Contient(numero); }
  bool ExisteOuNul(Cardinal numero) const { return numero == 0 || Existe(numero); }
  void VerifierReference(Cardinal numero, bool zeroAutorise) const;  // throws EExceptionArticleInexistant
  Cardinal NumeroDArticleAleatoire() const;                          // 0 when the table is empty
  const void* Contenu(Cardinal numero) const { return Existe(numero) ? Place(numero) : nullptr; }

  // Plain changes, without checks of references. GetResultat tells why one was refused.
  virtual Cardinal CreerArticle_(const void* contenu);  // 0 when refused
  virtual bool ModifierArticle_(Cardinal numero, const void* contenu);
  virtual bool DetruireArticle(Cardinal numero);
  virtual void Vider();
  Resultat GetResultat() const { return FResultat; }
  const THookXi* IndexErreur() const { return FIndexErreur; }  // what refused the last change
  // Another one after each change of the content, a rollback included: tells whether what was drawn from it still
  // holds.
  std::uint64_t Revision() const { return FRevision.numero; }

  // Nested: each InitTransaction is ended by exactly one of the two others.
  void InitTransaction();
  void ValiderTransaction();
  virtual void AnnulerTransaction();
  bool EnTransaction() const { return !FMarques.empty() || (FTransactions && FTransactions->FProfondeur != 0); }
  void SuivreTransactions(TransactionsDesTables& deLaBase) { FTransactions = &deLaBase; }

  // Indexes are members of the table's class (see IndexType); these are for what works on any table.
  const TIndexXi& IndexCreation() const { return FIndexCreation; }
  const TIndexComparaison& IndexParIdent() const { return *FIndex.at(0); }  // of a table that has Idents
  const std::vector<std::unique_ptr<TIndexComparaison>>& ListeIndex() const { return FIndex; }
  // Numbered from 2 in the order of the calls: a refusal tells that number to other programs.
  TIndexComparaison& DeclarerIndex(CleIndex cle, bool unique, TIndexComparaison::Mode mode);
  TIndexComparaison& AjouterIndex(Cardinal numero, CleIndex cle, bool unique, TIndexComparaison::Mode mode = nullptr);
  void* Masque() const { return FMasque.get(); }  // the table's own record to put a search key in
  // The declared field that stands there in that record. Throws EExceptionErreurCreationIndex unless it has an order.
  const TInfoChamp& ChampIndexable(const void* dansLeMasque) const;
  // An index that finds articles by these fields, null when there is none.
  const TIndexComparaison* ChercherIndexPourChamps(const std::vector<const TInfoChamp*>& champs) const;

  const Occurrences* OccurrencesDe(const TInfoChamp& champ) const;  // null unless the field is a reference

  void AjouterHook(THookXi& hook) { FHooks.push_back(&hook); }  // lent: it outlives the table or is removed
  void SupprimerHook(THookXi& hook);

  const ControlesXi& Controles() const { return FControles; }
  void SetControles(const ControlesXi& controles) { FControles = controles; }

 protected:
  bool TransactionCommencee() const { return !FMarques.empty() && FMarques.back().commencee; }
  Cardinal NumeroDIdent(Cardinal ident) const { return FParIdent.Numero(ident); }
  const TInfoChamp* ChampIdent() const { return FChampIdent; }
  std::byte* Place(Cardinal numero) const {
    return FPages[(numero - 1) / kParPage].get() + (numero - 1) % kParPage * FDeclaration.gestion->taille;
  }
  void SetResultat(Resultat resultat) { FResultat = resultat; }

 private:
  static constexpr Cardinal kParPage = NumerosEnUsage::kParPage;
  friend NombreSuivi;
  friend TIndexComparaison;
  friend TransactionsDesTables;

  struct Defaire {
    Cardinal numero;
    ArticleIsole ancien;  // null: there was no such article
  };
  struct Marque {
    std::size_t journal;  // its length when the transaction began
    bool commencee;       // something changed since
  };
  struct Liberer {
    void operator()(std::byte* page) const { ::operator delete(page); }
  };

  // The steps of a change; null stands for no article.
  bool Accepter(Cardinal numero, const void* ancien, const void* nouveau);
  void Noter(Cardinal numero);
  void Remplacer(Cardinal numero, const void* nouveau);
  void Ranger(Cardinal numero, const void* nouveau);

  bool IdentLibre(Cardinal numero, const void* contenu) const;
  void SuivreIdent(Cardinal numero, const void* ancien, const void* nouveau);
  void RejoindreTransactions();
  void CommencerTransactions();
  void DetruireTout();

  DeclarationTable FDeclaration;
  const TInfoChamp* FChampIdent;
  std::vector<std::unique_ptr<std::byte, Liberer>> FPages;
  NumerosEnUsage FNumeros;
  NumerosParIdent FParIdent;
  std::vector<Occurrences> FOccurrences;
  TIndexCreation FIndexCreation;
  std::vector<std::unique_ptr<TIndexComparaison>> FIndex;
  Cardinal FDernierIndex = 1;
  std::vector<THookXi*> FHooks;
  std::vector<Cardinal*> FNombresSuivis;
  std::vector<Defaire> FJournal;
  std::vector<Marque> FMarques;
  std::vector<Cardinal> FNombresSauves;  // those of FNombresSuivis, for each mark that has begun
  TransactionsDesTables* FTransactions = nullptr;
  std::size_t FTransactionsRejointes = 0;
  ArticleIsole FMasque;
  const THookXi* FIndexErreur = nullptr;
  Resultat FResultat = kFait;
  RevisionTable FRevision{*this};
  ControlesXi FControles;
};
