#pragma once

#include "domaine/table.h"
#include "fondation/ensemblede.h"

enum class TypeGenreRessource : std::uint8_t { Professeur, Groupe, Classe, TD, Option, Salle };
using TypeListeGenreRessource = EnsembleDe<TypeGenreRessource>;

struct TypeRessource {
  Cardinal Ident = 0;
  TypeGenreRessource Genre = TypeGenreRessource::Professeur;
};

class TXiRessource : public TXiCX<TypeRessource> {
 public:
  explicit TXiRessource(TBaseXiCX& base);
};
