#include "regles/ressources/familles.h"

#include "domaine/base_xi.h"
#include "domaine/referentiel/sous_famille.h"

TCardinalDynArray ListeFamillesDuGenre(const TBaseXiCX& base, TypeGenreFamilles genre) {
  return base.Famille.NumerosArticlesDuGenre(genre);
}

Cardinal FamilleDeSousFamille(const TBaseXiCX& base, Cardinal sousFamille) {
  const TypeSousFamille* article = base.SousFamille.TryGet(sousFamille);
  return article ? article->NumeroFamille : 0;
}

std::string_view NomFamille(const TBaseXiCX& base, Cardinal famille) {
  const TypeFamille* article = base.Famille.TryGet(famille);
  return article ? std::string_view(article->Nom) : std::string_view();
}

std::string_view NomSousFamille(const TBaseXiCX& base, Cardinal sousFamille) {
  const TypeSousFamille* article = base.SousFamille.TryGet(sousFamille);
  return article ? std::string_view(article->Nom) : std::string_view();
}
