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

}  // namespace

void PublierEcole(Chantier& c) {
  TXiPublicationSurInternet& reglages = c.Base.PublicationSurInternet;
  std::map<Cardinal, const std::set<Cardinal>*> onglets;  // those of the space, by Ident of the space or of its tabs
  std::set<Cardinal> ouverts;                             // tabs that are shown with all of theirs
  const auto publier = [&](Cardinal numero) {
    if (reglages.Get(numero).Publie) return;
    // Marked as a user's choice: the next opening would take back any other change.
    reglages.Modifier(numero, [](TypePublicationSurInternet& r) { r.Publie = r.Modifie = true; });
  };
  for (const Cardinal numero : reglages.NumerosArticles()) {
    const TypePublicationSurInternet& reglage = reglages.Get(numero);
    if (reglage.Nom == "Espace" && kOnglets.contains(reglage.Indice)) {
      onglets[reglage.Ident] = &kOnglets.at(reglage.Indice);
      publier(numero);
    } else if (reglage.Nom == "Onglet" && onglets.contains(reglage.IdentPere)) {
      const std::set<Cardinal>* voulus = onglets[reglage.Ident] = onglets[reglage.IdentPere];
      if (!voulus->contains(reglage.Indice) && !ouverts.contains(reglage.IdentPere)) continue;
      ouverts.insert(reglage.Ident);
      publier(numero);
    }
  }
}
