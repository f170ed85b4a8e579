/*
 * Declares the table that links booking requests to their recipients, and lists the recipients of
 * a request by kind. The filter works on article numbers first; the list of recipients is then
 * built from that result, so both stay in step.
 */
#include "domaine/reservations/demande_reservation_destinataire.h"

// Layouts before 7.0.99 store the recipient differently, hence the separate reader
// AncienAdministre.
TXiDemandeReservationDestinataire::TXiDemandeReservationDestinataire(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiDemandeReservationDestinataire", "DEMRESERVATIONDESTINATAIRE")
                .champ("Ident", &R::Ident)
                .ref("NumeroDemandeReservation", &R::NumeroDemandeReservation, "TXiDemandeReservation", Nul::Interdit)
                .groupe("Destinataire", &R::Destinataire, DeclareAdministre())
                .fichier(".RSD")
                .existeDepuis({7, 0, 0})
                .avant({7, 0, 99},
                       {4, "Ident", "NumeroDemandeReservation", {37, AncienAdministre(base, &R::Destinataire)}})) {}

TCardinalDynArray TXiDemandeReservationDestinataire::ListeRelationDestinataires(
    Cardinal demande, const TypeEnsembleGenreAdministre& genres) const {
  TCardinalDynArray relations = NumerosArticlesDeDemandeReservationNumero(demande);
  // An empty set of kinds removes everything.
  std::erase_if(relations, [&](Cardinal numero) { return !genres.Contient(Get(numero).Destinataire.Genre); });
  return relations;
}

TypeTableauAdministre TXiDemandeReservationDestinataire::ListeDestinataire(
    Cardinal demande, const TypeEnsembleGenreAdministre& genres) const {
  TypeTableauAdministre destinataires;
  for (const Cardinal numero : ListeRelationDestinataires(demande, genres)) {
    // Copies the recipient, so the result does not depend on the article afterwards.
    destinataires.push_back(Get(numero).Destinataire);
  }
  return destinataires;
}
