#pragma once

#include <tuple>

#include "moteur/tables/xi.h"

// A field of a table that names an article of another one, or of a table chosen by a kind field.
class TReferencement {
 public:
  TReferencement(TXiClientServeur_& owner, const DeclarationReference& declaration);

  const TInfoChamp& GetChamp() const { return *FChamp; }
  const TXiClientServeur_& Owner() const { return FOwner; }
  const RegleReference& RegleStockee() const { return FDeclaration.regle; }
  bool ParIdent() const { return FDeclaration.parIdent; }
  bool SelonUnGenre() const { return FChampGenre != nullptr; }
  bool DUneAutreBase() const { return FDeclaration.autreBase; }
  bool EstDeclaree() const { return FDeclaration.nul != Nul::NonDeclare; }

  // References are checked and named by the table referred to, then by their field; those that depend on a kind last.
  auto CleDeTri() const {
    return std::tuple(SelonUnGenre(), std::string_view(FDeclaration.classes.front()),
                      std::string_view(FDeclaration.champ));
  }

  // Finds its tables among these; false when one is missing, which leaves the reference unchecked there.
  bool Relier(const std::vector<TXiClientServeur_*>& tables);

  const TXiClientServeur_* TableDest(const void* contenu) const;  // null: not checked
  bool Designe(const TXiClientServeur_& table) const;             // some article may refer to it
  bool EstValide(const void* contenu) const;
  bool MemeValeur(const void* a, const void* b) const;
  // The articles of the owner that name this one; the article itself left out when asked.
  TCardinalDynArray NumerosReferencant(const TXiClientServeur_& dest, Cardinal numero, bool ignorerLuiMeme) const;
  bool EstReference(const TXiClientServeur_& dest, Cardinal numero) const;  // by another article than itself
  TCardinalDynArray NumerosDeValeur(Cardinal valeur) const;  // not 0; ascending; for a reference to one table

  std::string ToString() const;
  std::string ToStringAvecNumeros(const TCardinalDynArray& numeros) const;

 private:
  const TIndexComparaison& IndexRecherche() const;
  PlageArticles Egaux(Cardinal valeur, std::size_t genre) const;

  TXiClientServeur_& FOwner;
  const DeclarationReference& FDeclaration;
  const TInfoChamp* FChamp;
  const TInfoChamp* FChampGenre;
  const Occurrences* FOccurrences = nullptr;
  std::vector<TXiClientServeur_*> FTables;  // one, or one for each value of the kind field
  mutable const TIndexComparaison* FIndexRecherche = nullptr;
};

struct EExceptionReferencementInvalide : std::runtime_error {
  explicit EExceptionReferencementInvalide(std::vector<const TReferencement*> referencements);
  std::vector<const TReferencement*> FReferencements;
};
struct EExceptionReferencementArticleSurSuppression : std::runtime_error {
  EExceptionReferencementArticleSurSuppression(const TXiClientServeur_& table, Cardinal numero);
  const TXiClientServeur_* FTable;
  Cardinal FNumeroArticle;
};
struct EExceptionModificationIdent : std::runtime_error {
  EExceptionModificationIdent() : std::runtime_error("Tentative de modification d'un champ protégé (ident)") {}
};
struct EExceptionModificationImpossible : std::runtime_error {
  EExceptionModificationImpossible() : std::runtime_error("Erreur : modification de l'article impossible") {}
};
