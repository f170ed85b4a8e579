/*
 * Adds idents, checked changes and a stored form to the tables of TXiCourant. Changes made here go
 * through CreerCS_, ModifierCS_ and DetruireCS, which check references first, then hand the work
 * to FPersistance if there is one and otherwise act on the table. Loading goes from ChargerArticle
 * to ChargerArticleSeul to LireArticle, with a layout chosen by the version of the data, while
 * writing uses the current layout. Loading reuses the records FLecture and FApercu, so one article
 * must be finished before the next begins.
 */
#include "moteur/tables/client_serveur.h"

#include <fmt/format.h>

#include <limits>
#include <utility>

TXiClientServeur_::TXiClientServeur_(DeclarationTable declaration)
    : TXiCourant(std::move(declaration)),
      FCompteurIdent(*this),
      FReferencements([this] {
        std::vector<std::unique_ptr<TReferencement>> references;
        for (const DeclarationReference& declaree : GetDeclaration().references) {
          references.push_back(std::make_unique<TReferencement>(*this, declaree));
        }
        std::ranges::sort(references, {}, [](const auto& reference) { return reference->CleDeTri(); });
        return references;
      }()),
      FActuelle(GetDeclaration(), GetDeclaration().elements, FReferencements),
      FLecture(CreerArticleIsole(*GetDeclaration().gestion)),
      FApercu(CreerArticleIsole(*GetDeclaration().gestion)) {
  // These pointers lead into the declaration, whose list of fields must not move afterwards.
  for (const TInfoChamp& champ : GetDeclaration().champs) {
    if (champ.capacite != 0) FTextesCourts.push_back(&champ);
  }
  for (const DeclarationAncienne& ancienne : GetDeclaration().anciennes) {
    FAnciennes.emplace_back(ancienne.avant, DispositionArticle(GetDeclaration(), ancienne.elements, FReferencements));
  }
}

// --- Idents

Cardinal TXiClientServeur_::IdentEnNumeroEx(Cardinal ident) const {
  // Ident 0 stands for no article and gives 0; another ident that is not found throws.
  const Cardinal numero = IdentEnNumero(ident);
  if (numero == 0 && ident != 0) throw EExceptionArticleInexistant(this, ident);
  return numero;
}

Cardinal TXiClientServeur_::NumeroEnIdentEx(Cardinal numero) const {
  VerifierReference(numero, true);
  return NumeroEnIdent(numero);
}

TCardinalDynArray TXiClientServeur_::NumerosEnIdent(const TCardinalDynArray& numeros) const {
  TCardinalDynArray idents;
  for (const Cardinal numero : numeros) idents.push_back(NumeroEnIdent(numero));
  return idents;
}

TCardinalDynArray TXiClientServeur_::ListeArticlesParIdent() const {
  return ChampIdent() ? IndexParIdent().NumerosArticles() : TCardinalDynArray();
}

Cardinal TXiClientServeur_::GetIdent_(const void* contenu) const {
  return contenu && ChampIdent() ? ChampIdent()->De<Cardinal>(contenu) : 0;
}

void TXiClientServeur_::SetIdent_(void* contenu, Cardinal ident) const {
  if (ChampIdent()) ChampIdent()->De<Cardinal>(contenu) = ident;
}

Cardinal TXiClientServeur_::GetIdentValide() {
  // Without this stop the counter would wrap round to 0, which ChargerArticleSeul refuses as an
  // ident.
  if (FCompteurIdent == std::numeric_limits<Cardinal>::max())
    throw std::overflow_error(NomClasse() + " : plus d'Ident");
  return FCompteurIdent = FCompteurIdent + 1;
}

void TXiClientServeur_::Vider() {
  // The counter survives the emptying, so idents already given out are not given to new articles.
  const Cardinal compteur = FCompteurIdent;
  TXiCourant::Vider();
  FCompteurIdent = compteur;
}

// --- Changes made here

void TXiClientServeur_::Completer(void* article) const {
  // Texts are cut before RecopierChamps_ runs, so that it works on their final form.
  for (const TInfoChamp* champ : FTextesCourts) champ->Couper(article);
  RecopierChamps_(article);
}

Cardinal TXiClientServeur_::CreerCS_(void* contenu) {
  Completer(contenu);
  ExceptionSurReferencesInvalides(contenu);
  // With a persistence the ident is not drawn here: the contents go over without one, and its
  // answer is returned.
  if (FPersistance) return FPersistance->CreerArticle(contenu);
  SetIdent_(contenu, GetIdentValide());
  return CreerArticle_(contenu);
}

void TXiClientServeur_::ModifierCS_(Cardinal numero, void* contenu) {
  VerifierReference(numero, false);
  Completer(contenu);
  const void* present = Contenu(numero);
  std::vector<const TReferencement*> invalides = ListeReferencesInvalides(contenu);
  // A broken reference that the article already had is tolerated if its value is unchanged, so the
  // other fields can still be edited. Only references that this change breaks are refused.
  std::erase_if(invalides, [&](const TReferencement* r) { return r->MemeValeur(present, contenu); });
  if (!invalides.empty()) throw EExceptionReferencementInvalide(std::move(invalides));
  // An article keeps its ident for life; contents with another one are refused before anything is
  // changed.
  if (GetIdent_(contenu) != GetIdent_(present)) throw EExceptionModificationIdent();
  if (FPersistance) return FPersistance->ModifierArticle(numero, contenu);
  if (!ModifierArticle_(numero, contenu)) throw EExceptionModificationImpossible();
}

