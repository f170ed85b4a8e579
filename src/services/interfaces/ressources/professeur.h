/*
 * Declares the calls for teachers, the statuses under which they work and the settings common to
 * those statuses. IServiceProfesseur builds on IServiceRessource, and a teacher is named
 * throughout by a TXiRessource number. Its calls change one field at a time, some with a second
 * form that gives one value to a list of teachers. A status is created through
 * IServiceStatutProfesseur, then given to a teacher with ModifierStatut.
 * IServiceParametresStatutProfesseur takes no number, as its values belong to no single status.
 */
#pragma once

#include "services/interfaces/ressources/ressource.h"

// Teachers: who they are, then the service that they owe.
struct IServiceProfesseur : IServiceRessource {
  // Hides any kIdentite inherited from IServiceRessource. Without this line, the identity found
  // through this type would be that of the base.
  static constexpr IdentiteService kIdentite{"IServiceProfesseur", "{C6CFAD7C-32E8-4F63-8633-0A638E9BA26C}"_guid};
  using IServiceRessource::IServiceRessource;

  OPERATION(Creer, const std::string& ACode, const std::string& ANom, const std::string& APrenom, Integer AApportAnnuel,
            Sortie<Numero<TXiRessource>> ANumeroCree);
  // Takes teachers but no subjects, so the subjects to assign have to come from data the service
  // already holds.
  OPERATION(AffecterMatieresEnseignees, const Numeros<TXiRessource>& ATableauProfesseurs,
            TypeOptionOperationTableau AOption);
  // Takes the number of an existing civility, so create it first through IServiceCivilite.
  OPERATION(ModifierCivilite, Numero<TXiRessource> ANumeroRessource, Numero<TXiCivilite> ANumeroCivilite);
  OPERATION(ModifierCiviliteDuTableau, const Numeros<TXiRessource>& ATableauRessources,
            Numero<TXiCivilite> ANumeroCivilite, TypeOptionOperationTableau AOption);
  OPERATION(ModifierMotDePasse, Numero<TXiRessource> ANumeroRessource, const std::string& AMotDePasse);
  // All the teachers in the list receive the same text. For generated passwords use
  // GenererAutomatiquementMotDePasseTableau.
  OPERATION(ModifierMotDePasseDuTableau, const Numeros<TXiRessource>& ATableauRessources,
            const std::string& AMotDePasse, TypeOptionOperationTableau AOption);
  OPERATION(ModifierPrenom, Numero<TXiRessource> ANumeroRessource, const std::string& APrenom);
  OPERATION(ModifierEmail, Numero<TXiRessource> ANumeroRessource, const std::string& AEmail);
  OPERATION(ModifierNomJF, Numero<TXiRessource> ANumeroRessource, const std::string& ANom);
  OPERATION(ModifierDate, Numero<TXiRessource> ANumeroRessource, TDateTime ADate);
  // The address has four lines, each with its own call, so replacing a whole address takes four
  // calls. A line that is not needed any more has to be changed explicitly, or its old text stays.
  OPERATION(ModifierAdresse1, Numero<TXiRessource> ANumeroRessource, const std::string& AAdresse);
  OPERATION(ModifierAdresse2, Numero<TXiRessource> ANumeroRessource, const std::string& AAdresse);
  OPERATION(ModifierAdresse3, Numero<TXiRessource> ANumeroRessource, const std::string& AAdresse);
  OPERATION(ModifierAdresse4, Numero<TXiRessource> ANumeroRessource, const std::string& AAdresse);
  OPERATION(ModifierCodePostal, Numero<TXiRessource> ANumeroRessource, const std::string& ACodePostal);
  // The town is a numbered record while the postal code is free text, and the two are set
  // separately. Changing the town therefore calls for ModifierCodePostal as well.
  OPERATION(ModifierVille, Numero<TXiRessource> ANumeroRessource, Numero<TXiLieu> ANumeroVille);
  OPERATION(ModifierProvince, Numero<TXiRessource> ANumeroRessource, Numero<TXiProvince> ANumeroProvince);
  // Set apart from the town, although a town has a country of its own in IServiceLieu; this call
  // passes no town, so keeping the two in agreement is up to the caller.
  OPERATION(ModifierPays, Numero<TXiRessource> ANumeroRessource, Numero<TXiPays> ANumeroPays);
  OPERATION(ModifierTelephonePortable, Numero<TXiRessource> ANumeroRessource, const std::string& ATelephonePortable);
  // The dialling prefix is held apart from the number. That is why it has a list form and the
  // number has none: many teachers can share a prefix.
  OPERATION(ModifierTelephonePortableIndicatif, Numero<TXiRessource> ANumeroRessource,
            const std::string& AIndicatifPortable);
  OPERATION(ModifierTelephonePortableIndicatifTableau, const Numeros<TXiRessource>& ATableauRessources,
            const std::string& AIndicatif, TypeOptionOperationTableau AOption);
  OPERATION(ModifierTelephoneFixe, Numero<TXiRessource> ANumeroRessource, const std::string& ATelephoneFixe);
  OPERATION(ModifierJoursParAnMaximum, Numero<TXiRessource> ANumeroRessource, Integer AValeur);
  OPERATION(ModifierJoursParAnMaximumTableau, const Numeros<TXiRessource>& ATableau, Integer AValeur,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierJoursParSemaineMaximum, Numero<TXiRessource> ANumeroRessource, Integer AValeur);
  OPERATION(ModifierJoursParSemaineMaximumTableau, const Numeros<TXiRessource>& ATableau, Integer AValeur,
            TypeOptionOperationTableau AOption);
  // A limit separate from the one in days, and the tighter one counts. With two half-days to a
  // day, 3 days allow 6 half-days, so a limit of 5 here still takes one away.
  OPERATION(ModifierDemiJoursParSemaineMaximum, Numero<TXiRessource> ANumeroRessource, Integer AValeur);
  OPERATION(ModifierDemiJoursParSemaineMaximumTableau, const Numeros<TXiRessource>& ATableau, Integer AValeur,
            TypeOptionOperationTableau AOption);
  // Degrees are resources too, so ANumeroDiplome has the same type as a teacher's number and the
  // compiler does not tell them apart.
  OPERATION(AjouterDiplomePreferentielTableau, const Numeros<TXiRessource>& ATableau,
            Numero<TXiRessource> ANumeroDiplome, TypeOptionOperationTableau AOption);
  OPERATION(SupprimerDiplomePreferentielTableau, const Numeros<TXiRessource>& ATableau,
            Numero<TXiRessource> ANumeroDiplome, TypeOptionOperationTableau AOption);
  // Names no teacher, just the degree, whereas SupprimerDiplomePreferentielTableau removes it for
  // the teachers listed.
  OPERATION(SupprimerDiplomePreferentiel, Numero<TXiRessource> ANumeroDiplome);
  // ANbCarcateres is the length wanted. The generated passwords are not returned, so they have to
  // be read from the teachers afterwards.
  OPERATION(GenererAutomatiquementMotDePasseTableau, const Numeros<TXiRessource>& ATableau, Cardinal ANbCarcateres,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierReceptionSMS, Numero<TXiRessource> ANumeroRessource, bool AAvecReceptionSMS);
  OPERATION(ModifierReceptionSMSTableau, const Numeros<TXiRessource>& ATableauRessources, bool AAvecReceptionSMS,
            TypeOptionOperationTableau AOption);

