/*
 * Keeps the absences of each student as merged periods. Adding a period, removing one and changing
 * how one is settled are the same operation: HandleMerge checks the bounds, cuts the period around
 * the locked weeks and gives each piece to a TMergeHandler. The handler first sorts the student's
 * absences into those to destroy, rewrite or create, and writes afterwards. The other members set
 * single fields or delete articles.
 */
#include <limits>

#include "domaine/documents/lettre_type.h"
#include "domaine/documents/sms_type.h"
#include "domaine/eleves/absence_eleve.h"
#include "domaine/eleves/eleve.h"
#include "domaine/parametres/temps.h"
#include "services/articles.h"
#include "services/bilan.h"
#include "services/interfaces/eleves/absence.h"

namespace {

// Works on a copy, so the student, the settlement, the counts and the templates come along
// unchanged and the period alone is replaced.
TypeAbsenceEleve AbsenceSur(TypeAbsenceEleve absence, const TypeIntervalSemaineEtPlace& periode) {
  absence.SemaineDebut = periode.Du.Semaine;
  absence.PlaceDebut = periode.Du.Place;
  absence.SemaineFin = periode.Au.Semaine;
  absence.PlaceFin = periode.Au.Place;
  return absence;
}

// Counts add up; of each template the first one wins.
void CumulerAbsence(TypeAbsenceEleve& total, const TypeAbsenceEleve& absence) {
  using R = TypeAbsenceEleve;
  using Limites = std::numeric_limits<Integer>;
  for (const auto compteur : {&R::CompteurLettresEnvoyees, &R::CompteurSMSEnvoyes}) {
    // Added in 64 bits and then clamped: a total beyond the largest Integer stays at that limit
    // instead of overflowing.
    const std::int64_t somme = std::int64_t{total.*compteur} + absence.*compteur;
    total.*compteur = static_cast<Integer>(std::clamp<std::int64_t>(somme, Limites::min(), Limites::max()));
  }
  for (const auto modele : {&R::NumeroLettreTypeEleve, &R::NumeroLettreTypeResponsable, &R::NumeroSMSTypeEleve,
                            &R::NumeroSMSTypeResponsable}) {
    // 0 stands for no template, so it is the one value that may be replaced.
    if (total.*modele == 0) total.*modele = absence.*modele;
  }
}

// Lays one period, which has no locked week, over the absences of a student, or cuts it out of them.
class TMergeHandler {
 public:
  // `reglee`: how the new absence is settled; nothing to make none.
  TMergeHandler(TBaseXiCX& base, Cardinal eleve, const TypeIntervalSemaineEtPlace& periode, std::optional<bool> reglee)
      : FAbsences(base.AbsenceEleve),
        FGrille(base.FactoryTypeSemaineEtPlace()),
        FReglee(reglee),
        FDemandee(periode),
        FPeriode(periode),
        FNouvelle{.NumeroEleve = eleve, .Reglee = reglee.value_or(false)} {}

  // No two absences of a student end at one place: hence this order of the writes.
  void FusionnerSousPeriode() {
    // All the absences are examined before the first write, because Examiner holds references into
    // the table while it decides.
    for (const Cardinal numero : FAbsences.NumerosArticlesDEleveNumero(FNouvelle.NumeroEleve)) Examiner(numero);
    if (FReglee) FACreer.push_back(AbsenceSur(FNouvelle, FPeriode));
    DetruireArticles(FAbsences, FASupprimer);
    // Shortened before the new ones are created. If an absence on places 10 to 20 gets a new one
    // on 15 to 20, it must first shrink to 10 to 14 to free the end at 20.
    for (const auto& [numero, absence] : FAReecrire) FAbsences.ModifierCS(numero, absence);
    for (const TypeAbsenceEleve& absence : FACreer) FAbsences.Creer([&](TypeAbsenceEleve& neuve) { neuve = absence; });
  }

 private:
  void Examiner(Cardinal numero) {
    const TypeAbsenceEleve& absence = FAbsences.Get(numero);
    const TypeIntervalSemaineEtPlace sienne = absence.Periode();
    const bool chevauche = FPeriode.Chevauche(sienne);
    // An empty FReglee equals neither true nor false, so a removal joins nothing. An added period
    // joins those settled the same way that it overlaps or touches.
    const bool seJoint = FReglee == absence.Reglee && (chevauche || FGrille.SontContigus(FPeriode, sienne));
    // An absence with exactly the requested period hands over its counts and templates even if it
    // is settled differently. This is what keeps them when ModifierReglement replaces an absence
    // by itself.
    if (seJoint || sienne == FDemandee) CumulerAbsence(FNouvelle, absence);
    // A new period on places 5 to 8 next to one on 9 to 12 grows to 5 to 12.
    if (seJoint) FPeriode = {std::min(FPeriode.Du, sienne.Du), std::max(FPeriode.Au, sienne.Au)};
    // Tested after the growth, so an absence that has just been joined is contained and goes. For
    // one that was not joined the period has not moved, and chevauche still holds.
    if (FPeriode.Contient(sienne)) {
      FASupprimer.push_back(numero);
    } else if (chevauche) {
      Couper(numero, absence);
    }
  }

