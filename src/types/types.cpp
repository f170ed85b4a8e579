#include "types/types.h"

#include "types/collections/tableau_indices.h"
#include "types/parametres.h"
#include "types/semaines/array_of_domaine.h"

void DeclarerClassesTypes() {
  TSingletonMetaInfo::Declarer<TErreurChaineEnDuree>();
  TSingletonMetaInfo::Declarer<TTableauIndices>();
  TSingletonMetaInfo::Declarer<TArrayOfDomaine>();
  DeclarerParametre<TypeDuree>();
  DeclarerParametre<TypeDomaine>();
}
