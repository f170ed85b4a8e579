// Only the product's other programs use it.
#pragma once

#include "moteur/tables/collections_transactionnelles.h"
#include "moteur/tables/declaration.h"

// Article numbers that follow a table: a deleted article leaves the list, a rollback brings the list back as it was.
// Numbers may repeat. Emptying the table changes nothing here.
class TListeArticles final : public THookXi {
 public:
  explicit TListeArticles(TXi& table, TCardinalDynArray numeros = {}) : FTable(&table) {
    FListe.Assign(std::move(numeros));
    table.AjouterHook(*this);
  }
  ~TListeArticles() override {
    if (FTable) FTable->SupprimerHook(*this);
  }
  TListeArticles(const TListeArticles&) = delete;

  bool Ajouter(Cardinal numero);  // false for 0
  bool Enlever(Cardinal numero);  // the first one; false when it was not there
  bool Contient(Cardinal numero) const { return std::ranges::find(Numeros(), numero) != Numeros().end(); }
  Cardinal Get(std::size_t position) const { return position < Count() ? Numeros()[position] : 0; }
  std::size_t Count() const { return Numeros().size(); }
  void Vider() { FListe.Clear(); }
  const TCardinalDynArray& Numeros() const { return FListe.Items(); }

  void ApresDestruction(Cardinal numero) override;
  void HookInitTrans() override { FListe.InitTrans(); }
  void HookCommit() override { FListe.Commit(); }
  void HookRollback() override { FListe.Rollback(); }
  void SurDestructionTable() override { FTable = nullptr; }

 private:
  TXi* FTable;
  TListe_Transactionnelle FListe;
};

// A list that a screen or a page computes and shows: records without Ident, references or stored form, in orders given
// by routines, some of them of a part of the records only.
template <typename T>
class Table : public TableTypee<T, TXi> {
 public:
  using Comparaison = std::function<int(const T&, const T&)>;
  using Filtre = std::function<bool(const T&)>;

  // Answers give articles by pointer, null when there is none, or by number, 0 when there is none.
  class TIndex {
   public:
    TIndex(Table& table, bool unique, bool inverse, Comparaison comparaison, Filtre filtre)
        : FTable(table),
          FUnique(unique),
          FInverse(inverse),
          FComparaison(std::move(comparaison)),
          FFiltre(std::move(filtre)),
          FIndex(table.AjouterIndex(
              0, CleIndex([this](const void* a, const void* b, int) { return Comparer(De(a), De(b)); }), unique,
              [this](const void* article) { return Mode(De(article)); })) {}
    TIndex(const TIndex&) = delete;

    // Off, the index is empty and refuses nothing.
    bool Enabled() const { return FActif; }
    void SetEnabled(bool actif) {
      if (actif == FActif) return;
      FActif = actif;
      Recalculer();
    }
    // Sorts and filters again: for routines that look at something else than the records.
    void Recalculer() { FIndex.Recalculer(); }

    Cardinal Count() const { return FIndex.NombreArticles(); }
    TCardinalDynArray NumerosArticles() const { return FIndex.NumerosArticles(); }  // a copy, for loops that change it
    const T* ArticleDuRang(Cardinal rang) const { return FTable.TryGet(FIndex.NumeroDuRang(rang)); }
    Cardinal RangArticle(Cardinal numero) const { return FIndex.RangDuNumero(numero); }
    // Rank of the first article that is not below this value; the exact one, 0 when there is none.
    Cardinal RangDuContenu(const T& valeur) const { return FIndex.RangArticle(&valeur, 0, 0); }
    Cardinal RangExactDuContenu(const T& valeur) const { return FIndex.RangDuNumero(TrouverNumeroArticle(valeur)); }
    const T* TrouverArticle(const T& valeur) const { return FTable.TryGet(TrouverNumeroArticle(valeur)); }
    Cardinal TrouverNumeroArticle(const T& valeur) const { return FIndex.TrouverNumero(&valeur); }
    bool ConcerneIndex(const T& valeur) const { return !FFiltre || FFiltre(valeur); }
    int Comparer(const T& a, const T& b) const { return FInverse ? -FComparaison(a, b) : FComparaison(a, b); }
    std::unique_ptr<TListeArticles> CopieListeArticles() const {
      return std::make_unique<TListeArticles>(FTable, NumerosArticles());
    }

   private:
    static const T& De(const void* article) { return *static_cast<const T*>(article); }
    TypeModeIndexation Mode(const T& article) const {
      if (!FActif || !ConcerneIndex(article)) return TypeModeIndexation::modeNonIndexe;
      return FUnique ? TypeModeIndexation::modeUnique : TypeModeIndexation::modeNonUnique;
    }

    Table& FTable;
    bool FUnique, FInverse, FActif = true;
    Comparaison FComparaison;
    Filtre FFiltre;
    TIndexComparaison& FIndex;
  };

  Table() : TableTypee<T, TXi>(Declare<T>("Table")) {}

  void Clear() { this->Vider(); }

  // The table keeps its indexes; articles that are there already enter the new one.
  TIndex& CreerIndex(bool unique, Comparaison comparaison, bool inverse = false) {
    return CreerIndexPartiel(unique, inverse, nullptr, std::move(comparaison));
  }
  TIndex& CreerIndexPartiel(bool unique, bool inverse, Filtre filtre, Comparaison comparaison) {
    FIndex.push_back(std::make_unique<TIndex>(*this, unique, inverse, std::move(comparaison), std::move(filtre)));
    return *FIndex.back();
  }

 private:
  std::vector<std::unique_ptr<TIndex>> FIndex;
};
