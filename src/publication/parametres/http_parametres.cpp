/*
 * Reads the publication settings for the pages: which spaces, tabs and items are shown, and how
 * courses are displayed and coloured. Settings form a tree of categories found by name and index,
 * and the functions here know the path to each answer and the special cases on the way. The last
 * ones name the sections and write the lines of the documents in which such values are exchanged.
 */
#include "publication/parametres/http_parametres.h"

#include <fmt/format.h>

#include <array>

#include "domaine/base_xi.h"
#include "domaine/parametres/site.h"
#include "types/textes/chaine.h"

bool EstPublieEspace(const ParametresPublication& parametres, TypeHttpEspace espace) {
  // The home page has a category of its own, outside those of "Espace".
  if (espace == HttpEspace_Accueil) return parametres.Categorie("PageAccueil").EstPubliee();
  return parametres.Categorie("Espace", espace).EstPubliee();
}

bool EstPublieOnglet(const ParametresPublication& parametres, TypeHttpEspace espace, TypeHttpOngletInternet onglet,
                     TypeHttpOngletInternet sousOnglet, TypePublicationEspace publication) {
  if (publication == TypePublicationEspace::Exigee && !EstPublieEspace(parametres, espace)) return false;
  // The inner tab is looked up within the outer one, so the same tab may be published under one
  // parent and not under another.
  const CategoriePublication categorie = parametres.Categorie("Espace", espace).Categorie("Onglet", onglet);
  return categorie.EstPubliee() && categorie.Categorie("Onglet", sousOnglet).EstPubliee();
}

bool EstPublieOngletMobile(const ParametresPublication& parametres, TypeHttpEspace mobile, Cardinal onglet) {
  const bool enseignants = mobile == HttpMobile_Enseignants;
  const TypeHttpEspace espace = enseignants ? HttpEspace_Enseignants : HttpEspace_Etudiants;
  const TypeHttpOngletInternet pere = enseignants ? OngletInternetMesDonnees : OngletInternetEtudiants;
  const auto estPublie = [&](TypeHttpOngletInternet fils) {
    // Whether the space for larger screens is itself published does not matter here; only its tabs
    // are asked.
    return EstPublieOnglet(parametres, espace, pere, fils, TypePublicationEspace::Indifferente);
  };
  if (onglet == OngletInternetDebutDesCours) return estPublie(OngletInternetDebutDesCours);
  const TypeHttpOngletInternet emploiDuTemps = enseignants ? OngletInternetEnseignants : OngletInternetEtudiants;
  // Tabs other than first sessions and the timetable count as shown without a look at the
  // settings.
  return onglet != emploiDuTemps || estPublie(pere);
}

std::string_view MotDePasseOnglet(const ParametresPublication& parametres, Cardinal onglet) {
  return parametres.Categorie("Espace", HttpEspace_Invites).Categorie("Onglet", onglet).GetString("MotDePasse");
}

TypeHttpOngletInternet OngletDeRessourceInternet(TypeHttpRessourceInternet genre) {
  switch (genre) {
    case RessourceInternetDiplomes:
      return OngletInternetDiplomes;
    case RessourceInternetEtudiants:
      return OngletInternetEtudiants;
    case RessourceInternetSalles:
      return OngletInternetSalles;
    // Kinds without a case above share the tab of teachers.
    default:
      return OngletInternetEnseignants;
  }
}

// The enumerator itself is not the index: AffichageInternetFiche is 1 but leads to 2, and the
// other values lead to 0.
Cardinal IndiceAffichagePublication(GenreTypeAffichageInternet affichage) {
  return affichage == AffichageInternetFiche ? 2 : 0;
}

bool EstPublieGenreAffichage(const CategoriePublication& ressource, Cardinal affichage, Cardinal genre,
                             TypeGenresAffichage parmi) {
  const CategoriePublication categorie = ressource.Categorie("Affichage", affichage);
  // Editable items follow one another from this position among all items. If it is 5, editable
  // item 2 is read as item 7; with `Tous` the number is used as it is.
  const Cardinal premier = parmi == TypeGenresAffichage::Editables ? categorie.GetCardinal("PositionGenreEditable") : 0;
  return categorie.EstPublie("Genre", premier + genre);
}

Cardinal NombreGenresEditable(const CategoriePublication& ressource, Cardinal affichage) {
  return ressource.Categorie("Affichage", affichage).GetCardinal("NombreGenresEditable");
}

// The value is a string with one character for each mode: "101" turns on modes 0 and 2. A mode
// beyond its end is off, so a short or empty value is no error.
bool EstModeAffichage(const CategoriePublication& categorie, Cardinal mode) {
  const std::string_view modes = categorie.GetValeur(TypeHttpEnsemble, "ModeAffichage");
  return mode < modes.size() && modes[mode] == '1';
}

Cardinal GenreCouleurCours(const TBaseXiCX& base, const CategoriePublication& ressource) {
  constexpr Cardinal kParSite = 10;
  const Cardinal genre = ressource.GetCardinal("GenreCouleurCours");
  // Colouring by site falls back to 0 while sites are not in use; other choices pass unchanged.
  return genre == kParSite && !base.ParametresSite->SitesActifs() ? 0 : genre;
}

std::string_view NomSectionPublication(std::string_view nom, Cardinal indice) {
  struct Section {
    std::string_view categorie;
    Cardinal indice;
    std::string_view nom;
  };
  static constexpr std::array kSections = {
      Section{"Espace", HttpEspace_Enseignants, "EspaceEnseignants"},
      Section{"Espace", HttpEspace_Etudiants, "EspaceEtudiants"},
      Section{"Espace", HttpEspace_Invites, "EspaceInvites"},
      Section{"Ressource", RessourceInternetEnseignants, "Enseignants"},
      Section{"Ressource", RessourceInternetDiplomes, "Diplomes"},
      Section{"Ressource", RessourceInternetEtudiants, "Etudiants"},
      Section{"Ressource", RessourceInternetSalles, "Salles"},
  };
  // Returns the caller's own view, valid as long as the text behind it; the other names are
  // literals. `indice` is ignored here and for the general planning.
  if (nom == "PageAccueil") return nom;
  if (nom == "PlanningGeneral") return "Plannings";
  for (const Section& section : kSections) {
    if (section.categorie == nom && section.indice == indice) return section.nom;
  }
  return {};
}

std::string BaliseOuvrante(std::string_view nom) { return fmt::format("<{}>\r\n", nom); }
std::string BaliseFermante(std::string_view nom) { return fmt::format("</{}>\r\n", nom); }

// Strings and translations go into a CDATA section, where markup characters need no escaping.
// Values of other types and the name are inserted raw, so they must not contain any.
std::string LigneVariable(std::string_view nom, std::string_view valeur, TypeHttpVariable type) {
  std::string contenu(valeur);
  if (type == TypeHttpString || type == TypeHttpTraduction) {
    // Must precede the wrapping, or the terminator added there would be split as well. An inner
    // terminator is spread over two adjoining sections, which a reader joins back into the same
    // text.
    RemplacerTout(contenu, "]]>", "]]]]><![CDATA[>");  // which would end the section
    contenu = "<![CDATA[" + contenu + "]]>";
  }
  return fmt::format("<{0} T=\"{1}\">{2}</{0}>\r\n", nom, int{type}, contenu);
}
