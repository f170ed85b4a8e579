/*
 * Verifies and corrects stored articles on three levels: article, table and base. The base calls,
 * for each of its tables, the verifier declared under that class name; the table verifier makes
 * one article after another the current one and presents it to its article verifications. These
 * work on the current article of FXiObj, so the move must come before the check. Findings and
 * reports of corrections come back as lines of text, which the table turns into a single error.
 */
#include "moteur/controle/verification_tables.h"

#include <fmt/format.h>

using enum TypeOptionVerification;

namespace {

void AjouterLigne(std::string& texte, const IResultat& erreur) {
  if (!erreur) return;
  if (!texte.empty()) texte += "\r\n";
  texte += erreur->GetMessage();
}

}  // namespace

// --- One article

std::string TVerificationArticle::VerifierEtCorriger(TOptionsVerificationArticle& options) {
  std::string texte;
  if (!GetVerificationActive()) return texte;
  options.FNumeroCorrection = 0;
  options.FVerifierCorrection = true;
  const auto present = [this] { return FXiObj->Existe(FXiObj->NumArticleCourant()); };
  if (FIgnorer && present() && FIgnorer(FXiObj->NumArticleCourant(), FXiObj->Fenetre())) return texte;
  // Checks, corrects and checks again until nothing is found, correction is not allowed, a stop is
  // asked for, FVerifierCorrection is cleared or the article no longer exists. An error corrected
  // at the first attempt leaves two lines, the finding and the report, so the text is not empty
  // although the second check found nothing. No limit on the rounds is set here; FNumeroCorrection
  // tells the corrector which attempt it is.
  while (options.FVerifierCorrection && !options.FStopperVerifications && present()) {
    const IResultat erreur = VerifierArticle(options);
    AjouterLigne(texte, erreur);
    if (!erreur) break;
    // Stopping at an error comes before correcting it: with this option the first error is
    // reported and left as it is.
    if (options.Avec(OV_ArretSurErreur)) options.FStopperVerifications = true;
    if (options.FStopperVerifications || !options.Avec(OV_AvecCorrection)) break;
    ++options.FNumeroCorrection;
    AjouterLigne(texte, CorrigerArticle(options));
  }
  return texte;
}

// Number 0 stands for the current article.
IResultat TVerificationArticle::GenerationErreurStandard(std::string_view infos, Cardinal numero) const {
  return std::make_shared<TErreur>(fmt::format("{} (Table {} ArticleNumero {})", infos, FXiObj->NomClasse(),
                                               numero == 0 ? FXiObj->NumArticleCourant() : numero));
}

// The result is a report and not a verdict: it is an error object even when the change succeeded,
// so that it joins the text.
IResultat TVerificationArticle::ModifierArticleAvecCompteRendu(Cardinal numero, const void* contenu) const {
  const bool faite = FXiObj->ModifierArticle_(numero, contenu);
  return GenerationErreurStandard(faite ? "Modification article effectuée" : "Modification article impossible", numero);
}

IResultat TVerificationArticle::SuppressionArticle() const {
  // Read before the deletion, after which the current article can no longer give it.
  const Cardinal numero = FXiObj->NumArticleCourant();
  const bool faite = FXiObj->DetruireArticleCourant();
  return GenerationErreurStandard(faite ? "Suppression article effectuée" : "Suppression article impossible", numero);
}

// --- One table

void TVerificateurTable::AjouterVerificationArticle(std::unique_ptr<TVerificationArticle> verification) {
  verification->Init(FBaseXi, FXiObj);
  FVerificateursArticles.push_back(std::move(verification));
}

IResultat TVerificateurTable::VerifierUnitaire(TBaseXi& baseXi, TXiClientServeur_& xi,
                                               std::unique_ptr<TVerificationArticle> verification,
                                               TOptionsVerification options) {
  TVerificateurTable verificateur(baseXi, xi);
  // The verifier gets the same options as the call, because Verifier keeps only those both have;
  // with its defaults it would lose OV_ArretSurErreur.
  verificateur.SetOptionsVerification(options.FModeVerification, options.FOptionsVerification);
  verificateur.AjouterVerificationArticle(std::move(verification));
  const SauvegardeCourant courant(xi);
  return verificateur.Verifier(options);
}

