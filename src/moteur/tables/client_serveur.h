#pragma once

#include "fondation/resultats/table_articles.h"
#include "moteur/fichiers/disposition.h"
#include "moteur/tables/courant.h"

// Where the changes of a table go that are made here: numbered, announced, sent (the network base does it).
class IPersistanceXi {
 public:
  virtual ~IPersistanceXi() = default;
  virtual Cardinal CreerArticle(void* contenu) = 0;  // gives it its Ident; throws when refused
  virtual void ModifierArticle(Cardinal numero, const void* contenu) = 0;
  virtual void DetruireArticle(Cardinal numero) = 0;
};

// A table whose articles keep one Ident for life, by which files and commands name them, and refer to articles of
// other tables. Declare one through TXiClientServeur<R> (declaration.h).
class TXiClientServeur_ : public TXiCourant, public ITableArticles {
 public:
  explicit TXiClientServeur_(DeclarationTable declaration);
  std::string NomTable() const final { return GetDeclaration().nom; }

  // Numbers change from one load to the next, Idents never. 0 for 0 and for the unknown; with Ex the unknown throws
  // EExceptionArticleInexistant.
  Cardinal IdentEnNumero(Cardinal ident) const final { return ident == 0 ? 0 : NumeroDIdent(ident); }
  Cardinal IdentEnNumeroEx(Cardinal ident) const;
  Cardinal NumeroEnIdent(Cardinal numero) const final { return GetIdent_(Contenu(numero)); }
  Cardinal NumeroEnIdentEx(Cardinal numero) const;
  TCardinalDynArray NumerosEnIdent(const TCardinalDynArray& numeros) const;
  TCardinalDynArray ListeArticlesParIdent() const;  // numbers, by ascending Ident
  Cardinal GetIdent_(const void* contenu) const;    // 0 for null, and in a table without Idents
  void SetIdent_(void* contenu, Cardinal ident) const;

  Cardinal GetCompteurIdent() const { return FCompteurIdent; }  // the last Ident handed out
  void SetCompteurIdent(Cardinal valeur) { FCompteurIdent = valeur; }
  Cardinal GetIdentValide();  // a new one

  // References.
  const std::vector<std::unique_ptr<TReferencement>>& References() const { return FReferencements; }
  const std::vector<const TReferencement*>& ReferencesInverses() const { return FReferencementsInverses; }
  std::vector<const TReferencement*> ListeReferencesInvalides(const void* contenu) const;
  void ExceptionSurReferencesInvalides(const void* contenu) const;
  bool ReferencesExternesValides(Cardinal numero) const;
  bool ArticleEstReference(Cardinal numero) const;  // an article that names itself does not count
  bool ArticleEstReferencePar(Cardinal numero, const TXiClientServeur_& table) const;
  TCardinalDynArray NumerosReferencantsPourArticle(Cardinal numero, const TXiClientServeur_& table) const;

  // Changes made here: references and Ident are checked first, then they go through the persistence. Without one, the
  // table hands out the Ident and answers 0 when an index refuses.
  Cardinal CreerCS_(void* contenu);
  void ModifierCS_(Cardinal numero, void* contenu);
  void DetruireCS(Cardinal numero);
  IPersistanceXi* GetPersistance() const { return FPersistance; }
  void SetPersistance(IPersistanceXi* persistance) { FPersistance = persistance; }

  void Vider() override;  // the Ident counter stays

  // Stored form. Reads one article onto `article`, which holds a new one, or the present content when a command
  // modifies it. False: the bytes stand for no article. Throws EReadError at the end of the bytes, another exception
  // when this article cannot be read. A layout without Idents hands out new ones.
  bool LireArticle(Lecteur& lecteur, void* article, ContexteLecture& contexte);
  // Reads one article of a base and creates it; 0 when there is none, with the reason in contexte.erreurs.
  Cardinal ChargerArticle(Lecteur& lecteur, ContexteLecture& contexte);
  // Throws EExceptionSerialisationArticle, before the first byte, for an article that is never stored.
  void EcrireArticle(IFormatter& formatter, const void* article, IResultat& erreurs) const;
  Octets ArticleEnOctets(const void* article, IResultat& erreurs, std::size_t marge = 0) const;  // see EnOctets
  const DispositionArticle& DispositionDe(const NumeroVersion& version) const;

  // What a table says of itself (see TXiClientServeur).
  virtual void InitialiserArticle_(void* article) const = 0;
  virtual Cardinal NumeroParDefaut() const { return 0; }
  virtual bool EstModifiable(Cardinal) const { return true; }
  virtual bool EstSupprimable(Cardinal) const { return true; }
  // Once an article of a base, or of the commands behind it, is in the table.
  virtual void ApresChargement(Cardinal, ContexteLecture&) {}

 protected:
  // The reference, to one table, whose field stands there in Masque(); null when there is none.
  const TReferencement* ReferenceSimple(const void* dansLeMasque) const;

  virtual void InitialiserSelon_(void* article, const void* lu) const = 0;
  virtual void RecopierChamps_(void* article) const = 0;
  virtual void ApresLecture_(void* article, ContexteLecture& contexte) const = 0;
  virtual std::string_view RefusEcriture_(const void* article) const = 0;

 private:
  void Completer(void* article) const;
  void ExigerEcriture(const void* article) const;
  Cardinal ChargerArticleSeul(Lecteur& lecteur, ContexteLecture& contexte);
  friend std::vector<std::string> RelierTables(const std::vector<TXiClientServeur_*>& tables);

  NombreSuivi FCompteurIdent;
  std::vector<const TInfoChamp*> FTextesCourts;
  std::vector<std::unique_ptr<TReferencement>> FReferencements;
  std::vector<const TReferencement*> FReferencementsInverses;
  std::vector<std::pair<NumeroVersion, DispositionArticle>> FAnciennes;
  DispositionArticle FActuelle;
  ArticleIsole FLecture, FApercu;  // kept from one article to the next
  IPersistanceXi* FPersistance = nullptr;
};

// Gives every reference its tables, found by class name. Answers the references whose table is missing: they are not
// checked and read as 0, so that a few tables can be tried alone. A whole base has none.
std::vector<std::string> RelierTables(const std::vector<TXiClientServeur_*>& tables);

struct EExceptionSerialisationArticle : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// One reference between Ident, or old position, and number. `classe` is the table that holds it, for messages.
Cardinal IdentEnNumeroReference(const TXiClientServeur_* table, Cardinal ident, const RegleReference& regle,
                                std::string_view classe, IResultat& erreurs);
Cardinal NumeroEnIdentReference(const TXiClientServeur_* table, Cardinal numero, const RegleReference& regle,
                                std::string_view classe, IResultat& erreurs);
Cardinal DeserialiserPosition(const TXiClientServeur_* table, Integer position, const RegleReference& regle,
                              std::string_view classe, ContexteLecture& contexte);
