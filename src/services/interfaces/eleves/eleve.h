/*
 * Declares the service that creates students, edits their details one property at a time, and puts
 * them into or takes them out of classes, TDs, options and groups. Creer answers the number by
 * which the later calls name the student. Many properties also have a form for a list, where one
 * value goes to all the students named and AOption says how the list is to be handled. Membership
 * is separate from the student's own article: it is a relation between a student and a resource,
 * made by the Inserer operations and undone by the Retirer ones.
 */
#pragma once

#include "domaine/base_xi.h"
#include "liaison/services/service.h"

class TServiceCX;

// Students, and the classes, TDs, options and groups that they attend.
struct IServiceEleve : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceEleve", "{C5C4A63A-79CB-4F2A-A4AC-56FDD62504F7}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // These four values are all that a new student gets from the caller; address, telephones, logins
  // and classes come through later calls. ASexe is a bool here and in ModifierSexe, so both need
  // the same coding.
  OPERATION(Creer, std::string ANom, std::string APrenom, TDateTime ADate, bool ASexe,
            Sortie<Numero<TXiEleve>> ANumeroCree);
  // The number answered is that of the relation, not of the student or the resource.
  // RetirerDeLaRessource does not ask for it: it finds the link by the student and the resource.
  OPERATION(InsererDansLaRessource, Numero<TXiEleve> ANumeroEleve, Numero<TXiRessource> ANumeroRessource,
            Sortie<Numero<TXiRelationRessourceEleve>> ANumeroCree);
  // Nothing is answered for the relations made, so a caller who needs their numbers has to read
  // them afterwards.
  OPERATION(InsererTableauDansLaRessource, Numeros<TXiEleve> ATableauEleves, Numero<TXiRessource> ANumeroRessource,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierCivilite, Numero<TXiEleve> ANumeroEleve, Numero<TXiCivilite> ANumeroCivilite);
  OPERATION(ModifierCiviliteTableau, Numeros<TXiEleve> ATableauEleves, Numero<TXiCivilite> ANumeroCivilite,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierNom, Numero<TXiEleve> ANumeroEleve, std::string ANom);
  OPERATION(ModifierNomJF, Numero<TXiEleve> ANumeroEleve, std::string ANom);
  OPERATION(ModifierPrenom, Numero<TXiEleve> ANumeroEleve, std::string APrenom);
  // This is text although it is called a number, so letters and leading zeros can be part of it.
  OPERATION(ModifierNumeroNational, Numero<TXiEleve> ANumeroEleve, std::string ANumeroNational);
  OPERATION(ModifierDate, Numero<TXiEleve> ANumeroEleve, TDateTime ADate);
  OPERATION(ModifierLieu, Numero<TXiEleve> ANumeroEleve, Numero<TXiLieu> ANumeroLieu);
  OPERATION(ModifierLieuTableau, Numeros<TXiEleve> ATableauEleves, Numero<TXiLieu> ANumeroLieu,
            TypeOptionOperationTableau AOption);
  // The parameter is a nationality, although the operation speaks of a country. The country where
  // the student lives goes through ModifierPaysAdresse, which takes a number of the same type, so
  // the compiler does not notice when the two are confused.
  OPERATION(ModifierPays, Numero<TXiEleve> ANumeroEleve, Numero<TXiPays> ANumeroNationalite);
  OPERATION(ModifierPaysTableau, Numeros<TXiEleve> ATableauEleves, Numero<TXiPays> ANumeroPays,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierSexe, Numero<TXiEleve> ANumeroEleve, bool ASexe);
  OPERATION(ModifierSexeTableau, Numeros<TXiEleve> ATableauEleves, bool ASexe, TypeOptionOperationTableau AOption);
  OPERATION(ModifierCursus, Numero<TXiEleve> ANumeroEleve, std::string ACursus);
  OPERATION(ModifierRedoublant, Numero<TXiEleve> ANumeroEleve, bool ARedoublant);
  OPERATION(ModifierModaliteAdmission, Numero<TXiEleve> ANumeroEleve,
            Numero<TXiModaliteAdmission> ANumeroModaliteAdmission);
  OPERATION(ModifierModaliteAdmissionTableau, Numeros<TXiEleve> ATableauEleves,
            Numero<TXiModaliteAdmission> ANumeroModalite, TypeOptionOperationTableau AOption);
  OPERATION(ModifierEmail, Numero<TXiEleve> ANumeroEleve, std::string AEmail);
  // No single operation sets a whole address. The four lines, the postal code, the town, the
  // province and the country are separate calls, so a move to another address takes several of
  // them.
  OPERATION(ModifierAdresse1, Numero<TXiEleve> ANumeroEleve, std::string AAdresse1);
  OPERATION(ModifierAdresse2, Numero<TXiEleve> ANumeroEleve, std::string AAdresse2);
  OPERATION(ModifierAdresse3, Numero<TXiEleve> ANumeroEleve, std::string AAdresse3);
  OPERATION(ModifierAdresse4, Numero<TXiEleve> ANumeroEleve, std::string AAdresse4);
  // A postal code is text so that its leading zeros stay: as an integer, 01000 would become 1000.
  OPERATION(ModifierCodePostal, Numero<TXiEleve> ANumeroEleve, std::string ACodePostal);
  // The town comes from TXiLieu, the same table that ModifierLieu uses, so a number meant for one
  // is accepted by the other without a compile error.
  OPERATION(ModifierVille, Numero<TXiEleve> ANumeroEleve, Numero<TXiLieu> ANumeroVille);
  OPERATION(ModifierVilleTableau, Numeros<TXiEleve> ATableauEleves, Numero<TXiLieu> ANumeroVille,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierPaysAdresse, Numero<TXiEleve> ANumeroEleve, Numero<TXiPays> ANumeroPays);
  OPERATION(ModifierProvinceAdresse, Numero<TXiEleve> ANumeroEleve, Numero<TXiProvince> ANumeroProvince);
  OPERATION(ModifierTelephoneFixe, Numero<TXiEleve> ANumeroEleve, std::string ATelephone);
  OPERATION(ModifierTelephonePortable, Numero<TXiEleve> ANumeroEleve, std::string ATelephone);
  // The dialling prefix is held apart from the mobile number, so a number from another country
  // takes this call as well as ModifierTelephonePortable.
  OPERATION(ModifierTelephonePortableIndicatif, Numero<TXiEleve> ANumeroEleve, std::string AIndicatif);
  OPERATION(ModifierTelephonePortableIndicatifTableau, Numeros<TXiEleve> ATableauEleves, std::string AIndicatif,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierProprio, Numero<TXiEleve> ANumeroEleve, Numero<TXiCopieUtilisateur> ANoCopieUtilisateur);
  OPERATION(ModifierReceptionSMS, Numero<TXiEleve> ANumeroEleve, bool AAvecReceptionSMS);
  OPERATION(ModifierReceptionSMSTableau, Numeros<TXiEleve> ATableauEleves, bool AAvecReceptionSMS,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierProprioTableau, Numeros<TXiEleve> ATableauEleves, Numero<TXiCopieUtilisateur> ANoCopieUtilisateur,
            TypeOptionOperationTableau AOption);
  // Clearing logins exists only for a list; for one student, pass a list of one.
  OPERATION(EffacerIdentifiantTableau, Numeros<TXiEleve> ATableauEleves, TypeOptionOperationTableau AOption);
  // A login that somebody has, here as on the single sign-on service, changes nothing and succeeds: read it back.
  OPERATION(ModifierIdentifiant, Numero<TXiEleve> ANumeroEleve, std::string AIdentifiant);
  OPERATION(ModifierPublication, Numero<TXiEleve> ANumeroEleve, bool AEstPublie);
  OPERATION(ModifierPublicationTableau, Numeros<TXiEleve> ATableauEleves, bool AEstPublie,
            TypeOptionOperationTableau AOption);
  // One more class; with 0, none at all.
  OPERATION(ModifierDiplome, Numero<TXiEleve> ANumeroEleve, Numero<TXiRessource> ANumeroRessource);
  OPERATION(ModifierDiplomeDuTableau, Numeros<TXiEleve> ATableauEleves, Numero<TXiRessource> ANumeroRessource,
            TypeOptionOperationTableau AOption);
  OPERATION(Supprimer, Numero<TXiEleve> ANumeroEleve);
  OPERATION(SupprimerTableau, Numeros<TXiEleve> ATableauEleves, TypeOptionOperationTableau AOption);
  // There is no list to narrow this down: it is aimed at all the students, and AOption is its sole
  // parameter.
  OPERATION(SupprimerTous, TypeOptionOperationTableau AOption);
  // Links between parts that he alone made necessary become optional, or go with `ASupprimerLiensAuto`.
  OPERATION(RetirerDeLaRessource, Numero<TXiEleve> ANumeroEleve, Numero<TXiRessource> ANumeroRessource,
            bool ASupprimerLiensAuto);
  // Unlike RetirerDeLaRessource, this has no ASupprimerLiensAuto, so the caller cannot choose here
  // what becomes of the links between parts. When that matters, remove the students one at a time.
  OPERATION(RetirerTableauDeLaRessource, Numeros<TXiEleve> ATableauEleves, Numero<TXiRessource> ANumeroRessource,
            TypeOptionOperationTableau AOption);
  // All or none, whatever the option.
  OPERATION(RetirerTableauDuTableauRessources, Numeros<TXiEleve> ATableauEleves,
            Numeros<TXiRessource> ATableauRessources, TypeOptionOperationTableau AOption);
  OPERATION(EffacerIdentifiantCASTableau, Numeros<TXiEleve> ATableauEleves, TypeOptionOperationTableau AOption);
  // What is said of ModifierIdentifiant holds here too: success does not prove that the login was
  // taken, so read it back.
  OPERATION(ModifierIdentifiantCAS, Numero<TXiEleve> ANumeroEleve, std::string AIdentifiantCAS);
  OPERATION(ModifierDestinataireEnvoiInfo, Numero<TXiEleve> ANumeroEleve, bool ADestinataireEnvoiInfo);
};
void Definir(IServiceEleve& s, TServiceCX& c);
