#include "moteur/tables/referencement.h"

#include <iterator>

#include "moteur/tables/client_serveur.h"

TReferencement::TReferencement(TXiClientServeur_& owner, const DeclarationReference& declaration)
    : FOwner(owner),
      FDeclaration(declaration),
      FChamp(owner.GetDeclaration().ChampDeNom(declaration.champ)),
      FChampGenre(owner.GetDeclaration().ChampDeNom(declaration.champGenre)),
      FTables(declaration.classes.size()) {
  if (!FChamp || (!FChampGenre && !declaration.champGenre.empty())) {
    throw std::invalid_argument(owner.NomClasse() + " : champ inexistant " + declaration.champGenre);
  }
  FIndexRecherche = owner.ChercherIndexPourChamps(Champs());
}

std::vector<const TInfoChamp*> TReferencement::Champs() const {
  return FChampGenre ? std::vector{FChampGenre, FChamp} : std::vector{FChamp};
}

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
  if (!FChampGenre) return FTables.front();
  const std::int64_t genre = FChampGenre->EnNombre(contenu);
  return genre >= 0 && genre < std::ssize(FTables) ? FTables[static_cast<std::size_t>(genre)] : nullptr;
}

bool TReferencement::Designe(const TXiClientServeur_& table) const {
  return std::find(FTables.begin(), FTables.end(), &table) != FTables.end();
}

bool TReferencement::EstValide(const void* contenu) const {
  const TXiClientServeur_* table = TableDest(contenu);
  const auto valeur = FChamp->De<Cardinal>(contenu);
  if (!table) return true;
  if (valeur == 0) return FDeclaration.nul != Nul::Interdit;
  return ParIdent() ? table->IdentEnNumero(valeur) != 0 : table->Existe(valeur);
}

bool TReferencement::MemeValeur(const void* a, const void* b) const {
  return FChamp->Comparer(a, b) == 0 && (!FChampGenre || FChampGenre->Comparer(a, b) == 0);
}

TCardinalDynArray TReferencement::NumerosReferencant(const TXiClientServeur_& dest, Cardinal numero,
                                                     bool ignorerLuiMeme) const {
  const ArticleIsole masque = CreerArticleIsole(*FOwner.GetDeclaration().gestion);
  FChamp->De<Cardinal>(masque.get()) = ParIdent() ? dest.NumeroEnIdent(numero) : numero;
  TCardinalDynArray trouves;
  for (std::size_t genre = 0; genre < FTables.size(); ++genre) {
    if (FTables[genre] != &dest) continue;
    if (FChampGenre) FChampGenre->Affecter(masque.get(), genre);
    if (FIndexRecherche) {
      const PlageArticles egaux = FIndexRecherche->Egaux(masque.get(), FChampGenre ? 2 : 1);
      trouves.insert(trouves.end(), egaux.begin(), egaux.end());
    } else {
      std::copy_if(FOwner.Numeros().begin(), FOwner.Numeros().end(), std::back_inserter(trouves),
                   [&](Cardinal n) { return MemeValeur(FOwner.Contenu(n), masque.get()); });
    }
  }
  if (ignorerLuiMeme && &FOwner == &dest) std::erase(trouves, numero);
  return trouves;
}

std::string TReferencement::ToString() const {
  std::string drapeaux = ParIdent() ? "par_ident" : "";
  if (FDeclaration.nul != Nul::Interdit) drapeaux += drapeaux.empty() ? "null_ok" : ", null_ok";
  const std::string dest =
      FChampGenre ? "Table du genre " + FChampGenre->nom : (FTables.front() ? FTables.front()->NomClasse() : "NIL");
  return FOwner.NomClasse() + " : " + (drapeaux.empty() ? "" : '(' + drapeaux + ") ") + FChamp->nom + " -> " + dest;
}

std::string TReferencement::ToStringAvecNumeros(const TCardinalDynArray& numeros) const {
  std::string texte = ToString() + '[';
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
  for (TXiClientServeur_* table : tables) table->FReferencementsInverses.clear();
  for (TXiClientServeur_* table : tables) {
    for (const auto& reference : table->FReferencements) {
      if (reference->DUneAutreBase()) continue;  // RelierAutreBase looks after it
      if (!reference->Relier(tables)) manquantes.push_back(reference->ToString());
      if (!reference->EstDeclaree()) continue;
      for (TXiClientServeur_* cible : tables) {
        if (reference->Designe(*cible)) cible->FReferencementsInverses.push_back(reference.get());
      }
    }
  }
  return manquantes;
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
  return Existe(numero) && ListeReferencesInvalides(Contenu(numero)).empty();
}

bool TXiClientServeur_::ArticleEstReference(Cardinal numero) const {
  return Existe(numero) &&
         std::any_of(FReferencementsInverses.begin(), FReferencementsInverses.end(), [&](const auto* reference) {
           return !reference->NumerosReferencant(*this, numero, true).empty();
         });
}

bool TXiClientServeur_::ArticleEstReferencePar(Cardinal numero, const TXiClientServeur_& table) const {
  return Existe(numero) &&
         std::any_of(FReferencementsInverses.begin(), FReferencementsInverses.end(), [&](const auto* reference) {
           return &reference->Owner() == &table && !reference->NumerosReferencant(*this, numero, true).empty();
         });
}

TCardinalDynArray TXiClientServeur_::NumerosReferencantsPourArticle(Cardinal numero,
                                                                    const TXiClientServeur_& table) const {
  for (const TReferencement* reference : FReferencementsInverses) {
    if (&reference->Owner() == &table) return reference->NumerosReferencant(*this, numero, false);
  }
  return {};
}