void TVerificateurTable::Initialiser() {
  FVerificateursArticles.clear();
  FAVerifier.reset();
}

// True when the run may go on to the next article. A stop ends the checks of this article only,
// unless OV_ArretSurErreur is set; that is why the flag is cleared at the start.
bool TVerificateurTable::VerifierArticleCourant(TOptionsVerificationArticle& options, std::string& texte) {
  options.FStopperVerifications = false;
  for (const auto& verificateur : FVerificateursArticles) {
    const std::string trouve = verificateur->VerifierEtCorriger(options);
    if (!trouve.empty()) texte += (texte.empty() ? "" : "\r\n") + trouve;
    if (options.FStopperVerifications) break;
  }
  return options.FVerifierArticleSuivant && !(options.FStopperVerifications && options.Avec(OV_ArretSurErreur));
}

IResultat TVerificateurTable::FaireVerification(TOptionsVerification& options) {
  if (FVerificateursArticles.empty()) return nullptr;
  // A copy, since corrections may remove articles during the loop. A number that can no longer be
  // reached is skipped.
  const TCardinalDynArray numeros = FAVerifier ? *FAVerifier : FXiObj.NumerosArticles();
  TOptionsVerificationArticle article{options};
  std::string texte;
  for (const Cardinal numero : numeros) {
    if (FXiObj.AccederParNumero(numero) && !VerifierArticleCourant(article, texte)) break;
  }
  if (options.FModeVerification == TypeModeVerification::OV_Partielle) {
    // An empty list is not the same as none: after a partial run the next one visits only numbers
    // put into the list since, after a global run it visits the whole table.
    FAVerifier.emplace();
  } else {
    FAVerifier.reset();
  }
  return texte.empty() ? nullptr : std::make_shared<TErreur>(texte);
}

// --- The base

void TVerificateurBase::Declarer(std::unique_ptr<TVerificateurTable> verificateur) {
  const std::string classe = verificateur->GetClassXi();
  // A second verifier for the same class replaces the first.
  FVerificateurs[classe] = std::move(verificateur);
}

// Only a run that neither corrects nor was asked for by the user gives way to waiting work.
bool TVerificateurBase::DoitCeder(const TOptionsVerification& options) const {
  return !options.Avec(OV_AvecCorrection) && !options.Avec(OV_InvocationManuelle) && FTravailEnAttente();
}

void TVerificateurBase::VerifierTables(TOptionsVerification& options, IResultat& erreurs) {
  for (const auto& table : FBaseXi.Tables()) {
    const auto verificateur = FVerificateurs.find(table->NomClasse());
    if (verificateur == FVerificateurs.end()) continue;
    const IResultat erreur = verificateur->second->Verifier(options);
    AjouterAErreur(erreurs, erreur, "TVerificateurBase.Verifier : Erreur de vérification");
    if (erreur) FTablesEnErreur.push_back(table->NomClasse());
    // Asked after a table has been verified, so a run that gives way has still done at least one.
    // Leaving here does not set the stop flag, and TraiterApresVerifier still takes place.
    if ((erreur && options.Avec(OV_ArretSurErreur)) || DoitCeder(options)) return;
  }
}

IResultat TVerificateurBase::FaireVerification(TOptionsVerification& options) {
  IResultat erreurs;
  FTablesEnErreur.clear();
  std::vector<SauvegardeCourant> sauvegardes;
  // Taken before TraiterAvantVerifier and held until the function returns, so they span the whole
  // run, both treatments included.
  for (const auto& table : FBaseXi.Tables()) sauvegardes.emplace_back(*table);
  AjouterAErreur(erreurs, TraiterAvantVerifier(options), "TVerificateurBase.Verifier : TraiterAvantVerifier");
  VerifierTables(options, erreurs);
  AjouterAErreur(erreurs, TraiterApresVerifier(options), "TVerificateurBase.Verifier : TraiterApresVerifier");
  return erreurs;
}
