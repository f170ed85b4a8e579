#include "types/types.h"

#include "types/collections/tableau_indices.h"
#include "types/parametres.h"

void DeclarerClassesTypes() {
  TSingletonMetaInfo::Declarer<TErreurChaineEnDuree>();
  TSingletonMetaInfo::Declarer<TTableauIndices>();
  DeclarerParametre<TypeDuree>();
  DeclarerParametre<TypeDomaine>();
}
