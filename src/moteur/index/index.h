#pragma once

#include <stdexcept>

#include "moteur/index/blocs_tries.h"
#include "moteur/index/occurrences.h"
#include "moteur/tables/champ.h"

class TXi;

// Observer of a table. It may refuse a creation or a modification; what it refuses leaves the table as it was.
class THookXi {
 public:
  virtual ~THookXi() = default;

  virtual bool AvantCreation(Cardinal /*numero*/, const void* /*contenu*/) { return true; }
  virtual void ApresCreation(Cardinal /*numero*/) {}
  virtual bool AvantModification(Cardinal /*numero*/, const void* /*ancien*/, const void* /*nouveau*/) { return true; }
  virtual void ApresModification(Cardinal /*numero*/) {}
  virtual bool AvantDestruction(Cardinal /*numero*/, const void* /*contenu*/) { return true; }
  virtual void ApresDestruction(Cardinal /*numero*/) {}
  virtual void SurVider() {}

  // Around a transaction, from its first change on. A rollback announces no article: the hook restores its own state.
  virtual void HookInitTrans() {}
  virtual void HookRollback() {}
  virtual void HookCommit() {}

  virtual void SurDestructionTable() {}  // after which the hook must forget the table

  virtual Integer Identifiant() const { return 0; }
};

// Whether an article stands in an index, and whether another one may have its key there.
enum class TypeModeIndexation : std::uint8_t { modeNonIndexe, modeUnique, modeNonUnique };

// What an index compares: fields in order, each ascending or not, or a routine.
class CleIndex {
 public:
  struct Critere {
    const TInfoChamp* champ;
    bool inverse;
  };
  // Compares two records on the first `niveau` fields, 0 for all.
  using Comparaison = std::function<int(const void*, const void*, int niveau)>;

  explicit CleIndex(std::vector<Critere> criteres);
  explicit CleIndex(Comparaison comparaison) : FComparaison(std::move(comparaison)) {}

  const std::vector<Critere>& Criteres() const { return FCriteres; }
  int Comparer(const void* a, const void* b, int niveau = 0) const;

  // First eight bytes of the key: numbers that order the records, undecided when equal, unless PrefixeSuffit.
  std::uint64_t Prefixe(const void* article, int niveau = 0) const;  // the bits of further fields are 0
  std::uint64_t Masque(int niveau) const { return FMasques.empty() ? 0 : FMasques[Profondeur(niveau)].bits; }
  bool PrefixeSuffit(int niveau) const { return !FMasques.empty() && FMasques[Profondeur(niveau)].suffit; }

 private:
  struct MasqueNiveau {
    std::uint64_t bits;  // those of the prefix that the first fields fill
    bool suffit;
  };
  std::size_t Profondeur(int niveau) const;

  std::vector<Critere> FCriteres;
  std::vector<MasqueNiveau> FMasques;
  Comparaison FComparaison;
};

// An order of the articles of a table. Ranks run from 1 to the number of articles it holds.
class TIndexXi : public THookXi {
 public:
  explicit TIndexXi(const TXi& xi) : FXi(xi) {}

  // Negative, 0 or positive, on the first `niveau` fields of the key, 0 for all.
  virtual int ComparaisonArticles(const void* a, const void* b, int niveau) const = 0;
  virtual Cardinal NumeroDuRang(Cardinal rang) const = 0;    // 0 when out of range
  virtual Cardinal RangDuNumero(Cardinal numero) const = 0;  // 0 when absent
  // Rank of the first article whose key is not below that of the record; the number of articles + 1 when none. The
  // order of creation knows no key: there it is the rank of `numeroCible`.
  virtual Cardinal RangArticle(const void* masque, Cardinal numeroCible, int niveau) const = 0;
  virtual TCardinalDynArray NumerosArticles() const = 0;  // in the order of the index
  virtual Cardinal NombreArticles() const = 0;

  std::vector<Cardinal> RangDesNumeros(const TCardinalDynArray& numeros) const;  // ascending, without repeats
  TCardinalDynArray TrierNumeros(const TCardinalDynArray& numeros) const;        // unknown numbers are dropped

 protected:
  const TXi& FXi;
};

// The articles by number. It costs nothing: the table knows this order.
class TIndexCreation final : public TIndexXi {
 public:
  using TIndexXi::TIndexXi;
  int ComparaisonArticles(const void*, const void*, int) const override { return 0; }
  Cardinal NumeroDuRang(Cardinal rang) const override;
  Cardinal RangDuNumero(Cardinal numero) const override;
  Cardinal RangArticle(const void*, Cardinal numero, int) const override { return RangDuNumero(numero); }
  TCardinalDynArray NumerosArticles() const override;
  Cardinal NombreArticles() const override;
};

// Counts the changes of a table.
struct RevisionTable {
  const TXi& table;
  std::uint64_t numero = 0;
  [[noreturn]] void RefuserPlage() const;
};
struct EPlagePerimee : std::logic_error {
  using std::logic_error::logic_error;
};

