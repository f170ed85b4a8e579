/*
 * Declares the table of booking requests, reads its older file layouts and selects requests by
 * state and weeks. The list methods differ only in where they get their candidates: the index on
 * EstExtrait, the whole table or the index on the requester; all then pass through Retenir. The
 * course list and the waiting count work on numbers the caller supplies, such as the result of one
 * of these lists. On reading, durations and places are adapted if the base has a grid conversion.
 */
#include "domaine/reservations/demande_reservation.h"

#include <set>

#include "domaine/base_xi.h"
#include "domaine/droits/copie_utilisateur.h"
#include "types/temps/dates.h"

namespace {

// Whoever answered, by his login: what stands there for the other requests means nothing.
auto LireTraiteePar(TXiCopieUtilisateur& copies) {
  // EtatDemande must be read before these bytes, as it is in the old field list below. The copies
  // are held by reference, so the table must outlive the returned function.
  return [&copies](TypeDemandeReservation& demande, std::string_view octets, ContexteLecture&) {
    const bool repondue = demande.EtatDemande == tdrDemandeValidee || demande.EtatDemande == tdrDemandeRefusee;
    // For a request still waiting or cancelled, TraiteePar is left as it was.
    if (repondue) demande.TraiteePar = copies.CopieUtilisateurDeLoginCrypte(octets);
  };
}

}  // namespace

// The list of tables after GenreDemandeur follows the enumeration: ddrProfesseur, 0, leads to
// TXiRessource and ddrUtilisateur, 1, to TXiCopieUtilisateur. Layouts before 8.0.5 do not have
// that field; the record's default is ddrProfesseur. The list for layouts before 7.0.99 gives the
// order of the fields in the file, so its entries must not be rearranged.
TXiDemandeReservation::TXiDemandeReservation(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiDemandeReservation", "DEMRESERVATION")
                      .champ("Ident", &R::Ident)
                      .champ("DureeDemande", &R::DureeDemande)
                      .champ("GenreDemandeur", &R::GenreDemandeur)
                      .refGenre("NumeroDemandeur", &R::NumeroDemandeur, "GenreDemandeur",
                                {"TXiRessource", "TXiCopieUtilisateur"}, Nul::Interdit)
                      .champ("DomaineDemande", &R::DomaineDemande)
                      .ref("NumeroTypologie", &R::NumeroTypologie, "TXiTypologieCours", Nul::Autorise)
                      .ref("NumeroMatiere", &R::NumeroMatiere, "TXiMatiere", Nul::Autorise)
                      .champ("Effectif", &R::Effectif)
                      .ref("NumeroSite", &R::NumeroSite, "TXiSite", Nul::Autorise)
                      .ref("NumeroCalendrier", &R::NumeroCalendrier, "TXiCalendrier", Nul::Autorise)
                      .champ("PeriodeCalendrier", &R::PeriodeCalendrier)
                      .champ("Place", &R::Place)
                      .champ("EtatLorsDemande", &R::EtatLorsDemande)
                      .champ("DateDemande", &R::DateDemande)
                      .champ("EtatDemande", &R::EtatDemande)
                      .champ("DateReponse", &R::DateReponse)
                      .ref("TraiteePar", &R::TraiteePar, "TXiCopieUtilisateur", Nul::Autorise, kMuette)
                      .ref("NumeroCours", &R::NumeroCours, "TXiCours", Nul::Autorise)
                      .champ("CommentaireDemandeur", &R::CommentaireDemandeur)
                      .champ("MotifTransfert", &R::MotifTransfert)
                      .ref("TransfererPar", &R::TransfererPar, "TXiCopieUtilisateur", Nul::NonDeclare, kMuette)
                      .champ("EstExtrait", &R::EstExtrait)
                      .enMemoire()
                      .fichier(".RSA")
                      .existeDepuis({7, 0, 0})
                      .avant({7, 0, 99}, {4,
                                          "Ident",
                                          "NumeroDemandeur",
                                          "DureeDemande",
                                          "DomaineDemande",
                                          "NumeroTypologie",
                                          "NumeroMatiere",
                                          "Effectif",
                                          "NumeroSite",
                                          "Place",
                                          "EtatLorsDemande",
                                          "DateDemande",
                                          "EtatDemande",
                                          "DateReponse",
                                          {36, LireTraiteePar(base.CopieUtilisateur)},
                                          "NumeroCours"})
                      .avantSans({8, 0, 5}, {"GenreDemandeur"})) {}

