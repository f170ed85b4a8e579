/*
 * Describes the refusal of an operation on a base by a small tree of result classes, so that a
 * caller can tell the case from the type. The root makes them errors, the next level adds the
 * table concerned, and the classes for creation and modification add the index that refused.
 * TNetXi::Refuser builds one with its table, fills in the index where the class has one, and
 * passes it to DeclencherException.
 */
#pragma once

#include "fondation/resultats/resultat.h"

class TXiClientServeur_;

// Why an operation on a base was refused. The class alone tells: these results have no text of their own.
class TResultatBase : public TResultat {
 public:
  // Each class below overrides this with its own name; a new one that does not would answer the
  // name of its parent.
  std::string_view NomClasse() const override { return "TResultatBase"; }
  bool GetEstUneErreur() const override { return true; }
};

class TResultatBaseOperationTable : public TResultatBase {
 public:
  explicit TResultatBaseOperationTable(const TXiClientServeur_* tableXi = nullptr) : FTableXi(tableXi) {}
  std::string_view NomClasse() const override { return "TResultatBaseOperationTable"; }

  // Not owned, and null by default, as in a result made without a table: test it before use, and
  // only while the table lives.
  const TXiClientServeur_* FTableXi;  // does not travel
};

class TResultatBaseArticleInexistant : public TResultatBaseOperationTable {
 public:
  using TResultatBaseOperationTable::TResultatBaseOperationTable;
  std::string_view NomClasse() const override { return "TResultatBaseArticleInexistant"; }
  std::string GetMessage() const override { return "Article Inexistant"; }
};

class TResultatBaseArticleParDefaut : public TResultatBaseOperationTable {
 public:
  using TResultatBaseOperationTable::TResultatBaseOperationTable;
  std::string_view NomClasse() const override { return "TResultatBaseArticleParDefaut"; }
  std::string GetMessage() const override { return "Le traitement n'est pas autorisé sur un article par défaut"; }
};

class TResultatBaseSuppressionImpossible : public TResultatBaseOperationTable {
 public:
  using TResultatBaseOperationTable::TResultatBaseOperationTable;
  std::string_view NomClasse() const override { return "TResultatBaseSuppressionImpossible"; }
  std::string GetMessage() const override { return "Suppression impossible"; }
};

// A unique index may have refused: the user then gives another name, so that the operation counts as cancelled.
class TResultatBaseInfosIndex : public TResultatBaseOperationTable {
 public:
  // Stands for "no index", so no real index may have this identifier. Zero is an ordinary one:
  // with 0 stored, ErreurDoublon answers true.
  static constexpr Cardinal kAucunIndex = 0xFFFFFFFF;

  using TResultatBaseOperationTable::TResultatBaseOperationTable;
  std::string_view NomClasse() const override { return "TResultatBaseInfosIndex"; }
  bool ErreurDoublon() const { return FIdentifiantIndexErreur != kAucunIndex; }
  bool GetEstAnnulation() const override { return ErreurDoublon(); }

  // The part of the parent comes first, then the identifier as one Cardinal, whatever the format.
  // DeserialiserTout must read in the same order.
  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override {
    TResultatBaseOperationTable::SerialiserTout(formatter, format);
    formatter.Write(FIdentifiantIndexErreur);
  }
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override {
    TResultatBaseOperationTable::DeserialiserTout(lecteur, format);
    FIdentifiantIndexErreur = lecteur.Read<Cardinal>();
  }

  // Keeps this value when the table names no index at the refusal; the result is then an error but
  // no cancellation.
  Cardinal FIdentifiantIndexErreur = kAucunIndex;
};

// Raised when the table gives number 0 to a new article, and also when the ident counter has no
// next value.
class TResultatBaseCreationImpossible : public TResultatBaseInfosIndex {
 public:
  using TResultatBaseInfosIndex::TResultatBaseInfosIndex;
  std::string_view NomClasse() const override { return "TResultatBaseCreationImpossible"; }
  std::string GetMessage() const override { return "Cet article existe déjà"; }
};

class TResultatBaseModificationImpossible : public TResultatBaseInfosIndex {
 public:
  using TResultatBaseInfosIndex::TResultatBaseInfosIndex;
  std::string_view NomClasse() const override { return "TResultatBaseModificationImpossible"; }
  std::string GetMessage() const override { return "Modification impossible"; }
};
