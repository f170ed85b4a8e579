#include "publication/pedagogie/absences.h"

#include <fmt/format.h>

#include <set>

#include "domaine/base_xi.h"
#include "domaine/eleves/absence_eleve.h"
#include "domaine/eleves/absence_eleve_matiere.h"
#include "domaine/eleves/eleve.h"
#include "domaine/parametres/temps.h"
#include "regles/affichage/textes.h"
#include "regles/cours/appel.h"
#include "types/semaines/methodes_domaine.h"
#include "types/temps/dates.h"

namespace {

// "week|place|week|place|settled"
std::string LibelleAbsence(const TypeAbsenceEleve& absence) {
  return fmt::format("{}|{}|{}|{}|{}", absence.SemaineDebut, absence.PlaceDebut, absence.SemaineFin, absence.PlaceFin,
                     absence.Reglee);
}

void AjouterAbsence(Appel& a, Num<TypeAbsenceEleve> absence, auto contenu) {
  Xml::Element element(a.x, "Absence",
                       {.N = absence.Ident(a.base), .L = LibelleAbsence(a.base.AbsenceEleve.Get(absence))});
  contenu();
}

// The places of that day, the last one included.
TypeIntervalSemaineEtPlace PeriodeDuJour(const TBaseXiCX& base, Cardinal semaine, TDateTime date) {
  const TypeParametresTemps& temps = *base.ParametresTemps;
  const int colonne = temps.JoursOuvres.IJourCXEnIJourDansLaGrille(TJourCX::JourCXDuJourDeDate(date));
  const Cardinal premiere = static_cast<Cardinal>(colonne) * temps.PlacesParJour;
  return {{semaine, premiere}, {semaine, premiere + temps.PlacesParJourMoins1()}};
}

}  // namespace

void THttpDonneesAbsence::Page(Appel& a) {
  const Num<TypeCours> cours = a.GetNumero<TypeCours>("Cours");
  if (!a.GetRessourceInternet() || cours == 0 || !a.Existe("Date")) throw std::invalid_argument("Erreur lecture xml");
  const TDateTime date = a.GetDateTime("Date");
  const TypeDomaine semaine = TMethodesDomaine::CreerDepuisDates(date, date, a.base.ParametresTemps->PremiereDate);
  const std::set<Cardinal> eleves = ElevesDuCours(a.base, cours, semaine);
  if (eleves.empty()) return;
  const TypeIntervalSemaineEtPlace jour = PeriodeDuJour(a.base, semaine.PremiereSemaine(), date);
  std::multiset<std::string> noms;  // whoever ticks one of two namesakes has to know which one it is
  for (const Cardinal eleve : eleves) noms.insert(NomPrenomEleveNumero(a.base, eleve));
  const auto nommer = [&](Cardinal eleve) {
    const std::string nom = NomPrenomEleveNumero(a.base, eleve);
    return noms.count(nom) > 1 ? AvecPrecision(nom, DateNaissanceEleveNumero(a.base, eleve)) : nom;
  };
  Xml::Element liste(a.x, "ListeEleves");
  for (const Num<TypeEleve> eleve : eleves) {
    Xml::Element element(a.x, "Eleve", {.N = eleve.Ident(a.base), .L = nommer(eleve)});
    for (const Cardinal absence : a.base.AbsenceEleve.NumerosAbsenceEleveParEleveEtPeriode(eleve, jour)) {
      AjouterAbsence(a, absence, [] {});
    }
  }
}

void THttpDonneesAbsence::PageReleve(Appel& a) {
  const auto ressource = a.GetRessourceInternet();
  if (!ressource) throw std::invalid_argument("Erreur lecture xml");
  if (ressource->Genre != RessourceInternetEtudiants) return;
  TAffichageListeAbsenceEleveMatiere matieres(a.base, ColAbsenceEleveMatiereMatiere);
  matieres.Initialiser(ressource->Numero, {{1, 0}, {52, a.base.ParametresTemps->PlacesParSemaineMoins1()}});
  Xml::Element liste(a.x, "ListeAbsences");
  for (const Cardinal absence : matieres.ListeAbsences()) {
    AjouterAbsence(a, absence, [&] {
      matieres.SetAbsencesActives({absence}, false);
      for (Cardinal rang = 1; rang <= matieres.NombreArticlesVisibles(); ++rang) {
        const TypeAffichageListeAbsenceEleveMatiere& matiere = *matieres.GetElementDeRang(rang);
        a.x.CreerCategorie("Matiere",
                           {.L = fmt::format("{}|{}|{}|{}|{}", matiere.NomEtCouleurMatiere.Nom,
                                             matiere.DureeAbsenceAppelOblig, matiere.DureeAbsenceCours,
                                             matiere.DureeAbsenceAppelObligPeriode, matiere.DureeAbsenceCoursPeriode)});
      }
    });
  }
}
