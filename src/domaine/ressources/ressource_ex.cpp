/*
 * Converts kinds of resource to the wider set that also has students, and orders resources by
 * lists of texts.
 */
#include "domaine/ressources/ressource_ex.h"

#include "plateforme/textes.h"

TypeGenreRessourceEx GenreRessourceEnGenreRessourceEx(TypeGenreRessource genre) {
  switch (genre) {
    case TypeGenreRessource::Professeur:
      return TypeGenreRessourceEx::ProfesseurEx;
    case TypeGenreRessource::Groupe:
      return TypeGenreRessourceEx::GroupeEx;
    case TypeGenreRessource::Classe:
      return TypeGenreRessourceEx::ClasseEx;
    case TypeGenreRessource::TD:
    case TypeGenreRessource::Option:
      return TypeGenreRessourceEx::PartieEx;
    case TypeGenreRessource::Salle:
      return TypeGenreRessourceEx::SalleEx;
  }
  // The switch has no default branch, so this is reached only by a value outside the six kinds.
  return TypeGenreRessourceEx::InvalideEx;
}

TypeGenresRessourcesEx ListeGenreRessourceEnGenresRessourcesEx(const TypeListeGenreRessource& genres) {
  TypeGenresRessourcesEx genresEx;
  // TDs and options both become PartieEx, which the resulting set holds once.
  for (const TypeGenreRessource genre : genres) genresEx.Ajouter(GenreRessourceEnGenreRessourceEx(genre));
  return genresEx;
}

int TComparerRessource::Compare(const TypeTriRessource& a, const TypeTriRessource& b) const {
  const Integer tailleA = a.ValeurTri.Count(), tailleB = b.ValeurTri.Count();
  for (Integer i = 0; i < tailleA && i < tailleB; ++i) {
    if (const int ordre = ComparerTextes(a.ValeurTri.GetItem(i), b.ValeurTri.GetItem(i))) return ordre;
  }
  // The common part is equal, so the shorter list comes first: A alone against A, B gives -1.
  return (tailleA > tailleB) - (tailleA < tailleB);
}
