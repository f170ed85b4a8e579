/*
 * Follows references between tables both ways: from an article to the one its field names, and
 * from an article back to those that name it. RelierTables must run first, since it turns class
 * names into table pointers and fills the inverse lists; until then a reference leads to no table
 * and passes as valid. The way back goes through Egaux, which searches an index with a key written
 * into the owner's mask. The table methods at the end combine these answers for one article, and
 * the exceptions turn them into messages.
 */
#include "moteur/tables/referencement.h"

#include <algorithm>

#include "moteur/tables/client_serveur.h"

TReferencement::TReferencement(TXiClientServeur_& owner, const DeclarationReference& declaration)
    : FOwner(owner),
      FDeclaration(declaration),
      FChamp(owner.GetDeclaration().ChampDeNom(declaration.champ)),
      FChampGenre(owner.GetDeclaration().ChampDeNom(declaration.champGenre)),
      FTables(declaration.classes.size()) {
  // A declaration without a kind field is normal; only one that names a kind field not found is
  // refused.
  if (!FChamp || (!FChampGenre && !declaration.champGenre.empty())) {
    throw std::invalid_argument(owner.NomClasse() + " : champ inexistant " + declaration.champGenre);
  }
  // Has to follow the check above, as it dereferences FChamp.
  FOccurrences = owner.OccurrencesDe(*FChamp);
}

// An index of the table that begins with the field; else one of its own, made when first needed. That one leaves out
// the articles that refer to nothing, which are often nearly all.
const TIndexComparaison& TReferencement::IndexRecherche() const {
  if (FIndexRecherche) return *FIndexRecherche;
  FIndexRecherche =
      FOwner.ChercherIndexPourChamps(FChampGenre ? std::vector{FChampGenre, FChamp} : std::vector{FChamp});
  if (FIndexRecherche) return *FIndexRecherche;
  std::vector<CleIndex::Critere> criteres = {{FChamp, false}};
  if (FChampGenre) criteres.push_back({FChampGenre, false});
  FIndexRecherche =
      &FOwner.AjouterIndex(0, CleIndex(std::move(criteres)), false, [champ = FChamp](const void* article) {
        // Articles holding 0 are not in this index, so a search for 0 through it finds none. The
        // lambda captures the field and not this object, so the index does not depend on the
        // reference staying alive.
        return champ->De<Cardinal>(article) == 0 ? TypeModeIndexation::modeNonIndexe
                                                 : TypeModeIndexation::modeNonUnique;
      });
  return *FIndexRecherche;
}

// Const, yet it overwrites the value and kind fields of the owner's mask, which other code shares.
// Do not call it while the mask holds something still needed there.
PlageArticles TReferencement::Egaux(Cardinal valeur, std::size_t genre) const {
  FChamp->De<Cardinal>(FOwner.Masque()) = valeur;
  if (FChampGenre) FChampGenre->AffecterNombre(FOwner.Masque(), static_cast<std::int64_t>(genre));
  // Only the fields just set are compared, 2 with a kind and 1 without, since an index of the
  // table may go on with other criteria.
  return IndexRecherche().Egaux(FOwner.Masque(), FChampGenre ? 2 : 1);
}

TCardinalDynArray TReferencement::NumerosDeValeur(Cardinal valeur) const {
  // A value that no article holds is answered here, before an index is searched or built.
  if (FOccurrences->Aucune(valeur)) return {};
  const PlageArticles egaux = Egaux(valeur, 0);
  TCardinalDynArray numeros(egaux.begin(), egaux.end());
  // With further criteria, equal articles come in the order of those and not of their numbers.
  if (IndexRecherche().Cle().Criteres().size() > 1) std::ranges::sort(numeros);
  return numeros;
}

// The place of a class in the declaration is the kind value that selects it, so FTables keeps a
// null entry for a class that is not found. An empty class name means that this kind refers to no
// table, and does not make the result false.
bool TReferencement::Relier(const std::vector<TXiClientServeur_*>& tables) {
  bool toutes = true;
  for (std::size_t i = 0; i < FTables.size(); ++i) {
    const std::string& classe = FDeclaration.classes[i];
    const auto table =
        std::find_if(tables.begin(), tables.end(), [&](const auto* t) { return t->NomClasse() == classe; });
    FTables[i] = table == tables.end() ? nullptr : *table;
    toutes = toutes && (FTables[i] || classe.empty());
  }
  return toutes;
}

