#include "types/types.h"

#include "types/parametres.h"

void DeclarerClassesTypes() {
  TSingletonMetaInfo::Declarer<TErreurChaineEnDuree>();
  DeclarerParametre<TypeDuree>();
  DeclarerParametre<TypeDomaine>();
}
