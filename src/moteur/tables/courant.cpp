/*
 * Moves the cursor by number or by rank, and every move ends in Charger, which fills or blanks the
 * window and sets the current number. The rank is remembered for one index at a time, so that
 * stepping along it needs no search. Changes to the table drop that memory, because they can shift
 * ranks, and bring the window in line where the current article is touched.
 */
#include "moteur/tables/courant.h"

TXiCourant::TXiCourant(DeclarationTable declaration)
    : TXi(std::move(declaration)), FFenetre(CreerArticleIsole(*GetDeclaration().gestion)) {}

bool TXiCourant::Charger(Cardinal numero) {
  const void* contenu = Contenu(numero);
  if (contenu) {
    // Compared before the copy below overwrites the window, which still holds the key sought or
    // the previous article. Without a current index the result is kCleExacte.
    const bool autreCle = FIndexCourant && FIndexCourant->ComparaisonArticles(FFenetre.get(), contenu, 0) != 0;
    SetResultat(autreCle ? kAutreCle : kCleExacte);
    GetDeclaration().gestion->affecter(FFenetre.get(), contenu);
  } else {
    SetResultat(kAucunArticle);
    // In place: callers keep the window.
    GetDeclaration().gestion->affecter(FFenetre.get(), CreerArticleIsole(*GetDeclaration().gestion).get());
  }
  FNumArticleCourant = contenu ? numero : 0;
  return contenu != nullptr;
}

bool TXiCourant::AccederParNumero(Cardinal numero) {
  FIndexCourant = nullptr;
  return Charger(numero);
}

bool TXiCourant::AccederParRang(const TIndexXi& index, Cardinal rang) {
  // Set before Charger, which compares keys by this index.
  FIndexCourant = &index;
  const Cardinal numero = index.NumeroDuRang(rang);
  // After a move past the end the rank is 0, so the next Avancer on this index starts again at
  // rank 1.
  FRangCourant = numero == 0 ? 0 : rang;
  return Charger(numero);
}

bool TXiCourant::Reculer(const TIndexXi& index) {
  return FNumArticleCourant == 0 ? AccederAuDernier(index) : AccederParRang(index, RangArticleCourant(index) - 1);
}

Cardinal TXiCourant::RangArticleCourant(const TIndexXi& index) {
  if (FIndexCourant != &index) {
    FRangCourant = index.RangDuNumero(FNumArticleCourant);
    FIndexCourant = &index;
  }
  return FRangCourant;
}

Cardinal TXiCourant::ChercherCourant(const TIndexXi& index) {
  const Cardinal rang = index.RangArticle(FFenetre.get(), FNumArticleCourant, 0);
  AccederParRang(index, rang);
  return rang;
}

bool TXiCourant::RestaurerCourant() {
  if (FPileSauvegarde.empty()) return false;
  const Cardinal numero = FPileSauvegarde.back();
  // The entry is used up even when its article is gone; the answer is then false and the window
  // blank.
  FPileSauvegarde.pop_back();
  return AccederParNumero(numero);
}

Cardinal TXiCourant::CreerArticleCourant() {
  const Cardinal numero = CreerArticle_(FFenetre.get());
  // A refused creation leaves the current number as it was.
  if (numero != 0) FNumArticleCourant = numero;
  return numero;
}

bool TXiCourant::NonModifie() const {
  if (!Controles().verifXiModifie || FNumArticleCourant == 0) return true;
  const void* contenu = Contenu(FNumArticleCourant);
  const auto& champs = GetDeclaration().champs;
  return contenu && std::all_of(champs.begin(), champs.end(),
                                [&](const TInfoChamp& champ) { return champ.MemesOctets(FFenetre.get(), contenu); });
}

TCardinalDynArray TXiCourant::NumerosAParcourir(const TIndexXi& index, const Routine& condition) {
  if (!condition) return index.NumerosArticles();
  TCardinalDynArray numeros;
  for (bool present = AccederAuPremier(index); present; present = Avancer(index)) {
    if (condition()) numeros.push_back(FNumArticleCourant);
  }
  return numeros;
}

bool TXiCourant::ParcourirCourant(const TIndexXi& index, const Routine& action, bool sauver, const Routine& condition) {
  std::optional<SauvegardeCourant> sauvegarde;
  if (sauver) sauvegarde.emplace(*this);
  // The numbers are copied before the first action, so actions may create or delete articles
  // without upsetting the walk. The cursor is saved earlier, since testing the condition moves it.
  const TCardinalDynArray numeros = NumerosAParcourir(index, condition);
  return std::any_of(numeros.begin(), numeros.end(), [&](Cardinal numero) {
    return AccederParNumero(numero) && (!condition || condition()) && action();
  });
}

// --- Changes seen by the cursor

Cardinal TXiCourant::CreerArticle_(const void* contenu) {
  FIndexCourant = nullptr;
  return TXi::CreerArticle_(contenu);
}

bool TXiCourant::ModifierArticle_(Cardinal numero, const void* contenu) {
  if (!TXi::ModifierArticle_(numero, contenu)) return false;
  FIndexCourant = nullptr;
  // When the window itself was the source, it already holds the new content.
  if (numero == FNumArticleCourant && contenu != FFenetre.get()) {
    GetDeclaration().gestion->affecter(FFenetre.get(), contenu);
  }
  return true;
}

bool TXiCourant::DetruireArticle(Cardinal numero) {
  if (!TXi::DetruireArticle(numero)) return false;
  FIndexCourant = nullptr;
  if (numero == FNumArticleCourant) AccederParNumero(0);
  return true;
}

void TXiCourant::Vider() {
  TXi::Vider();
  AccederParNumero(0);
}

void TXiCourant::AnnulerTransaction() {
  // Read before the base class cancels the transaction, which can change the answer.
  const bool commencee = TransactionCommencee();
  TXi::AnnulerTransaction();
  if (!commencee) return;
  FIndexCourant = nullptr;
  // If the rollback took the current article away, Charger blanks the window and sets the number
  // to 0.
  if (FNumArticleCourant != 0) Charger(FNumArticleCourant);
}