// Every field returns to its default, so the request is waiting, has no course and counts as
// extracted; only the date is then set.
void TXiDemandeReservation::InitialiserArticle(R& demande) const {
  demande = R();
  demande.DateDemande = Maintenant();
}

void TXiDemandeReservation::ApresLecture(R& demande, ContexteLecture&) const {
  // Without a grid conversion, the values read are already right.
  if (!FBase.ConversionGrille) return;
  const TConversionGrille& conversion = *FBase.ConversionGrille;
  // The duration comes first because the place is converted with the new duration, not the one
  // read.
  demande.DureeDemande = conversion.Duree(demande.DureeDemande);
  // kSansCreneau is a marker and not a place, so it must not go through the conversion.
  if (demande.Place == R::kSansCreneau) return;
  // A place with no counterpart in the new grid leaves the request without a slot; its duration
  // stays converted.
  demande.Place = conversion.Place(demande.Place, demande.DureeDemande).value_or(R::kSansCreneau);
}

TCardinalDynArray TXiDemandeReservation::ListeDemandeReservation(bool estExtrait,
                                                                 const TypeEnsembleEtatDemandeReservation& etats,
                                                                 TypeDomaine domaine) const {
  return Retenir(FIndexParExtrait.Lister(estExtrait), etats, domaine);
}

TCardinalDynArray TXiDemandeReservation::ListeDemandeReservation(const TypeEnsembleEtatDemandeReservation& etats,
                                                                 TypeDomaine domaine) const {
  return Retenir(NumerosArticles(), etats, domaine);
}

TCardinalDynArray TXiDemandeReservation::ListeDemandeReservationParDemandeur(
    TypeDemandeurDemandeReservation genre, Cardinal numero, const TypeEnsembleEtatDemandeReservation& etats,
    TypeDomaine domaine) const {
  // The search takes the number before the kind, the reverse of this method's parameters.
  return Retenir(NumerosArticlesDeDemandeurNumeroEtGenre(numero, genre), etats, domaine);
}

// Works on its own copy of the list and keeps the order of what remains. An empty set of states or
// an empty domain retains nothing.
TCardinalDynArray TXiDemandeReservation::Retenir(TCardinalDynArray demandes,
                                                 const TypeEnsembleEtatDemandeReservation& etats,
                                                 TypeDomaine domaine) const {
  std::erase_if(demandes, [&](Cardinal numero) {
    const R& demande = Get(numero);
    // One common week is enough: a request for weeks 3 to 5 is kept for a domain of 5 to 8, but
    // not for 6 to 8.
    return !etats.Contient(demande.EtatDemande) || (demande.DomaineDemande & domaine).EstVide();
  });
  return demandes;
}

TCardinalDynArray TXiDemandeReservation::ListeCoursDeDemandeReservation(const TCardinalDynArray& demandes) const {
  // The set sorts the courses and drops duplicates: 7, 0, 3, 7 ends as 3, 7.
  std::set<Cardinal> cours;
  for (const Cardinal numero : demandes) cours.insert(Get(numero).NumeroCours);
  // 0 stands for a request without a course.
  cours.erase(0);
  return {cours.begin(), cours.end()};
}

Cardinal TXiDemandeReservation::NombreDemandeEnAttente(const TCardinalDynArray& demandes, bool avecCours,
                                                       bool sansCours) const {
  return static_cast<Cardinal>(std::count_if(demandes.begin(), demandes.end(), [&](Cardinal numero) {
    const R& demande = Get(numero);
    // `avecCours` outweighs `sansCours`. With two waiting requests, one of which has a course, the
    // count is 2 with `avecCours`, 1 with `sansCours` alone and 0 with neither.
    return demande.EtatDemande == tdrDemandeAttente && (avecCours || (sansCours && demande.NumeroCours == 0));
  }));
}