// Article numbers that follow one another in an index. Once the table has changed, walking on throws EPlagePerimee.
class PlageArticles {
 public:
  class Iterateur {
   public:
    using value_type = Cardinal;
    using difference_type = std::ptrdiff_t;
    using iterator_category = std::forward_iterator_tag;
    using pointer = const Cardinal*;
    using reference = const Cardinal&;

    Iterateur() = default;
    Iterateur(BlocsTries::Iterateur position, const RevisionTable& revision)
        : FPosition(position), FRevision(&revision), FVue(revision.numero) {}
    const Cardinal& operator*() const {
      Verifier();
      return *FPosition;
    }
    Iterateur& operator++() {
      Verifier();
      ++FPosition;
      return *this;
    }
    Iterateur operator++(int) {
      const Iterateur avant = *this;
      ++*this;
      return avant;
    }
    bool operator==(const Iterateur& autre) const { return FPosition == autre.FPosition; }

   private:
    friend PlageArticles;
    void Verifier() const {
      if (FRevision->numero != FVue) [[unlikely]]
        FRevision->RefuserPlage();
    }

    BlocsTries::Iterateur FPosition;
    const RevisionTable* FRevision = nullptr;
    std::uint64_t FVue = 0;
  };

  PlageArticles(Iterateur debut, Iterateur fin) : FDebut(debut), FFin(fin) {}
  Iterateur begin() const {
    FDebut.Verifier();
    return FDebut;
  }
  Iterateur end() const { return FFin; }
  bool empty() const { return begin() == FFin; }

 private:
  Iterateur FDebut, FFin;
};

// The articles sorted by a key; equal keys by number. A record given as `masque` is a search key: only the fields of
// the key are read, and the first `niveau` of them when this is not 0.
class TIndexComparaison final : public TIndexXi {
 public:
  using Mode = std::function<TypeModeIndexation(const void*)>;

  // Index `numero` of the table (0: none), in which all articles are unique or not, or each as `mode` says.
  TIndexComparaison(const TXi& xi, Cardinal numero, CleIndex cle, bool unique, Mode mode = nullptr);

  PlageArticles Egaux(const void* masque, int niveau = 0) const;
  Cardinal TrouverNumero(const void* masque, int niveau = 0) const;  // the first one, 0 when none
  TCardinalDynArray TrouverNumeros(const void* masque, int niveau = 0) const;
  Cardinal NombreArticlesEgaux(const void* masque, int niveau = 0) const;

  int ComparaisonArticles(const void* a, const void* b, int niveau) const override;
  Cardinal NumeroDuRang(Cardinal rang) const override;
  Cardinal RangDuNumero(Cardinal numero) const override;
  Cardinal RangArticle(const void* masque, Cardinal numeroCible, int niveau) const override;
  TCardinalDynArray NumerosArticles() const override;
  Cardinal NombreArticles() const override;

  const CleIndex& Cle() const { return FCle; }
  bool Uniforme() const { return !FMode; }
  bool UniformementUnique() const { return !FMode && FUnique; }
  Integer Identifiant() const override { return static_cast<Integer>(FNumero); }
  std::string ToString() const;  // "TIndexComparaison [Nom, !Date]"

  // Sorts the articles that came while nobody asked for this order; every query does it when needed.
  void Preparer() const;
  // Throws std::logic_error when the order is not what it should be: only a fault of the program, or a key that
  // changed without the table knowing, can do that.
  void VerifierIndex() const;
  // Sorts everything again at the next query: for a key or a mode that depends on something else than the record.
  void Recalculer() { Vider(); }

 private:
  friend class TXi;
  using Position = BlocsTries::Position;

  // What the table calls around a change. An index that is not sorted yet has nothing to follow.
  bool Accepte(Cardinal numero, const void* ancien, const void* nouveau) const;  // false: the key is taken
  bool MemePlace(const void* ancien, const void* nouveau) const;
  void Enlever(Cardinal numero, const void* contenu);
  void Placer(Cardinal numero, const void* contenu);
  void Vider();

  bool Differer(Cardinal numero);  // true: its place is looked for when somebody asks for this order
  void Trier() const;
  TypeModeIndexation ModeDe(const void* contenu) const;
  void VerifierVoisins(Cardinal premier, Cardinal second) const;
  bool EstAvant(const BlocsTries::Entree& a, const BlocsTries::Entree& b) const;
  Position PlaceExacte(Cardinal numero, const void* contenu) const;
  bool Introuvable(const void* masque, int niveau) const;  // false: search
  Position Premier(const void* masque, int niveau, std::uint64_t prefixe) const;

  Cardinal FNumero;
  CleIndex FCle;
  bool FUnique;
  Mode FMode;
  const Occurrences* FOccurrences = nullptr;  // of the first reference in the key
  int FNiveauOccurrences = 0;
  mutable BlocsTries FTries;
  mutable bool FPret = false;
  mutable Cardinal FSansQuestion = 0;  // changes since somebody asked
  mutable NumerosEnUsage FEnRetard;    // articles that have changed, and may stand in FTries as they were
};
