#include "fondation/fondation.h"

#include "fondation/arrayof.h"
#include "fondation/flux.h"
#include "fondation/parametres.h"
#include "fondation/resultatoperationtableau.h"
#include "fondation/resultatparcode.h"

namespace {

template <typename... Classes>
void DeclarerClasses() {
  (TSingletonMetaInfo::Declarer<Classes>(), ...);
}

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
