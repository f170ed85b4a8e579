// Only the product's other programs use it.
#pragma once

#include <map>

#include "moteur/base_xi.h"
#include "moteur/controle/verification.h"

// Verifiers of articles, of tables and of a whole base. The articles are looked at one by one as the current article
// of their table.

struct TOptionsVerificationArticle : TOptionsVerification {
  Integer FNumeroCorrection = 0;        // corrections made on this article
  bool FVerifierCorrection = true;      // look again after a correction
  bool FVerifierArticleSuivant = true;  // go on with the next article
};

// One check of the articles of one table, unless it is switched off.
class TVerificationArticle : public TCustomVerifiable {
 public:
  void Init(TBaseXi& baseXi, TXiClientServeur_& xi) {
    FBaseXi = &baseXi;
    FXiObj = &xi;
  }
  // Leaves out the articles for which it answers true.
  void SetIgnorer(std::function<bool(Cardinal numero, const void* contenu)> ignorer) { FIgnorer = std::move(ignorer); }

  // The current article, again after each correction until it passes or cannot be corrected. The text tells what was
  // found and what was done.
  std::string VerifierEtCorriger(TOptionsVerificationArticle& options);

 protected:
  std::string_view NomClasseTrace() const override { return "TVerificationArticle"; }
  virtual IResultat VerifierArticle(TOptionsVerificationArticle&) { return nullptr; }
  virtual IResultat CorrigerArticle(TOptionsVerificationArticle& options) {
    options.FVerifierCorrection = false;
    return nullptr;
  }

  TBaseXi& BaseXi() const { return *FBaseXi; }
  TXiClientServeur_& XiObj() const { return *FXiObj; }
  IResultat GenerationErreurStandard(std::string_view infos, Cardinal numero = 0) const;  // 0: the current article
  IResultat ModifierArticleAvecCompteRendu(Cardinal numero, const void* contenu) const;
  IResultat SuppressionArticle() const;
  std::string StrNumeroArticleCourant() const { return " Numero = " + std::to_string(FXiObj->NumArticleCourant()); }

 private:
  TBaseXi* FBaseXi = nullptr;
  TXiClientServeur_* FXiObj = nullptr;
  std::function<bool(Cardinal, const void*)> FIgnorer;
};

// Runs the checks of one table. A global run takes every article; a partial one those that no partial run has seen
// since Initialiser.
class TVerificateurTable : public TCustomVerifiable {
 public:
  TVerificateurTable(TBaseXi& baseXi, TXiClientServeur_& xi) : FBaseXi(baseXi), FXiObj(xi) {}

  void AjouterVerificationArticle(std::unique_ptr<TVerificationArticle> verification);
  template <typename Verification>
  void EnleverVerificationArticle() {  // the first one of that class
    const auto trouvee = std::ranges::find_if(
        FVerificateursArticles, [](const auto& v) { return dynamic_cast<Verification*>(v.get()) != nullptr; });
    if (trouvee != FVerificateursArticles.end()) FVerificateursArticles.erase(trouvee);
  }
  // One check, once, on every article of a table.
  static IResultat VerifierUnitaire(TBaseXi& baseXi, TXiClientServeur_& xi,
                                    std::unique_ptr<TVerificationArticle> verification, TOptionsVerification options);
  void Initialiser();  // without checks, and every article to be seen
  const std::string& GetClassXi() const { return FXiObj.NomClasse(); }

 protected:
  std::string_view NomClasseTrace() const override { return "TVerificateurTable"; }
  IResultat FaireVerification(TOptionsVerification& options) override;

 private:
  bool VerifierArticleCourant(TOptionsVerificationArticle& options, std::string& texte);  // false ends the run

  TBaseXi& FBaseXi;
  TXiClientServeur_& FXiObj;
  std::vector<std::unique_ptr<TVerificationArticle>> FVerificateursArticles;
  std::optional<TCardinalDynArray> FAVerifier;
};

// Runs the verifiers of the tables, in the order of the base. It gives way when other work waits, unless it corrects
// or the user asked for it.
class TVerificateurBase : public TCustomVerifiable {
 public:
  TVerificateurBase(TBaseXi& baseXi, std::function<bool()> travailEnAttente)
      : FBaseXi(baseXi), FTravailEnAttente(std::move(travailEnAttente)) {}

  void Declarer(std::unique_ptr<TVerificateurTable> verificateur);
  const std::vector<std::string>& TablesEnErreur() const { return FTablesEnErreur; }  // of the last run

 protected:
  std::string_view NomClasseTrace() const override { return "TVerificateurBase"; }
  IResultat FaireVerification(TOptionsVerification& options) override;
  virtual IResultat TraiterAvantVerifier(TOptionsVerification&) { return nullptr; }
  virtual IResultat TraiterApresVerifier(TOptionsVerification&) { return nullptr; }

 private:
  void VerifierTables(TOptionsVerification& options, IResultat& erreurs);
  bool DoitCeder(const TOptionsVerification& options) const;

  TBaseXi& FBaseXi;
  std::function<bool()> FTravailEnAttente;
  std::map<std::string, std::unique_ptr<TVerificateurTable>> FVerificateurs;  // by class of table
  std::vector<std::string> FTablesEnErreur;
};
