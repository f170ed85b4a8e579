#include "web/pages/page_navigateur.h"

#include <fmt/format.h>

#include "application/information_application.h"
#include "publication/parametres/http_parametres.h"
#include "types/textes/chaine.h"

namespace {

constexpr Texte RS_MetaTitre{"SupHttpDonnees.MetaTitre", "CORMALEX.net - %etablissement"};
constexpr Texte RS_MetaDescription{"SupHttpDonnees.MetaDescription", "Emplois du temps de l'établissement"};
constexpr Texte RS_MetaMotsCles{"SupHttpDonnees.MetaKeywords",
                                "emploi du temps, cours, salles, enseignants, étudiants, établissement"};
constexpr Texte RS_LienSite{"SupHttpDonnees.LienSiteOrsolen", ""};  // a language module may name one
constexpr Texte RS_TitreLien{"SupHttpDonnees.TitrePourLien", "Emplois du temps publiés par %version"};

constexpr Texte RS_Incompatible{"SupHttpNavigateurNavigateurIncompatible",
                                "Votre navigateur ne permet pas d'afficher cet espace."};
constexpr Texte RS_PasGaranti{"SupHttpNavigateurNavigateurpasgarantie",
                              "Le bon affichage de cet espace n'est pas garanti avec votre navigateur."};
constexpr Texte RS_Conseil{"SupHttpNavigateurNavigateurListeNavigateursConseil",
                           "Nous vous conseillons d'utiliser l'un de ces navigateurs :"};
constexpr Texte RS_AccederToutDeMeme{"SupHttpNavigateurNavigateurAccederToutDeMeme", "Accéder tout de même :"};

std::string Remplacer(std::string texte, std::string_view mot, std::string_view valeur) {
  RemplacerTout(texte, mot, valeur);
  return texte;
}

std::string NomEtablissementPublie(const ParametresPublication& reglages) {
  return std::string(reglages.Categorie("Divers").GetString("NomEtablissement"));
}

// Colours, sizes and texts as the school has chosen them, fit for HTML.
struct TypeAspect {
  std::string FondEntete, FondCorps, HauteurEntete, Titre, NomEtablissement, Couleur, Taille;
};

std::string CouleurReglee(const CategoriePublication& categorie, std::string_view nom) {
  return std::string(categorie.GetValeur(TypeHttpColor, nom));
}
std::string NombreRegle(const CategoriePublication& categorie, std::string_view nom) {
  return std::string(categorie.GetValeur(TypeHttpCardinal, nom));
}

TypeAspect AspectAccueil(const ParametresPublication& reglages) {
  const CategoriePublication accueil = reglages.Categorie("PageAccueil");
  const bool fixe = accueil.GetBoolean("AvecEnteteHauteurFixe");
  return {.FondEntete = CouleurReglee(accueil, "Entete.CouleurFond"),
          .FondCorps = CouleurReglee(accueil, "Corps.CouleurFond"),
          .HauteurEntete =
              NombreRegle(accueil, fixe ? "EnteteHauteurFixe" : "EnteteHauteurPourcentage") + (fixe ? "px" : "%"),
          .Titre = "",
          .NomEtablissement = NomEtablissementPublie(reglages),
          .Couleur = CouleurReglee(accueil, "NomEtablissementCouleurTexte"),
          .Taille = NombreRegle(accueil, "NomEtablissementTailleTexte")};
}

std::string NomEspace(const ParametresPublication& reglages, TypeHttpEspace espace) {
  return std::string(reglages.Categorie("PageAccueil").Categorie("AccesEspace", espace).GetString("NomEspace"));
}

TypeAspect AspectEspace(const ParametresPublication& reglages, TypeHttpEspace espace) {
  const CategoriePublication categorie = reglages.Categorie("Espace", espace);
  return {.FondEntete = CouleurReglee(categorie, "Entete.CouleurFond"),
          .FondCorps = CouleurReglee(categorie, "CouleurFond"),
          .HauteurEntete = "30px",
          .Titre = NomEspace(reglages, espace),
          .NomEtablissement = categorie.GetBoolean("EnteteRappelNom") ? NomEtablissementPublie(reglages) : "",
          .Couleur = CouleurReglee(categorie, "Entete.CouleurTexte"),
          .Taille = NombreRegle(categorie, "EnteteNomTailleTexte")};
}

TypeAspect AspectPage(const ParametresPublication& reglages, TypeHttpEspace espace) {
  TypeAspect aspect = espace == HttpEspace_Accueil ? AspectAccueil(reglages)
                                                   : AspectEspace(reglages, THttpEspace::EspaceMobileToEspace(espace));
  for (std::string* texte : {&aspect.FondEntete, &aspect.FondCorps, &aspect.HauteurEntete, &aspect.Titre,
                             &aspect.NomEtablissement, &aspect.Couleur, &aspect.Taille}) {
    *texte = EnReferencesHtml(*texte);
  }
  return aspect;
}

// Kinds of spaces, as the table of browsers knows them.
Cardinal GenreCompatibilite(TypeHttpEspace espace) {
  return EstUnEspaceMobile(espace) ? HttpMobile_Enseignants : HttpEspace_Accueil;
}

std::string ComposerLiensToutDeMeme(const TSiteWeb& site, TypeHttpEspace demande) {
  const ParametresPublication& reglages = site.Reponses.Parametres();
  std::string liens;
  for (const TypeHttpEspace espace : {HttpEspace_Enseignants, HttpEspace_Etudiants, HttpEspace_Invites}) {
    if (demande != espace && demande != HttpEspace_Accueil) continue;
    if (!EstPublieEspace(reglages, espace)) continue;
    liens += fmt::format("{}&nbsp;<a href=\"{}?FD=1\">{}</a><br><br>", RS_AccederToutDeMeme(),
                         EnReferencesHtml(site.UrlEspace(espace)), EnReferencesHtml(NomEspace(reglages, espace)));
  }
  return liens;
}

std::string ComposerConseils(const TSiteWeb& site, const TypeUserAgent& agent, TypeHttpEspace espace) {
  const bool mobile = EstUnEspaceMobile(espace);
  return fmt::format(
      "<table cellspacing=\"5\" cellpadding=\"5\">\r\n"
      "<tr><td class=\"Texte12 Gras\">{}<br>{}</td></tr>\r\n"
      "<tr><td>{}</td></tr>\r\n"
      "<tr><td class=\"Texte12 Gras\">{}</td></tr>\r\n"
      "</table>\r\n",
      mobile ? RS_Incompatible() : RS_PasGaranti(), RS_Conseil(),
      THttpNavigateur::ComposeLigneNavigateurCompatible(GenreCompatibilite(espace), agent.NomSysteme,
                                                        TypeGenreNiveauCompatibilite::Compatible, ""),
      ComposerLiensToutDeMeme(site, espace));
}

std::string ComposerLienEditeur(const TypeAspect& aspect) {
  const TInformationApplicationCX& application = GetInformationApplicationCX();
  const std::string adresse = RS_LienSite();
  return fmt::format(
      "<tr><td colspan=\"2\" height=\"40\" align=\"center\" bgcolor=\"{}\">"
      "<a class=\"Lien\"{}>{}</a></td></tr>\r\n",
      aspect.FondCorps, adresse.empty() ? "" : fmt::format(" href=\"{}\" target=\"_blank\"", adresse),
      Remplacer(RS_TitreLien(), "%version", application.StrTitreApplicationCX()));
}

// {4} and {5} are the colour and the size of the school's name.
constexpr std::string_view kEntetePageNavigateur =
    "<html lang=\"fr\">\r\n"
    "<head>\r\n"
    "<title>{0}</title>\r\n"
    " <meta name=\"description\" content=\"{1}\" />\r\n"
    " <meta name=\"keywords\" content=\"{2}\" />\r\n"
    "{3}"
    "<style type=\"text/css\">\r\n"
    "a {{ color: black; }}\r\n"
    ".Titre, .Etablissement, .Lien, .Texte13, .Texte12, .Gras, .Bouton "
    "{{ font-family: Verdana,Arial; text-transform: none; font-weight: normal; }}\r\n"
    ".Titre {{ font-size: 24px; font-weight: bold; color: white; }}\r\n"
    ".Etablissement {{ font-size: {5}px; color: {4}; }}\r\n"
    ".Lien {{ font-size: 10px; color: #666666; text-decoration: none; }}\r\n"
    ".Texte13 {{ font-size: 13px; }}\r\n"
    ".Texte12 {{ font-size: 12px; }}\r\n"
    ".Gras {{ font-weight: bold; }}\r\n"
    "</style>\r\n"
    "</head>\r\n";

constexpr std::string_view kCorpsPageNavigateur =
    "<body style=\"margin: 0px; background-color: white;\">\r\n"
    "<table width=\"100%\" height=\"100%\" cellspacing=\"0\" cellpadding=\"0\" border=\"0\">\r\n"
    "<tr height=\"{0}\" bgcolor=\"{1}\"><td class=\"Etablissement\">{2}</td>"
    "<td class=\"Etablissement\" align=\"right\" valign=\"middle\">{3}</td></tr>\r\n"
    "<tr bgcolor=\"{4}\"><td colspan=\"2\" valign=\"top\">\r\n{5}</td></tr>\r\n"
    "{6}"
    "</table>\r\n"
    "</body>\r\n"
    "</html>\r\n";

}  // namespace

