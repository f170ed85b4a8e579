/*
 * Writes the week of one resource as XML: an element for each of the seven days and, inside
 * working days, one for each half-day with three sets of weeks. The sets come from
 * DemiJoursProfesseur, which is built once before the loops. Nothing is written when the call
 * names no resource.
 */
#include "publication/ressources/disponibilites.h"

#include "domaine/base_xi.h"
#include "domaine/parametres/temps.h"
#include "regles/occupation/demi_jours.h"

namespace {

// Indexed by the half-day's own value, so the order must stay that of DJ_Matin, DJ_Midi,
// DJ_ApresMidi.
constexpr std::array<std::string_view, 3> kNomsDemiJours = {"Matin", "Midi", "ApresMidi"};

}  // namespace

void PageDisponibilite(Appel& a) {
  const auto ressource = a.GetRessourceInternet();
  if (!ressource) return;
  const DemiJoursProfesseur demiJours(a.base, ressource->Numero);
  const TJoursOuvres& ouvres = a.base.ParametresTemps->JoursOuvres;
  Xml::Element liste(a.x, "ListeJour");
  for (TypeJourCX jour = 1; jour <= 7; ++jour) {
    Xml::Element jourElement(a.x, "Jour", {.G = jour, .L = TJourCX::JourToStr(jour)});
    // The day's element is already open, so a day off still appears, but empty.
    if (!ouvres.EstUnJourOuvre(jour)) continue;
    const SemainesJour& semaines = demiJours.Jour(ouvres.IJourCXEnIJourDansLaGrille(jour));
    for (std::size_t demiJour = DJ_Matin; demiJour <= DJ_ApresMidi; ++demiJour) {
      if (demiJour == DJ_Midi && !demiJours.AvecMidi()) continue;
      Xml::Element element(a.x, "DemiJour", {.G = static_cast<int>(demiJour), .L = kNomsDemiJours[demiJour]});
      a.x.CreerDomaine("Indisponibilite", semaines[demiJour].Indisponibilite);
      a.x.CreerDomaine("PartiellementIndisponible", semaines[demiJour].PartiellementIndisponible);
      a.x.CreerDomaine("Travail", semaines[demiJour].Travail);
    }
  }
}
