#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "fondation/serialisable.h"

class TResultat;

// What a business operation answers: null means success.
using IResultat = std::shared_ptr<TResultat>;
using IResultats = std::vector<IResultat>;

// A tree: an operation on many things answers one result that carries every partial failure.
class TResultat : public TObjetSerialisable {
 public:
  std::string_view NomClasse() const override { return "TResultat"; }

  virtual std::string GetMessage() const { return {}; }
  virtual bool GetEstUneErreur() const { return false; }
  virtual bool GetEstAnnulation() const { return false; }

  const IResultats& Fils() const { return FFils; }
  IResultats Descendants() const;  // each child followed by its own descendants
  void Add(IResultat resultat);    // null changes nothing

  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;

 private:
  IResultats FFils;
};

class TErreur : public TResultat {
 public:
  TErreur() = default;
  explicit TErreur(std::string message) : FMessage(std::move(message)) {}
  std::string_view NomClasse() const override { return "TErreur"; }

  std::string GetMessage() const override { return FMessage; }
  bool GetEstUneErreur() const override { return true; }

  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;

 private:
  std::string FMessage;
};

class TErreurAnnulation : public TErreur {
 public:
  using TErreur::TErreur;
  std::string_view NomClasse() const override { return "TErreurAnnulation"; }
  bool GetEstAnnulation() const override { return true; }
};

// A result that must stop the work in progress.
class EResultat : public std::runtime_error {
 public:
  explicit EResultat(IResultat resultat)
      : std::runtime_error(resultat ? resultat->GetMessage() : ""), FResultat(std::move(resultat)) {}
  const IResultat& GetResultat() const { return FResultat; }

 private:
  IResultat FResultat;
};
struct EResultatAnnulation : EResultat {
  using EResultat::EResultat;
};

// Throws EResultat, or EResultatAnnulation for a cancellation.
[[noreturn]] void DeclencherException(const IResultat& resultat);
// Adds `resultat`, unless null, below `total`, which is created when null: collects partial failures.
void AjouterAErreur(IResultat& total, const IResultat& resultat, std::string_view message);