  // Creates a TXiQuotitesProfesseur, a record apart from the teacher, and returns its number and
  // not the teacher's.
  OPERATION(AjouterQuotites, Numero<TXiRessource> ANumeroProfesseur, Sortie<Numero<TXiQuotitesProfesseur>> ANumeroCree);
  // The annual contribution is first given as AApportAnnuel in Creer; this changes it for several
  // teachers at once.
  OPERATION(ModifierApportAnnuelDuTableau, const Numeros<TXiRessource>& ATableauRessources, Integer AQuotite,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierQuotiteService, Numero<TXiRessource> ANumeroRessource, Integer AQuotite);
  OPERATION(ModifierNombreMoisDeTravail, Numero<TXiRessource> ANumeroRessource, Integer ANombreMois);
  OPERATION(ModifierModeCalculHS, Numero<TXiRessource> ANumeroRessource, TypeModeCalculHS AModeCalculHS);
  OPERATION(ModifierQuotiteMensuelle, Numero<TXiRessource> ANumeroRessource, Integer AQuotiteMensuelle);
  OPERATION(ModifierQuotiteT1, Numero<TXiRessource> ANumeroRessource, Integer AQuotiteT1);
  // The status has to exist already. AAvecApportHebdo is chosen at each call, so decide it again
  // when the status changes.
  OPERATION(ModifierStatut, Numero<TXiRessource> ANumeroRessource, Numero<TXiStatutProfesseur> ANumeroStatutProfesseur,
            bool AAvecApportHebdo);
  OPERATION(ModifierQuotiteT3, Numero<TXiRessource> ANumeroRessource, Integer AQuotiteT3);
  // The teacher has T1 maxima of their own, by week here and by cycle in the next call. A status
  // has such a pair as well, set with ModifierMaxT1ParSemaine and ModifierMaxT1ParCycle, so check
  // which of the two levels you mean to change.
  OPERATION(ModifierQuotiteT1MaxHebdo, Numero<TXiRessource> ANumeroRessource, Integer AQuotiteT1MaxHebdo);
  OPERATION(ModifierQuotiteT1MaxCycle, Numero<TXiRessource> ANumeroRessource, Integer AQuotiteT1MaxCycle);
  // The quota goes with a domain, so two different weekly quotas in one year take two calls with
  // different domains.
  OPERATION(ModifierQuotiteHebdomadaire, Numero<TXiRessource> ANumeroProfesseur, Cardinal AQuotite,
            const TypeDomaine& ADomaineFiltre);
  OPERATION(AffecterQuotites, Numero<TXiRessource> ANumeroProfesseur, Cardinal AQuotiteService);
  OPERATION(EnleverQuotites, Numero<TXiRessource> ANumeroProfesseur);
};
// TServiceCX is not declared in this header, so its name has to keep coming through ressource.h.
void Definir(IServiceProfesseur& s, TServiceCX& c);