void TXiClientServeur_::DetruireCS(Cardinal numero) {
  VerifierReference(numero, false);
  // Checked before the persistence is asked, so an article that others refer to is refused in both
  // cases.
  if (ArticleEstReference(numero)) throw EExceptionReferencementArticleSurSuppression(*this, numero);
  if (FPersistance) return FPersistance->DetruireArticle(numero);
  DetruireArticle(numero);
}

// --- Stored form

const DispositionArticle& TXiClientServeur_::DispositionDe(const NumeroVersion& version) const {
  // The first limit above the version wins, so the old layouts must be declared in ascending
  // order. With limits 7.0.0 and 8.0.0, version 6.5.0 takes the first, 7.2.0 the second, and 8.0.0
  // the current layout.
  for (const auto& [avant, disposition] : FAnciennes) {
    if (version < avant) return disposition;
  }
  return FActuelle;
}

bool TXiClientServeur_::LireArticle(Lecteur& lecteur, void* article, ContexteLecture& contexte) {
  const DispositionArticle& disposition = DispositionDe(contexte.version);
  // Stays null when the layout is the same for all kinds; otherwise it points to FApercu, which
  // must stay untouched until the numbers are found.
  const void* genre = nullptr;
  if (disposition.DependDuGenre()) {  // a first look tells the kind of the article, which decides what it keeps
    disposition.LireGenre(lecteur, FApercu.get(), contexte);
    InitialiserSelon_(article, genre = FApercu.get());
  }
  if (!disposition.Lire(lecteur, article, genre, contexte)) return false;
  // Comes after the reading because it works on what was read into the article.
  disposition.TrouverNumeros(article, genre, contexte);
  // Data whose layout has no ident gets a fresh one, so the article can be loaded like the others.
  if (!disposition.PorteIdent()) SetIdent_(article, GetIdentValide());
  Completer(article);
  ApresLecture_(article, contexte);
  return true;
}

Cardinal TXiClientServeur_::ChargerArticle(Lecteur& lecteur, ContexteLecture& contexte) {
  // The errors gathered so far are set aside, so that those found below belong to this article
  // alone. They are then put under a heading with the table's name and joined to the total.
  IResultat total = std::exchange(contexte.erreurs, nullptr);
  const Cardinal numero = ChargerArticleSeul(lecteur, contexte);
  if (contexte.erreurs) {
    AjouterAErreur(total, contexte.erreurs, fmt::format("LireArticle {} : Erreur de convertion", GetDeclaration().nom));
  }
  contexte.erreurs = std::move(total);
  return numero;
}

// Answers the number of the new article, or 0 when there is none. A refusal leaves its reason in
// contexte.erreurs and the caller can go on with the next article.
Cardinal TXiClientServeur_::ChargerArticleSeul(Lecteur& lecteur, ContexteLecture& contexte) {
  const auto refuser = [&](std::string_view pourquoi) {
    AjouterAErreur(contexte.erreurs, std::make_shared<TErreur>(std::string(pourquoi)), pourquoi);
    return 0;
  };
  void* article = FLecture.get();
  // FLecture still holds the previous article, whose values would otherwise show through in fields
  // that this layout does not read.
  InitialiserArticle_(article);
  try {
    if (!LireArticle(lecteur, article, contexte)) return 0;
  } catch (const EReadError&) {
    throw;
  } catch (const std::exception& erreur) {
    return refuser(erreur.what());
  }
  const Cardinal ident = GetIdent_(article);
  if (ident == 0) return refuser(fmt::format("LireArticle {} : Ident = 0", GetDeclaration().nom));
  // Keeps the counter at the highest ident met, so GetIdentValide does not give out one already
  // loaded: after 5, 12 and 9 from an empty counter, the next is 13.
  if (ident > FCompteurIdent) FCompteurIdent = ident;
  const Cardinal numero = CreerArticle_(article);
  if (numero == 0) return refuser(fmt::format("LireArticle {} : Erreur de création", GetDeclaration().nom));
  ApresChargement(numero, contexte);
  return numero;
}

void TXiClientServeur_::ExigerEcriture(const void* article) const {
  const std::string_view refus = RefusEcriture_(article);
  // Thrown before the layout writes anything, so a refused article leaves no partial record.
  if (!refus.empty()) throw EExceptionSerialisationArticle(std::string(refus));
}

void TXiClientServeur_::EcrireArticle(IFormatter& formatter, const void* article, IResultat& erreurs) const {
  ExigerEcriture(article);
  FActuelle.Ecrire(formatter, article, erreurs);
}

Octets TXiClientServeur_::ArticleEnOctets(const void* article, IResultat& erreurs, std::size_t marge) const {
  ExigerEcriture(article);
  return FActuelle.EnOctets(article, erreurs, marge);
}
