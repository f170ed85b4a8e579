#pragma once

#include <set>

#include "fondation/objets/multicast_event.h"
#include "moteur/tables/declaration.h"

// Travels in orders: do not reorder.
enum TypeGenreModif : std::uint8_t { GM_Creation, GM_Modification, GM_Suppression };

// A table of the user base. It takes the articles of another one by their Ident, so that those it had already keep
// their numbers: Desynchroniser, FusionnerAvec, then Synchroniser, which drops what was not taken again.
template <typename T>
class TXiFusionnable : public TXiClientServeur<T> {
 public:
  using TXiClientServeur<T>::TXiClientServeur;

  void Desynchroniser() {
    for (const Cardinal numero : this->NumerosArticles()) {
      T article = this->Get(numero);
      article.Synchronise = false;
      this->ModifierArticle(numero, article);
    }
  }
  // False when a unique index refused some articles: these are left out.
  bool FusionnerAvec(const TXiFusionnable& autre) {
    bool toutPris = true;
    for (const Cardinal numeroAutre : autre.Numeros()) {
      const T article = Traduire(autre.Get(numeroAutre), autre);
      const Cardinal numero = this->IdentEnNumero(article.Ident);
      toutPris &= numero != 0 ? this->ModifierArticle(numero, article) : this->CreerArticle(article) != 0;
    }
    this->SetCompteurIdent(std::max(this->GetCompteurIdent(), autre.GetCompteurIdent()));
    return toutPris;
  }
  void Synchroniser() {
    for (const Cardinal numero : this->Filtrer(&T::Synchronise, false)) this->DetruireArticle(numero);
  }
  // The articles of the other in place of its own, under their Idents; their numbers may differ.
  void Assign(const TXiFusionnable& autre) {
    this->Vider();
    FusionnerAvec(autre);
  }

  // Articles that the base cannot do without are neither changed nor deleted.
  void AjouterPreExistant(Cardinal numero) { FArticlesPreExistants.insert(numero); }
  void OublierPreExistants() { FArticlesPreExistants.clear(); }
  bool EstModifiable(Cardinal numero) const override { return !FArticlesPreExistants.contains(numero); }
  bool EstSupprimable(Cardinal numero) const override { return !FArticlesPreExistants.contains(numero); }

  // An article, named by its Ident, has changed for good: saved by the main server, or received from it. A load and a
  // merge say nothing.
  TMulticastEvent<TypeGenreModif, Cardinal> SurChangement;

 protected:
  // An article of the other table as this one holds it.
  virtual T Traduire(const T& article, const TXiFusionnable& /*autre*/) const { return article; }

 private:
  std::set<Cardinal> FArticlesPreExistants;
};
