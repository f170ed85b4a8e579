/*
 * Adds up how many grid places a student's absences took from the courses of each subject.
 * Initialiser crosses the absences of a period with the student's placed courses and fills
 * FMatieres, one row per subject with its period totals. CalculerAbsencesActives then derives the
 * totals of the active absences, the texts and the visibility of the rows, and Trier builds
 * FVisibles, the sorted pointers into FMatieres that the caller reads. SetAbsencesActives and
 * SetColTri rerun just the later stages, so the courses are not searched again.
 */
#include "domaine/eleves/absence_eleve_matiere.h"

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/eleves/absence_eleve.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/parametres/temps.h"
#include "domaine/temps/duree_places.h"
#include "plateforme/textes.h"

using Ligne = TypeAffichageListeAbsenceEleveMatiere;

void TAffichageListeAbsenceEleveMatiere::Initialiser(Cardinal eleve, const TypeIntervalSemaineEtPlace& periode,
                                                     Cardinal paramsAffMatiere) {
  FParamsAffMatiere = paramsAffMatiere;
  FVisibles.clear();  // it points into the subjects, and what follows may throw
  FMatieres.clear();
  FListeAbsences = FBase.AbsenceEleve.NumerosAbsenceEleveParEleveEtPeriode(eleve, periode);
  if (!FListeAbsences.empty()) {
    const std::vector<TypeCoursSuivi> suivis = CoursDeLEleve(eleve);
    for (const Cardinal absence : FListeAbsences) AjouterAbsence(absence, periode, suivis);
  }
  // Active absences set earlier are kept and applied to the new rows.
  CalculerAbsencesActives();
}

void TAffichageListeAbsenceEleveMatiere::SetAbsencesActives(TCardinalDynArray absences, bool toutExtraire) {
  FAbsencesActives = std::move(absences);
  FToutExtraire = toutExtraire;
  CalculerAbsencesActives();
}

void TAffichageListeAbsenceEleveMatiere::SetColTri(TypeColonneAbsenceEleveMatiere colTri) {
  FColTri = colTri;
  Trier();
}

// The placed courses of his classes, TDs and options, each with the weeks in which that resource attends it. One that
// he meets through two of them counts twice.
std::vector<TAffichageListeAbsenceEleveMatiere::TypeCoursSuivi> TAffichageListeAbsenceEleveMatiere::CoursDeLEleve(
    Cardinal eleve) const {
  std::vector<TypeCoursSuivi> suivis;
  for (const Cardinal ressource : FBase.RelationRessourceEleve.NumerosArticlesClassesTdsEtOptionsDEleveNumero(eleve)) {
    // Merging below stops at the courses of the resource at hand, so a course met through two
    // resources keeps two entries.
    const std::size_t premier = suivis.size();
    for (const Cardinal numero : FBase.RelationCours.RelationsDeRessource(ressource)) {
      const TypeRelationCours& relation = FBase.RelationCours.Get(numero);
      const TypeCours* cours = FBase.Cours.TryGet(relation.NumeroCours);
      if (!cours || cours->EstPere() || !cours->EstPlace()) continue;
      // Relations to the same course are merged when they follow each other, so weeks they share
      // count once.
      if (suivis.size() == premier || suivis.back().cours != cours) suivis.push_back({cours, {}});
      suivis.back().semaines |= relation.DomaineRelation & cours->DomaineCours;
    }
  }
  return suivis;
}

void TAffichageListeAbsenceEleveMatiere::AjouterAbsence(Cardinal numero, const TypeIntervalSemaineEtPlace& periode,
                                                        const std::vector<TypeCoursSuivi>& suivis) {
  const TypeIntervalSemaineEtPlace manque =
      TFactoryTypeSemaineEtPlace::GetIntersectionIntervals(FBase.AbsenceEleve.Get(numero).Periode(), periode);
  const Cardinal parSemaine = FBase.ParametresTemps->PlacesParSemaine;
  for (const Cardinal semaine : TypeDomaine::Intervalle(manque.Du.Semaine, manque.Au.Semaine)) {
    // Places run from debut up to but not including fin. With 100 places a week, an absence from
    // week 3 place 90 to week 4 place 9 gives 90 to 100, then 0 to 10. The end place is itself
    // missed, hence the + 1, applied after the cap to the last place of the week.
    const Cardinal debut = semaine == manque.Du.Semaine ? manque.Du.Place : 0;
    const Cardinal fin = semaine == manque.Au.Semaine ? std::min(manque.Au.Place, parSemaine - 1) + 1 : parSemaine;
    for (const auto& [cours, semaines] : suivis) {
      // With debut 0 and fin 10, a course at place 8 lasting 4 loses 10 - 8 = 2 places. The
      // lengths are unsigned, so the subtraction waits until premiere < suivante holds.
      const Cardinal premiere = std::max(debut, cours->Place), suivante = std::min(fin, cours->Place + cours->Duree);
      if (semaines.Contient(semaine) && premiere < suivante) AjouterDuree(*cours, numero, suivante - premiere);
    }
  }
}