const TXiClientServeur_* TReferencement::TableDest(const void* contenu) const {
  // Without a kind field the declaration must hold at least one class, or front() has nothing to
  // return.
  if (!FChampGenre) return FTables.front();
  const std::int64_t genre = FChampGenre->EnNombre(contenu);
  // With three classes, kinds 0 to 2 select a table; 3 or -1 gives null.
  return genre >= 0 && genre < std::ssize(FTables) ? FTables[static_cast<std::size_t>(genre)] : nullptr;
}

bool TReferencement::Designe(const TXiClientServeur_& table) const {
  return std::find(FTables.begin(), FTables.end(), &table) != FTables.end();
}

bool TReferencement::EstValide(const void* contenu) const {
  const TXiClientServeur_* table = TableDest(contenu);
  const auto valeur = FChamp->De<Cardinal>(contenu);
  // Comes before the test for 0: where the kind leads to no table, there is nothing to check, and
  // even a forbidden 0 passes.
  if (!table) return true;
  if (valeur == 0) return FDeclaration.nul != Nul::Interdit;
  return ParIdent() ? table->IdentEnNumero(valeur) != 0 : table->Existe(valeur);
}

// The same number under another kind names another article, so the kind must match too.
bool TReferencement::MemeValeur(const void* a, const void* b) const {
  return FChamp->Comparer(a, b) == 0 && (!FChampGenre || FChampGenre->Comparer(a, b) == 0);
}

TCardinalDynArray TReferencement::NumerosReferencant(const TXiClientServeur_& dest, Cardinal numero,
                                                     bool ignorerLuiMeme) const {
  TCardinalDynArray trouves;
  // One table may stand under several kinds, and each needs its own search. An article has one
  // kind, so it is not found twice, but the joined list is not sorted by number.
  for (std::size_t genre = 0; genre < FTables.size(); ++genre) {
    if (FTables[genre] != &dest) continue;
    const PlageArticles egaux = Egaux(ParIdent() ? dest.NumeroEnIdent(numero) : numero, genre);
    trouves.insert(trouves.end(), egaux.begin(), egaux.end());
  }
  // Numbers count per table: only when the owner is the destination does the same number mean the
  // same article.
  if (ignorerLuiMeme && &FOwner == &dest) std::erase(trouves, numero);
  return trouves;
}

bool TReferencement::EstReference(const TXiClientServeur_& dest, Cardinal numero) const {
  const Cardinal valeur = ParIdent() ? dest.NumeroEnIdent(numero) : numero;
  if (FOccurrences->Aucune(valeur)) return false;
  for (std::size_t genre = 0; genre < FTables.size(); ++genre) {
    if (FTables[genre] != &dest) continue;
    for (const Cardinal autre : Egaux(valeur, genre)) {
      // An article that refers to itself does not count: if only article 5 names article 5, the
      // answer is false. The first other one settles it.
      if (&FOwner != &dest || autre != numero) return true;
    }
  }
  return false;
}

std::string TReferencement::ToString() const {
  std::string drapeaux = ParIdent() ? "par_ident" : "";
  if (FDeclaration.nul != Nul::Interdit) drapeaux += drapeaux.empty() ? "null_ok" : ", null_ok";
  // NIL shows a reference whose table was not found, as in the list that RelierTables returns.
  const std::string dest =
      FChampGenre ? "Table du genre " + FChampGenre->nom : (FTables.front() ? FTables.front()->NomClasse() : "NIL");
  return FOwner.NomClasse() + " : " + (drapeaux.empty() ? "" : '(' + drapeaux + ") ") + FChamp->nom + " -> " + dest;
}

std::string TReferencement::ToStringAvecNumeros(const TCardinalDynArray& numeros) const {
  std::string texte = ToString() + '[';
  // The bracket marks the first number, which takes no comma: "[3, 8]".
  for (const Cardinal numero : numeros) texte += (texte.back() == '[' ? "" : ", ") + std::to_string(numero);
  return texte + ']';
}

namespace {

std::string MessageReferencementInvalide(const std::vector<const TReferencement*>& referencements) {
  std::string message = "Erreur de référencement";
  if (!referencements.empty()) message += " :";
  for (const TReferencement* reference : referencements) {
    message += (message.back() == ':' ? " " : ", ") + reference->ToString();
  }
  return message;
}

std::string QuiReference(const TXiClientServeur_& table, Cardinal numero) {
  std::string texte;
  // Outside debug the message goes without this list, which costs a search through each inverse
  // reference.
  if (!table.Controles().debug) return texte;
  for (const TReferencement* reference : table.ReferencesInverses()) {
    const TCardinalDynArray numeros = reference->NumerosReferencant(table, numero, true);
    if (!numeros.empty()) texte += (texte.empty() ? " : " : ", ") + reference->ToStringAvecNumeros(numeros);
  }
  return texte;
}

}  // namespace

