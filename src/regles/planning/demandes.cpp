/*
 * Answers questions about reservation requests: which resources they name, who sees them, who may
 * change or answer them, and which one a course belongs to. The small tests at the top hold the
 * shared rules on visibility, date, requester and right to answer, and the lists below filter
 * requests through them. The functions on resources all start from ListeRelationRessource, which
 * selects relations by kind and state. The base is only read, and 0 stands for no request, course
 * or requester.
 */
#include "regles/planning/demandes.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/droits/copie_groupe_utilisateur.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/reservations/demande_reservation_destinataire.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/cours.h"
#include "regles/cours/parente.h"
#include "regles/droits/administres.h"
#include "regles/droits/protections.h"
#include "regles/numeros.h"
#include "regles/planning/calendrier.h"

using enum TypeGenreAdministre;

namespace {

bool EstVisiblePour(const TBaseXiCX& base, const TBaseXiUtilisateurs& utilisateurs, Cardinal demande,
                    TypeAdministre administre) {
  const TypeTableauAdministre destinataires =
      base.DemandeReservationDestinataire.ListeDestinataire(demande, {Grp, User});
  // A request is also visible to everyone when none of its recipients is in the table of users any
  // longer, or when it has none; otherwise nobody would see it.
  return std::ranges::find(destinataires, administre) != destinataires.end() ||
         std::ranges::none_of(destinataires, [&](TypeAdministre destinataire) {
           return TRequetesAdministreUtilisateur::AdministreExisteDansTableUtilisateur(base, utilisateurs,
                                                                                       destinataire);
         });
}

// The last week of the request decides. DateDePlace gives a day without its time, so a request
// that ends on the 12th is before the 12th at 8 o'clock, but not before the 12th itself.
bool FinitAvant(const TBaseXiCX& base, Cardinal numero, TDateTime date) {
  const TypeDemandeReservation& demande = base.DemandeReservation.Get(numero);
  return DateDePlace(base, demande.DomaineDemande.DerniereSemaine(), demande.Place) < date;
}

bool EstDemandeePar(const TypeDemandeReservation& demande, Cardinal professeur, Cardinal copie) {
  // The kind of requester tells which of the two numbers to compare, as a teacher and a user may
  // bear the same one. A caller that passes 0 for one of them rules that kind out.
  const Cardinal demandeur = demande.GenreDemandeur == ddrProfesseur ? professeur : copie;
  return demandeur != 0 && demande.NumeroDemandeur == demandeur;
}

// Only a pending request can be answered: by a user who is its recipient, by one whose group is,
// or by an administrator. Both callers make sure first that the request exists.
bool PeutRepondre(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal demande, Cardinal copie) {
  const auto estDestinataire = [&](TypeAdministre administre) {
    return base.DemandeReservationDestinataire.NumeroRelationDestinataires(demande, administre) != 0;
  };
  const Cardinal copieGroupe = base.CopieUtilisateur.Get(copie).NoCopieGroupe;
  return base.DemandeReservation.Get(demande).EtatDemande == tdrDemandeAttente &&
         (estDestinataire({User, copie}) || estDestinataire({Grp, copieGroupe}) ||
          TRequetesAdministreUtilisateur::CopieEstAdministrateur(base, connecte, copie));
}

// One that was answered may still name its course, in a base that another program has written.
Cardinal DemandeEnAttente(const TBaseXiCX& base, Cardinal cours) {
  const TXiDemandeReservation& demandes = base.DemandeReservation;
  for (const Cardinal demande : demandes.FIndexParCours.Egaux(cours)) {
    if (demandes.Get(demande).EtatDemande == tdrDemandeAttente) return demande;
  }
  return 0;
}

}  // namespace

