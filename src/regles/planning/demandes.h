#pragma once

#include <span>
#include <vector>

#include "domaine/droits/administre.h"
#include "domaine/reservations/demande_reservation.h"
#include "domaine/reservations/demande_reservation_ressource.h"
#include "domaine/ressources/genre_ressource.h"
#include "domaine/ressources/ressource_ex.h"
#include "types/collections/collection.h"

class IUtilisateurConnecte;
class TBaseXiCX;
class TBaseXiUtilisateurs;

// Booking requests: what they ask for, who sees them and who answers them.

namespace TRequetesDemandeReservation {

using Genres = TypeListeGenreRessource;
using EtatsRessource = TypeEnsembleEtatRessourceReservation;
using Etats = TypeEnsembleEtatDemandeReservation;
inline constexpr EtatsRessource kTousEtats = {erd_InitialLibre, erd_InitialProblemes, erd_Affectes};

// What a request asks for or got: the articles of base.DemandeReservationRessource, or their resources.
TCardinalDynArray ListeRelationRessource(const TBaseXiCX& base, Cardinal demande, const Genres& genres,
                                         const EtatsRessource& etats = kTousEtats);
TCardinalDynArray ListeRessource(const TBaseXiCX& base, Cardinal demande, const Genres& genres,
                                 const EtatsRessource& etats = kTousEtats);
EnsembleRessourceExDomaine ListeRessourceExDomaine(const TBaseXiCX& base, Cardinal demande, const Genres& genres,
                                                   const EtatsRessource& etats = kTousEtats);
struct TypeRessourceExEtat {
  TypeRessourceEx RessourceEx;
  TypeEtatRessourceDemande Etat = erd_InitialLibre;
  bool operator==(const TypeRessourceExEtat&) const = default;
};
// In the order of the articles.
std::vector<TypeRessourceExEtat> ListeRessourceExAvecEtat(const TBaseXiCX& base, Cardinal demande, const Genres& genres,
                                                          const EtatsRessource& etats = kTousEtats);
bool IlExisteAuMoinsUneRelationRessource(const TBaseXiCX& base, const TCardinalDynArray& demandes, const Genres& genres,
                                         const EtatsRessource& etats = kTousEtats);
bool UneDesRessourcesEstDansLaDemandeDuCours(const TBaseXiCX& base, const TCardinalDynArray& ressources,
                                             Cardinal cours);

// Those that are addressed to him, and those that have no recipient left in the user base.
TCardinalDynArray ListeDemandeReservation(const TBaseXiCX& base, const TBaseXiUtilisateurs& utilisateurs,
                                          TypeAdministre administre);
// A request is before a date when its last session is on an earlier day. Here a date of 0 is no bound.
TCardinalDynArray ListeDemandeReservationParDestinataire(const TBaseXiCX& base, const TBaseXiUtilisateurs& utilisateurs,
                                                         std::span<const TypeAdministre> administres, bool estExtrait,
                                                         const Etats& etats, TypeDomaine domaine, TDateTime avant = {});
TCardinalDynArray ListeDemandeReservationParDate(const TBaseXiCX& base, TDateTime avant, const Etats& etats,
                                                 TypeDomaine domaine);

// Whether he made one of them, as that teacher or that user copy; or whether he may answer one that waits.
enum class Role { Demandeur, Destinataire };
bool EstModifiablePar(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Role role,
                      const TCardinalDynArray& demandes, Cardinal professeur, Cardinal copie);
// Those in one of these states that he made. All must exist.
TCardinalDynArray FiltreDemandeModifiable(const TBaseXiCX& base, const TCardinalDynArray& demandes, const Etats& etats,
                                          Cardinal copie);
bool IlYAAuMoinsUnEtatAppartenantA(const TBaseXiCX& base, const TCardinalDynArray& demandes, const Etats& etats,
                                   Cardinal copie);

}  // namespace TRequetesDemandeReservation

struct TypeNumeroEtGenreDemandeur {
  Cardinal NumeroDemandeur = 0;
  TypeDemandeurDemandeReservation GenreDemandeur = ddrProfesseur;
  bool operator==(const TypeNumeroEtGenreDemandeur&) const = default;
};

namespace TDemandeReservation {

// Those whom its protections name and its owner answer for a protected room; every group for a free one, or for none.
struct TypeDestinataires {
  TCardinalDynArray CopiesGroupes, CopiesUtilisateurs;
  explicit operator bool() const { return !CopiesGroupes.empty() || !CopiesUtilisateurs.empty(); }
};
TypeDestinataires DetermineListeDestinatairePourLesSalles(const TBaseXiCX& base, const TCardinalDynArray& salles);
// Those that he may answer.
TCardinalDynArray FiltreEstModifiablePar(const TBaseXiCX& base, const IUtilisateurConnecte& connecte,
                                         const TCardinalDynArray& demandes, Cardinal copie);
bool IlYAAuMoinsUnEtat(const TBaseXiCX& base, const TCardinalDynArray& demandes,
                       const TypeEnsembleEtatDemandeReservation& etats);
Cardinal GetNumeroCours(const TBaseXiCX& base, Cardinal demande);
// The one that waits for an answer about the sessions of this course. A son that was split off a booked one has none of
// its own: it still stands at that one's place, in weeks that were asked for.
Cardinal DemandeDesSeances(const TBaseXiCX& base, Cardinal cours);
// One for each request, in the order of the list.
std::vector<TypeNumeroEtGenreDemandeur> GetlisteDemandeurDeListeDemandesReservation(
    const TBaseXiCX& base, const TCardinalDynArray& demandes, const TypeEnsembleDemandeurDemandeReservation& genres);
bool EstUnCreneauValide(const TBaseXiCX& base, Cardinal demande);  // whether it has a place in the week

}  // namespace TDemandeReservation
