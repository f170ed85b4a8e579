#include "fondation/fondation.h"

#include "fondation/resultats/resultat_operation_tableau.h"
#include "fondation/resultats/resultat_par_code.h"
#include "fondation/serialisation/flux.h"
#include "fondation/valeurs/array_of.h"
#include "fondation/valeurs/parametres.h"

namespace {

template <typename... Types>
void DeclarerParametres() {
  (DeclarerParametre<Types>(), ...);
}

}  // namespace

void DeclarerClassesFondation() {
  DeclarerClasses<TResultat, TErreur, TErreurAnnulation, TResultatParCode, TResultatOperationTableau>();
  DeclarerClasses<EExceptionSerialisable, EResultat, EResultatAnnulation, EExceptionNet, EExceptionLectureFichier,
                  TExceptionResultatParCode>();
  DeclarerParametres<Integer, Cardinal, std::int64_t, bool, TDateTime, double, float, std::string, TClass, TObject,
                     IInterface>();
  DeclarerClasses<TArrayOfObject, TArrayOfInterface, TArrayOfString, TArrayOfInteger, TArrayOfCardinal, TArrayOfNumero,
                  TArrayOfDateTime, TArrayOfClass>();
  DeclarerClasses<TFluxSerialisable, TDictionnaireFlux>();
}
