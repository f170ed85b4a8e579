#pragma once

#include "moteur/netbase/net_base.h"

// A base and what keeps it; the second goes first.
struct TypeCoupleBaseXiNetBase {
  std::unique_ptr<TBaseXi> BaseXi;
  std::unique_ptr<TNetBase> NetBase;
};

enum TypeEvenementListeBase { ELB_AjoutCreation, ELB_AjoutManuel, ELB_Suppression };

// Creates the bases of the program and knows the one that everybody reads: the base of rank 0, from the moment it was
// read from the main server's stream until it closes.
class TCustomInstanciateurBase : public IPersonnalisationNetBase {
 public:
  virtual TypeCoupleBaseXiNetBase InstancierBase(Cardinal rang) = 0;

  TNetBase& GetNetBasePubliee() const;        // throws when there is none
  void SetNetBasePubliee(TNetBase* netBase);  // null takes it back; a second one throws

  void InitialiserNetBase(TNetBase& netBase) override;
  void TerminerNetBase(TNetBase& netBase) override;

 protected:
  // Orders that arrive from now on speak of this base; null: of none.
  virtual void SurPublication(TNetBase*) {}

 private:
  TNetBase* FNetBasePubliee = nullptr;
};

// Keeps variables of the program pointing at the bases, and at some of their tables, one entry a rank.
class TMajGlobalesTablesXi {
 public:
  // The variables must outlive this object. Ranks beyond them are left out.
  template <typename T>
  void AjouterObjetXi(std::span<T*> parRang) {
    FMisesAJour.push_back([parRang](Cardinal rang, TBaseXi* baseXi) {
      if (rang < parRang.size()) parRang[rang] = baseXi ? baseXi->TableDeClasse<T>() : nullptr;
    });
  }
  void AjouterBaseXi(std::span<TBaseXi*> parRang);
  void AjouterBaseXi(Cardinal rangBase, TBaseXi*& variable);

  void MettreAJourGlobales(Cardinal rang, TBaseXi* baseXi) const;  // null: the base of that rank goes

 private:
  std::vector<std::function<void(Cardinal, TBaseXi*)>> FMisesAJour;
};

// The bases of the program by rank: 0 the real one, the others copies to try things out on.
class TListeNetBases {
 public:
  explicit TListeNetBases(TCustomInstanciateurBase& instanciateur) : FInstanciateur(instanciateur) {}
  ~TListeNetBases() { Vider(); }
  TListeNetBases(const TListeNetBases&) = delete;
  TListeNetBases& operator=(const TListeNetBases&) = delete;

  // Created when missing: never call it with a rank that came from outside.
  TNetBase& GetNetBase(Cardinal rang);
  TNetBase* TryGetNetBase(Cardinal rang) const;  // null when there is none
  TBaseXi* GetBaseXi(Cardinal rang) const;
  // Rank 0 is only closed: the whole program holds references to it, and its revisions grow from one load to the next.
  void FreeNetBase(Cardinal rang);
  void Vider();  // says nothing

  int RangNetBase(const TNetBase* netBase) const;  // -1 when it is not in the list
  Cardinal RangLibre() const;
  bool NetBaseAssignee(Cardinal rang) const { return TryGetNetBase(rang) != nullptr; }
  bool NetBaseChargee(Cardinal rang) const { return NetBaseAssignee(rang) && TryGetNetBase(rang)->EstChargee(); }
  bool NetBaseModifiee(Cardinal rang) const { return NetBaseAssignee(rang) && TryGetNetBase(rang)->EstModifiee(); }
  std::string NomFichierNetBase(Cardinal rang) const;  // without its folder; empty when not loaded
  std::filesystem::path RepertoireNetBase(Cardinal rang) const;

  // {"ELB_AjoutCreation"}, {"ELB_Suppression"}: the argument is the TypeCoupleBaseXiNetBase concerned.
  TPublisher& Publisher() { return FPublisher; }
  void SetMajGlobalesTablesXi(const TMajGlobalesTablesXi* majGlobales) { FMajGlobales = majGlobales; }

 private:
  TCustomInstanciateurBase& FInstanciateur;
  const TMajGlobalesTablesXi* FMajGlobales = nullptr;
  TPublisher FPublisher;
  std::vector<TypeCoupleBaseXiNetBase> FCouplesBases;
};
