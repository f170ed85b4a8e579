#pragma once

#include "domaine/calendrier.h"

enum TypeEtatDemandeReservation : std::uint8_t {
  tdrDemandeAttente,
  tdrDemandeAnnulee,
  tdrDemandeValidee,
  tdrDemandeRefusee,
};
enum TypeEtatLorsDemande : std::uint8_t { eld_Libre, eld_Problemes };
enum TypeDemandeurDemandeReservation : std::uint8_t { ddrProfesseur, ddrUtilisateur };

// Somebody asks for rooms or other resources.
struct TypeDemandeReservation {
  static constexpr Cardinal kSansCreneau = 0xFFFFFFFF;

  Cardinal Ident = 0;
  TypeDemandeurDemandeReservation GenreDemandeur = ddrProfesseur;
  Cardinal NumeroDemandeur = 0;  // a teacher, or a user copy
  Cardinal DureeDemande = 0;     // in places
  TypeDomaine DomaineDemande;
  Cardinal NumeroTypologie = 0, NumeroMatiere = 0, Effectif = 0, NumeroSite = 0, NumeroCalendrier = 0;
  TypeGenreCalendrier PeriodeCalendrier = P1;
  Cardinal Place = 0;  // in the week, or kSansCreneau
  TypeEtatLorsDemande EtatLorsDemande = eld_Libre;
  TDateTime DateDemande;
  TypeEtatDemandeReservation EtatDemande = tdrDemandeAttente;
  TDateTime DateReponse;
  Cardinal TraiteePar = 0;   // a user copy
  Cardinal NumeroCours = 0;  // the course made for it
  std::string CommentaireDemandeur, MotifTransfert;
  Cardinal TransfererPar = 0;  // a user copy
  bool EstExtrait = true;
};

class TXiDemandeReservation : public TXiCX<TypeDemandeReservation> {
 public:
  explicit TXiDemandeReservation(TBaseXiCX& base);

  TCardinalDynArray NumerosArticlesDeCoursNumero(Cardinal cours) const { return Lister(4, cours); }
};
