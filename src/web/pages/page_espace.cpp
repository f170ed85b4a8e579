#include "web/pages/page_espace.h"

#include <fmt/format.h>

#include "application/langues/traductions.h"
#include "web/pages/page_navigateur.h"

namespace {

constexpr Texte RS_PageIncomplete{"SupHttp.Page.Incomplete",
                                  "Cette page n'est pas arrivée en entier, ou votre navigateur est trop ancien. "
                                  "Vérifiez votre connexion, ou prenez un navigateur plus récent."};
constexpr Texte RS_Actualiser{"SupHttp.Page.Actualiser", "Actualiser"};

constexpr std::string_view kDoctypeXhtml =
    "<!DOCTYPE html PUBLIC \"-//W3C//DTD XHTML 1.0 Transitional//EN\" "
    "\"http://www.w3.org/TR/xhtml1/DTD/xhtml1-transitional.dtd\">\r\n"
    "<html lang=\"fr\" xmlns=\"http://www.w3.org/1999/xhtml\">\r\n";
constexpr std::string_view kDoctypeHtml =
    "<!DOCTYPE HTML PUBLIC \"-//W3C//DTD HTML 4.0 Transitional//EN\">\r\n"
    "<html lang=\"fr\">\r\n";

// {0} ends an empty element.
constexpr std::string_view kEntetePage =
    "<head id=\"head\">\r\n"
    "<title>{1}</title>\r\n"
    " <meta http-equiv=\"Content-Type\" content=\"text/html; charset=UTF-8\"{0}>\r\n"
    " <meta http-equiv=\"expires\" content=\"0\"{0}>\r\n"
    " <meta http-equiv=\"pragma\" content=\"no-cache\"{0}>\r\n"
    " <meta http-equiv=\"cache-control\" content=\"no-cache\"{0}>\r\n"
    " <meta name=\"description\" content=\"{2}\"{0}>\r\n"
    " <meta name=\"keywords\" content=\"{3}\"{0}>\r\n"
    " <meta name=\"robots\" content=\"index\"{0}>\r\n";

constexpr std::string_view kCorpsPage =
    "</head>\r\n"
    "<body class=\"BodySansBordure Scroll\" onload=\"Start ({}, {}, {}, {}, {}, 0, 0, '{}', '{}')\">\r\n"
    "<noscript style=\"position: absolute; top: 100px; left:0px;\" class=\"Texte12 Gras Espace\">\r\n"
    " JavaScript non activé, veuillez le réactiver.\r\n"
    "</noscript>\r\n"
    "<div id=\"impression\" style=\"position:absolute; z-index:1100;\"></div>\r\n"
    "{}"
    "<div id=\"bloquer\" class=\"BloquerInterface NePasImprimer\" style=\"display:none;\">"
    "<table class=\"Table\" border=\"0\" cellspacing=\"0\" cellpadding=\"0\"><tr><td></td></tr></table></div>\r\n"
    "<div id=\"div\" class=\"NePasImprimer\"></div>\r\n"
    "<div id=\"debug\" class=\"Debug\" style=\"display:none\" tabindex=\"-1\"></div>\r\n"
    "{}"
    " </body>\r\n"
    "</html>\r\n";
// Without one of its scripts, or where they cannot be read, as on televisions of 2021, the client shows nothing at all.
// Nor has it told phones then that their width will do: what they show as small as a page for large screens is
// enlarged.
constexpr std::string_view kSecours =
    "<template id=\"secours\"><main><div class=\"panneau\" role=\"alert\"><p>{}</p>"
    "<button class=\"bouton plein\" onclick=\"location.reload()\">{}</button></div></main></template>\r\n"
    "<script type=\"text/javascript\">addEventListener(\"load\", function () {{ "
    "var div = document.getElementById(\"div\"); if (div.firstChild) return; "
    "div.appendChild(document.getElementById(\"secours\").content); "
    "document.body.style.zoom = Math.max(1, innerWidth / screen.width); }});</script>\r\n";
constexpr std::string_view kFenetreDebug =
    "<div id=\"fenetre_Debug\" style=\"position:absolute; z-index:2100;\"></div>\r\n";

// Fit to stand between single quotes in a script that is itself the value of an attribute.
std::string EnChaineDeScript(std::string_view texte) {
  std::string resultat;
  for (const char c : texte) {
    const bool special =
        static_cast<unsigned char>(c) < ' ' || std::string_view("\\'\"<>&").find(c) != std::string_view::npos;
    if (special) {
      fmt::format_to(std::back_inserter(resultat), "\\x{:02X}", static_cast<int>(c));
    } else {
      resultat += c;
    }
  }
  return resultat;
}

}  // namespace

std::string ComposerPageEspace(const TSiteWeb& site, const TQoConnexionHttp& connexion, TReponseHttp& reponse,
                               const TypeOuvertureEspace& ouverture) {
  reponse.NonCachableEtendu();
  // Another site could lead a teacher who has signed in to a form that it has filled, and have him click there.
  const bool avecSaisie = THttpEspace::EspaceMobileToEspace(ouverture.GenreEspace) == HttpEspace_Enseignants;
  if (avecSaisie) reponse.Ouvreurs = "same-origin";
  const TypeUserAgent agent = THttpNavigateur::GetUserAgent(connexion.Entete("User-Agent"));
  if (!EstNavigateurAccepte(agent, ouverture.GenreEspace) && connexion.GetArgument("FD") != "1") {
    return ComposerPageNavigateurNonCompatible(site, agent, ouverture.GenreEspace);
  }
  const TOptionsWrapperHttpCX& options = site.Application.Options.HttpCX;
  const bool mobile = EstUnEspaceMobile(ouverture.GenreEspace);
  const bool xhtml = mobile || options.DoctypeSurEspaces;
  const TypeEnteteSite entete = EnteteSite(site.Reponses.Parametres());

  std::string page(xhtml ? kDoctypeXhtml : kDoctypeHtml);
  const auto sortie = std::back_inserter(page);
  fmt::format_to(sortie, kEntetePage, xhtml ? " /" : "", entete.Titre, entete.Description, entete.MotsCles);
  if (mobile) page += kMetaViewport;
  page += site.Declarations.ComposeCssEtScriptDEspace(ouverture.GenreEspace);
  fmt::format_to(sortie, kCorpsPage, static_cast<int>(ouverture.GenreEspace), ouverture.ModeAcces, ouverture.Onglet,
                 ouverture.SousOnglet, ouverture.Ident, EnChaineDeScript(ouverture.Libelle),
                 EnChaineDeScript(ouverture.Nom), options.FenetreDebug ? kFenetreDebug : "",
                 fmt::format(kSecours, RS_PageIncomplete(), RS_Actualiser()));
  return page;
}