TypeEnteteSite EnteteSite(const ParametresPublication& reglages) {
  return {.Titre = Remplacer(RS_MetaTitre(), "%etablissement", EnReferencesHtml(NomEtablissementPublie(reglages))),
          .Description = RS_MetaDescription(),
          .MotsCles = RS_MetaMotsCles()};
}

bool EstNavigateurAccepte(const TypeUserAgent& agent, TypeHttpEspace espace) {
  return THttpNavigateur::GetNiveauCompatibilite(agent, GenreCompatibilite(espace)) !=
         TypeGenreNiveauCompatibilite::Incompatible;
}

std::string ComposerPageNavigateurNonCompatible(const TSiteWeb& site, const TypeUserAgent& agent,
                                                TypeHttpEspace espace) {
  const bool mobile = EstUnEspaceMobile(espace);
  const ParametresPublication& reglages = site.Reponses.Parametres();
  const TypeAspect aspect = AspectPage(reglages, espace);
  const TypeEnteteSite entete = EnteteSite(reglages);
  std::string page = fmt::format(kEntetePageNavigateur, entete.Titre, entete.Description, entete.MotsCles,
                                 mobile ? kMetaViewport : "", aspect.Couleur, aspect.Taille);
  fmt::format_to(std::back_inserter(page), kCorpsPageNavigateur, aspect.HauteurEntete, aspect.FondEntete, aspect.Titre,
                 aspect.NomEtablissement, aspect.FondCorps,
                 EstNavigateurAccepte(agent, espace) ? "" : ComposerConseils(site, agent, espace),
                 mobile ? "" : ComposerLienEditeur(aspect));
  return page;
}
