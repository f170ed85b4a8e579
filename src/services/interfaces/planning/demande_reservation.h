/*
 * Declares the calls that take a room request from its creation to its final state. Creer returns
 * two numbers, that of the request and that of the course holding its place, because the two are
 * separate records tied by a link. In Creer, AGenreDemandeur at place 0 decides whether the
 * requester's number is that of a resource or of a user copy. Most later calls take a list of
 * requests and change their recipients, state, rooms or courses.
 */
#pragma once

#include "domaine/base_xi.h"
#include "domaine/reservations/demande_reservation.h"
#include "liaison/services/service.h"

class TServiceCX;

// Somebody asks for rooms at a place of the week. While the request waits, a course holds that place for it, which only
// its recipients may change. It is then validated, refused or cancelled, once and for all.
struct IServiceDemandeReservation : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceDemandeReservation",
                                             "{37171724-D6A3-4923-8BB5-2DC4B572ABD8}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // When its course cannot be created this fails, but the request stays.
  OPERATION(Creer, TypeDemandeurDemandeReservation AGenreDemandeur,
            NumeroSelon<0, TXiRessource, TXiCopieUtilisateur> ANumeroDemandeur, Cardinal ADureeDemande,
            TypeDomaine ADomaineDemande, Numero<TXiMatiere> ANumeroMatiere, Numero<TXiSite> ANumeroSite,
            Numero<TXiCalendrier> ANumeroCalendrier, TypeGenreCalendrier APeriodeCalendrier,
            Numero<TXiTypologieCours> ANumeroTypologie, Cardinal AEffectif, Cardinal APlace,
            TypeEtatLorsDemande AEtatLorsDemande, Numeros<TXiRessource> ATableauRessource,
            Numeros<TXiRessource> ATableauRessourceProbleme, Numeros<TXiSousFamille> ATableauSousFamille,
            std::string ACommentaireDemandeur, Sortie<Numero<TXiCours>> ANumeroCoursCree,
            Sortie<Numero<TXiDemandeReservation>> ANumeroCree);
  // Users and groups go in separate lists because their numbers have different types. The
  // connected user has the same number type as the user recipients, but is passed alone and is not
  // one of the recipients listed.
  OPERATION(AjouterDemandeReservationDestinatairesTableau, Numeros<TXiDemandeReservation> ATableauDemandeReservation,
            Numeros<TXiCopieUtilisateur> ATableauCopieUtilisateur,
            Numeros<TXiCopieGroupeUtilisateur> ATableauCopieGroupeUtilisateur,
            Numero<TXiCopieUtilisateur> ANoCopieUtilisateurConnecte, TypeOptionOperationTableau AOption);
  OPERATION(SupprimerDemandeReservationDestinatairesTableau, Numeros<TXiDemandeReservation> ATableauDemandeReservation,
            Numeros<TXiCopieUtilisateur> ATableauCopieUtilisateur,
            Numeros<TXiCopieGroupeUtilisateur> ATableauCopieGroupeUtilisateur,
            Numero<TXiCopieUtilisateur> ANoCopieUtilisateurConnecte, TypeOptionOperationTableau AOption);
  // One target state applies to the whole list, so requests bound for different states need
  // separate calls. ANombreCoursProbleme counts courses, not requests.
  OPERATION(ModifierEtatDemandeTableau, Numeros<TXiDemandeReservation> ATableauDemandeReservation,
            TypeEtatDemandeReservation AEtatDemande, Numero<TXiRessource> ANumeroDemandeurProfesseur,
            bool AAvecSupprDuCoursPourAnnulation, Sortie<Integer> ANombreCoursProbleme,
            TypeOptionOperationTableau AOption);
  // No course is passed, so the target has to be found through the link held for the request. Call
  // this while that link exists, thus before SupprimerLienDuCours.
  OPERATION(CopierSallesDemandeReservationDansCoursAssocie, Numeros<TXiDemandeReservation> ATableauDemandeReservation,
            TypeOptionOperationTableau AOption);
  // AOnForce holds for the whole list; to force some requests and not others, make two calls.
  OPERATION(SupprimerTableau, Numeros<TXiDemandeReservation> ATableauDemandeReservation, bool AOnForce,
            TypeOptionOperationTableau AOption);
  // Takes the course and not the request, so a caller that knows just the course can break the
  // link.
  OPERATION(SupprimerLienDuCours, Numero<TXiCours> ANumeroCours);
  // The courses come back as plain numbers, and the signature does not say which request each
  // belongs to or promise the same order.
  OPERATION(CreerCoursTableau, Numeros<TXiDemandeReservation> ATableauDemandeReservation,
            Sortie<Numeros<TXiCours>> ATableauCoursCrees, TypeOptionOperationTableau AOption);
  // Removes one recipient by the number of its own record, while
  // SupprimerDemandeReservationDestinatairesTableau finds recipients by user or group.
  OPERATION(SupprimerDemandeReservationDestinataire,
            Numero<TXiDemandeReservationDestinataire> ANoDemandeReservationDestinataire);
  OPERATION(ModifierMotifTransfertTableau, Numeros<TXiDemandeReservation> ATableauDemandeReservation,
            std::string AMotifTransfert, TypeOptionOperationTableau AOption);
  // These three leave the course as it is.
  OPERATION(ModifierPlace, Numero<TXiDemandeReservation> ANumeroDemande, Cardinal APlace);
  OPERATION(ModifierDuree, Numero<TXiDemandeReservation> ANumeroDemande, Cardinal ADuree);
  OPERATION(ModifierDomaine, Numero<TXiDemandeReservation> ANumeroDemande, TypeDomaine ADomaine);
};
void Definir(IServiceDemandeReservation& s, TServiceCX& c);
