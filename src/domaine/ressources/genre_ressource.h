#pragma once

#include "fondation/valeurs/ensemble_de.h"
#include "moteur/tables/numeros.h"

// What the resources of a timetable are.
enum class TypeGenreRessource : std::uint8_t { Professeur, Groupe, Classe, TD, Option, Salle };
using TypeListeGenreRessource = EnsembleDe<TypeGenreRessource>;

// The articles of a resource, by number, in an index whose first fields are its kind and its number.
template <typename Index>
TCardinalDynArray ArticlesDeRessource(const Index& index, Cardinal ressource) {
  TCardinalDynArray articles;
  for (std::size_t genre = 0; genre < TypeListeGenreRessource::kNombre; ++genre) {
    for (const Cardinal numero : index.Egaux(static_cast<TypeGenreRessource>(genre), ressource))
      articles.push_back(numero);
  }
  std::sort(articles.begin(), articles.end());
  return articles;
}
