#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "fondation/serialisation/objet_serialisable.h"

class TResultat;

// What a business operation answers: null means success.
using IResultat = std::shared_ptr<TResultat>;
using IResultats = std::vector<IResultat>;

// A tree: an operation on many things answers one result that carries every partial failure.
class TResultat : public TObjetSerialisable, public std::enable_shared_from_this<TResultat> {
 public:
  std::string_view NomClasse() const override { return "TResultat"; }

  virtual std::string GetMessage() const { return {}; }
  virtual bool GetEstUneErreur() const { return false; }
  virtual bool GetEstAnnulation() const { return false; }
  // Throws EResultat, or EResultatAnnulation for a cancellation, with this result.
  virtual void DeclencherException();

  const IResultats& Fils() const { return FFils; }
  std::size_t NombreFils() const { return FFils.size(); }
  IResultats Descendants() const;         // each child followed by its own descendants
  void Add(IResultat resultat);           // null changes nothing
  void AddTo(const IResultat& resultat);  // below it; null changes nothing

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

// An exception that can travel: written with the name of its class, its message and what a class adds.
class EExceptionSerialisable : public std::runtime_error, public TObjetSerialisable {
 public:
  explicit EExceptionSerialisable(const std::string& message = {}) : std::runtime_error(message) {}
  std::string_view NomClasse() const override { return "EExceptionSerialisable"; }

  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;

 protected:
  void ChangerMessage(const std::string& message) { std::runtime_error::operator=(std::runtime_error(message)); }
};

// A result that must stop the work in progress.
class EResultat : public EExceptionSerialisable {
 public:
  explicit EResultat(IResultat resultat = nullptr)
      : EExceptionSerialisable(resultat ? resultat->GetMessage() : ""), FResultat(std::move(resultat)) {}
  std::string_view NomClasse() const override { return "EResultat"; }

  const IResultat& GetResultat() const { return FResultat; }
  // For a caller that wraps what went wrong in a result of its own, on the way up.
  void AjouterResultatParent(const IResultat& parent);

  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;

 private:
  IResultat FResultat;
};
struct EResultatAnnulation : EResultat {
  using EResultat::EResultat;
  std::string_view NomClasse() const override { return "EResultatAnnulation"; }
};

// A base, a file or a frame could not be worked with.
struct EExceptionNet : EResultat {
  using EResultat::EResultat;
  std::string_view NomClasse() const override { return "EExceptionNet"; }
};
struct EExceptionLectureFichier : EExceptionNet {
  using EExceptionNet::EExceptionNet;
  std::string_view NomClasse() const override { return "EExceptionLectureFichier"; }
};

// Throws what the result throws by itself, EResultat when it would not.
[[noreturn]] void DeclencherException(const IResultat& resultat);
// Adds `resultat`, unless null, below `total`, which is created when null: collects partial failures.
void AjouterAErreur(IResultat& total, const IResultat& resultat, std::string_view message);

// The message and those of all its causes, one a line, each indented below what it explains. Empty for null. Beyond 200
// lines the rest is only counted.
std::string TexteComplet(const IResultat& resultat);
std::string TexteComplet(const std::exception& exception);  // with the causes of the result that it carries
