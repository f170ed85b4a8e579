/*
 * Declares the calls that attach subjects to curricula or modules, group some of them under labels
 * and set their hours for each type of course. A subject (TXiMatiere) attached to an element gives
 * a TXiMatiereCursus; setting hours on that for one course type gives a TXiApportCursus. The
 * operations that create a single record return its number through a Sortie parameter, and later
 * calls use this number to change or delete the record. Definir stands outside the struct and
 * receives the service together with a TServiceCX.
 */
#pragma once

#include "domaine/base_xi.h"
#include "domaine/cursus/matiere_cursus.h"
#include "liaison/services/service.h"

// Declaring the name is enough here because Definir takes it by reference; code that uses its
// members needs the full definition.
class TServiceCX;

// A curriculum or a module, as the TypeGenreApport at that place among the parameters says.
template <std::size_t Genre>
using NumeroElementApport = NumeroSelon<Genre, TXiCursus, TXiModule>;

// The subjects of curricula and modules, the labels under which students choose among some, and their hours by
// typology.
struct IServiceMatiereCursus : TServiceInvocable {
  // Identifies the service by name and by GUID. An interface copied from this one needs a GUID of
  // its own, or two services would share one identity.
  static constexpr IdentiteService kIdentite{"IServiceMatiereCursus", "{87748C19-B65E-4845-B5BA-5BBD18251124}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // The number returned is the one that CreerPourLElementDuGenre takes as ANumeroLibelle, so the
  // label has to be created before the subjects that go under it.
  OPERATION(CreerLibelleMatiereCursus, std::string ALibelle, double AECTS,
            Sortie<Numero<TXiLibelleMatiereCursus>> ANumeroCree);
  // Places count from 0: ANumeroMatiere is 0 and AGenre is 1, hence NumeroElementApport<1>. A
  // parameter inserted before AGenre would call for <2>.
  OPERATION(CreerPourLElementDuGenre, Numero<TXiMatiere> ANumeroMatiere, TypeGenreApport AGenre,
            NumeroElementApport<1> ANumeroElement, TypeNatureApport ANature, double AECTS,
            Numero<TXiLibelleMatiereCursus> ANumeroLibelle, Sortie<Numero<TXiMatiereCursus>> ANumeroCree);
  // One nature, one label text and one ECTS value serve for the whole call. The label comes as
  // text, not as the number of an existing one, and no created numbers are returned.
  OPERATION(AjouterMatieresPourElementsDuGenre, Numeros<TXiMatiere> ANumerosMatieres, TypeGenreApport AGenre,
            std::vector<NumeroElementApport<1>> ANumerosElements, TypeNatureApport ANature, std::string ALibelle,
            double AECTS, TypeOptionOperationTableau AOption);
  OPERATION(AjouterMatieresAuxLibelles, Numeros<TXiMatiere> ANumerosMatieres, TypeGenreApport AGenre,
            Numeros<TXiLibelleMatiereCursus> ANumerosLibelles, TypeOptionOperationTableau AOption);
  // A single AGenre types both element numbers, so source and target are of the same kind. The
  // source may come before AGenre because the index gives a place in the whole list.
  OPERATION(DupliquerLesMatieresDeLElementDuGenre, NumeroElementApport<1> ANoElementADupliquer, TypeGenreApport AGenre,
            NumeroElementApport<1> ANouvelElement);
  OPERATION(Modifier, Numero<TXiMatiereCursus> ANumeroMatiereCursus, TypeNatureApport ANature, double AECTS);
  // No hours, no contribution.
  OPERATION(ModifierQuotite, Numero<TXiMatiereCursus> ANumeroMatiereCursus, Numero<TXiTypologieCours> ANumeroType,
            Integer ADuree, Sortie<Numero<TXiApportCursus>> ANumeroCree);
  // Unlike ModifierQuotite, this returns no contribution numbers.
  OPERATION(ModifierQuotites, Numeros<TXiMatiereCursus> ANumerosMatiereCursus, Numero<TXiTypologieCours> ANumeroType,
            Integer ADuree, TypeOptionOperationTableau AOption);
  OPERATION(ModifierLibelles, Numeros<TXiLibelleMatiereCursus> ANumerosLibelles, std::string ALibelle,
            TypeGenreApport AGenreApport, TypeOptionOperationTableau AOption);
  OPERATION(ModifierNature, Numeros<TXiMatiereCursus> ANumerosMatiereCursus, TypeNatureApport ANature,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierECTS, Numeros<TXiMatiereCursus> ANumerosMatiereCursus, double AECTS,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierECTSLibelle, Numeros<TXiLibelleMatiereCursus> ANumerosLibelles, double AECTS,
            TypeOptionOperationTableau AOption);
  // The last subject of a label takes it along.
  OPERATION(Supprimer, Numero<TXiMatiereCursus> ANumeroMatiereCursus);
  OPERATION(SupprimerTableau, Numeros<TXiMatiereCursus> ATableauMatiereCursus, TypeOptionOperationTableau AOption);
  // Failures are counted in ANombreEchecs, so read it after the call to learn whether everything
  // went.
  OPERATION(SupprimerMatieresDuCursus, Numeros<TXiMatiereCursus> ATableauMatiereCursus,
            Numeros<TXiLibelleMatiereCursus> ATableauNumLibelles, TypeOptionOperationTableau AOption,
            Sortie<Cardinal> ANombreEchecs);
  // AGenre comes first here, hence <0> where the neighbouring operations have <1>.
  OPERATION(SupprimerApportsDeLElementDuGenre, TypeGenreApport AGenre, NumeroElementApport<0> ANumeroElement,
            TypeOptionOperationTableau AOption);
  OPERATION(SupprimerApportDeLElementDuGenreEtMatiere, NumeroElementApport<1> ANumeroElement, TypeGenreApport AGenre,
            Numero<TXiMatiere> ANumeroMatiere);
  OPERATION(SupprimerApportsDeLElementDuGenreEtTabMatieres, NumeroElementApport<1> ANumeroElement,
            TypeGenreApport AGenre, Numeros<TXiMatiere> ATableauMatieres, TypeOptionOperationTableau AOption);
  // Takes a number such as ModifierQuotite returns, that is, the hours of one course type and not
  // the whole subject entry.
  OPERATION(EnleverApportCursus, Numero<TXiApportCursus> ANumeroApportCursus);
  OPERATION(EnleverTableauApportsCursus, Numeros<TXiApportCursus> ANumerosApportsCursus,
            TypeOptionOperationTableau AOption);
};
void Definir(IServiceMatiereCursus& s, TServiceCX& c);
