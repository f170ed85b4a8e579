#pragma once

#include "domaine/ressources/ressource_ex.h"
#include "domaine/temps/semaine_et_place.h"

class TBaseXiCX;
struct TypeAbsenceEleve;
struct TypeCours;

// What the list is sorted by; subjects that are equal there stand by name.
enum TypeColonneAbsenceEleveMatiere : std::uint8_t {
  ColAbsenceEleveMatiereBidon,  // nothing else
  ColAbsenceEleveMatiereMatiere,
  ColAbsenceEleveMatiereAbsenceCours,
  ColAbsenceEleveMatiereAbsenceMatiereOblig,
  ColAbsenceEleveMatiereAbsenceCoursPeriode,
  ColAbsenceEleveMatiereAbsenceMatiereObligPeriode,
};

// What one absence took from one course. Lengths are places of the grid.
struct TypeAbsenceDuree {
  Cardinal NumeroAbsenceEleve = 0;
  Cardinal DureeAbsenceCours = 0;
  Cardinal DureeAbsenceAppelOblig = 0;  // the same where the roll is called, else 0
};

// One subject.
struct TypeAffichageListeAbsenceEleveMatiere {
  Cardinal NumeroMatiere = 0;
  bool EstExtrait = false;  // shown
  TypeNomEtCouleur NomEtCouleurMatiere;
  Cardinal DureeAbsenceCours = 0, DureeAbsenceAppelOblig = 0;                // of the active absences
  Cardinal DureeAbsenceCoursPeriode = 0, DureeAbsenceAppelObligPeriode = 0;  // of all of the period
  std::string StrHCours, StrHOblig, StrHCoursPeriode, StrHObligPeriode;      // the same as texts
  std::vector<TypeAbsenceDuree> TableauAbsenceDuree;
};

// How much of each subject a student missed: in a period, and by those of its absences that are made active.
class TAffichageListeAbsenceEleveMatiere {
 public:
  TAffichageListeAbsenceEleveMatiere(const TBaseXiCX& base, TypeColonneAbsenceEleveMatiere colTri)
      : FBase(base), FColTri(colTri) {}

  void Initialiser(Cardinal eleve, const TypeIntervalSemaineEtPlace& periode, Cardinal paramsAffMatiere = 0);
  Cardinal ParamsAffMatiere() const { return FParamsAffMatiere; }  // kept for the caller
  // With `toutExtraire` subjects are shown that these absences do not concern.
  void SetAbsencesActives(TCardinalDynArray absences, bool toutExtraire);
  void SetColTri(TypeColonneAbsenceEleveMatiere colTri);

  const TCardinalDynArray& ListeAbsences() const { return FListeAbsences; }  // of the period, by their end
  Cardinal NombreArticlesVisibles() const { return static_cast<Cardinal>(FVisibles.size()); }
  // From 1 on, in the order of the column; null out of range. It holds until the next change of the list.
  const TypeAffichageListeAbsenceEleveMatiere* GetElementDeRang(Cardinal rang) const {
    return rang - 1 < FVisibles.size() ? FVisibles[rang - 1] : nullptr;
  }

 private:
  struct TypeCoursSuivi {
    const TypeCours* cours;
    TypeDomaine semaines;
  };
  std::vector<TypeCoursSuivi> CoursDeLEleve(Cardinal eleve) const;
  void AjouterAbsence(Cardinal numero, const TypeIntervalSemaineEtPlace& periode,
                      const std::vector<TypeCoursSuivi>& suivis);
  void AjouterDuree(const TypeCours& cours, Cardinal absence, Cardinal places);
  void CalculerAbsencesActives();
  void Trier();

  const TBaseXiCX& FBase;
  TypeColonneAbsenceEleveMatiere FColTri;
  bool FToutExtraire = true;
  Cardinal FParamsAffMatiere = 0;
  TCardinalDynArray FListeAbsences, FAbsencesActives;
  std::vector<TypeAffichageListeAbsenceEleveMatiere> FMatieres;
  std::vector<const TypeAffichageListeAbsenceEleveMatiere*> FVisibles;
};