namespace TRequetesDemandeReservation {

TCardinalDynArray ListeRelationRessource(const TBaseXiCX& base, Cardinal demande, const Genres& genres,
                                         const EtatsRessource& etats) {
  const TXiDemandeReservationRessource& relations = base.DemandeReservationRessource;
  // These are the numbers of the relations, not of the resources; the functions below read the
  // resource, its weeks or its state from them.
  return TriesSansDoublon(Retenus(relations.NumerosArticlesDeDemandeReservationNumero(demande), [&](Cardinal numero) {
    const TypeDemandeReservationRessource& relation = relations.Get(numero);
    return etats.Contient(relation.EtatRessourceDemande) &&
           base.Ressource.ArticleNumeroEstDeGenre(relation.NumeroRessource, genres);
  }));
}

TCardinalDynArray ListeRessource(const TBaseXiCX& base, Cardinal demande, const Genres& genres,
                                 const EtatsRessource& etats) {
  // Sorted again after the conversion, since the order of relations is not that of resources and
  // two relations may name the same resource.
  return TriesSansDoublon(Convertis(ListeRelationRessource(base, demande, genres, etats), [&](Cardinal relation) {
    return base.DemandeReservationRessource.Get(relation).NumeroRessource;
  }));
}

EnsembleRessourceExDomaine ListeRessourceExDomaine(const TBaseXiCX& base, Cardinal demande, const Genres& genres,
                                                   const EtatsRessource& etats) {
  EnsembleRessourceExDomaine ressources;
  for (const Cardinal numero : ListeRelationRessource(base, demande, genres, etats)) {
    const TypeDemandeReservationRessource& relation = base.DemandeReservationRessource.Get(numero);
    // The weeks come from the relation, so they are those asked for this resource and not those of
    // the whole request.
    ressources.Add({base.Ressource.GetRessourceEx(relation.NumeroRessource), relation.DomaineRessource});
  }
  return ressources;
}

std::vector<TypeRessourceExEtat> ListeRessourceExAvecEtat(const TBaseXiCX& base, Cardinal demande, const Genres& genres,
                                                          const EtatsRessource& etats) {
  // One entry for each relation, in the order of their numbers: a resource that two relations name
  // appears twice, each time with the state of its relation.
  std::vector<TypeRessourceExEtat> ressources;
  for (const Cardinal numero : ListeRelationRessource(base, demande, genres, etats)) {
    const TypeDemandeReservationRessource& relation = base.DemandeReservationRessource.Get(numero);
    ressources.push_back({base.Ressource.GetRessourceEx(relation.NumeroRessource), relation.EtatRessourceDemande});
  }
  return ressources;
}

bool IlExisteAuMoinsUneRelationRessource(const TBaseXiCX& base, const TCardinalDynArray& demandes, const Genres& genres,
                                         const EtatsRessource& etats) {
  // Stops at the first request that has a matching relation; an empty list of requests gives
  // false.
  return std::ranges::any_of(
      demandes, [&](Cardinal demande) { return !ListeRelationRessource(base, demande, genres, etats).empty(); });
}

bool UneDesRessourcesEstDansLaDemandeDuCours(const TBaseXiCX& base, const TCardinalDynArray& ressources,
                                             Cardinal cours) {
  const Cardinal demande = TRequetesCours::GetNumeroDemandeDeReservation(base, cours);
  // One resource in common is enough, and its state in the request is left to the default of
  // ListeRessource.
  return std::ranges::any_of(ListeRessource(base, demande, kToutesRessources),
                             [&](Cardinal demandee) { return FigureDans(ressources, demandee); });
}

TCardinalDynArray ListeDemandeReservation(const TBaseXiCX& base, const TBaseXiUtilisateurs& utilisateurs,
                                          TypeAdministre administre) {
  return Retenus(base.DemandeReservation.NumerosArticles(),
                 [&](Cardinal demande) { return EstVisiblePour(base, utilisateurs, demande, administre); });
}

// State, weeks and `estExtrait` are filtered by the table itself, then the date and the recipients
// here. Being visible to one of the `administres` suffices, and an empty list of them keeps
// nothing.
TCardinalDynArray ListeDemandeReservationParDestinataire(const TBaseXiCX& base, const TBaseXiUtilisateurs& utilisateurs,
                                                         std::span<const TypeAdministre> administres, bool estExtrait,
                                                         const Etats& etats, TypeDomaine domaine, TDateTime avant) {
  return Retenus(base.DemandeReservation.ListeDemandeReservation(estExtrait, etats, domaine), [&](Cardinal demande) {
    // A default date means no limit. The date is tested first, which spares the search through the
    // recipients.
    if (avant != TDateTime() && !FinitAvant(base, demande, avant)) return false;
    return std::ranges::any_of(administres, [&](TypeAdministre administre) {
      return EstVisiblePour(base, utilisateurs, demande, administre);
    });
  });
}

TCardinalDynArray ListeDemandeReservationParDate(const TBaseXiCX& base, TDateTime avant, const Etats& etats,
                                                 TypeDomaine domaine) {
  // Here the date applies whatever its value; a default one does not lift the limit.
  return Retenus(base.DemandeReservation.ListeDemandeReservation(etats, domaine),
                 [&](Cardinal demande) { return FinitAvant(base, demande, avant); });
}

// True as soon as one request qualifies; numbers that no longer exist are passed over. For the
// requester the state of the request plays no part, whereas the other role needs it to be pending.
bool EstModifiablePar(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Role role,
                      const TCardinalDynArray& demandes, Cardinal professeur, Cardinal copie) {
  return std::ranges::any_of(demandes, [&](Cardinal numero) {
    const TypeDemandeReservation* demande = base.DemandeReservation.TryGet(numero);
    if (!demande) return false;
    return role == Role::Demandeur ? EstDemandeePar(*demande, professeur, copie)
                                   : PeutRepondre(base, connecte, numero, copie);
  });
}

TCardinalDynArray FiltreDemandeModifiable(const TBaseXiCX& base, const TCardinalDynArray& demandes, const Etats& etats,
                                          Cardinal copie) {
  return Retenus(TriesSansDoublon(demandes), [&](Cardinal numero) {
    const TypeDemandeReservation& demande = base.DemandeReservation.Get(numero);
    // With 0 as the teacher, requests made by a teacher are never kept, even if the number equals
    // that of the user.
    return etats.Contient(demande.EtatDemande) && EstDemandeePar(demande, 0, copie);
  });
}

bool IlYAAuMoinsUnEtatAppartenantA(const TBaseXiCX& base, const TCardinalDynArray& demandes, const Etats& etats,
                                   Cardinal copie) {
  return !FiltreDemandeModifiable(base, demandes, etats, copie).empty();
}

}  // namespace TRequetesDemandeReservation