  // Called for an absence that overlaps the period without being contained in it, so at least one
  // end sticks out.
  void Couper(Cardinal numero, const TypeAbsenceEleve& absence) {
    const auto [debut, fin] = absence.Periode();
    TypeAbsenceEleve queue = AbsenceSur(absence, {FGrille.Avancer(FPeriode.Au), fin});
    // The period covers the beginning and, as the absence is not contained, stops before its end.
    // The tail alone remains and keeps the number of the article.
    if (FPeriode.Du < debut) {
      FAReecrire.emplace_back(numero, queue);
      return;
    }
    // When the absence is split in two, the head keeps the counts and the tail starts from zero,
    // so the same letters and messages are not counted twice.
    queue.CompteurLettresEnvoyees = queue.CompteurSMSEnvoyes = 0;
    // An absence on places 10 to 20 cut by 13 to 15 is rewritten as 10 to 12, and 16 to 20 is
    // created.
    if (FPeriode.Au < fin) FACreer.push_back(queue);
    // With no head left, the article goes; the tail has been queued above, since the period must
    // end before the absence does.
    if (FPeriode.Du == debut) {
      FASupprimer.push_back(numero);
    } else {
      FAReecrire.emplace_back(numero, AbsenceSur(absence, {debut, FGrille.Reculer(FPeriode.Du)}));
    }
  }

  TXiAbsenceEleve& FAbsences;
  const TFactoryTypeSemaineEtPlace FGrille;
  const std::optional<bool> FReglee;
  // Kept apart from FPeriode, which may already have grown when the exact match is tested.
  const TypeIntervalSemaineEtPlace FDemandee;
  TypeIntervalSemaineEtPlace FPeriode;  // grows with what it joins
  TypeAbsenceEleve FNouvelle;
  TCardinalDynArray FASupprimer;
  std::vector<std::pair<Cardinal, TypeAbsenceEleve>> FAReecrire;
  std::vector<TypeAbsenceEleve> FACreer;
};

// Returns the pieces of the period that lie in unlocked weeks, one for each run of such weeks.
// From week 3 place 4 to week 8 place 2 with week 5 locked, the pieces are week 3 place 4 to the
// last place of week 4, and week 6 place 0 to week 8 place 2.
std::vector<TypeIntervalSemaineEtPlace> DecouperSelonSemainesVerrouillees(const TypeParametresTemps& temps,
                                                                          const TypeIntervalSemaineEtPlace& periode) {
  std::vector<TypeIntervalSemaineEtPlace> morceaux;
  // A period that ends before it starts gives no piece, so HandleMerge then changes nothing.
  if (periode.Au < periode.Du) return morceaux;
  TypeDomaine ouvertes = TypeDomaine::Intervalle(periode.Du.Semaine, periode.Au.Semaine) - temps.DomaineVerrouillage;
  while (!ouvertes.EstVide()) {
    const Cardinal premiere = ouvertes.PremiereSemaine(), derniere = ouvertes.FinDeSuite(premiere);
    // The run is taken as whole weeks; the intersection restores the places at which the period
    // starts and ends.
    morceaux.push_back(TFactoryTypeSemaineEtPlace::GetIntersectionIntervals(
        periode, {{premiere, 0}, {derniere, temps.PlacesParSemaineMoins1()}}));
    ouvertes -= TypeDomaine::Intervalle(premiere, derniere);
  }
  return morceaux;
}

void HandleMerge(TBaseXiCX& base, Cardinal eleve, TypeIntervalSemaineEtPlace periode, std::optional<bool> reglee) {
  const TypeParametresTemps& temps = *base.ParametresTemps;
  for (const auto& [semaine, place] : {periode.Du, periode.Au}) {
    // Weeks count from 1 and places from 0. Both ends are checked before anything is written.
    VerifierContexte(semaine >= 1 && semaine <= TypeDomaine::kDerniereSemaine && place < temps.PlacesParSemaine);
  }
  base.Eleve.VerifierReference(eleve, false);
  for (const TypeIntervalSemaineEtPlace& morceau : DecouperSelonSemainesVerrouillees(temps, periode)) {
    TMergeHandler(base, eleve, morceau, reglee).FusionnerSousPeriode();
  }
}

// Each absence is made anew and takes in its neighbours: one that went that way is settled as it should be.
IResultat ModifierReglements(const IServiceAbsenceEleve& s, const TServiceCX& c, const TCardinalDynArray& numeros,
                             bool reglee, TypeOptionOperationTableau option) {
  const TXiAbsenceEleve& absences = c.Base.AbsenceEleve;
  // Identifiers are taken before the first change, because a merge destroys articles and their
  // numbers can no longer be relied on to find them.
  const TCardinalDynArray idents = absences.NumerosEnIdent(numeros);
  Bilan bilan = Bilan::De<TResultatBaseModificationTableauPartielle>(c, absences, option);
  for (std::size_t i = 0; i < numeros.size(); ++i) {
    bilan.Tenter(numeros[i], [&] {
      if (idents[i] == 0) throw EExceptionArticleInexistant(&absences, numeros[i]);
      // If absence A on places 1 to 4 is unsettled, B on 5 to 8 is settled and both are to be
      // settled, the turn of A absorbs B into 1 to 8. B then has no number any more and counts as
      // done, whereas an article missing from the start is an error.
      if (absences.IdentEnNumero(idents[i]) != 0) s.ModifierReglement(numeros[i], reglee);
    });
  }
  return bilan.Conclure();
}

}  // namespace

