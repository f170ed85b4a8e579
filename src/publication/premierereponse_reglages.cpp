#include <array>

#include "application/traductions.h"
#include "domaine/basexicx.h"
#include "domaine/parametresconfiguration.h"
#include "publication/httpparametres.h"
#include "publication/premierereponse.h"

namespace {

using Noeud = TypePublicationSurInternet;

// The home page has settings of its own, every other space those of its own and the common ones.
bool EstVuDeLEspace(const Appel& a, const Noeud& categorie) {
  const bool accueil = categorie.Nom == "PageAccueil";
  if (a.espace == HttpEspace_Accueil) return accueil || categorie.Nom == "Divers";
  return !accueil && (categorie.Nom != "Espace" || categorie.Indice == a.espace);
}

// Spaces for phones look like those for larger screens, whose settings stand in the place of their own.
constexpr std::array<std::pair<std::string_view, TypeHttpVariable>, 6> kRepris = {{
    {"CouleurFond", TypeHttpColor},
    {"CouleurTexte", TypeHttpColor},
    {"CouleurIntermediaire", TypeHttpColor},
    {"CouleurListe", TypeHttpColor},
    {"EnteteNom", TypeHttpString},
    {"NumeroGenreRecherche", TypeHttpCardinal},
}};

// They show a tab when the other space does: timetables, and first sessions.
bool EstPublieOngletMobile(const Appel& a, Cardinal onglet) {
  const bool enseignants = a.espace == HttpMobile_Enseignants;
  const TypeHttpEspace espace = enseignants ? HttpEspace_Enseignants : HttpEspace_Etudiants;
  const TypeHttpOngletInternet pere = enseignants ? OngletInternetMesDonnees : OngletInternetEtudiants;
  const auto estPublie = [&](TypeHttpOngletInternet fils) {
    return EstPublieOnglet(a.reglages, espace, pere, fils, TypePublicationEspace::Indifferente);
  };
  if (onglet == OngletInternetDebutDesCours) return estPublie(OngletInternetDebutDesCours);
  const TypeHttpOngletInternet emploiDuTemps = enseignants ? OngletInternetEnseignants : OngletInternetEtudiants;
  return onglet != emploiDuTemps || estPublie(pere);
}

bool EstGardeDansEspaceMobile(const Appel& a, const Noeud& noeud) {
  if (noeud.Nom == "Onglet") return EstPublieOngletMobile(a, noeud.Indice);
  return std::ranges::find(kRepris, noeud.Nom, [](const auto& repris) { return repris.first; }) == kRepris.end();
}

void EcrireValeursReprises(Appel& a) {
  const TypeHttpEspace espace = a.espace == HttpMobile_Enseignants ? HttpEspace_Enseignants : HttpEspace_Etudiants;
  const CategoriePublication categorie = a.reglages.Categorie("Espace", espace);
  for (const auto& [nom, type] : kRepris) a.x.CreerVariable(nom, type, categorie.GetValeur(type, nom));
}

using FiltreReglages = bool (*)(const Appel&, const Noeud&);

void EcrireContenu(Appel& a, const CategoriePublication& categorie, FiltreReglages filtre);

void EcrireCategorie(Appel& a, const CategoriePublication& categorie, const Noeud& noeud) {
  const Xml::Element element(a.x, noeud.Nom, {.G = noeud.Indice});
  if (noeud.IdentPere == 0 && noeud.Nom == "Espace" && EstUnEspaceMobile(a.espace)) {
    EcrireContenu(a, categorie, EstGardeDansEspaceMobile);
    EcrireValeursReprises(a);
  } else {
    EcrireContenu(a, categorie, [](const Appel&, const Noeud&) { return true; });
  }
}

void EcrireContenu(Appel& a, const CategoriePublication& categorie, FiltreReglages filtre) {
  const bool sansEleves = !a.base.ParametresConfiguration->GestionParEleves;
  for (const Noeud& noeud : categorie.Contenu()) {
    const bool ongletEtudiants = noeud.Nom == "Onglet" && noeud.Indice == OngletInternetEtudiants;
    if (!noeud.Publie || (sansEleves && ongletEtudiants) || !filtre(a, noeud)) continue;
    if (noeud.TypeVariable == TypeHttpCategorie) {
      EcrireCategorie(a, categorie.Categorie(noeud.Nom, noeud.Indice), noeud);
    } else if (noeud.TypeVariable == TypeHttpTraduction) {
      a.x.CreerTraduction(noeud.Nom, noeud.Valeur);
    } else {
      a.x.CreerVariable(noeud.Nom, noeud.TypeVariable, noeud.Valeur);
    }
  }
}

}  // namespace

void SerialiserParametresPublication(Appel& a) { EcrireContenu(a, a.reglages.Racine(), EstVuDeLEspace); }
