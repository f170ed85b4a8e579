#include "types/types.h"

#include "fondation/fondation.h"
#include "types/collections/tableau_indices.h"
#include "types/parametres.h"
#include "types/semaines/array_of_domaine.h"

void DeclarerClassesTypes() {
  DeclarerClassesFondation();
  DeclarerClasses<TErreurChaineEnDuree, TTableauIndices, TArrayOfDomaine>();
  DeclarerParametre<TypeDuree>();
  DeclarerParametre<TypeDomaine>();
}
