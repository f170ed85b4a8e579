/*
 * Declares the service that records, settles and deletes the absences of students, and notes which
 * letters and text messages go with them. Periods are given by student, week and place, while the
 * other operations name an absence by its article number. No operation answers a number, so after
 * adding a period the caller must read the absences to find the articles. Those numbers are not
 * lasting either, since adding and settling can replace articles.
 */
#pragma once

#include "domaine/base_xi.h"
#include "liaison/services/service.h"

class TServiceCX;

// When students were not there. A period holds both its ends; what it has in locked weeks is passed over.
struct IServiceAbsenceEleve : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceAbsenceEleve", "{DA117C39-30F5-414F-BDFC-3EE0CA495D6E}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // It joins the absences that it touches, when they are settled like it, and cuts the others.
  OPERATION(AjouterPeriodeAbsence, Numero<TXiEleve> ANumeroEleve, Cardinal ASemaineDebut, Cardinal APlaceDebut,
            Cardinal ASemaineFin, Cardinal APlaceFin, bool AReglee);
  // The period is named by its places and not by an article, so it may touch several absences or
  // only part of one. As both ends count, week 10 place 3 to week 10 place 3 is one place, not an
  // empty period. There is no AReglee to restrict it to settled or unsettled absences.
  OPERATION(SupprimerPeriodeAbsence, Numero<TXiEleve> ANumeroEleve, Cardinal ASemaineDebut, Cardinal APlaceDebut,
            Cardinal ASemaineFin, Cardinal APlaceFin);
  // Another article takes its place.
  OPERATION(ModifierReglement, Numero<TXiAbsenceEleve> ANumeroAbsenceEleve, bool AReglee);
  // ModifierReglement puts another article in place of the one it is given, so read the absences
  // again before using the numbers of this list in a further call.
  OPERATION(ModifierReglementTableau, Numeros<TXiAbsenceEleve> ATableauAbsences, bool AReglee,
            TypeOptionOperationTableau AOption);
  // The student and the guardians have separate letter types, so setting one calls for a second
  // operation when the other is to change too.
  OPERATION(ModifierLettreTypeEleve, Numero<TXiAbsenceEleve> ANumeroAbsenceEleve,
            Numero<TXiLettreTypeCX> ANumeroLettreTypeEleve);
  OPERATION(ModifierLettreTypeResponsable, Numero<TXiAbsenceEleve> ANumeroAbsenceEleve,
            Numero<TXiLettreTypeCX> ANumeroLettreTypeResponsable);
  OPERATION(ModifierLettreTypeEleveTableau, Numeros<TXiAbsenceEleve> ATableauAbsences,
            Numero<TXiLettreTypeCX> ANumeroLettreTypeEleve, TypeOptionOperationTableau AOption);
  OPERATION(ModifierLettreTypeResponsableTableau, Numeros<TXiAbsenceEleve> ATableauAbsences,
            Numero<TXiLettreTypeCX> ANumeroLettreTypeResponsable, TypeOptionOperationTableau AOption);
  // Text messages have their own table of types, apart from that of the letters. The typed numbers
  // keep the two from being mixed up.
  OPERATION(ModifierSMSTypeEleve, Numero<TXiAbsenceEleve> ANumeroAbsenceEleve,
            Numero<TXiSMSTypeCX> ANumeroSMSTypeEleve);
  OPERATION(ModifierSMSTypeResponsable, Numero<TXiAbsenceEleve> ANumeroAbsenceEleve,
            Numero<TXiSMSTypeCX> ANumeroSMSTypeResponsable);
  OPERATION(ModifierSMSTypeEleveTableau, Numeros<TXiAbsenceEleve> ATableauAbsences,
            Numero<TXiSMSTypeCX> ANumeroSMSTypeEleve, TypeOptionOperationTableau AOption);
  OPERATION(ModifierSMSTypeResponsableTableau, Numeros<TXiAbsenceEleve> ATableauAbsences,
            Numero<TXiSMSTypeCX> ANumeroSMSTypeResponsable, TypeOptionOperationTableau AOption);
  // The parameter is the count itself and not a step: after one more letter on top of 2, the
  // caller passes 3.
  OPERATION(ModifierCompteurLettresEnvoyees, Numero<TXiAbsenceEleve> ANumeroAbsenceEleve,
            Integer ANombreLettresEnvoyees);
  OPERATION(ModifierCompteurSMSEnvoyes, Numero<TXiAbsenceEleve> ANumeroAbsenceEleve, Integer ANombreSMSEnvoyes);
  OPERATION(Supprimer, Numero<TXiAbsenceEleve> ANumeroAbsenceEleve);
  OPERATION(SupprimerTableau, Numeros<TXiAbsenceEleve> ATableauAbsences, TypeOptionOperationTableau AOption);
};
void Definir(IServiceAbsenceEleve& s, TServiceCX& c);
