#include <algorithm>

#include "domaine/cours/cours.h"
#include "domaine/eleves/absence_eleve.h"
#include "domaine/eleves/eleve.h"
#include "regles/cours/appel.h"
#include "serveur/saisies/saisie.h"
#include "services/interfaces/cours/appel.h"
#include "services/interfaces/eleves/absence.h"

namespace {

constexpr Texte RS_CoursChange{"Saisie_RS_CoursChange",
                               "Ce cours a changé depuis l'ouverture de cette page : ouvrez-en une autre du site, puis "
                               "revenez."};
constexpr Texte RS_EleveHorsDuCours{"Saisie_RS_EleveHorsDuCours",
                                    "Un étudiant de cet appel ne suit pas, ou plus, ce cours : ouvrez une autre page "
                                    "du site, puis revenez."};

// The places of a course that this teacher gives in that week.
TypeIntervalSemaineEtPlace SeanceDe(const Saisie& s, Cardinal numero, Cardinal semaine) {
  // The office may have moved, cancelled or given to somebody else what his page still shows.
  Exiger(FaitLAppel(s.Base, s.Professeur(), numero, semaine), RS_CoursChange);
  const TypeCours& cours = s.Base.Cours.Get(numero);
  // Who was missing at the hour that the page shows is not absent at the one to which the course was moved since.
  const Saisie::Noeud place = s.Document.child("Place");
  Exiger(!place || Saisie::Nombre(place) == cours.Place, RS_CoursChange);
  return {{semaine, cours.Place}, {semaine, cours.Place + cours.Duree - 1}};
}

// What the school has settled is no longer the teacher's to change.
std::vector<TypeIntervalSemaineEtPlace> HorsAbsencesReglees(const TBaseXiCX& base, Cardinal eleve,
                                                            const TypeIntervalSemaineEtPlace& seance) {
  const TCardinalDynArray absences = base.AbsenceEleve.NumerosAbsenceEleveParEleveEtPeriode(eleve, seance);
  std::vector<TypeIntervalSemaineEtPlace> periodes;
  for (TypeSemaineEtPlace place = seance.Du; place <= seance.Au; ++place.Place) {
    const bool reglee = std::ranges::any_of(absences, [&](Cardinal numero) {
      const TypeAbsenceEleve& absence = base.AbsenceEleve.Get(numero);
      return absence.Reglee && absence.Periode().Contient({place, place});
    });
    if (reglee) continue;
    if (periodes.empty() || periodes.back().Au.Place + 1 != place.Place) periodes.push_back({place, place});
    periodes.back().Au = place;
  }
  return periodes;
}

void NoterAbsence(const Saisie& s, Cardinal eleve, const TypeIntervalSemaineEtPlace& seance, GenreXmlEtat etat) {
  ExigerBienFormee(etat != XmlEtat_Modification);
  const IServiceAbsenceEleve& service = s.Service<IServiceAbsenceEleve>();
  for (const auto& [du, au] : HorsAbsencesReglees(s.Base, eleve, seance)) {
    Reussir(etat == XmlEtat_Creation
                ? service.AjouterPeriodeAbsence(eleve, du.Semaine, du.Place, au.Semaine, au.Place, false)
                : service.SupprimerPeriodeAbsence(eleve, du.Semaine, du.Place, au.Semaine, au.Place));
  }
}

void NoterAppel(const Saisie& s, Cardinal cours, Cardinal semaine, bool termine) {
  Cardinal appel = s.Base.Appel.NumeroArticleDeCoursEtSemaine(cours, semaine);
  if (termine == (appel != 0)) return;
  const IServiceAppel& service = s.Service<IServiceAppel>();
  Reussir(termine ? service.Creer(cours, semaine, appel) : service.Supprimer(appel));
}

}  // namespace

void SaisirAbsences(const Saisie& s) {
  const Cardinal cours = Saisie::Article(s.Base.Cours, s.Unique("Cours"));
  const Cardinal semaine = Saisie::Nombre(s.Unique("NumeroSemaine"));
  const TypeIntervalSemaineEtPlace seance = SeanceDe(s, cours, semaine);
  s.ExigerSemainesOuvertes(TypeDomaine::Semaine(semaine));
  const std::set<Cardinal> appeles = ElevesDuCours(s.Base, cours, TypeDomaine::Semaine(semaine));
  for (const Saisie::Noeud noeud : s.Document.child("ListeEleves").children("Eleve")) {
    for (const Saisie::Noeud absence : noeud.children("Absence")) {
      if (Saisie::Etat(absence) == XmlEtat_Aucun) continue;
      const Cardinal eleve = Saisie::Article(s.Base.Eleve, noeud);
      Exiger(appeles.contains(eleve), RS_EleveHorsDuCours);
      NoterAbsence(s, eleve, seance, Saisie::Etat(absence));
    }
  }
  const auto termine = TXmlDonneesProduit::GetBoolean(s.Document.child("AppelTermine"));
  if (termine) NoterAppel(s, cours, semaine, *termine);
}
