/*
 * Records who is to answer each booking request and searches these links from the request, from
 * the recipient or from both. A recipient is identified by its kind together with its number, so
 * the indexes on recipients reach into the nested record for both columns. Adding a link for a
 * pair already present would clash with the unique index.
 */
#pragma once

#include "domaine/droits/administre.h"
#include "domaine/table.h"

using TypeTableauAdministre = std::vector<TypeAdministre>;
using TypeEnsembleGenreAdministre = EnsembleDe<TypeGenreAdministre>;

// A user or a group of users who is to answer a booking request.
struct TypeDemandeReservationDestinataire {
  Cardinal Ident = 0, NumeroDemandeReservation = 0;
  // Genre and NumeroAdministre only make sense together: the same number under two kinds means two
  // recipients.
  TypeAdministre Destinataire;
};

class TXiDemandeReservationDestinataire : public TXiCX<TypeDemandeReservationDestinataire> {
 public:
  explicit TXiDemandeReservationDestinataire(TBaseXiCX& base);

  TCardinalDynArray NumerosArticlesDeDemandeReservationNumero(Cardinal demande) const {
    return FIndexParNumeroDemande.Lister(demande);
  }
  TCardinalDynArray NumerosArticlesDeDestinataire(const TypeAdministre& destinataire) const {
    return FIndexParDestinataire.Lister(destinataire.Genre, destinataire.NumeroAdministre);
  }
  // Same search as above, for callers holding the number and the kind separately.
  TCardinalDynArray NumerosArticlesDAdministreDestinataireNumeroEtGenre(Cardinal numero,
                                                                        TypeGenreAdministre genre) const {
    return NumerosArticlesDeDestinataire({genre, numero});
  }
  Cardinal NumeroArticleDeDestinataireEtNumeroDemande(const TypeAdministre& destinataire, Cardinal demande) const {
    return FIndexParDestinataireEtNumeroDemande.Trouver(destinataire.Genre, destinataire.NumeroAdministre, demande);
  }
  // Same search as NumeroArticleDeDestinataireEtNumeroDemande with the arguments the other way
  // round.
  Cardinal NumeroRelationDestinataires(Cardinal demande, const TypeAdministre& destinataire) const {
    return NumeroArticleDeDestinataireEtNumeroDemande(destinataire, demande);
  }

  // Those of some kinds: their articles, or themselves in the same order.
  TCardinalDynArray ListeRelationDestinataires(Cardinal demande, const TypeEnsembleGenreAdministre& genres) const;
  TypeTableauAdministre ListeDestinataire(Cardinal demande, const TypeEnsembleGenreAdministre& genres) const;

  IndexMultiple<&R::NumeroDemandeReservation> FIndexParNumeroDemande{*this};
  // One recipient appears at most once per request, but may serve several requests.
  IndexUnique<Dans<&R::Destinataire, &TypeAdministre::Genre>, Dans<&R::Destinataire, &TypeAdministre::NumeroAdministre>,
              &R::NumeroDemandeReservation>
      FIndexParDestinataireEtNumeroDemande{*this};
  // Not unique, since one recipient has an article for each of its requests.
  IndexMultiple<Dans<&R::Destinataire, &TypeAdministre::Genre>,
                Dans<&R::Destinataire, &TypeAdministre::NumeroAdministre>>
      FIndexParDestinataire{*this};
};
