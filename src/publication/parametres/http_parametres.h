#pragma once

#include "regles/web/parametres_publication.h"

// What the settings of the published pages say, under the names that pages ask for.

bool EstPublieEspace(const ParametresPublication& parametres, TypeHttpEspace espace);
enum class TypePublicationEspace { Exigee, Indifferente };
// A tab within a tab, both published; on demand their space too.
bool EstPublieOnglet(const ParametresPublication& parametres, TypeHttpEspace espace, TypeHttpOngletInternet onglet,
                     TypeHttpOngletInternet sousOnglet, TypePublicationEspace publication);
// A space for phones shows a tab when that for larger screens does: timetables, and first sessions.
bool EstPublieOngletMobile(const ParametresPublication& parametres, TypeHttpEspace mobile, Cardinal onglet);
// The one that guests must give; empty without one.
std::string_view MotDePasseOnglet(const ParametresPublication& parametres, Cardinal onglet);
TypeHttpOngletInternet OngletDeRessourceInternet(TypeHttpRessourceInternet genre);

// How the courses of a kind of resource are shown.
enum GenreTypeAffichageInternet : std::uint8_t {
  AffichageInternetGrille,
  AffichageInternetFiche,
  AffichageInternetListe,
  AffichageInternetDetailSeances,
};
Cardinal IndiceAffichagePublication(GenreTypeAffichageInternet affichage);  // of the "Affichage" that it follows

// `ressource` is a category "Ressource". Whether an item of its courses is shown; users may reorder the editable ones,
// which count from 0 among themselves.
enum class TypeGenresAffichage { Tous, Editables };
bool EstPublieGenreAffichage(const CategoriePublication& ressource, Cardinal affichage, Cardinal genre,
                             TypeGenresAffichage parmi = TypeGenresAffichage::Tous);
Cardinal NombreGenresEditable(const CategoriePublication& ressource, Cardinal affichage);
bool EstModeAffichage(const CategoriePublication& categorie, Cardinal mode);
// By what courses are coloured: by site only while people go from one site to another.
Cardinal GenreCouleurCours(const TBaseXiCX& base, const CategoriePublication& ressource);

// The name of a top category in the keys of texts, as "EspaceEtudiants"; empty for one that has none.
std::string_view NomSectionPublication(std::string_view nom, Cardinal indice);

// Lines of the documents that the school's own programs read. Names and values stand there as they are, texts in a
// section of their own.
std::string BaliseOuvrante(std::string_view nom);
std::string BaliseFermante(std::string_view nom);
std::string LigneVariable(std::string_view nom, std::string_view valeur, TypeHttpVariable type);