void TAffichageListeAbsenceEleveMatiere::AjouterDuree(const TypeCours& cours, Cardinal absence, Cardinal places) {
  auto ligne = std::ranges::find(FMatieres, cours.NumeroMatiere, &Ligne::NumeroMatiere);
  if (ligne == FMatieres.end()) {
    const TXiMatiere& matieres = FBase.Matiere;
    const std::string nom =
        matieres.StrMatiereNumero(cours.NumeroMatiere, {.Code = true, .Libelle = true, .NomComplet = true}, "-");
    FMatieres.push_back({.NumeroMatiere = cours.NumeroMatiere,
                         .NomEtCouleurMatiere = {nom, matieres.Get(cours.NumeroMatiere).CouleurMatiere}});
    // push_back may move the rows, and ligne was the old end, so it is taken afresh.
    ligne = std::prev(FMatieres.end());
  }
  const Cardinal obligatoires = cours.AppelOblig ? places : 0;
  // There is one entry per course and week missed, so the same absence may stand here several
  // times.
  ligne->TableauAbsenceDuree.push_back({absence, places, obligatoires});
  ligne->DureeAbsenceCoursPeriode += places;
  ligne->DureeAbsenceAppelObligPeriode += obligatoires;
}

void TAffichageListeAbsenceEleveMatiere::CalculerAbsencesActives() {
  const auto texte = [parHeure = FBase.ParametresTemps->PlacesParHeure](Cardinal places) {
    return places == 0 ? "    -" : ConvertirDureeEnChaine(2 * places, parHeure);
  };
  for (Ligne& ligne : FMatieres) {
    ligne.DureeAbsenceCours = ligne.DureeAbsenceAppelOblig = 0;
    ligne.EstExtrait = FToutExtraire;
    for (const TypeAbsenceDuree& duree : ligne.TableauAbsenceDuree) {
      // This is a membership test: an absence listed twice among the active ones still counts
      // once.
      if (std::ranges::count(FAbsencesActives, duree.NumeroAbsenceEleve) == 0) continue;
      ligne.DureeAbsenceCours += duree.DureeAbsenceCours;
      ligne.DureeAbsenceAppelOblig += duree.DureeAbsenceAppelOblig;
      ligne.EstExtrait = true;
    }
    ligne.StrHCours = texte(ligne.DureeAbsenceCours);
    ligne.StrHOblig = texte(ligne.DureeAbsenceAppelOblig);
    ligne.StrHCoursPeriode = texte(ligne.DureeAbsenceCoursPeriode);
    ligne.StrHObligPeriode = texte(ligne.DureeAbsenceAppelObligPeriode);
  }
  Trier();
}

void TAffichageListeAbsenceEleveMatiere::Trier() {
  // Same order as the enum from ColAbsenceEleveMatiereAbsenceCours on, which is index 0.
  // ColAbsenceEleveMatiereAbsenceCoursPeriode is 4, and 4 - 2 = 2 leads to
  // DureeAbsenceCoursPeriode. A new column must keep both orders alike.
  static constexpr Cardinal Ligne::*kDurees[] = {&Ligne::DureeAbsenceCours, &Ligne::DureeAbsenceAppelOblig,
                                                 &Ligne::DureeAbsenceCoursPeriode,
                                                 &Ligne::DureeAbsenceAppelObligPeriode};
  FVisibles.clear();
  for (const Ligne& ligne : FMatieres) {
    if (ligne.EstExtrait) FVisibles.push_back(&ligne);
  }
  std::ranges::stable_sort(FVisibles, [this](const Ligne* a, const Ligne* b) {
    if (FColTri >= ColAbsenceEleveMatiereAbsenceCours) {
      const auto duree = kDurees[FColTri - ColAbsenceEleveMatiereAbsenceCours];
      if (a->*duree != b->*duree) return a->*duree < b->*duree;
    }
    return ComparerTextes(a->NomEtCouleurMatiere.Nom, b->NomEtCouleurMatiere.Nom) < 0;
  });
}
