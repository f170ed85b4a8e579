#pragma once

#include <optional>
#include <utility>

#include "moteur/tables/xi.h"

// A table with a current article. Its content stands in a window, a record of the table's type that may be edited and
// written back. New code reads with Get and Egaux: a cursor is for what moves step by step along an order.
class TXiCourant : public TXi {
 public:
  explicit TXiCourant(DeclarationTable declaration);

  Cardinal NumArticleCourant() const { return FNumArticleCourant; }  // 0 when there is none
  void* Fenetre() { return FFenetre.get(); }
  // Of the last move: kCleExacte, kAutreCle, kAucunArticle; of the last change: as GetResultat.
  Integer XiResultat() const { return GetResultat(); }

  // Moves. True when an article is current afterwards; the window is blank otherwise.
  bool AccederParNumero(Cardinal numero);
  bool AccederParRang(const TIndexXi& index, Cardinal rang);
  bool AccederAuPremier(const TIndexXi& index) { return AccederParRang(index, 1); }
  bool AccederAuDernier(const TIndexXi& index) { return AccederParRang(index, index.NombreArticles()); }
  bool Avancer(const TIndexXi& index) { return AccederParRang(index, RangArticleCourant(index) + 1); }
  bool Reculer(const TIndexXi& index);  // to the last article when there is no current one
  Cardinal RangArticleCourant(const TIndexXi& index);
  // To the first article whose key is not below the window's; answers its rank.
  Cardinal ChercherCourant(const TIndexXi& index);

  // Around work that moves the cursor. What is kept is a number: a new article may have taken it meanwhile.
  void SauverCourant() { FPileSauvegarde.push_back(FNumArticleCourant); }
  bool RestaurerCourant();  // false when nothing was saved

  Cardinal CreerArticleCourant();  // from the window; the new article becomes current
  bool ModifierArticleCourant() { return ModifierArticle_(FNumArticleCourant, FFenetre.get()); }
  bool DetruireArticleCourant() { return DetruireArticle(FNumArticleCourant); }
  void RollbackCourant() { Charger(FNumArticleCourant); }  // gives up what was edited in the window
  // Whether the window is as the table has it. Always true unless the table's checks ask for it.
  bool NonModifie() const;

  // Makes each article of the index current, in its order, and calls `action` until it answers true. With a condition,
  // only the articles for which it holds, before the walk and again when their turn comes.
  using Routine = std::function<bool()>;
  bool ParcourirCourant(const TIndexXi& index, const Routine& action, bool sauver, const Routine& condition = nullptr);

  Cardinal CreerArticle_(const void* contenu) override;
  bool ModifierArticle_(Cardinal numero, const void* contenu) override;
  bool DetruireArticle(Cardinal numero) override;
  void Vider() override;
  void AnnulerTransaction() override;

 private:
  bool Charger(Cardinal numero);
  TCardinalDynArray NumerosAParcourir(const TIndexXi& index, const Routine& condition);

  ArticleIsole FFenetre;
  const TIndexXi* FIndexCourant = nullptr;  // of the last move by rank, for which FRangCourant holds
  Cardinal FRangCourant = 0;
  Cardinal FNumArticleCourant = 0;
  std::vector<Cardinal> FPileSauvegarde;
};

// Brings the cursor of a table back to its article, however the block around it ends.
class SauvegardeCourant {
 public:
  explicit SauvegardeCourant(TXiCourant& table) : FTable(&table) { table.SauverCourant(); }
  SauvegardeCourant(SauvegardeCourant&& autre) noexcept : FTable(std::exchange(autre.FTable, nullptr)) {}
  ~SauvegardeCourant() {
    if (FTable) FTable->RestaurerCourant();
  }

 private:
  TXiCourant* FTable;
};