namespace TDemandeReservation {

// Collects who is to receive a request for these rooms: the groups and users named by the
// protection of each room, and its owner. Rooms that do not exist are passed over, so a list made
// only of such rooms yields no recipient, unlike an empty list, which yields all the groups.
TypeDestinataires DetermineListeDestinatairePourLesSalles(const TBaseXiCX& base, const TCardinalDynArray& salles) {
  TCardinalDynArray groupes, copies;
  bool tousLesGroupes = salles.empty();
  for (const Cardinal numero : salles) {
    const TypeRessource* salle = base.Ressource.TryGet(numero);
    if (!salle) continue;
    if (salle->Protection == TypeProtectionAcces::AccesLibre) {
      // A room with free access opens the request to all the groups and adds neither users nor
      // owner of its own. The loop goes on, because the users of the other rooms are still wanted.
      tousLesGroupes = true;
      continue;
    }
    Prolonger(groupes, ListeAdministresProtectionRessource(base, numero, Grp));
    Prolonger(copies, ListeAdministresProtectionRessource(base, numero, User));
    if (salle->Proprietaire != 0) copies.push_back(salle->Proprietaire);
  }
  // Replaces the groups gathered so far, which are part of the whole anyway; the users are kept.
  // Several rooms may name the same group or user, hence the removal of duplicates below.
  if (tousLesGroupes) groupes = base.CopieGroupeUtilisateur.NumerosArticles();
  return {TriesSansDoublon(std::move(groupes)), TriesSansDoublon(std::move(copies))};
}

TCardinalDynArray FiltreEstModifiablePar(const TBaseXiCX& base, const IUtilisateurConnecte& connecte,
                                         const TCardinalDynArray& demandes, Cardinal copie) {
  return Retenus(TriesSansDoublon(demandes), [&](Cardinal demande) {
    // The existence test must stay on the left, as PeutRepondre reads the request at once.
    return base.DemandeReservation.Existe(demande) && PeutRepondre(base, connecte, demande, copie);
  });
}

bool IlYAAuMoinsUnEtat(const TBaseXiCX& base, const TCardinalDynArray& demandes,
                       const TypeEnsembleEtatDemandeReservation& etats) {
  // Looks at the state alone, whoever made the request; unknown numbers count as not matching.
  return std::ranges::any_of(demandes, [&](Cardinal numero) {
    const TypeDemandeReservation* demande = base.DemandeReservation.TryGet(numero);
    return demande && etats.Contient(demande->EtatDemande);
  });
}

Cardinal GetNumeroCours(const TBaseXiCX& base, Cardinal numero) {
  const TypeDemandeReservation* demande = base.DemandeReservation.TryGet(numero);
  // An unknown request gives 0, so the caller need not test for it beforehand.
  return demande ? demande->NumeroCours : 0;
}

Cardinal DemandeDesSeances(const TBaseXiCX& base, Cardinal cours) {
  const Cardinal sienne = DemandeEnAttente(base, cours);
  // The pending request of the course itself comes first. The search among the brothers makes
  // sense only for a son that has a place, since places are compared.
  if (sienne != 0 || !base.Cours.EstFils(cours) || !base.Cours.EstPlace(cours)) return sienne;
  const TypeCours& article = base.Cours.Get(cours);
  for (const Cardinal frere : TRequetesCours::ListeFreres(base, cours)) {
    const Cardinal demande = DemandeEnAttente(base, frere);
    // A request may name one son while its weeks are spread over several. If it asks for weeks 1
    // to 10, a brother at the same place in weeks 4 and 5 belongs to it too; one in weeks 10 and
    // 11 does not, as week 11 was not asked for.
    if (demande != 0 && base.Cours.Get(frere).Place == article.Place &&
        base.DemandeReservation.Get(demande).DomaineDemande.Contient(article.DomaineCours)) {
      return demande;
    }
  }
  return 0;
}

std::vector<TypeNumeroEtGenreDemandeur> GetlisteDemandeurDeListeDemandesReservation(
    const TBaseXiCX& base, const TCardinalDynArray& demandes, const TypeEnsembleDemandeurDemandeReservation& genres) {
  std::vector<TypeNumeroEtGenreDemandeur> demandeurs;
  for (const Cardinal numero : demandes) {
    const TypeDemandeReservation* demande = base.DemandeReservation.TryGet(numero);
    if (!demande || !genres.Contient(demande->GenreDemandeur)) continue;
    // The order of the requests is kept and duplicates remain: someone who made two of them
    // appears twice.
    demandeurs.push_back({demande->NumeroDemandeur, demande->GenreDemandeur});
  }
  return demandeurs;
}

// Tells only that a place was set; whether that place lies within the grid is not checked.
bool EstUnCreneauValide(const TBaseXiCX& base, Cardinal numero) {
  const TypeDemandeReservation* demande = base.DemandeReservation.TryGet(numero);
  return demande && demande->Place != TypeDemandeReservation::kSansCreneau;
}

}  // namespace TDemandeReservation
