/*
 * Declares the calls that maintain the small lists of labels used to describe people: civilities,
 * family ties, admission terms, professions and situations. The five interfaces follow one
 * pattern: create a record, keep the number returned, then use it to rename or delete. People
 * refer to a label by number, so renaming it changes what is shown for whoever bears it, without
 * touching their own records.
 */
#pragma once

#include "domaine/base_xi.h"
#include "domaine/eleves/lien_parente.h"
#include "domaine/eleves/profession.h"
#include "domaine/eleves/situation.h"
#include "liaison/services/service.h"

class TServiceCX;

// The labels that describe people. Whoever bears one that is deleted is left with none.

// One that a guardian bears cannot be deleted.
struct IServiceCivilite : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceCivilite", "{2ED23631-3E7F-4261-ACFE-FDB56C96266A}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, std::string ANom, Sortie<Numero<TXiCivilite>> ANumeroCree);
  OPERATION(ModifierNom, Numero<TXiCivilite> ANumeroCivilite, std::string ANom);
  OPERATION(Supprimer, Numero<TXiCivilite> ANumeroCivilite);
  // In a list, some civilities may be borne by a guardian and others not, so a single call can
  // meet both cases. In this file AOption comes with the list forms and not with the single ones.
  OPERATION(SupprimerTableau, Numeros<TXiCivilite> ATableauCivilites, TypeOptionOperationTableau AOption);
};
void Definir(IServiceCivilite& s, TServiceCX& c);

// Ties can be created or changed in two ways: through a whole article, or through the label alone.
struct IServiceLienParente : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceLienParente", "{47AA8B82-B110-4DCE-BA9C-756445397080}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // The article is declared by value, so the caller's own one is not written to; the number of the
  // new record comes back in ANumeroCree.
  OPERATION(CreerLienPareneteSurModele, Article<TXiLienParente, TypeLienParente> ALienParente,
            Sortie<Numero<TXiLienParente>> ANumeroCree);
  OPERATION(Creer, std::string ALibelle, Sortie<Numero<TXiLienParente>> ANumeroCree);
  // The number selects the record to change and the article brings its new content. Use
  // ModifierLibelle when the text alone changes.
  OPERATION(Modifier, Numero<TXiLienParente> ANumeroLienParente, Article<TXiLienParente, TypeLienParente> ALienParente);
  OPERATION(ModifierLibelle, Numero<TXiLienParente> ANumeroLienParente, std::string ALibelle);
  OPERATION(Supprimer, Numero<TXiLienParente> ANumeroLienParente);
  OPERATION(SupprimerTableau, Numeros<TXiLienParente> ATableauLiensParente, TypeOptionOperationTableau AOption);
};
void Definir(IServiceLienParente& s, TServiceCX& c);

// The one interface of the five without SupprimerTableau: admission terms are deleted one at a
// time.
struct IServiceModaliteAdmission : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceModaliteAdmission",
                                             "{75F9AD60-E068-439A-9390-32176A29EC57}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, std::string ALibelle, Sortie<Numero<TXiModaliteAdmission>> ANumeroCree);
  OPERATION(ModifierLibelle, Numero<TXiModaliteAdmission> ANumeroModaliteAdmission, std::string ALibelleModalite);
  OPERATION(Supprimer, Numero<TXiModaliteAdmission> ANumeroModaliteAdmission);
};
void Definir(IServiceModaliteAdmission& s, TServiceCX& c);

struct IServiceProfession : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceProfession", "{ECBA8CB8-65D7-4AE7-8FA6-DB45B9BC98E7}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(CreerSurModele, Article<TXiProfession, TypeProfession> AProfession,
            Sortie<Numero<TXiProfession>> ANumeroCree);
  // Returns the same kind of number as CreerSurModele, so later calls treat both alike.
  OPERATION(Creer, std::string ALibelle, Sortie<Numero<TXiProfession>> ANumeroCree);
  OPERATION(ModifierLibelle, Numero<TXiProfession> ANumeroProfession, std::string ALibelle);
  OPERATION(Supprimer, Numero<TXiProfession> ANumeroProfession);
  OPERATION(SupprimerTableau, Numeros<TXiProfession> ATableauProfessions, TypeOptionOperationTableau AOption);
};
void Definir(IServiceProfession& s, TServiceCX& c);

// Has the same members as IServiceProfession, applied to another record type; a change to the
// pattern of one usually concerns the other.
struct IServiceSituation : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceSituation", "{134B882E-F4A9-4A64-899E-5A41E9AA1A12}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(CreerSurModele, Article<TXiSituation, TypeSituation> ASituation, Sortie<Numero<TXiSituation>> ANumeroCree);
  OPERATION(Creer, std::string ALibelle, Sortie<Numero<TXiSituation>> ANumeroCree);
  OPERATION(ModifierLibelle, Numero<TXiSituation> ANumeroSituation, std::string ALibelle);
  OPERATION(Supprimer, Numero<TXiSituation> ANumeroSituation);
  // A list of one does the same job as Supprimer, with AOption to choose in addition.
  OPERATION(SupprimerTableau, Numeros<TXiSituation> ATableauSituations, TypeOptionOperationTableau AOption);
};
void Definir(IServiceSituation& s, TServiceCX& c);