void Definir(IServiceAbsenceEleve& s, TServiceCX& c) {
  using R = TypeAbsenceEleve;
  TBaseXiCX& base = c.Base;
  TXiAbsenceEleve& absences = base.AbsenceEleve;

  s.AjouterPeriodeAbsence = [&base](Cardinal eleve, Cardinal semaineDebut, Cardinal placeDebut, Cardinal semaineFin,
                                    Cardinal placeFin, bool reglee) {
    HandleMerge(base, eleve, {{semaineDebut, placeDebut}, {semaineFin, placeFin}}, reglee);
  };
  s.SupprimerPeriodeAbsence = [&base](Cardinal eleve, Cardinal semaineDebut, Cardinal placeDebut, Cardinal semaineFin,
                                      Cardinal placeFin) {
    HandleMerge(base, eleve, {{semaineDebut, placeDebut}, {semaineFin, placeFin}}, std::nullopt);
  };
  // HandleMerge takes the student and the period by value, which it needs to do: the article they
  // come from is destroyed on the way. The absence may therefore have another number afterwards.
  s.ModifierReglement = [&](Cardinal numero, bool reglee) {
    VerifierModifiable(absences, numero);
    HandleMerge(base, absences.Get(numero).NumeroEleve, absences.Get(numero).Periode(), reglee);
  };
  s.ModifierReglementTableau = [&](const TCardinalDynArray& numeros, bool reglee, TypeOptionOperationTableau option) {
    return ModifierReglements(s, c, numeros, reglee, option);
  };

  const auto lettre = DesigneOuNul(base.LettreType), sms = DesigneOuNul(base.SMSType);
  s.ModifierLettreTypeEleve = Champ(absences, &R::NumeroLettreTypeEleve, VerifierModifiable, lettre);
  // The table form is built from the single form, which is why that one is assigned first.
  s.ModifierLettreTypeEleveTableau = c.EnTableau(s.ModifierLettreTypeEleve);
  s.ModifierLettreTypeResponsable = Champ(absences, &R::NumeroLettreTypeResponsable, VerifierModifiable, lettre);
  s.ModifierLettreTypeResponsableTableau = c.EnTableau(s.ModifierLettreTypeResponsable);
  s.ModifierSMSTypeEleve = Champ(absences, &R::NumeroSMSTypeEleve, VerifierModifiable, sms);
  s.ModifierSMSTypeEleveTableau = c.EnTableau(s.ModifierSMSTypeEleve);
  s.ModifierSMSTypeResponsable = Champ(absences, &R::NumeroSMSTypeResponsable, VerifierModifiable, sms);
  s.ModifierSMSTypeResponsableTableau = c.EnTableau(s.ModifierSMSTypeResponsable);
  s.ModifierCompteurLettresEnvoyees = Champ(absences, &R::CompteurLettresEnvoyees, VerifierModifiable);
  s.ModifierCompteurSMSEnvoyes = Champ(absences, &R::CompteurSMSEnvoyes, VerifierModifiable);
  s.Supprimer = SuppressionDArticle(absences);
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}
