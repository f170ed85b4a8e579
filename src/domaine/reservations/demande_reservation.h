#pragma once

#include "domaine/temps/calendrier.h"
#include "fondation/valeurs/ensemble_de.h"

enum TypeEtatDemandeReservation : std::uint8_t {
  tdrDemandeAttente,
  tdrDemandeAnnulee,
  tdrDemandeValidee,
  tdrDemandeRefusee,
};
using TypeEnsembleEtatDemandeReservation = EnsembleDe<TypeEtatDemandeReservation>;
enum TypeEtatLorsDemande : std::uint8_t { eld_Libre, eld_Problemes };
enum TypeDemandeurDemandeReservation : std::uint8_t { ddrProfesseur, ddrUtilisateur };
using TypeEnsembleDemandeurDemandeReservation = EnsembleDe<TypeDemandeurDemandeReservation>;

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

  TCardinalDynArray NumerosArticlesDeDemandeurNumeroEtGenre(Cardinal numero,
                                                            TypeDemandeurDemandeReservation genre) const {
    return FIndexParDemandeur.Lister(genre, numero);
  }
  TCardinalDynArray NumerosArticlesDeCoursNumero(Cardinal cours) const { return FIndexParCours.Lister(cours); }
  TCardinalDynArray NumerosArticlesDeMatiereNumero(Cardinal matiere) const { return FIndexParMatiere.Lister(matiere); }
  bool IlExisteAuMoinsUneMatiere(Cardinal matiere) const { return FIndexParMatiere.Trouver(matiere) != 0; }
  // By the index of the reference; 0 goes through the whole table.
  TCardinalDynArray NumerosArticlesDeCalendrierNumero(Cardinal n) const { return Filtrer(&R::NumeroCalendrier, n); }
  TCardinalDynArray NumerosArticlesDeTraiteeParNumero(Cardinal n) const { return Filtrer(&R::TraiteePar, n); }
  TCardinalDynArray NumerosArticlesDeSiteNumero(Cardinal n) const { return Filtrer(&R::NumeroSite, n); }
  TCardinalDynArray NumerosArticlesDeTypologieNumero(Cardinal n) const { return Filtrer(&R::NumeroTypologie, n); }

  // The requests in one of these states for some of these weeks, ascending.
  TCardinalDynArray ListeDemandeReservation(bool estExtrait, const TypeEnsembleEtatDemandeReservation& etats,
                                            TypeDomaine domaine) const;
  TCardinalDynArray ListeDemandeReservation(const TypeEnsembleEtatDemandeReservation& etats, TypeDomaine domaine) const;
  TCardinalDynArray ListeDemandeReservationParDemandeur(TypeDemandeurDemandeReservation genre, Cardinal numero,
                                                        const TypeEnsembleEtatDemandeReservation& etats,
                                                        TypeDomaine domaine) const;

  // These throw for a number without article.
  TCardinalDynArray ListeCoursDeDemandeReservation(const TCardinalDynArray& demandes) const;  // ascending
  // How many of them wait: all of them `avecCours`, else those without a course when `sansCours`.
  Cardinal NombreDemandeEnAttente(const TCardinalDynArray& demandes, bool avecCours, bool sansCours) const;

  void InitialiserArticle(R& demande) const override;

  IndexMultiple<&R::EstExtrait> FIndexParExtrait{*this};
  IndexMultiple<&R::GenreDemandeur, &R::NumeroDemandeur> FIndexParDemandeur{*this};
  IndexMultiple<&R::NumeroCours> FIndexParCours{*this};
  IndexMultiple<&R::NumeroMatiere> FIndexParMatiere{*this};

 protected:
  void ApresLecture(R& demande, ContexteLecture& contexte) const override;

 private:
  TCardinalDynArray Retenir(TCardinalDynArray demandes, const TypeEnsembleEtatDemandeReservation& etats,
                            TypeDomaine domaine) const;
};
