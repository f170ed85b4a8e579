#include "regles/planning/calendrier.h"

#include <algorithm>
#include <cmath>

#include "domaine/base_xi.h"
#include "domaine/parametres/temps.h"
#include "domaine/temps/jour_ferie.h"
#include "types/semaines/methodes_domaine.h"
#include "types/temps/dates.h"

TypeJourCX TRequetesParametresTemps::PlaceDansLaGrilleEnJourCX(const TBaseXiCX& base, Cardinal place) {
  const TypeParametresTemps& temps = *base.ParametresTemps;
  return temps.JoursOuvres.IJourDansLaGrilleEnIJourCX(static_cast<int>(place / temps.PlacesParJour));
}

TDateTime DateDePlace(const TBaseXiCX& base, Cardinal semaine, Cardinal place) {
  return TJourCX::DateDuJourCXEtDeLaSemaineNumero(TRequetesParametresTemps::PlaceDansLaGrilleEnJourCX(base, place),
                                                  static_cast<int>(semaine), base.ParametresTemps->PremiereDate);
}

JoursDeLAnnee JoursFeriesDeLAnnee(const TBaseXiCX& base) {
  const TDateTime premiereDate = base.ParametresTemps->PremiereDate;
  const auto rang = [&](TDateTime date) {
    return static_cast<int>(std::clamp(std::floor(date - premiereDate), -1.0, 365.0));
  };
  JoursDeLAnnee jours;
  for (const Cardinal numero : base.JourFerie.Numeros()) {
    const TypeJourFerie& ferie = base.JourFerie.Get(numero);
    const int fin = std::min(rang(ferie.DateFin), 364);
    for (int jour = std::max(rang(ferie.DateDebut), 0); jour <= fin; ++jour) jours.set(static_cast<std::size_t>(jour));
  }
  return jours;
}

bool EstJourFerie(const TBaseXiCX& base, TDateTime date) {
  const TDateTime jour = JourEntier(date);
  for (const Cardinal numero : base.JourFerie.Numeros()) {
    const TypeJourFerie& ferie = base.JourFerie.Get(numero);
    if (ferie.DateDebut <= jour && jour <= ferie.DateFin) return true;
  }
  return false;
}

TypeDomaine DomaineJoursFeries(const TBaseXiCX& base, TypeDomaine domaine) {
  const JoursDeLAnnee feries = JoursFeriesDeLAnnee(base);
  TypeDomaine feriees;
  for (const Cardinal semaine : domaine) {
    const JoursDeLAnnee jours = JoursDeLAnnee(0x7F) << 7 * (semaine - 1);
    if ((feries & jours) == jours) feriees.InclureSemaine(semaine);
  }
  return feriees;
}

std::string TMethodesDomaineCX::ToStrDateCX(const TBaseXiCX& base, TypeDomaine domaine, TypeJourCX jourDebut,
                                            TypeJourCX jourFin, std::string_view descripteur) {
  const TDateTime premiereDate = base.ParametresTemps->PremiereDate;
  const PeriodeDomaine periode{TJourCX::IJourCXEnIJourOuvreDesLibrairies(jourDebut),
                               TJourCX::IJourCXEnIJourOuvreDesLibrairies(jourFin), premiereDate, premiereDate + 364,
                               premiereDate};
  return TMethodesDomaine::ToStrDate(domaine, periode, descripteur);
}
