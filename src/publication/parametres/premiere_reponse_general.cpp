#include <array>
#include <optional>

#include "application/information_application.h"
#include "application/langues/traductions.h"
#include "domaine/base_xi.h"
#include "domaine/parametres/configuration.h"
#include "domaine/parametres/demi_pension.h"
#include "domaine/parametres/libelle_heure.h"
#include "domaine/parametres/site.h"
#include "domaine/parametres/temps.h"
#include "domaine/referentiel/famille.h"
#include "publication/parametres/http_parametres.h"
#include "publication/parametres/premiere_reponse.h"
#include "publication/publication.h"
#include "regles/planning/calendrier.h"

namespace {

// A language module may name one; pages offer no help without it.
constexpr Texte SupHttpParametresDePublicationUrlGuideEnseignant{"SupHttpParametresDePublicationUrlGuideEnseignant",
                                                                 ""};

constexpr TColor kCouleurSelection = 0xD77800;  // blue, on which white can be read

void EcrireUrlsEspaces(Appel& a) {
  constexpr std::array kEspaces = {HttpEspace_Enseignants, HttpEspace_Etudiants, HttpEspace_Invites,
                                   HttpEspace_Administratifs};
  for (const TypeHttpEspace espace : kEspaces) {
    if (!EstPublieEspace(a.reglages, espace)) continue;
    a.x.CreerCategorie("Url", {.G = espace, .L = a.publication.Site.UrlEspace(espace)});
  }
}

// Its variant for phones, if the school publishes that.
std::optional<TypeHttpEspace> EspaceMobile(const Appel& a) {
  const bool etudiants = a.espace == HttpEspace_Etudiants && a.base.ParametresConfiguration->GestionParEleves;
  if (!etudiants && a.espace != HttpEspace_Enseignants) return {};
  const TypeHttpEspace mobile = etudiants ? HttpMobile_Etudiants : HttpMobile_Enseignants;
  return EstPublieEspace(a.reglages, mobile) ? std::optional(mobile) : std::nullopt;
}

// Where the band of each page leads.
void EcrireUrlsDuBandeau(Appel& a) {
  const auto mobile = EspaceMobile(a);
  if (!EstUnEspaceMobile(a.espace)) a.x.CreerBoolean("AvecEspaceMobile", mobile.has_value());
  if (mobile) a.x.CreerString("UrlEspaceMobile", a.publication.Site.UrlEspace(*mobile));
  if (EstPublieEspace(a.reglages, HttpEspace_Accueil)) {
    a.x.CreerString("UrlAccueil", a.publication.Site.UrlEspace(HttpEspace_Accueil));
  }
}

void EcrireAnneeScolaire(Appel& a) {
  const TypeParametresTemps& temps = *a.base.ParametresTemps;
  a.x.CreerDateTime("PremiereDate", temps.PremiereDate);
  a.x.CreerDateTime("DerniereDate", temps.DerniereDate());
  a.x.CreerDomaine("JoursOuvres", TypeDomaine::DepuisInt64(temps.JoursOuvres.EnCardinal()));  // weekdays, not weeks
  a.x.CreerDomaine("PeriodeCloturee", temps.DomaineVerrouillage);
  a.x.CreerCardinal("NombreJoursOuvres", temps.JoursOuvres.Count());
  a.x.CreerDomaine("SemainesFeriees", DomaineJoursFeries(a.base));
  a.x.CreerChampsDeBits("JoursFeries", JoursFeriesDeLAnnee(a.base));
}

// What stands beside each place of the day, "!!" after each. On screen the end of the day closes the list.
void EcrireLibellesHeures(Appel& a) {
  const TypeParametresLibelleHeure& libelles = *a.base.LibelleHeure;
  const Cardinal places = a.base.ParametresTemps->PlacesParJour;
  const auto visible = [](const TypeInfosHeure& heure) { return heure.VisibleEcran ? heure.StrHeure : std::string(); };
  std::string ecran, debuts, fins;
  for (Cardinal place = 0; place < places; ++place) {
    ecran += visible(libelles.Heure(H_Debut, place)) + "!!";
    debuts += libelles.Heure(H_Debut, place).StrHeure + "!!";
    fins += libelles.Heure(H_Fin, place).StrHeure + "!!";
  }
  a.x.CreerString("LibelleHeures", ecran + visible(libelles.Heure(H_Fin, places - 1)));
  a.x.CreerString("LibelleHeuresDebut", debuts);
  a.x.CreerString("LibelleHeuresFin", fins);
}

void EcrirePlacesDuJour(Appel& a) {
  const TypeParametresTemps& temps = *a.base.ParametresTemps;
  const TypeParametresDemiPension& pause = *a.base.DemiPension;
  a.x.CreerCardinal("PlacesParHeure", temps.PlacesParHeure);
  a.x.CreerCardinal("PlacesParJour", temps.PlacesParJour);
  a.x.CreerCardinal("DebPauseDejeune", pause.Activation ? pause.Debut : pause.PlaceDemiJournee);
  a.x.CreerCardinal("FinPauseDejeune", pause.Activation ? pause.Fin : pause.PlaceDemiJournee);
  EcrireLibellesHeures(a);
  if (pause.Activation && pause.GenresRessources.Contient(TypeGenreRessourceEx::ProfesseurEx)) {
    a.x.CreerCategorie("AvecPauseDejeune", {.G = 0});
  }
}

}  // namespace

void GetParametresGeneraux(Appel& a) {
  Xml::Element general(a.x, "ParametreGeneral");
  if (a.espace == HttpEspace_Accueil) EcrireUrlsEspaces(a);
  EcrireUrlsDuBandeau(a);
  a.x.CreerString("Langue", "FR");
  a.x.CreerBoolean("AvecAide", a.espace == HttpEspace_Enseignants);
  a.x.CreerString("UrlAide", SupHttpParametresDePublicationUrlGuideEnseignant(
                                 VersionEnChaine(GetInformationApplicationCX().Version, false, 4)));
  a.x.CreerDateTime("Jour", a.jour);
  a.x.CreerColor("CouleurSelection", kCouleurSelection);
  a.x.CreerCardinal("NonPlace", a.base.ParametresTemps->NONPLACE);
  a.x.CreerBoolean("AvecSite", a.base.ParametresSite->SitesActifs());
  a.x.CreerBoolean("AvecFamilleDeSalle", !a.base.Famille.NumerosArticlesDuGenre(GF_Salles).empty());
  EcrireAnneeScolaire(a);
  EcrirePlacesDuJour(a);
}
