#pragma once

#include <optional>
#include <string>
#include <vector>

#include "fondation/serialisation/objet_serialisable.h"
#include "fondation/valeurs/guid.h"

// How the main server describes its services to a client. Offsets and sizes are those of a 32-bit stack: nothing here
// uses them, other programs on the link do.

enum class TypeModeParametre : std::uint8_t { mpEntrant, mpSortant, mpParReference };
using TypeModesParametre = EnsembleDe<TypeModeParametre>;

struct TInfoParametreServiceInvocable;

// The form of one value in a call.
struct TSerialisateurParametre {
  enum class Genre : std::uint8_t {
    Raw,                // Taille bytes
    String,             //
    WideString,         //
    Interface,          // an object that offers Guid
    Object,             //
    Record,             // of Taille bytes; Parties are its fields
    TableauDynamique,   // Parties is its element
    TableauTailleFixe,  // the same, Taille times
    NumeroArticle,      // of the one table in Tables
    NumeroEtGenre,      // Parties is the parameter that chooses among Tables
    Article             // of Taille bytes, of the one table in Tables
  };

  Genre Forme = Genre::Raw;
  Integer Taille = 0;
  TGuid Guid;
  std::vector<TInfoParametreServiceInvocable> Parties;
  std::vector<std::string> Tables;

  Integer TailleMemoire() const;
};

// A parameter, a field of a record, or the elements of an array.
struct TInfoParametreServiceInvocable {
  std::string Nom;
  Integer Offset = 0;
  TypeModesParametre Modes;
  std::optional<TSerialisateurParametre> Serialisateur;
};

struct TInfoMethodeServiceInvocable {
  std::string Nom;
  std::uint16_t TaillePile = 0;
  bool ResultatDansEax = false;
  Integer AutorisationsSpeciales = 0;
  std::vector<TInfoParametreServiceInvocable> InfoParametres;  // the result first

  // Any letter case, null when there is none. A point leads inside: "ATableauCours.Elements".
  const TInfoParametreServiceInvocable* InfoParametreDeNom(std::string_view chemin) const;
};

// One service, as it is published.
class TProxyAutoServiceInvocable : public TObjetSerialisable {
 public:
  static constexpr TGuid kInterface = "{B670E164-117C-42AD-A167-7BED7ED77EDA}"_guid;
  static constexpr Integer kPremiereMethode = 3;  // behind the three that every interface has

  std::string_view NomClasse() const override { return "TProxyAutoServiceInvocable"; }
  const TInfoMethodeServiceInvocable* InfoMethodeDeNom(std::string_view nom) const;  // any letter case, or null
  void TracerInvocation(IFormatter& formatter) const;

  void Serialiser(IFormatter& formatter, FormatSerialisation format) const override;
  void SerialiserTout(IFormatter& formatter, FormatSerialisation format) const override;
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) override;

  TGuid Service;
  std::string NomService;
  std::vector<TInfoMethodeServiceInvocable> InfoMethodes = {{"QueryInterface", 12}, {"_AddRef", 4}, {"_Release", 4}};
};
using TypeTableauProxies = std::vector<std::shared_ptr<TProxyAutoServiceInvocable>>;
