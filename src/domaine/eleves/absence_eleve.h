/*
 * Defines an absence as an interval of weeks and places, with the letters and messages that tell
 * of it, and the table that searches them. Searches by student or by end use indexes, while those
 * by letter or message model filter on the field. The end of an absence, not its start, identifies
 * it for a student.
 */
#pragma once

#include "domaine/table.h"
#include "domaine/temps/semaine_et_place.h"

// A student was not there from one place of the year to another, both included.
struct TypeAbsenceEleve {
  Cardinal Ident = 0;
  Cardinal SemaineDebut = 0, PlaceDebut = 0;
  Cardinal SemaineFin = 0, PlaceFin = 0;
  Cardinal NumeroEleve = 0;
  bool Reglee = false;
  Cardinal NumeroLettreTypeEleve = 0, NumeroLettreTypeResponsable = 0;  // to tell of it
  Cardinal NumeroSMSTypeEleve = 0, NumeroSMSTypeResponsable = 0;
  Integer CompteurLettresEnvoyees = 0, CompteurSMSEnvoyes = 0;

  // Pairs each week with its place, for the overlap tests of the table.
  TypeIntervalSemaineEtPlace Periode() const { return {{SemaineDebut, PlaceDebut}, {SemaineFin, PlaceFin}}; }
};

// How much teaching was missed.
struct TSommaireAbsenceEleve {
  // An amount of time, not a date.
  TDateTime HCours;
  TDateTime HOblig;  // where the roll is called
};

class TXiAbsenceEleve : public TXiCX<TypeAbsenceEleve> {
 public:
  explicit TXiAbsenceEleve(TBaseXiCX& base);

  // The week and place must be those of the end: an absence from place 2 to place 6 of week 3 is
  // found with 3 and 6, not with 3 and 4.
  Cardinal NumeroArticleDEleveSemaineEtPlaceFin(Cardinal eleve, Cardinal semaine, Cardinal place) const {
    return FIndexParEleveSemaineEtPlaceFin.Trouver(eleve, semaine, place);
  }
  // By the end of the absences, as the two below.
  TCardinalDynArray NumerosArticlesDEleveNumero(Cardinal eleve) const {
    return FIndexParEleveSemaineEtPlaceFin.Lister(eleve);
  }
  TCardinalDynArray NumerosAbsenceEleveParEleveEtPeriode(Cardinal eleve, const TypeIntervalSemaineEtPlace& p) const;
  TCardinalDynArray NumerosAbsenceEleveSurPeriode(const TypeIntervalSemaineEtPlace& periode) const;

  TCardinalDynArray NumerosArticlesDeLettreTypeEleveNumero(Cardinal n) const {
    return Filtrer(&R::NumeroLettreTypeEleve, n);
  }
  TCardinalDynArray NumerosArticlesDeLettreTypeResponsableNumero(Cardinal n) const {
    return Filtrer(&R::NumeroLettreTypeResponsable, n);
  }
  TCardinalDynArray NumerosArticlesDeSMSTypeEleveNumero(Cardinal n) const { return Filtrer(&R::NumeroSMSTypeEleve, n); }
  TCardinalDynArray NumerosArticlesDeSMSTypeResponsableNumero(Cardinal n) const {
    return Filtrer(&R::NumeroSMSTypeResponsable, n);
  }
  bool AuMoinsUneAbsenceRefereLaLettreTypeNumero(Cardinal lettre) const;
  bool AuMoinsUneAbsenceRefereLeSMSTypeNumero(Cardinal sms) const;

  // Two absences of one student cannot end at the same place. With the student alone as key, it
  // also lists his absences in order of their end.
  IndexUnique<&R::NumeroEleve, &R::SemaineFin, &R::PlaceFin> FIndexParEleveSemaineEtPlaceFin{*this};
  IndexMultiple<&R::SemaineDebut, &R::PlaceDebut> FIndexParPlaceDebut{*this};
  // The order that NumerosAbsenceEleveSurPeriode walks through: changing these keys would break
  // its choice of a first rank.
  IndexMultiple<&R::SemaineFin, &R::PlaceFin> FIndexParPlaceFin{*this};

 protected:
  void ApresLecture(R& absence, ContexteLecture& contexte) const override;
};
