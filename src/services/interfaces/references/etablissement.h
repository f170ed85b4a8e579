/*
 * Declares the calls that manage schools and the kinds of school they belong to. A kind is a
 * record of its own: it is created through IServiceGenreEtablissement, and its number is then
 * given to ModifierGenreEtablissement. Creating a school takes just its rank and RNE number; the
 * other details are filled in afterwards, one call per field.
 */
#pragma once

#include "domaine/base_xi.h"
#include "domaine/referentiel/etablissement.h"
#include "domaine/referentiel/genre_etablissement.h"
#include "liaison/services/service.h"

class TServiceCX;

// The schools of the base.
struct IServiceEtablissement : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceEtablissement", "{5D981312-A820-4519-BA00-D48C38EBEC75}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // ANumeroRNE is text despite its name, since such codes end in a letter.
  OPERATION(Creer, Cardinal ARangEtablissement, std::string ANumeroRNE, Sortie<Numero<TXiEtablissement>> ANumeroCree);
  OPERATION(ModifierNom, Numero<TXiEtablissement> ANumeroEtablissement, std::string ANom);
  OPERATION(ModifierRangEtablissement, Numero<TXiEtablissement> ANumeroEtablissement, Cardinal ARangEtablissement);
  OPERATION(ModifierAdresse, Numero<TXiEtablissement> ANumeroEtablissement, std::string AAdresse);
  // Takes the number of an existing kind, not its label, so renaming the kind needs no change to
  // the school.
  OPERATION(ModifierGenreEtablissement, Numero<TXiEtablissement> ANumeroEtablissement,
            Numero<TXiGenreEtablissement> ANumeroGenreEtablissement);
  OPERATION(ModifierNumeroRNE, Numero<TXiEtablissement> ANumeroEtablissement, std::string ANumeroRNE);
  // Kept as text so that leading zeros survive: 01000 read as an integer would become 1000.
  OPERATION(ModifierCP, Numero<TXiEtablissement> ANumeroEtablissement, std::string ACodePostal);
  OPERATION(ModifierVille, Numero<TXiEtablissement> ANumeroEtablissement, std::string AVille);
  OPERATION(ModifierTelSecretariat, Numero<TXiEtablissement> ANumeroEtablissement, std::string ATelSecretariat);
  OPERATION(ModifierFax, Numero<TXiEtablissement> ANumeroEtablissement, std::string AFax);
  OPERATION(ModifierOrigineConstruction, Numero<TXiEtablissement> ANumeroEtablissement,
            TypeOrigineConstruction AOrigineConstruction);
  OPERATION(ModifierCheminExportVespalis, Numero<TXiEtablissement> ANumeroEtablissement,
            std::string ACheminExportVespalis);
};
void Definir(IServiceEtablissement& s, TServiceCX& c);

struct IServiceGenreEtablissement : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceGenreEtablissement",
                                             "{BDABB81C-79A7-4C2A-B9D7-EA5EA7173EA2}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // The article is declared as a non-const reference, so do not count on it being unchanged after
  // the call. The new number comes back in ANumeroCree. Creer is the shorter way when there is
  // nothing but a label to give.
  OPERATION(CreerSurModele, Article<TXiGenreEtablissement, TypeGenreEtablissement>& AGenreEtablissement,
            Sortie<Numero<TXiGenreEtablissement>> ANumeroCree);
  OPERATION(Creer, std::string ALibelle, Sortie<Numero<TXiGenreEtablissement>> ANumeroCree);
  OPERATION(Supprimer, Numero<TXiGenreEtablissement> ANumeroGenreEtablissement);
  OPERATION(ModifierLibelle, Numero<TXiGenreEtablissement> ANumeroGenreEtablissement, std::string ALibelle);
};
void Definir(IServiceGenreEtablissement& s, TServiceCX& c);
