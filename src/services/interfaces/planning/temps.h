/*
 * Declares the calls that shape the school's time: calendars, holidays, the settings of the year
 * and the midday break. Calendars and holidays are numbered records, created and deleted one by
 * one or in groups. The year and the midday break exist once, so their procedures take no record
 * number and change one setting at a time.
 */
#pragma once

#include "domaine/base_xi.h"
#include "domaine/ressources/ressource_ex.h"
#include "domaine/temps/calendrier.h"
#include "liaison/services/service.h"

class TServiceCX;

// The periods into which classes divide their year. One calendar is the default.
struct IServiceCalendrier : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceCalendrier", "{62BE2A43-1FE8-4318-AA38-0DF373B03E58}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // ANumeroModele is the number of a calendar that already exists; ANumeroCree receives that of
  // the new one.
  OPERATION(Creer, std::string ALibelle, Numero<TXiCalendrier> ANumeroModele, bool AEstParDefaut,
            Sortie<Numero<TXiCalendrier>> ANumeroCree);
  // The article is declared as a non-const reference, so the caller's own copy may be written to.
  OPERATION(Modifier, Numero<TXiCalendrier> ANumeroCalendrier, Article<TXiCalendrier, TypeCalendrier>& ACalendrier);
  OPERATION(ModifierLibelle, Numero<TXiCalendrier> ANumeroCalendrier, std::string ALibelle);
  // There is no bool to withdraw the default: naming another calendar is how it moves, which keeps
  // one default in place.
  OPERATION(ModifierCalendrierParDefaut, Numero<TXiCalendrier> ANumeroCalendrier);
  OPERATION(Supprimer, Numero<TXiCalendrier> ANumeroCalendrier);
  OPERATION(SupprimerTableau, Numeros<TXiCalendrier> ATableauCalendriers, TypeOptionOperationTableau AOption);
};
void Definir(IServiceCalendrier& s, TServiceCX& c);

// Holidays neither overlap nor touch. Both bounds of a period belong to it.
struct IServiceJourFerie : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceJourFerie", "{3FBD2345-6E7B-4F1E-8220-54629E40AB6E}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Ajouter, TDateTime ADebut, TDateTime AFin, Sortie<Numero<TXiJourFerie>> ANumeroCree);
  OPERATION(Supprimer, Numero<TXiJourFerie> ANumeroJourFerie);
  // Works by dates where Supprimer takes a record. As both bounds count, 10 to 12 means three
  // days, and a single day has ADebut equal to AFin.
  OPERATION(SupprimerPeriode, TDateTime ADebut, TDateTime AFin);
  // Here the dates bound what is kept, the reverse of SupprimerPeriode. The parameters are
  // identical, so the compiler cannot tell a mix-up.
  OPERATION(SupprimerHorsDates, TDateTime ADebut, TDateTime AFin);
};
void Definir(IServiceJourFerie& s, TServiceCX& c);

struct IServiceParametresTemps : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceParametresTemps", "{E0D90961-E1A0-41D0-9355-705986110B28}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // Another year begins: no week is locked, and the holidays outside it and all booking requests go.
  PROCEDURE(ModifierPremiereDate, TDateTime ADate);
  PROCEDURE(ModifierDomaineVerrouillage, TypeDomaine ADomaine);
  PROCEDURE(ModifierClotureAutomatique, bool AClotureAutomatique);
  // Takes no date: which weeks are over is worked out by the service, not by the caller.
  PROCEDURE(CloturerLesSemainesEcoulees);
};
void Definir(IServiceParametresTemps& s, TServiceCX& c);

// The lunch break, and the pauses of the day, which count from 1.
struct IServiceDemiPension : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceDemiPension", "{C2F123DC-D14F-4CBB-8F8C-38690E1C7882}"_guid};
  using TServiceInvocable::TServiceInvocable;
  using TypePause = std::uint8_t;

  PROCEDURE(ModifierActivation, bool AActivation);
  // Start and end are set by separate calls, so mind the state in between. To move a break from
  // 4-6 to 8-10, setting the start first gives 8-6 for a moment, while setting the end first gives
  // 4-10.
  PROCEDURE(ModifierDebut, Cardinal ADebut);
  PROCEDURE(ModifierFin, Cardinal AFin);
  PROCEDURE(ModifierDureeService, Cardinal ADureeService);
  PROCEDURE(ModifierGenresRessources, TypeGenresRessourcesEx AGenresRessourcesDemiPension);
  PROCEDURE(ModifierRegroupementAutourDP, bool ARegroupement);
  PROCEDURE(ModifierEspacementMinimumClasse, Cardinal AEspacementMinimum);
  PROCEDURE(ModifierEspacementMinimumProfesseur, Cardinal AEspacementMinimum);
  PROCEDURE(ModifierPlaceDemiJournee, Cardinal APlaceDemiJournee);
  // TypePause holds 0 to 255 and the first pause is 1. A larger integer converted to it is kept
  // modulo 256, so 257 would arrive as pause 1.
  PROCEDURE(ModifierPauseActive, TypePause APause, bool AActive);
  PROCEDURE(ModifierPausePlace, TypePause APause, Cardinal APlace);
};
void Definir(IServiceDemiPension& s, TServiceCX& c);
