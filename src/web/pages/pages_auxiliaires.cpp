#include "web/pages/pages_auxiliaires.h"

#include <fmt/format.h>

#include "types/temps/dates.h"
#include "web/pages/page_navigateur.h"

namespace {

constexpr std::string_view kPageMobile =
    "<!DOCTYPE html PUBLIC \"-//W3C//DTD XHTML 1.0 Transitional//EN\" "
    "\"http://www.w3.org/TR/xhtml1/DTD/xhtml1-transitional.dtd\">\r\n"
    "<html lang=\"fr\" xmlns=\"http://www.w3.org/1999/xhtml\">\r\n"
    "<body style=\"margin: 5px\" onload=\"ActualiserUrl ()\">"
    "<div style=\"position: relative; left: 40px; background: url(images/TelephonePortable.png) no-repeat; "
    "width: 280px; height: 470px; padding-top: 44px; padding-left: 29px;\">"
    "<iframe name=\"EcranPortable\" src=\"{0}\" style=\"border: none;\" width=\"217\" height=\"346\" "
    "scrolling=\"auto\" frameborder=\"0\"></iframe></div>"
    "<div style=\"font-family: Verdana; font-size: 10px; font-weight: bold; border: 1px solid #C3BA67; "
    "padding: 5px;\">Pour accéder à l'Espace Mobile à partir de votre téléphone,<br />"
    "saisissez l'adresse suivante dans son navigateur :<p /><a id=\"url\" href=\"{0}\">{0}</a></div>"
    "<script type=\"text/javascript\">function ActualiserUrl () {{ var url = document.getElementById (\"url\"); "
    "url.innerHTML = url.href; }}</script>"
    "</body></html>";

constexpr std::string_view kPageJetonDansCadre =
    "<html><head><script type=\"text/javascript\">var GJeton;</script></head>"
    "<body bgcolor=\"#FFFFFF\" onload=\"GJeton = window.name; if (GJeton != 'espace') window.name='espaceent';\">"
    "</body></html>";

}  // namespace

void TTraitementRequeteTest::ComposerReponse(TQoConnexionHttp& /*connexion*/, TReponseHttp& reponse) {
  reponse.Corps = fmt::format(
      "<u>Information sur votre navigateur</u> :<br><br><script>document.writeln (navigator.userAgent)</script><br><br>"
      "<u>Date du ServeurHTTP</u> :<br><br>{}<br><br>",
      FormaterDate("dd/mm/yy hh:nn", Maintenant()));
}

void TTraitementRequeteNavigateurNonCompatible::ComposerReponse(TQoConnexionHttp& /*connexion*/,
                                                                TReponseHttp& reponse) {
  reponse.Corps = ComposerPageNavigateurNonCompatible(FSite, TypeUserAgent{}, HttpEspace_Accueil);
}

void TTraitementRequetePageMobile::ComposerReponse(TQoConnexionHttp& /*connexion*/, TReponseHttp& reponse) {
  reponse.Corps = fmt::format(kPageMobile, EnReferencesHtml(FSite.UrlEspace(FGenreEspace)));
}

void TTraitementtRequetePourUtilisationJeton::ComposerReponse(TQoConnexionHttp& /*connexion*/, TReponseHttp& reponse) {
  reponse.Corps = kPageJetonDansCadre;
}
