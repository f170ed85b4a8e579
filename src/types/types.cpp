#include "types/types.h"

#include "types/parametres.h"
#include "types/tableauindices.h"

void DeclarerClassesTypes() {
  TSingletonMetaInfo::Declarer<TErreurChaineEnDuree>();
  TSingletonMetaInfo::Declarer<TTableauIndices>();
  DeclarerParametre<TypeDuree>();
  DeclarerParametre<TypeDomaine>();
}
