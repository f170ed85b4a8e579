/*
 * Declares two services, one for the people who answer for students and one for the relations that
 * tie such a person to a student. The person must exist before a relation can name him, so the
 * usual order is to create him first and then the relation. What is true of the person whatever
 * the student, such as his profession or whether he accepts emails, is set on the first service.
 * What depends on the student, such as kinship or who receives the reports, is set on the second.
 */
#pragma once

#include "domaine/base_xi.h"
#include "domaine/eleves/relation_eleve_responsable.h"
#include "domaine/eleves/responsable.h"
#include "liaison/services/service.h"

class TServiceCX;

// The parents of students, or whoever answers for them.
struct IServiceResponsable : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceResponsable", "{B6BE6F80-F2FB-4A30-80D3-8EEB35339204}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // Unlike the Creer of a student, this takes a whole article, so the properties can be given in
  // one call instead of one by one.
  OPERATION(CreerSurModele, Article<TXiResponsable, TypeResponsable> AResponsable,
            Sortie<Numero<TXiResponsable>> ANumeroCree);
  // A whole article is passed and not just what changes. Start from the article as it stands and
  // alter the fields wanted, so that the others are not sent blank.
  OPERATION(Modifier, Numero<TXiResponsable> ANumeroResponsable, Article<TXiResponsable, TypeResponsable> AResponsable);
  OPERATION(ModifierCivilite, Numero<TXiResponsable> ANumeroResponsable, Numero<TXiCivilite> ANumeroNumeroCivilite);
  OPERATION(ModifierCiviliteTableau, Numeros<TXiResponsable> ATableauResponsables,
            Numero<TXiCivilite> ANumeroNumeroCivilite, TypeOptionOperationTableau AOption);
  OPERATION(ModifierSituation, Numero<TXiResponsable> ANumeroResponsable, Numero<TXiSituation> ANumeroNumeroSituation);
  OPERATION(ModifierSituationTableau, Numeros<TXiResponsable> ATableauResponsables,
            Numero<TXiSituation> ANumeroNumeroSituation, TypeOptionOperationTableau AOption);
  OPERATION(ModifierProfession, Numero<TXiResponsable> ANumeroResponsable,
            Numero<TXiProfession> ANumeroNumeroProfession);
  OPERATION(ModifierProfessionTableau, Numeros<TXiResponsable> ATableauResponsables,
            Numero<TXiProfession> ANumeroNumeroProfession, TypeOptionOperationTableau AOption);
  // This permission belongs to the person, so it is the same for every student he answers for. It
  // is also separate from the one for text messages.
  OPERATION(ModifierAutorisationEmail, Numero<TXiResponsable> ANumeroResponsable, bool AAutorisationEmail);
  OPERATION(ModifierAutorisationEmailTableau, Numeros<TXiResponsable> ATableauResponsables, bool AAutorisationEmail,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierAutorisationSMS, Numero<TXiResponsable> ANumeroResponsable, bool AAutorisationSMS);
  OPERATION(ModifierAutorisationSMSTableau, Numeros<TXiResponsable> ATableauResponsables, bool AAutorisationSMS,
            TypeOptionOperationTableau AOption);
  OPERATION(Supprimer, Numero<TXiResponsable> ANumeroResponsable);
  OPERATION(SupprimerTableau, Numeros<TXiResponsable> ATableauResponsables, TypeOptionOperationTableau AOption);
};
void Definir(IServiceResponsable& s, TServiceCX& c);

// Who answers for which student: two people at most.
struct IServiceRelationEleveResponsable : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceRelationEleveResponsable",
                                             "{E8167A32-316E-418D-ACCE-6EFABF63E716}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // With two people already answering for a student there is no room for a third: delete a
  // relation first, or change one with Modifier.
  OPERATION(CreerSurModele,
            Article<TXiRelationEleveResponsable, TypeRelationEleveResponsable> ARelationEleveResponsable,
            Sortie<Numero<TXiRelationEleveResponsable>> ANumeroCree);
  OPERATION(Modifier, Numero<TXiRelationEleveResponsable> ANumeroRelationEleveResponsable,
            Article<TXiRelationEleveResponsable, TypeRelationEleveResponsable> ARelationEleveResponsable);
  // As the flag lies on the relation, a parent of two students can receive the reports of one and
  // not of the other. Ordinary mail has its own flag, set by ModifierDestinataireCourrier.
  OPERATION(ModifierDestinataireBulletin, Numero<TXiRelationEleveResponsable> ANumeroRelationEleveResponsable,
            bool ADestinataireBulletin);
  OPERATION(ModifierDestinataireBulletinTableau, Numeros<TXiRelationEleveResponsable> ATableauRelationsEleveResponsable,
            bool ADestinataireBulletin, TypeOptionOperationTableau AOption);
  OPERATION(ModifierDestinataireCourrier, Numero<TXiRelationEleveResponsable> ANumeroRelationEleveResponsable,
            bool ADestinataireCourrier);
  OPERATION(ModifierDestinataireCourrierTableau, Numeros<TXiRelationEleveResponsable> ATableauRelationsEleveResponsable,
            bool ADestinataireCourrier, TypeOptionOperationTableau AOption);
  // Kinship is held for each relation because the same person can be the mother of one student and
  // the aunt of another.
  OPERATION(ModifierLienParente, Numero<TXiRelationEleveResponsable> ANumeroRelationEleveResponsable,
            Numero<TXiLienParente> ANumeroNumeroLienParente);
  OPERATION(ModifierLienParenteTableau, Numeros<TXiRelationEleveResponsable> ATableauRelationsEleveResponsable,
            Numero<TXiLienParente> ANumeroNumeroLienParente, TypeOptionOperationTableau AOption);
  // This takes the number of the relation, not that of the person, who has an article of his own
  // and is deleted through IServiceResponsable.
  OPERATION(Supprimer, Numero<TXiRelationEleveResponsable> ANumeroRelationEleveResponsable);
  OPERATION(SupprimerTableau, Numeros<TXiRelationEleveResponsable> ATableauRelationsEleveResponsable,
            TypeOptionOperationTableau AOption);
};
void Definir(IServiceRelationEleveResponsable& s, TServiceCX& c);
