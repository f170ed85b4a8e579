/*
 * Writes the page of a teacher's booking requests as XML elements. CreerPageDemandesReservation
 * fetches the requests of the teacher that the call names and passes those that the filter keeps
 * to CreerDemande, which writes one "Demande" element with its scalars, its period, its resources
 * and its room families. An Xml::Element stays open as long as its variable lives, so whatever the
 * helpers write in the meantime becomes its content. Nothing is changed in the base.
 */
#include "application/langues/traductions.h"
#include "domaine/base_xi.h"
#include "domaine/reservations/demande_reservation_ressource.h"
#include "domaine/reservations/demande_reservation_sous_famille.h"
#include "publication/salles/reservation.h"
#include "publication/vocabulaire/http_serialiser.h"
#include "publication/vocabulaire/liste_sans_doublon.h"
#include "regles/numeros.h"
#include "regles/planning/demandes.h"
#include "regles/ressources/familles.h"
#include "regles/ressources/ressources.h"

namespace {

constexpr Texte RS_AucuneDemandeSaisie{"SupHttp.Message.AucuneDemandeSaisie", "Aucune demande n'a été saisie."};

// "L1 : gr2"
std::string StrRessourceAvecMere(const TBaseXiCX& base, Num<TypeRessource> ressource) {
  // No prefix when there is no mother (0) or when the resource is its own mother, which would
  // otherwise read "L1 : L1".
  const Num<TypeRessource> mere = TRequetesRessources::NumeroMere(base, ressource);
  return (mere != 0 && mere != ressource ? mere.Libelle(base) + " : " : "") + ressource.Libelle(base);
}

// G tells whether the resource was free when it was asked for.
void CreerRessourcesDeDemande(Appel& a, std::string_view nom, Cardinal demande, const TypeListeGenreRessource& genres) {
  // The nesting fixes the order of the elements: by kind as the caller lists them, then the
  // resources that were free, then those with problems. One query per pair is what lets G carry
  // the state.
  for (const TypeGenreRessource genre : genres) {
    for (const TypeEtatRessourceDemande etat : {erd_InitialLibre, erd_InitialProblemes}) {
      for (const Num<TypeRessource> ressource :
           TRequetesDemandeReservation::ListeRessource(a.base, demande, {genre}, {etat})) {
        a.x.CreerCategorie(nom, {.G = etat,
                                 .N = ressource.Ident(a.base),
                                 .P = ressource.Rang(a.base),
                                 .L = StrRessourceAvecMere(a.base, ressource)});
      }
    }
  }
}

void CreerFamillesDeDemande(Appel& a, Cardinal demande) {
  // Only sub-families are read for a request; the families are derived from them here, so a family
  // without a requested sub-family does not appear.
  const TCardinalDynArray sousFamilles =
      a.base.DemandeReservationSousFamille.NumerosSousFamillesDeDemandeReservationNumero(demande);
  const auto familleDe = [&](Cardinal sousFamille) { return FamilleDeSousFamille(a.base, sousFamille); };
  // Several sub-families may share a family, hence the removal of duplicates. With sub-families 5,
  // 6 and 9, where 5 and 9 belong to family 2 and 6 to family 3, two elements come out: family 2
  // with 5 and 9, family 3 with 6.
  for (const Num<TypeFamille> famille : SansDoublon(Convertis(sousFamilles, familleDe))) {
    const Xml::Element element(a.x, "Famille", {.N = famille.Ident(a.base), .L = famille.Libelle(a.base)});
    for (const Cardinal sousFamille : sousFamilles) {
      if (familleDe(sousFamille) != famille) continue;
      THttpSerialiser::CreerArticle<TypeSousFamille>(a, "SousFamille", sousFamille);
    }
  }
}

void CreerPeriodeDeDemande(Appel& a, const TypeDemandeReservation& demande) {
  const Num<TypeCalendrier> numero = demande.NumeroCalendrier;
  const TypeCalendrier* calendrier = a.base.Calendrier.TryGet(numero);
  // A request whose calendar no longer exists still gets its "Periode" element, with an empty
  // label. When the calendar exists, at() throws if the period lies outside its labels instead of
  // reading past them.
  const std::string libelle =
      calendrier ? numero.Libelle(a.base) + '>' + calendrier->LibPeriodes.at(demande.PeriodeCalendrier) : "";
  a.x.CreerCategorie("Periode", {.G = demande.PeriodeCalendrier, .N = numero.Ident(a.base), .L = libelle});
}

void CreerDemande(Appel& a, Num<TypeDemandeReservation> numero) {
  using enum TypeGenreRessource;
  // Get, not TryGet: the caller must pass the number of an existing request, as the list in
  // CreerPageDemandesReservation does.
  const TypeDemandeReservation& demande = a.base.DemandeReservation.Get(numero);
  // G is the state at the time of the request; the present state follows as "Etat". The two may
  // differ.
  const Xml::Element element(a.x, "Demande",
                             {.G = demande.EtatLorsDemande, .N = numero.Ident(a.base), .L = numero.Libelle(a.base)});
  a.x.CreerCardinal("Etat", demande.EtatDemande);
  // The rule is asked as "is valid" and sent negated: true means that the slot does not fit.
  a.x.CreerBoolean("HorsGrille", !TDemandeReservation::EstUnCreneauValide(a.base, numero));
  a.x.CreerDateTime("DateDemande", demande.DateDemande);
  a.x.CreerDateTime("DateReponse", demande.DateReponse);
  a.x.CreerCardinal("Duree", demande.DureeDemande);
  CreerPeriodeDeDemande(a, demande);
  a.x.CreerDomaine("Domaine", demande.DomaineDemande);
  a.x.CreerString("Commentaire", demande.CommentaireDemandeur);
  a.x.CreerCardinal("Place", demande.Place);
  THttpSerialiser::CreerArticle<TypeMatiere>(a, "Matiere", demande.NumeroMatiere);
  a.x.CreerCardinal("Capacite", demande.Effectif);
  THttpSerialiser::CreerArticle<TypeSite>(a, "Site", demande.NumeroSite);
  THttpSerialiser::CreerArticle<TypeTypologieCours>(a, "Typologie", demande.NumeroTypologie);
  CreerRessourcesDeDemande(a, "Enseignant", numero, {Professeur});
  // The three kinds of public share one element name, and G holds the state, so the kind itself is
  // not sent.
  CreerRessourcesDeDemande(a, "Promotion", numero, {Classe, TD, Option});
  CreerRessourcesDeDemande(a, "Salle", numero, {Salle});
  CreerFamillesDeDemande(a, numero);
}

}  // namespace

void CreerPageDemandesReservation(Appel& a) {
  // All bits are set in the mask of states and the domain is complete, so neither the state nor
  // the week narrows the list.
  const TCardinalDynArray demandes = a.base.DemandeReservation.ListeDemandeReservationParDemandeur(
      ddrProfesseur, a.GetNumero<TypeRessource>("Professeur"), TypeEnsembleEtatDemandeReservation(~Cardinal{0}),
      TypeDomaine::Complet());
  // Without a request the answer is the message alone, with no "ListeDemandes" element.
  if (demandes.empty()) return a.x.CreerString("Message", RS_AucuneDemandeSaisie());
  // 0 keeps the whole list. Another number only selects within this teacher's own requests: one
  // that is not among them leaves "ListeDemandes" empty.
  const Cardinal filtre = a.GetNumero<TypeDemandeReservation>("Cours");
  const Xml::Element liste(a.x, "ListeDemandes");
  for (const Cardinal demande : demandes) {
    if (filtre == 0 || demande == filtre) CreerDemande(a, demande);
  }
}
