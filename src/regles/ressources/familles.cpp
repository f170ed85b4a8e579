/*
 * Looks up families and sub-families by kind, name or number, and the relation that attaches an
 * element to them. The functions only read the tables of the base, and 0 stands for no family.
 */
#include "regles/ressources/familles.h"

#include "domaine/base_xi.h"
#include "domaine/referentiel/relation_famille.h"
#include "domaine/referentiel/sous_famille.h"
#include "regles/affichage/champ.h"

TCardinalDynArray ListeFamillesDuGenre(const TBaseXiCX& base, TypeGenreFamilles genre) {
  return base.Famille.NumerosArticlesDuGenre(genre);
}

TCardinalDynArray ParcourirFamillesDuGenre(const TBaseXiCX& base, TypeGenreFamilles genre) {
  return base.Famille.FIndexParNom.TrierNumeros(ListeFamillesDuGenre(base, genre));
}

Cardinal NombreFamillesDuGenre(const TBaseXiCX& base, TypeGenreFamilles genre) {
  return static_cast<Cardinal>(ListeFamillesDuGenre(base, genre).size());
}

bool NiemeFamilleDuGenreNommee(const TBaseXiCX& base, Cardinal rang, TypeGenreFamilles genre) {
  // The rank is first turned into a family number; the answer is then true only if that family's
  // name is not empty.
  return !NomFamille(base, base.Famille.NumeroFamilleDuRangDansLeGenre(rang, genre)).empty();
}

Cardinal FamilleDuGenreParNom(const TBaseXiCX& base, std::string_view nom, TypeGenreFamilles genre) {
  const Cardinal famille = base.Famille.NumeroArticleDeNom(nom);
  // The name is searched without regard to kind, so the kind is checked afterwards: a family of
  // that name that does not serve this kind gives 0.
  return famille != 0 && base.Famille.Get(famille).Genres.Contient(genre) ? famille : 0;
}

Cardinal FamilleDeSousFamille(const TBaseXiCX& base, Cardinal sousFamille) {
  const TypeSousFamille* article = base.SousFamille.TryGet(sousFamille);
  return article ? article->NumeroFamille : 0;
}

Cardinal NumeroRelationFamille(const TBaseXiCX& base, Cardinal sousFamille, Cardinal element, TypeGenreFamilles genre) {
  // The key needs the family as well as the sub-family, so it is derived from the latter; an
  // unknown sub-family puts 0 there.
  return base.RelationFamille.NumeroArticleDElementFamilleGenreEtSousFamille(
      element, FamilleDeSousFamille(base, sousFamille), genre, sousFamille);
}

std::string_view NomFamille(const TBaseXiCX& base, Cardinal famille) {
  return ChampDe(base.Famille, famille, &TypeFamille::Nom);
}

std::string_view NomSousFamille(const TBaseXiCX& base, Cardinal sousFamille) {
  return ChampDe(base.SousFamille, sousFamille, &TypeSousFamille::Nom);
}
