#include <array>

#include "application/langues/traductions.h"
#include "domaine/base_xi.h"
#include "domaine/parametres/configuration.h"
#include "publication/parametres/http_parametres.h"
#include "publication/parametres/premiere_reponse.h"

namespace {

using NoeudReglage = TypePublicationSurInternet;

// The home page has settings of its own, every other space those of its own and the common ones.
bool EstVuDeLEspace(const Appel& a, const NoeudReglage& categorie) {
  const bool accueil = categorie.Nom == "PageAccueil";
  if (a.espace == HttpEspace_Accueil) return accueil || categorie.Nom == "Divers";
  return !accueil && (categorie.Nom != "Espace" || categorie.Indice == a.espace);
}

// Spaces for phones look like those for larger screens, whose settings stand in the place of their own.
constexpr std::array<std::pair<std::string_view, TypeHttpVariable>, 6> kReglagesRepris = {{
    {"CouleurFond", TypeHttpColor},
    {"CouleurTexte", TypeHttpColor},
    {"CouleurIntermediaire", TypeHttpColor},
    {"CouleurListe", TypeHttpColor},
    {"EnteteNom", TypeHttpString},
    {"NumeroGenreRecherche", TypeHttpCardinal},
}};

bool EstGardeDansEspaceMobile(const Appel& a, const NoeudReglage& noeud) {
  if (noeud.Nom == "Onglet") return EstPublieOngletMobile(a.reglages, a.espace, noeud.Indice);
  return std::ranges::find(kReglagesRepris, noeud.Nom, [](const auto& repris) { return repris.first; }) ==
         kReglagesRepris.end();
}

void EcrireValeursReprises(Appel& a) {
  const TypeHttpEspace espace = a.espace == HttpMobile_Enseignants ? HttpEspace_Enseignants : HttpEspace_Etudiants;
  const CategoriePublication categorie = a.reglages.Categorie("Espace", espace);
  for (const auto& [nom, type] : kReglagesRepris) a.x.CreerVariable(nom, type, categorie.GetValeur(type, nom));
}

using FiltreReglages = bool (*)(const Appel&, const NoeudReglage&);

void EcrireReglages(Appel& a, const CategoriePublication& categorie, FiltreReglages filtre);

void EcrireCategorieReglages(Appel& a, const CategoriePublication& categorie, const NoeudReglage& noeud) {
  const Xml::Element element(a.x, noeud.Nom, {.G = noeud.Indice});
  if (noeud.IdentPere == 0 && noeud.Nom == "Espace" && EstUnEspaceMobile(a.espace)) {
    EcrireReglages(a, categorie, EstGardeDansEspaceMobile);
    EcrireValeursReprises(a);
  } else {
    EcrireReglages(a, categorie, [](const Appel&, const NoeudReglage&) { return true; });
  }
}

void EcrireReglages(Appel& a, const CategoriePublication& categorie, FiltreReglages filtre) {
  const bool sansEleves = !a.base.ParametresConfiguration->GestionParEleves;
  for (const NoeudReglage& noeud : categorie.Contenu()) {
    const bool ongletEtudiants = noeud.Nom == "Onglet" && noeud.Indice == OngletInternetEtudiants;
    if (!noeud.Publie || (sansEleves && ongletEtudiants) || !filtre(a, noeud)) continue;
    if (noeud.TypeVariable == TypeHttpCategorie) {
      EcrireCategorieReglages(a, categorie.Categorie(noeud.Nom, noeud.Indice), noeud);
    } else if (noeud.TypeVariable == TypeHttpTraduction) {
      a.x.CreerTraduction(noeud.Nom, noeud.Valeur);
    } else {
      a.x.CreerVariable(noeud.Nom, noeud.TypeVariable, noeud.Valeur);
    }
  }
}

}  // namespace

void SerialiserParametresPublication(Appel& a) { EcrireReglages(a, a.reglages.Racine(), EstVuDeLEspace); }