// The terms under which teachers are employed.
struct IServiceStatutProfesseur : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceStatutProfesseur", "{00467D1A-B16F-4254-AB2C-D1D2388CB62A}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // The three integers are in the order quota, T1, T3, and a swap compiles unnoticed. T2 is not
  // among them: it is set afterwards with ModifierT2Forfait.
  OPERATION(Creer, const std::string& ANom, Integer AQuotite, Integer AT1, Integer AT3,
            Sortie<Numero<TXiStatutProfesseur>> ANumeroCree);
  OPERATION(ModifierNom, Numero<TXiStatutProfesseur> ANumeroStatutProfesseur, const std::string& ANom);
  OPERATION(ModifierQuotite, Numero<TXiStatutProfesseur> ANumeroStatutProfesseur, Integer AQuotite);
  OPERATION(ModifierT1, Numero<TXiStatutProfesseur> ANumeroStatutProfesseur, Integer AT1);
  OPERATION(ModifierT2Forfait, Numero<TXiStatutProfesseur> ANumeroStatutProfesseur, Integer AT2Forfait);
  OPERATION(ModifierT3, Numero<TXiStatutProfesseur> ANumeroStatutProfesseur, Integer AT3);
  // Takes a bool, so the mark can be removed as well as given, unlike the default calendar, which
  // moves by naming another.
  OPERATION(ModifierDefaut, Numero<TXiStatutProfesseur> ANumeroStatutProfesseur, bool ADefaut);
  OPERATION(ModifierMaxT1ParSemaine, Numero<TXiStatutProfesseur> ANumeroStatutProfesseur, Integer AMaxT1);
  OPERATION(ModifierMaxT1ParCycle, Numero<TXiStatutProfesseur> ANumeroStatutProfesseur, Integer AMaxT1);
  OPERATION(ModifierDomaineApplication, Numero<TXiStatutProfesseur> ANumeroStatutProfesseur,
            const TypeDomaine& ADomaine);
  // Adds one domain and removes another in the same call, where ModifierDomaineApplication takes a
  // single domain. If a status covers 1 to 10, adding 11 to 12 and removing 1 to 2 leaves 3 to 12.
  OPERATION(ModifierDomaineApplicationTableau, const TypeDomaine& ADomAAjouter, const TypeDomaine& ADomAEnlever,
            const Numeros<TXiStatutProfesseur>& ATabStatutsProf, TypeOptionOperationTableau AOption);
  OPERATION(ModifierQuotiteHebdo, Numero<TXiStatutProfesseur> ANumeroStatutProfesseur, Integer AQuotite);
  OPERATION(Supprimer, Numero<TXiStatutProfesseur> ANumeroStatutProfesseur);
  OPERATION(SupprimerTableau, const Numeros<TXiStatutProfesseur>& ATableauStatuts, TypeOptionOperationTableau AOption);
};
void Definir(IServiceStatutProfesseur& s, TServiceCX& c);

// What holds for every status.
struct IServiceParametresStatutProfesseur : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceParametresStatutProfesseur",
                                             "{6DD81806-F2E8-45B9-BFC3-2D39A2B212CE}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // The default for the number of months; ModifierNombreMoisDeTravail sets that of one teacher.
  PROCEDURE(ModifierNbMoisParDefaut, Integer ANbMois);
  PROCEDURE(ModifierT3MinParDefaut, Integer AT3Min);
  PROCEDURE(ModifierCycleT1, Integer ACycleT1);
  PROCEDURE(ModifierSeuilHSS, Integer ASeuil);
  // The parameter is named ASeuil as in ModifierSeuilHSS, but the value is the maximum and not the
  // threshold. The HSA pair below works the same way.
  PROCEDURE(ModifierMaxHSS, Integer ASeuil);
  PROCEDURE(ModifierSeuilHSA, Integer ASeuil);
  PROCEDURE(ModifierMaxHSA, Integer ASeuil);
};
// The three overloads of Definir in this header are told apart by the type of their first
// parameter. Without its own overload, an IServiceProfesseur would match one written for
// IServiceRessource, since a derived object binds to a reference to its base.
void Definir(IServiceParametresStatutProfesseur& s, TServiceCX& c);
