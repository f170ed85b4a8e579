#include "web/pages/pages_erreur.h"

#include <fmt/format.h>

#include "application/langues/traductions.h"
#include "http/reponse.h"
#include "publication/parametres/http_traductions.h"

namespace {

constexpr Texte RS_NonPublieTitre{"SupHttp.Erreur.NonPublie.Titre", "Page non publiée"};
constexpr Texte RS_NonPublieMessage{"SupHttp.Erreur.NonPublie.Message",
                                    "L'établissement ne publie pas cette page actuellement."};
constexpr Texte RS_PageQuitteeTitre{"SupHttp.Erreur.PageQuittee.Titre", "Page quittée"};
constexpr Texte RS_RessourceNonTrouveeTitre{"SupHttp.Erreur.RessourceNonTrouvee.Titre", "Emploi du temps introuvable"};
constexpr Texte RS_RessourceNonTrouveeMessage{"SupHttp.Erreur.RessourceNonTrouvee.Message",
                                              "Aucun emploi du temps ne correspond à l'identifiant \"%s\"."};
constexpr Texte RS_FichiersModifiesTitre{"SupHttp.Erreur.FichiersModifies.Titre", "Publication interrompue"};
constexpr Texte RS_FichiersModifiesMessage{
    "SupHttp.Erreur.FichiersModifies.Message",
    "Des fichiers du site ont été modifiés. Contactez l'administrateur de l'établissement."};
constexpr Texte RS_ModeExclusifTitre{"SupHttp.Erreur.ModeExclusif.Titre", "Publication suspendue"};
constexpr Texte RS_ModeExclusifMessage{"SupHttp.Erreur.ModeExclusif.Message",
                                       "Les emplois du temps sont en cours de mise à jour. Réessayez plus tard."};

constexpr std::string_view kPageErreur =
    "<html lang=\"fr\">\r\n"
    " <head>\r\n"
    "  <title>{0}</title>\r\n"
    "  <meta name=\"viewport\" content=\"width=device-width, initial-scale=1\">\r\n"
    "  <style type=\"text/css\">\r\n"
    "   .titre\r\n"
    "   {{\r\n"
    "    font-family: Verdana,Arial;\r\n"
    "    font-size: 14px;\r\n"
    "    font-weight: bold;\r\n"
    "    text-transform: none;\r\n"
    "    padding: 3px;\r\n"
    "   }}\r\n"
    "   .message\r\n"
    "   {{\r\n"
    "    font-family: Verdana,Arial;\r\n"
    "    font-size: 12px;\r\n"
    "    text-transform: none;\r\n"
    "    padding: 3px;\r\n"
    "   }}\r\n"
    "  </style>\r\n"
    "{2}"
    " </head>\r\n"
    " <body bgcolor=\"#FFFFFF\" leftmargin=\"5\" topmargin=\"5\" rightmargin=\"5\" bottommargin=\"5\">\r\n"
    "  <main>\r\n"
    "   <h1 class=\"titre\">{0}</h1>\r\n"
    "   <p class=\"message\">{1}</p>\r\n"
    "  </main>\r\n"
    " </body>\r\n"
    "</html>\r\n";

// A screen on a wall that is switched on meanwhile has nobody who tries again. It asks first, since a browser's own
// page about a site that is away would stay; and without its arguments, since a portal's address opens once. As long as
// it would say the same, it stays as it is.
constexpr std::string_view kReessayer =
    "  <script>\r\n"
    "   setInterval(async () => {\r\n"
    "    const reponse = await fetch(\"?\");\r\n"
    "    if (reponse.ok && !(await reponse.text()).includes(document.title)) location.reload();\r\n"
    "   }, 60000);\r\n"
    "  </script>\r\n";

std::string ComposerPageDefinitive(std::string_view titre, std::string_view message) {
  return fmt::format(kPageErreur, titre, message, "");
}

}  // namespace

std::string ComposerPageErreur(std::string_view titre, std::string_view message) {
  return fmt::format(kPageErreur, titre, message, kReessayer);
}

std::string ComposerPageNonPublie() { return ComposerPageErreur(RS_NonPublieTitre(), RS_NonPublieMessage()); }

std::string ComposerPageQuittee() { return ComposerPageDefinitive(RS_PageQuitteeTitre(), RS_PageQuittee()); }

std::string ComposerPageRessourceNonTrouvee(std::string_view identifiant) {
  return ComposerPageDefinitive(RS_RessourceNonTrouveeTitre(),
                                RS_RessourceNonTrouveeMessage(EnReferencesHtml(identifiant)));
}

TypeMessageErreur ErreurFichiersModifies() { return {RS_FichiersModifiesTitre(), RS_FichiersModifiesMessage()}; }
TypeMessageErreur ErreurModeExclusif() { return {RS_ModeExclusifTitre(), RS_ModeExclusifMessage()}; }
