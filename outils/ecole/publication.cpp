// What the school shows on the web: the settings of a new base, with more tabs.
#include <map>
#include <set>

#include "chantier.h"
#include "domaine/publicationsurinternet.h"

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
  std::map<Cardinal, const std::set<Cardinal>*> espaces;  // of a space or a tab, by Ident
  std::set<Cardinal> ouverts;                             // tabs that are shown with all of theirs
  for (const Cardinal numero : reglages.NumerosArticles()) {
    const TypePublicationSurInternet& reglage = reglages.Get(numero);
    if (reglage.Nom == "Espace" && kOnglets.contains(reglage.Indice)) {
      espaces[reglage.Ident] = &kOnglets.at(reglage.Indice);
    }
    if (reglage.Nom != "Onglet" || !espaces.contains(reglage.IdentPere)) continue;
    const std::set<Cardinal>* onglets = espaces[reglage.Ident] = espaces[reglage.IdentPere];
    if (!onglets->contains(reglage.Indice) && !ouverts.contains(reglage.IdentPere)) continue;
    ouverts.insert(reglage.Ident);
    if (reglage.Publie) continue;
    // Marked as a user's choice: the next opening would take back any other change.
    Chantier::Modifier(reglages, numero, [](TypePublicationSurInternet& r) { r.Publie = r.Modifie = true; });
  }
}
