/*
 * Stores the absences of students and finds those that touch a period, for one student or for all.
 * Overlap is decided by Chevauche on the period of each absence; the indexes only narrow down what
 * has to be tested. Records that are read while the base has a grid conversion get their places
 * converted before use.
 */
#include "domaine/eleves/absence_eleve.h"

#include "domaine/base_xi.h"

TXiAbsenceEleve::TXiAbsenceEleve(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiAbsenceEleve", ".ABE")
                .champ("Ident", &R::Ident)
                .champ("SemaineDebut", &R::SemaineDebut)
                .champ("PlaceDebut", &R::PlaceDebut)
                .champ("SemaineFin", &R::SemaineFin)
                .champ("PlaceFin", &R::PlaceFin)
                .ref("NumeroEleve", &R::NumeroEleve, "TXiEleve", Nul::Interdit)
                .champ("Reglee", &R::Reglee)
                .ref("NumeroLettreTypeEleve", &R::NumeroLettreTypeEleve, "TXiLettreTypeCX", Nul::Autorise)
                .ref("NumeroLettreTypeResponsable", &R::NumeroLettreTypeResponsable, "TXiLettreTypeCX", Nul::Autorise)
                .ref("NumeroSMSTypeEleve", &R::NumeroSMSTypeEleve, "TXiSMSTypeCX", Nul::Autorise)
                .ref("NumeroSMSTypeResponsable", &R::NumeroSMSTypeResponsable, "TXiSMSTypeCX", Nul::Autorise)
                .champ("CompteurLettresEnvoyees", &R::CompteurLettresEnvoyees)
                .champ("CompteurSMSEnvoyes", &R::CompteurSMSEnvoyes)
                .existeDepuis({8, 0, 0})) {}

TCardinalDynArray TXiAbsenceEleve::NumerosAbsenceEleveParEleveEtPeriode(Cardinal eleve,
                                                                        const TypeIntervalSemaineEtPlace& p) const {
  // The list comes in order of the end of the absences, and erase_if keeps that order.
  TCardinalDynArray absences = NumerosArticlesDEleveNumero(eleve);
  std::erase_if(absences, [&](Cardinal numero) { return !Get(numero).Periode().Chevauche(p); });
  return absences;
}

// Walks the absences by their end, starting at the first that ends at or after the start of the
// period, since an earlier one cannot overlap. For a period from week 10, place 5, an absence
// ending at place 4 of that week is passed over, one ending at place 5 is tested.
TCardinalDynArray TXiAbsenceEleve::NumerosAbsenceEleveSurPeriode(const TypeIntervalSemaineEtPlace& periode) const {
  const TIndexComparaison& parFin = FIndexParPlaceFin.Ordre();
  const R cle{.SemaineFin = periode.Du.Semaine, .PlaceFin = periode.Du.Place};
  TCardinalDynArray absences;
  // The last rank is NombreArticles() itself, hence <=. The loop cannot stop at the first absence
  // that starts too late: for a period in week 10, one within week 12 fails, but the next may run
  // from week 9 to week 14.
  for (Cardinal rang = parFin.RangArticle(&cle, 0, 0); rang <= parFin.NombreArticles(); ++rang) {
    const Cardinal numero = parFin.NumeroDuRang(rang);
    if (Get(numero).Periode().Chevauche(periode)) absences.push_back(numero);
  }
  return absences;
}

bool TXiAbsenceEleve::AuMoinsUneAbsenceRefereLaLettreTypeNumero(Cardinal lettre) const {
  // The letter may be used for the student or for the responsible person; the second list is built
  // only when the first is empty.
  return !NumerosArticlesDeLettreTypeEleveNumero(lettre).empty() ||
         !NumerosArticlesDeLettreTypeResponsableNumero(lettre).empty();
}

bool TXiAbsenceEleve::AuMoinsUneAbsenceRefereLeSMSTypeNumero(Cardinal sms) const {
  return !NumerosArticlesDeSMSTypeEleveNumero(sms).empty() || !NumerosArticlesDeSMSTypeResponsableNumero(sms).empty();
}

void TXiAbsenceEleve::ApresLecture(R& a, ContexteLecture&) const {
  // Without a conversion the places stay as read; the null test has to come first. An interval
  // that cannot be converted ends in an exception, so it is not kept with places of the old grid.
  if (FBase.ConversionGrille && !FBase.ConversionGrille->ConvertirIntervalleAncienneGrille(a.SemaineDebut, a.PlaceDebut,
                                                                                           a.SemaineFin, a.PlaceFin)) {
    throw std::out_of_range("Absence hors grille");
  }
}
