/*
 * Works out which weeks a visitor may consult for a resource. The settings of its kind apply if
 * they activate a period of their own, otherwise those of the general planning; the period is then
 * a fixed set of weeks, a range around the present week, or the calendar periods that hold it.
 * SemainesConsultables adds an exception for teachers who reserve a room.
 */
#include "publication/parametres/periode_consultation.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/ressources/ressource.h"
#include "domaine/temps/calendrier.h"

namespace {

// Students, TDs and options follow the settings of classes.
Cardinal IndicePeriodeConsultation(TypeHttpRessourceInternet genre) {
  const bool lesSiens = genre == RessourceInternetEnseignants || genre == RessourceInternetSalles;
  return lesSiens ? genre : RessourceInternetDiplomes;
}

// The periods of its calendar that hold the week.
TypeDomaine PeriodesDuCalendrier(const TBaseXiCX& base, Cardinal ressource, Cardinal semaine) {
  TypeDomaine periodes;
  const TypeCalendrier* calendrier = base.Calendrier.TryGet(base.Ressource.Get(ressource).NumeroCalendrier);
  // A resource without a calendar contributes no weeks.
  if (!calendrier) return periodes;
  for (const TypeDomaine periode : calendrier->Calendrier) {
    if (periode.Contient(semaine)) periodes |= periode;
  }
  return periodes;
}

TypeDomaine PeriodesDesCalendriers(const TBaseXiCX& base, const RessourceInternet& ressource, Cardinal semaine) {
  // Teachers and rooms get no weeks from calendars.
  if (IndicePeriodeConsultation(ressource.Genre) != RessourceInternetDiplomes) return {};
  if (ressource.Genre != RessourceInternetEtudiants) return PeriodesDuCalendrier(base, ressource.Numero, semaine);
  TypeDomaine periodes;
  // A student has no calendar himself: he may see the present periods of each of his classes,
  // taken together.
  for (const Cardinal classe : base.RelationRessourceEleve.ListeClassesDeLEleve(ressource.Numero)) {
    periodes |= PeriodesDuCalendrier(base, classe, semaine);
  }
  return periodes;
}

}  // namespace

TypeDomaine GetPeriodeConsultation(const TBaseXiCX& base, const ParametresPublication& parametres, TDateTime jour,
                                   const RessourceInternet& ressource) {
  CategoriePublication reglages = parametres.Categorie("Ressource", IndicePeriodeConsultation(ressource.Genre));
  // Replaces the whole category, so the kind of period and its numbers of weeks come from the same
  // place.
  if (!reglages.GetBoolean("ActiverPeriodeConsultation")) reglages = parametres.Categorie("PlanningGeneral");
  const int courante = GetSemaineCourante(base, jour);
  // Up to so many weeks after the present one.
  const auto depuis = [&](int debut, std::string_view nombre) {
    // Capped before the conversion to int, so that a huge setting cannot overflow the sum.
    const Cardinal suivantes = std::min(reglages.GetCardinal(nombre), TypeDomaine::kDerniereSemaine);
    const int fin = courante + static_cast<int>(suivantes);
    // The present week may lie before week 1; the lower bounds keep negative numbers from becoming
    // huge ones when cast. In week 10 with a setting of 3, kind 1 gives weeks 10 to 13 and kind 3
    // gives 1 to 13.
    return TypeDomaine::Intervalle(static_cast<Cardinal>(std::max(debut, 1)), static_cast<Cardinal>(std::max(fin, 0)));
  };
  switch (reglages.GetCardinal("PeriodeConsultation.Genre")) {
    case 0:
      return reglages.GetDomaine("PeriodeConsultation");
    case 1:
      return depuis(courante, "PeriodeConsultation.Semaines");
    case 2:
      // Week 0 stands in for a negative present week, for the same reason as above.
      return PeriodesDesCalendriers(base, ressource, static_cast<Cardinal>(std::max(courante, 0)));
    case 3:
      return depuis(1, "PeriodeConsultation.Semaines2");
    default:
      return {};
  }
}

// The period is lifted only if all four conditions hold: the teachers' space, the right to ask for
// a room, a teacher as resource, and the reservation tab. Otherwise the settings decide.
TypeDomaine SemainesConsultables(const Appel& a, const RessourceInternet& ressource) {
  // There the server itself has put the teacher into the call.
  const bool reserve = a.espace == HttpEspace_Enseignants && a.session.PeutLire(AccesSurSiteOnglet_DemanderUneSalle) &&
                       ressource.Genre == RessourceInternetEnseignants &&
                       a.GetGenre("SousOnglet") == OngletInternetSaisieReserverSalle;
  return reserve ? TypeDomaine::Complet() : GetPeriodeConsultation(a, ressource);
}