EExceptionReferencementInvalide::EExceptionReferencementInvalide(std::vector<const TReferencement*> referencements)
    : std::runtime_error(MessageReferencementInvalide(referencements)), FReferencements(std::move(referencements)) {}

EExceptionReferencementArticleSurSuppression::EExceptionReferencementArticleSurSuppression(
    const TXiClientServeur_& table, Cardinal numero)
    : std::runtime_error("Tentative de suppression d'un article référencé" + QuiReference(table, numero)),
      FTable(&table),
      FNumeroArticle(numero) {}

// --- What a table knows of its references

std::vector<std::string> RelierTables(const std::vector<TXiClientServeur_*>& tables) {
  std::vector<std::string> manquantes;
  // All lists are cleared before any is filled: the next loop adds to the lists of other tables,
  // and clearing there would lose entries already added.
  for (TXiClientServeur_* table : tables) table->FReferencementsInverses.clear();
  for (TXiClientServeur_* table : tables) {
    for (const auto& reference : table->FReferencements) {
      if (reference->DUneAutreBase()) continue;  // RelierAutreBase looks after it
      // A missing class is reported but does not stop the linking: the classes that were found
      // still get their inverse entries.
      if (!reference->Relier(tables)) manquantes.push_back(reference->ToString());
      if (!reference->EstDeclaree()) continue;
      for (TXiClientServeur_* cible : tables) {
        // Added once per target, even when several kinds name it. The pointer is borrowed from the
        // table that holds the reference, so the lists must be rebuilt when the set of tables
        // changes.
        if (reference->Designe(*cible)) cible->FReferencementsInverses.push_back(reference.get());
      }
    }
  }
  return manquantes;
}

const TReferencement* TXiClientServeur_::ReferenceSimple(const void* dansLeMasque) const {
  for (const auto& reference : FReferencements) {
    // Compares addresses, not names: the caller passes a pointer to a field inside this table's
    // mask, and any other pointer gives null.
    if (&reference->GetChamp().De<char>(Masque()) == dansLeMasque && !reference->SelonUnGenre()) return reference.get();
  }
  return nullptr;
}

std::vector<const TReferencement*> TXiClientServeur_::ListeReferencesInvalides(const void* contenu) const {
  std::vector<const TReferencement*> invalides;
  for (const auto& reference : FReferencements) {
    if (reference->EstDeclaree() && !reference->EstValide(contenu)) invalides.push_back(reference.get());
  }
  return invalides;
}

void TXiClientServeur_::ExceptionSurReferencesInvalides(const void* contenu) const {
  std::vector<const TReferencement*> invalides = ListeReferencesInvalides(contenu);
  if (!invalides.empty()) throw EExceptionReferencementInvalide(std::move(invalides));
}

bool TXiClientServeur_::ReferencesExternesValides(Cardinal numero) const {
  // Existe goes first, so that Contenu is asked only for an article that exists; a missing one
  // answers false.
  return Existe(numero) && ListeReferencesInvalides(Contenu(numero)).empty();
}

bool TXiClientServeur_::ArticleEstReference(Cardinal numero) const {
  // Relies on the inverse lists, so it answers false for everything until RelierTables has run.
  return Existe(numero) && std::any_of(FReferencementsInverses.begin(), FReferencementsInverses.end(),
                                       [&](const auto* reference) { return reference->EstReference(*this, numero); });
}

bool TXiClientServeur_::ArticleEstReferencePar(Cardinal numero, const TXiClientServeur_& table) const {
  return Existe(numero) &&
         std::any_of(FReferencementsInverses.begin(), FReferencementsInverses.end(), [&](const auto* reference) {
           return &reference->Owner() == &table && reference->EstReference(*this, numero);
         });
}

TCardinalDynArray TXiClientServeur_::NumerosReferencantsPourArticle(Cardinal numero,
                                                                    const TXiClientServeur_& table) const {
  for (const TReferencement* reference : FReferencementsInverses) {
    // Passing false keeps an article that refers to itself in the list, whereas
    // ArticleEstReferencePar does not count it.
    if (&reference->Owner() == &table) return reference->NumerosReferencant(*this, numero, false);
  }
  return {};
}
