// What the school shows on the web: the settings of a new base, with more tabs.
#include <map>
#include <set>

#include "chantier.h"
#include "domaine/web/publication_sur_internet.h"

namespace {

const std::map<Cardinal, std::set<Cardinal>> kOnglets = {
    {HttpEspace_Enseignants,
     {OngletInternetEnseignants, OngletInternetEtudiants, OngletInternetSaisieIndisponibilites,
      OngletInternetMesDemandes, OngletInternetSaisieReserverSalle, OngletInternetDemandesEnCours,
      OngletInternetSaisieProgramme, OngletInternetSallesLibres, OngletInternetSaisieAbsence,
      OngletInternetReleveAbsence}},
    {HttpEspace_Etudiants, {OngletInternetEnseignants, OngletInternetSalles, OngletInternetReleveAbsence}},
    {HttpEspace_Invites, {OngletInternetEnseignants, OngletInternetEtudiants}}};

// Marked as a user's choice: the next opening would take back any other change.
void Publier(TXiPublicationSurInternet& reglages, Cardinal numero) {
  if (reglages.Get(numero).Publie) return;
  reglages.Modifier(numero, [](TypePublicationSurInternet& r) { r.Publie = r.Modifie = true; });
}

void PublierOnglets(TXiPublicationSurInternet& reglages) {
  std::map<Cardinal, const std::set<Cardinal>*> onglets;  // those of the space, by Ident of the space or of its tabs
  std::set<Cardinal> ouverts;                             // tabs that are shown with all of theirs
  for (const Cardinal numero : reglages.NumerosArticles()) {
    const TypePublicationSurInternet& reglage = reglages.Get(numero);
    if (reglage.Nom == "Espace" && kOnglets.contains(reglage.Indice)) {
      onglets[reglage.Ident] = &kOnglets.at(reglage.Indice);
      Publier(reglages, numero);
    } else if (reglage.Nom == "Onglet" && onglets.contains(reglage.IdentPere)) {
      const std::set<Cardinal>* voulus = onglets[reglage.Ident] = onglets[reglage.IdentPere];
      if (!voulus->contains(reglage.Indice) && !ouverts.contains(reglage.IdentPere)) continue;
      ouverts.insert(reglage.Ident);
      Publier(reglages, numero);
    }
  }
}

// Everything can be tried: programmes show in the timetables, and rooms are booked for several weeks.
void ElargirPublication(TXiPublicationSurInternet& reglages) {
  constexpr Cardinal kProgramme = 11;
  for (const Cardinal numero : reglages.NumerosArticles()) {
    const TypePublicationSurInternet& reglage = reglages.Get(numero);
    if (reglage.Nom == "Genre" && reglage.Indice == kProgramme) {
      Publier(reglages, numero);
    } else if (reglage.Nom == "AutoriserSaisieMultiSemaine" || reglage.Nom == "AutoriserSaisieSurPeriode") {
      reglages.Modifier(numero, [](TypePublicationSurInternet& r) {
        r.Valeur = "true";
        r.Modifie = true;
      });
    }
  }
}

}  // namespace

void PublierEcole(Chantier& c) {
  PublierOnglets(c.Base.PublicationSurInternet);
  if (!c.Plan.Grande) ElargirPublication(c.Base.PublicationSurInternet);
}
