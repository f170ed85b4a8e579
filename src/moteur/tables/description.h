#pragma once

#include <array>

#include "fondation/resultats/resultat.h"
#include "moteur/index/index.h"

class TXiClientServeur_;
class Lecteur;

// What a table's declaration holds, as data. Declare<R> (declaration.h) writes it, the engine reads it.

// Version, sub-version, release: layouts and tables are told apart by these three.
using NumeroVersion = std::array<Cardinal, 3>;

// What happened to an article: created, modified, deleted. Stored in commands.
enum class T_NetCommande : std::uint8_t { C, M, S };

// A reference in memory, when an article is created or modified by CreerCS or ModifierCS.
enum class Nul : std::uint8_t {
  Interdit,    // 0 is refused
  Autorise,    // 0 means none
  NonDeclare,  // never checked; the article it names may be deleted
};

// A reference between the stored Ident and the number in memory: what a missing article becomes.
enum class SiAbsent : std::uint8_t {
  Erreur,  // 0, and an error beside the article, which stays
  Zero,
  Defaut,  // NumeroParDefaut of the referenced table
};
struct RegleReference {
  SiAbsent zeroLu, inconnuLu, zeroEcrit, inconnuEcrit;
  std::string_view erreurEcrite = {};  // in place of the table's name and the number
};
inline constexpr RegleReference kRequise = {SiAbsent::Erreur, SiAbsent::Erreur, SiAbsent::Erreur, SiAbsent::Erreur};
inline constexpr RegleReference kOptionnelle = {SiAbsent::Zero, SiAbsent::Erreur, SiAbsent::Zero, SiAbsent::Erreur};
inline constexpr RegleReference kMuette = {SiAbsent::Zero, SiAbsent::Zero, SiAbsent::Zero, SiAbsent::Erreur};
inline constexpr RegleReference kParDefaut = {SiAbsent::Defaut, SiAbsent::Defaut, SiAbsent::Erreur, SiAbsent::Erreur};
inline constexpr RegleReference kInconnuParDefaut = {SiAbsent::Zero, SiAbsent::Defaut, SiAbsent::Zero,
                                                     SiAbsent::Erreur};

// Bases below 6.0.99 name a referenced article by its place in the old file.
class ITraducteurPositions {
 public:
  virtual ~ITraducteurPositions() = default;
  virtual Cardinal NumeroDeLaPosition(const TXiClientServeur_& table, Integer position) const = 0;  // 0 when unknown
};

// What goes with the reading of articles: of a whole base, or of one command.
struct ContexteLecture {
  NumeroVersion version = {~Cardinal{0}, 0, 0};  // of the base that wrote them; by default the current layout
  T_NetCommande commande = T_NetCommande::C;
  const ITraducteurPositions* positions = nullptr;
  IResultat erreurs;  // what could not be converted; the articles stay
};

// How a value is stored, where this does not follow from its type.
struct FormeStockee {
  enum Genre : std::uint8_t { Naturelle, Octet, Mot, SeptOctets, Court, Ansi, Position, Zero, Hexadecimal };
  Genre genre = Naturelle;
  Cardinal capacite = 0;
};
inline constexpr FormeStockee kSurOctet = {FormeStockee::Octet};  // an enumeration on 1 byte where others take 4
inline constexpr FormeStockee kSurMot = {FormeStockee::Mot};      // a Cardinal on 2 bytes
inline constexpr FormeStockee kSurSeptOctets = {FormeStockee::SeptOctets};  // weeks without their eighth byte
inline constexpr FormeStockee kParPosition = {FormeStockee::Position};      // a reference by its place in the old file
inline constexpr FormeStockee kAbsentZero = {FormeStockee::Zero};  // not stored: 0, whatever a new article holds
inline constexpr FormeStockee kEnHexadecimal = {FormeStockee::Hexadecimal};  // bytes as a text of upper-case digits
constexpr FormeStockee TexteCourt(Cardinal capacite) { return {FormeStockee::Court, capacite}; }  // short text, UTF-16
constexpr FormeStockee TexteAnsi(Cardinal capacite) {
  return {FormeStockee::Ansi, capacite};
}  // short text, code page 1252

// In a stored layout: the next items read the last bytes again, as those of a variant record.
struct Relire {
  Cardinal octets;
};

// One item of a stored layout: a field by its name, or bytes that a routine reads.
struct ElementStocke {
  using Fonction = std::function<void(void* article, std::string_view octets, ContexteLecture& contexte)>;

  std::string champ;
  FormeStockee forme = {};
  Cardinal taille = 0;  // of the bytes, when no field is named; written as zeros
  Fonction fonction = {};
  Cardinal relus = 0;  // bytes to go back
};

struct DeclarationReference {
  std::string champ;
  std::vector<std::string> classes;  // one, or one for each value of the kind field; empty: no table
  std::string champGenre = {};
  Nul nul;
  RegleReference regle;
  bool parIdent = false;   // the field holds the Ident in memory too
  bool autreBase = false;  // see TBaseXi::RelierAutreBase
};

struct DeclarationAncienne {
  NumeroVersion avant;  // the layout of bases below it
  std::vector<ElementStocke> elements;
};

struct DeclarationTable {
  std::string classe;         // "TXiSite", in messages and between tables
  std::string nom;            // "SITE", in base files and commands
  std::string suffixe;        // ".SIT", the file of the table in bases below 7.0
  NumeroVersion depuis = {};  // older bases do not have the table
  const TypeGestionContenuArticle* gestion = nullptr;
  std::vector<TInfoChamp> champs;
  std::vector<DeclarationReference> references;
  std::vector<ElementStocke> elements;  // the current layout
  std::vector<DeclarationAncienne> anciennes;

  // Any letter case; null when there is none.
  const TInfoChamp* ChampDeNom(std::string_view nom) const;
  // The field of that name or, for a nested record or an array, all of its fields.
  std::vector<const TInfoChamp*> ChampsDeNom(std::string_view nom) const;

 protected:
  // Takes over the declaration of a nested record; answers how many stored items it adds.
  std::size_t Inclure(const std::string& prefixe, std::size_t position, const DeclarationTable& contenu,
                      const std::function<bool(const void*)>& condition);
  // The current layout, where these fields are 0.
  std::vector<ElementStocke> ElementsSans(const std::vector<std::string>& absents) const;
};
